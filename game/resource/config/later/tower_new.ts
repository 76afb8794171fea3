/*
 * Passes the tower's floors on unchanged as the default export.
 */
import { towerFloors } from '../../../shared/world/tower'

export default towerFloors
