export { FateFindNpcView } from './meeting/fateFindNpcView'
export { FateFindPanel } from './town/fateFindPanel'
