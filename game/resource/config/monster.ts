/*
 * Passes the shared monster table on unchanged as the default export.
 */
import { monsters } from '../../shared/world/monsters'

export default monsters
