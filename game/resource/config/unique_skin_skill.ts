export { uniqueSkinSkill as default } from '../../shared/growth/rows/uniqueSkinSkill'
