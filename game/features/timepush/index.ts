export { TimePushGiftView } from './timePushGiftView'
