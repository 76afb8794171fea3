import '../world/fillPorts'

export { EmptyScene } from './emptyScene'
export { ProfileView } from './profileView'
