import '../models/register'
import '../models/fillPorts'
import '../ui/registerViews'
import '../ui/fillPorts'
import '../world/fillPorts'

export { EmptyScene } from './emptyScene'
export { ProfileView } from './profileView'
