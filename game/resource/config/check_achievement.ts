export { checkAchievement as default } from '../../shared/growth/rows/checkAchievement'
