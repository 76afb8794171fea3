export { TeachMainPanel } from './teachMainPanel'
