export { skillMaster as default } from '../../shared/growth/rows/skill'
