export { uniqueSkill as default } from '../../shared/growth/rows/uniqueSkill'
