export { bootyClassify as default } from '../../shared/growth/rows/booty'
