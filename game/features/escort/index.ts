export { EscortFullPanel } from './escortFullPanel'
