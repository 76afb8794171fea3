export { skillTalent as default } from '../../shared/growth/rows/skill'
