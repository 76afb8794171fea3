export { FirstRechargePanel } from './offers/firstRechargePanel'
export { ETreasureBoxType, TreasureBox } from './treasure/treasureBox'
