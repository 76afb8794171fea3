export { shenbing as default } from '../../shared/growth/rows/shenbing'
