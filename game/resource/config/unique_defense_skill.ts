export { uniqueDefenseSkill as default } from '../../shared/growth/rows/uniqueSkill'
