/*
 * Checks that totals only grow and that a day or week is measured as the difference from a copy
 * taken when it began.
 */
import { expect, test } from 'vitest'
import { PropId } from '../../game/shared/propIds'
import { DAY } from '../../game/shared/time'
import { count, countedSince } from './counters'
import { take } from './holdings'
import { newPlayer, passTime, upToDate } from './player'

/** A Friday. */
const NOW = Date.UTC(2027, 0, 1) / 1000
const role = { account: '', uId: 1, sId: 1, name: '', sex: 1, gm: false, now: NOW }

test('a span holds what was done in it, also for who has played long before there were any', () => {
  const { spans, ...saved } = newPlayer(role)
  saved.counts.costPhy = 900
  // Saved without spans: the first copies already hold the 900, so none of it counts as done
  // today.
  const player = upToDate(saved as ReturnType<typeof newPlayer>)
  const done = () => {
    const { day, week } = player.spans
    return [day, week].map((mark) => countedSince(player, mark!, 'costPhy'))
  }
  passTime(player, NOW + 10)
  expect(done()).toEqual([0, 0])
  count(player, 'costPhy', 5)
  expect(done()).toEqual([5, 5])
  passTime(player, NOW + DAY)
  count(player, 'costPhy', 2)
  // Saturday takes a new copy for the day, while the week still has Friday's 5.
  expect(done()).toEqual([2, 7])
  // Monday begins both anew.
  passTime(player, NOW + 3 * DAY)
  expect(done()).toEqual([0, 0])
})

test('what is spent counts, and what was refused does not', () => {
  const player = newPlayer(role)
  player.i.gc = 50
  take(player, PropId.gc, 30)
  expect(() => take(player, PropId.gc, 30)).toThrow()
  // 20 are left after the first payment, so the second throws before it is counted.
  expect(player.counts).toEqual({ login: 1, costGc: 30 })
})
