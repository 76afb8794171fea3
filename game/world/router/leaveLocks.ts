import { escapeMarkup } from '../../../engine/text/htmlTextParser'
import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import { FightEvents } from '../../core/fight/fightEvents'
import { getUserField } from '../../core/player/userField'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { screens } from '../../core/session/screens'
import { serverNow } from '../../core/time/serverClock'

/** Server seconds; 0: no fight holds the player. */
let battleEnd = 0

onSessionEnd(() => {
  battleEnd = 0
})

/** Somebody is after the player, who may not leave until he has had his chance. */
const bounty = () => getUserField('bounty')

export function setLeaveLock(end: number): void {
  battleEnd = end
  put(FightEvents.fight_lock_change)
}

/** Seconds until the fight lets go of the player; below 0 once it has. */
export function getLeaveLockLeft(): number {
  return battleEnd && battleEnd - serverNow()
}

export function isLeaveLocked(): boolean {
  return (bounty()?.expire ?? 0) + 1 > serverNow() || getLeaveLockLeft() > 0
}

export function showLeaveLockTip(): void {
  const { expire = 0, btype, name = '' } = bounty() ?? {}
  const left = expire - serverNow()
  const battle = getLeaveLockLeft()
  const hunt = btype === 1 ? 'main@chase1' : 'main@chase2'
  const text =
    left <= 0 && battle > 0
      ? tr('main@lockTip', { t: battle })
      : tr(hunt, { t: Math.max(1, left), name: escapeMarkup(name) })
  screens.tooltip(text)
}
