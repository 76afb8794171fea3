import { SpotStatEvent } from '../../core/report/statEvents'
import { spotStat } from '../../core/report/statReport'
import type { Quest } from '../../shared/world/quests'

/** When a quest is reported: at every tap, when it is done, or both, each with a number of its own. */
const Moment = { tap: 1, done: 2, both: 3 } as const

/** The quest that ends a new player's first steps. */
const firstSteps = 3

/** Some quests are milestones that the publisher counts. */
export function reportTap({ id, statType, statId = '', statParam = '' }: Quest, isDone: boolean): void {
  const [types, names] = [String(statId), String(statParam)].map((list) => list.split(','))
  const report = (at: number) => {
    const type = Number.parseInt(types![at]!, 10)
    const name = statType === Moment.both && names![at] !== '0' ? names![at] : undefined
    if (type) spotStat(name ? { type, name } : { type }, true)
  }
  if (statType === Moment.tap || statType === Moment.both) report(0)
  if (isDone && statType === Moment.done) report(0)
  if (isDone && statType === Moment.both) report(1)
  if (isDone && id === firstSteps) spotStat({ type: SpotStatEvent.newUserDone })
}
