/** What tries call by name in the page of the built game. */
export { countRequests, litRules, nextFrames } from './behind'
export { look } from './signs'
export { openNames, waysOut } from './ways'
