export { booty as default } from '../../shared/growth/rows/booty'
