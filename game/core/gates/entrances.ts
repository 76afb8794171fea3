/*
 * Tells views whether an entrance is open to the player and whether purchases may be shown on this
 * platform. Both answers are worked out anew on each call.
 */
import { getConfig } from '../../../framework/data/tables'
import { is } from '../../../framework/runtime/is'
import { wx } from '../../../framework/runtime/miniGame'
import { getOption } from '../../../framework/runtime/options'
import { platformPort } from '../../../framework/runtime/platformPort'
import { checkCondition } from '../player/conditions'
import { isGmMode } from '../session/accountFlags'

/** Entrances without a row are open to everybody. */
export function isEntranceOpen(name: string): boolean {
  if (isGmMode()) return true
  const row = getConfig('open_entrance_json')?.[name]
  return !row || checkCondition(row, false)
}

/** Some stores forbid purchases inside mini-games. */
export function isPayVisible(): boolean {
  if (String(getOption('hiddenPlatform')) === 'true') return false
  const inMiniGame = is.xyx()
  const system = inMiniGame ? wx.getSystem('platform') : undefined
  // Outside a mini-game the system is undefined, which also counts as not android here. Only the
  // number 0 hides purchases; a constant that isn't set leaves them visible.
  if (platformPort.getPlatformInfo().name === 'glimfa' && system !== 'android')
    return platformPort.getConstant('isShowPay') !== 0
  return !inMiniGame || system === 'android' || system === 'devtools'
}
