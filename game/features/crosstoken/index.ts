export { CrossTokenManager } from './crossTokenManager'
