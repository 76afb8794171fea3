import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { UIEvents } from '../../core/const/events'
import { type FightSnapshot, FightType } from '../../shared/fight'
import type { FightDelegate } from '../../world/delegates/fightDelegate'
import type { FightPanel } from './fightPanel'

export function show(panel: FightPanel): FightPanel {
  if (panel._fightType !== FightType.worldboss) return UI.openBox(panel)
  put(UIEvents.unselect_menu_enter_fight, false)
  return UI.showPanel(panel)
}

/** It hears pushes from now on, though nothing shows before it is ready. */
export function build(
  panel: FightPanel,
  type: FightType,
  data: FightSnapshot | { fightResult: FightSnapshot },
  delegate: FightDelegate,
): void {
  panel._fightType = type
  panel._delegate = delegate
  panel._data = 'fightResult' in data ? data.fightResult : data
}

export function onReady(_panel: FightPanel): void {}
export function initView(_panel: FightPanel, _first: boolean): void {}
export function recycleAll(_panel: FightPanel): void {}
export async function refreshFightPanel(_panel: FightPanel): Promise<void> {}
export function socketClose(): void {}
export async function socketReconnect(_panel: FightPanel): Promise<void> {}
export function reconnectError(_panel: FightPanel): void {}
export function gamePause(_panel: FightPanel): void {}
export function gameResume(_panel: FightPanel): void {}
export function onDisposeGame(_panel: FightPanel): void {}
export function showBGM(_panel: FightPanel): void {}

export function bulletTick(_panel: FightPanel): boolean {
  return false
}

export function onGetVisible(_panel: FightPanel, otherwise: boolean, _sceneId?: string): boolean {
  return otherwise
}

export function onVisible1(_panel: FightPanel, _shown: boolean): void {}
export function onVisible(_panel: FightPanel): void {}
export function onExit(_panel: FightPanel): void {}
