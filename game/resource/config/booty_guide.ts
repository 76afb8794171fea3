export { bootyGuide as default } from '../../shared/growth/rows/booty'
