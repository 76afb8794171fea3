export { BloodyBattleMainPanel } from './bloodyBattleMainPanel'
