export { DiceDrawItem } from './diceDrawItem'
export { DiceDrawMainPanel } from './diceDrawMainPanel'
