export { XSLUnlockPanel } from './xslUnlockPanel'
