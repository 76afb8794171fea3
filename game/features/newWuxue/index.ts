export { NewWuxuePanel } from './newWuxuePanel'
