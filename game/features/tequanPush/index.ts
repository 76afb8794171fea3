export { TequanPushView } from './tequanPushView'
