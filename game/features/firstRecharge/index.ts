import { tellMissing } from '../../core/openers/bundles'

export { ETreasureBoxType, TreasureBox } from './treasure/treasureBox'
/** What the first payments bring shares the bundle, and is still to come. */
export const FirstRechargePanel = { show: tellMissing }
