export { FunGuide } from './functions/funGuide'
export { Guide } from './novice/guide'
