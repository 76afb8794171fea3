import type { FightPanel } from './fightPanel'

/** What a channel of the chat tells of a message. */
export interface ChatLine {
  msg: unknown
  uId?: number
  roomId?: unknown
}

export function refreshBg(_panel: FightPanel): void {}

export function initMoveContainer(_panel: FightPanel): number {
  return 0
}

export function shake(_panel: FightPanel): void {}
export function removeShake(_panel: FightPanel): void {}
export function updateChat(_panel: FightPanel, _channel: string, _message: ChatLine): void {}
export function refreshRoomNum(_panel: FightPanel): void {}
export function onTiliNumUpdate(_panel: FightPanel): void {}
export async function modeChange(_panel: FightPanel): Promise<void> {}
export function atkModeChange(_panel: FightPanel): void {}
export function onPatternSet(_panel: FightPanel): void {}
export function onInvite(_panel: FightPanel): void {}

export function filter(_panel: FightPanel, _player: { uId: number }): boolean {
  return false
}

export function showHideFighters(_panel: FightPanel): void {}
export function onUpDateLevel(_panel: FightPanel): void {}
export function onMyKillChange(_panel: FightPanel): void {}
export function onMyTokenChange(_panel: FightPanel): void {}
export function onUpDateEnemyState(_panel: FightPanel): void {}
export function refreshAllPlayerHeads(_panel: FightPanel): void {}
export function onClickMyHead(_panel: FightPanel): void {}

export function getMyName(_panel: FightPanel): string {
  return ''
}
