/*
 * Raises the great weapon grade by grade and lets unspent ArmIntensify run out. The route pays for
 * the step and starts a timer in armTs if the new grade has a countdown; the `passing` hook
 * compares that timer with the present.
 */
import { shenbingMaster, weaponGrades } from '../../../game/shared/growth/rows/shenbing'
import { writtenRows } from '../../../game/shared/growth/rows/tables'
import { weaponStep } from '../../../game/shared/growth/steps'
import { parsePrizes } from '../../../game/shared/prizes'
import { PropId } from '../../../game/shared/propIds'
import { give, owned, take } from '../../world/holdings'
import { type Player, playerHas } from '../../world/player'
import { pay } from '../../world/steps'
import type { Routes } from '../route'

playerHas(() => ({}), { passing: coolDown })

export const weaponRoutes = {
  'u.v': ({ player, clock }) => {
    const { i } = player
    // The price belongs to the grade held now, so paying comes before the increment; the timer and
    // the award below read the new grade.
    pay(player, weaponStep(i.arm, writtenRows))
    i.arm++
    i.armTs = weaponGrades[i.arm]!.countDown ? clock.seconds : 0
    return { awds: give(player, parsePrizes(shenbingMaster[i.arm]?.award ?? '')) }
  },
} satisfies Routes

/** A great weapon does not wait for ever: unspent spirit is lost after each of its periods. */
function coolDown(player: Player, now: number): void {
  const { i } = player
  const { countDown = 0 } = weaponGrades[i.arm] ?? {}
  if (!i.armTs || !countDown || now < i.armTs + countDown) return
  // Moves on by whole periods, keeping the rhythm: with armTs 1000, a countDown of 100 and now
  // 1250 it becomes 1200, and the next loss is due at 1300.
  i.armTs += countDown * Math.floor((now - i.armTs) / countDown)
  take(player, PropId.ArmIntensify, owned(player, PropId.ArmIntensify))
}
