export { shenbingSkin as default } from '../../shared/growth/rows/shenbingSkin'
