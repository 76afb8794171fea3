export { skill as default } from '../../shared/growth/rows/skill'
