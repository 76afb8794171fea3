export { show } from './constableOffice'
