export { ChatPanel } from './chatPanel'
