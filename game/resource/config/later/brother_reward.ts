/*
 * Passes the brotherReward rows on unchanged as the default export.
 */
import { brotherReward } from '../../../shared/growth/rows/brotherReward'

export default brotherReward
