export { ArenaMainPanel } from './panel/arenaMainPanel'
