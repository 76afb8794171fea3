import type { FighterId } from '../../shared/fight'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from './fightPanel'

export async function switchScene(_panel: FightPanel): Promise<void> {}
export async function switchDone(_panel: FightPanel): Promise<void> {}
export function mapEnterEffect(_panel: FightPanel): void {}
export function onMissionCrossChange(_panel: FightPanel): void {}
export function checkScene(_panel: FightPanel): void {}
export function onSceneTacticsChange(_panel: FightPanel, _guild?: number): void {}
export function updateCrossThreadTimeSpot(_panel: FightPanel): void {}
export function disposeHandlePickCrossThread(_panel: FightPanel): void {}
export function onUpdateIsCorssThreadOwner(_head: FightHeadBase | null, _owner: FighterId): void {}
export function onUpDateIsCrossThreadHolder(_head: FightHeadBase | null, _holder: FighterId): void {}
