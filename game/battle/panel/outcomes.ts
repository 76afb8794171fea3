import type { FightOver } from '../fighter'
import type { FightPanel } from './fightPanel'

export function fightOver(_panel: FightPanel, _push: FightOver): void {}
export function delayOver(_panel: FightPanel): void {}
