export { EmptyScene } from './emptyScene'
export { ProfileView } from './profileView'
