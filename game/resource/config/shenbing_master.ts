export { shenbingMaster as default } from '../../shared/growth/rows/shenbing'
