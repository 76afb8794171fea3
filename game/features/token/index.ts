export { TokenMain2Panel } from './tokenMain2Panel'
