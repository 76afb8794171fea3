import type { FightPanel } from './fightPanel'

// Courage for diamonds

export function setInspire(_panel: FightPanel, _level: number): void {}
export function createInspireView(_panel: FightPanel): void {}
export async function fightInspire(_panel: FightPanel, _kind: 'gc' | 'prop'): Promise<void> {}
