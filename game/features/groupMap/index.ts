export { GroupMapScene } from './groupMapScene'
