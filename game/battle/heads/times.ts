/*
 * Keeps the timed labels on a fighter's head up to date and warns when clothes wear thin. The
 * three time functions each choose an end, a label and a format and hand them to countTo, which
 * shows or hides the label and holds a Countdown under its own name in head.life.held. When a
 * countdown completes, the head's matching method is called again, so an end now past hides its
 * label. onUpdateFDu stands apart: it compares the new durability with the one stored on the
 * record.
 */
import type { Group } from '../../../engine/ui/group'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { Label } from '../../../framework/ui/widgets/labels'
import { fightClock } from '../../core/fight/fightClock'
import { screens } from '../../core/session/screens'
import { Countdown } from '../../core/time/countdown'
import { type FightBuff, FightHeadBuffType } from '../../shared/fight'
import { typeOf } from './buffs'
import type { FightHeadBase } from './fightHeadBase'
import { isLive } from './rules/ends'

/** What runs out at a fighter. Ends are server seconds. */

const isAhead = (end: number | undefined) => !!end && end * 1000 > fightClock()

/**
 * Completion goes through the head's method and not straight back to this function, so a head that
 * overrides it is asked in its own way.
 */
export function onUpDateEscortTime(head: FightHeadBase): void {
  const { g_countdown: group, lbl_countdown: label, getUserInfo: record } = head
  countTo(head, 'escort', record?.escortTime, group, label, 'mm:ss', () => head.onUpDateEscortTime())
}

export function onUpDateFadeTime(head: FightHeadBase): void {
  const { grp_countTime: group, lbl_countTime: label, getUserInfo: record } = head
  countTo(head, 'fade', record?.fadeTime, group, label, undefined, () => head.onUpDateFadeTime())
}

/** The next blow at everybody; on the own head also until when the player is stronger. */
export function onUpDateNextAoeTime(head: FightHeadBase): void {
  const { lbl_skill: label, getUserInfo: record } = head
  if (!record) return
  const { target, firstAtk, nextAoeTime, buffs = [] } = record
  // The blow counts when the fighter has a target or firstAtk is 1, and its time is still ahead.
  // It goes before the buffs, which are looked at just on the player's own head.
  const isDue = (!!target || firstAtk === 1) && isAhead(nextAoeTime)
  const end = isDue ? nextAoeTime : head.isMe ? strongUntil(buffs) : undefined
  countTo(head, 'aoe', end, label, label, 's', () => head.onUpDateNextAoeTime())
}

/** The earliest end among the buffs up to the one that strengthens. */
function strongUntil(buffs: readonly FightBuff[]): number | undefined {
  const now = fightClock()
  // For live buffs ending at 30, 20 (the strengthening one) and 10, earliest goes 30, 20, 10, but
  // end is taken at the second and stays 20. With the order 10, 20 (strengthening) it would be 10.
  // Without a strengthening buff end stays undefined and nothing is counted.
  let [earliest, end]: (number | undefined)[] = []
  for (const buff of buffs) {
    const { duration = 0 } = buff
    if (duration <= 0 || !isLive(buff, now)) continue
    earliest = Math.min(earliest ?? duration, duration)
    if (typeOf(buff) === FightHeadBuffType.property_up) end = earliest
  }
  return end
}

/**
 * Each name is a separate slot, so the escort, fade and blow countdowns of one head do not replace
 * each other. The slot follows the end itself, or false when nothing is ahead.
 */
function countTo(
  head: FightHeadBase,
  name: string,
  end: number | undefined,
  shown: Group | Label | undefined,
  component: Label | undefined,
  format: string | undefined,
  complete: () => void,
): void {
  if (!shown) return
  shown.visible = isAhead(end)
  head.life.held.follow(
    name,
    shown.visible && end,
    () => new Countdown({ component, endTime: end, format, complete }),
  )
}

/** Warns at these shares of a piece of clothing. */
const thresholds = [10, 20, 30, 50]

/** Clothes wear out in fights. */
export function onUpdateFDu({ getUserInfo: record, life }: FightHeadBase, durability?: number): void {
  const clothes = record?.fashion?.[2]
  if (!record || !clothes) return
  const { fdu: before = 0 } = record
  const now = durability ?? 0
  // The new value is stored before any early way out below, so the next call compares with this
  // one even if nothing was said.
  record.fdu = durability
  const row = life.clothes
  // What was just put on says nothing yet.
  if (row?.id !== clothes) life.clothes = getConfig('fashion_json', clothes)
  else if (now !== before) {
    // The shares rise, so find gives the lowest one crossed. With count 200, a fall from 70 to 35
    // passes both 30% (60) and 20% (40), and the warning names 20. Repairs cross nothing, because
    // the old value must be at or above the mark and the new one below it.
    const fell = thresholds.find(
      (share) => now < (row.count * share) / 100 && before >= (row.count * share) / 100,
    )
    if (fell) screens.tooltip(tr('main@fduAlert', { 0: tr(`main@grade${row.grade}`), 1: row.name, 2: fell }))
  }
}
