/*
 * Takes a push of power and skill times, keyed by fighter id, and writes each change into the
 * scene's records first, then into what the heads hold, and last into the player's own data.
 * `angerChange` makes the three rounds, `note` does all the writing to a fighter, and `show` lets
 * a head redraw afterwards, so a head is refreshed only once its data is new.
 */
import { put } from '../../../framework/runtime/events'
import { FightEvents } from '../../core/fight/fightEvents'
import { getUserField } from '../../core/player/userField'
import { type FightAnger, type FightAngerPush, SkillKind } from '../../shared/fight'
import { isDefMiji } from '../effects/manuals/manualNames'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from './fightPanel'

/** What has become of everybody's power and skills. */
export function angerChange(panel: FightPanel, push: FightAngerPush & { pushTime?: number }): void {
  // Recorded fighters bear the numbers of living ones.
  if (panel._delegate.isReplay()) return
  for (const role of panel._data?.ps ?? []) if (push[role.id]) note(panel, role, push[role.id]!)
  for (const head of panel.playerList) {
    const change = push[head.id]
    if (!change || !head.getUserInfo) continue
    note(panel, head.getUserInfo, change)
    show(head, change)
  }
  const own = push[panel._myId]
  if (own) changeOwn(panel, own)
}

/**
 * For MiJi the value belongs to `cardEso`, for the rest to `cardSkillVal`. What is not sent is
 * kept: `cardEso` of id 7 and du 20, with a change of v 35 and no cId, becomes id 7 and du 35.
 */
function note(panel: FightPanel, role: Fighter | null | undefined, { id, v, ts, cd, cId }: FightAnger): void {
  if (!role) return
  if (id !== SkillKind.MiJi) {
    if (v !== undefined) role.cardSkillVal = v
    // A ts of 0 is written too, as that ends a skill; only a missing one leaves the old time.
    if (id && ts !== undefined) panel.setSkillProperty(role, id, 'ts', ts)
    return
  }
  const { id: worn = 0, du = 0 } = role.cardEso ?? {}
  role.cardEso = { id: cId ?? worn, du: v ?? du }
  if (ts !== undefined) panel.setSkillProperty(role, id, 'ts', ts)
  if (cd !== undefined) panel.setSkillProperty(role, id, 'cd', cd)
}

function show(head: FightHeadBase, { id, ts }: FightAnger): void {
  if (id === SkillKind.MiJi) {
    head.refreshMiji()
    if (ts) head.mijiShoot()
    return
  }
  // One that has just ended is not called out.
  if (id && ts) head.juexueShout(id === SkillKind.JueXue ? 'atk' : 'def')
  head.refreshAnger()
}

function changeOwn(panel: FightPanel, change: FightAnger): void {
  const { id, v, ts, cId, isBeat } = change
  const { my, _meInfo } = panel
  if (isBeat && id) {
    const isManual = id === SkillKind.MiJi
    const isDefence = isManual ? isDefMiji(cId) : id === SkillKind.JueXueDef
    const start = isManual ? FightEvents.fight_miji_start : FightEvents.fight_juexue_start
    put(start, isDefence ? 'def' : 'atk', ts)
  }
  note(panel, _meInfo, change)
  note(panel, my?.getUserInfo, change)
  const user = getUserField()
  // For MiJi v is not the card skill's value, so it must not reach the player's field.
  if (id !== SkillKind.MiJi && user && v !== undefined) user.cardSkVal = v
  if (!my) return
  show(my, change)
  // Whoever is not struck meanwhile would not see that there is power enough.
  my.refresh()
}
