/*
 * Sells courage step by step and keeps the scene in line with the level reached. The button
 * appears only where the delegate names a kind. A purchase checks the next step, the boss and the
 * means to pay, then asks the delegate and hands the new level to setInspire. That level lives in
 * the scene data, and the fall of a boss in a boss fight sets it back to 0.
 */
import { Group } from '../../../engine/ui/group'
import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import { cheerRows, getCheerAtkPer } from '../../core/fight/cheer'
import { FightEvents } from '../../core/fight/fightEvents'
import { PropModel } from '../../core/items/propModel'
import { isReply } from '../../core/net/requests'
import { screens } from '../../core/session/screens'
import { getSafeArea } from '../../core/util/safeArea'
import { FightHeadBuffId, FightHeadBuffType } from '../../shared/fight'
import { PropId } from '../../shared/propIds'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import { InspireButton, lacksBoss } from '../overlays/inspireButton'
import { hangAtEdge } from './bars'
import type { FightPanel } from './fightPanel'

/** Courage for diamonds: each step makes the player's blows stronger until the boss has fallen. */

export function createInspireView(panel: FightPanel): void {
  const { _delegate: delegate, _fightType: type } = panel
  const kind = delegate.inspireType()
  if (!kind) return
  const place = new Group()
  Object.assign(place, { left: 10, bottom: getSafeArea().bottom + 165 })
  // The button gets a function and not the data itself, because a reconnection puts a new object
  // into panel._data.
  place.addChild(new InspireButton(() => panel._data, kind, type))
  panel.addChild(place)
  hangAtEdge(panel, place, 'left')
}

export function setInspire({ my, _data: scene }: FightPanel, level: number): void {
  my?.customBuff(
    FightHeadBuffId.propertyUp_dailyboss_inspire,
    FightHeadBuffType.property_up,
    level > 0 ? -1 : null,
  )
  scene.inspire = level
  put(FightEvents.fight_inspore_refresh, level)
}

export async function fightInspire(panel: FightPanel, pay: 'gc' | 'prop'): Promise<void> {
  const { _delegate: delegate, _data: scene, _fightType: type } = panel
  const kind = delegate.inspireType()
  if (!kind) return
  const level = scene.inspire ?? 0
  // The level counts the steps already taken, so it is also the index of the next row: at level 0
  // row 0 is offered, and with 5 rows level 5 finds none.
  const next = cheerRows(kind)[level]
  if (!next) {
    screens.tooltip(tr('main@inspire_out'))
    return
  }
  if (lacksBoss(type, scene.ms)) return
  const byItem = pay === 'prop'
  if (!PropModel.hasEnough(byItem ? PropId.inspireItem : PropId.gc, byItem ? 1 : next.cost, true)) return
  const reply = await delegate.inspire(byItem ? 1 : 2, level)
  // The scene may have been left while the answer was on its way.
  if (!isReply(reply) || !panel.isEnter) return
  // A reply without a level, or with 0, counts as one step more: 2 becomes 3.
  const now = Number(reply.inspire) || level + 1
  panel.setInspire(now)
  tellSuccess('main@inspire_suc', { num: getCheerAtkPer(kind, now) })
}
