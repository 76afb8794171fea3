/*
 * Checks on a bare player, without a server, that `passTime` renews daily and weekly fields and
 * that `settle` grants a cooking place by level.
 */
import { expect, test } from 'vitest'
import { DAY } from '../../game/shared/time'
import { grow } from '../features/grow'
import { newPlayer, passTime, playerHas } from './player'
import { settle } from './settle'

test('what a feature keeps of a player begins anew with the day or the week, even after a long absence', () => {
  playerHas(() => ({ i: { vip: 3, bc: 7 }, daily: 0, weekly: 0, total: 0 }), {
    // Only `bc` is named within `i`, so the renewal must merge into it: replacing `i` would lose
    // `vip`.
    day: () => ({ i: { bc: 0 }, daily: 0 }),
    week: () => ({ weekly: 0 }),
  })
  const saturday = Date.UTC(2024, 5, 1, 4) / 1000
  const player = newPlayer({ account: 'a', uId: 1, sId: 1, name: '', sex: 1, gm: false, now: saturday })
  const counts = player as unknown as Record<'daily' | 'weekly' | 'total', number>
  const after = (days: number) => {
    Object.assign(counts, { daily: 1, weekly: 1, total: 1 })
    player.i.bc = 9
    passTime(player, player.i.nowTime + days * DAY)
    return [counts.daily, counts.weekly, counts.total, player.i.bc, player.i.vip]
  }
  // From Saturday 04:00 UTC the steps lead to 11:12 the same day, to Sunday, to Monday, when the
  // week turns, and to a Wednesday nine days on.
  expect(after(0.3)).toEqual([1, 1, 1, 9, 3])
  expect(after(0.7)).toEqual([0, 1, 1, 0, 3])
  expect(after(1)).toEqual([0, 0, 1, 0, 3])
  expect(after(9)).toEqual([0, 0, 1, 0, 3])
})

test('whoever has come as far as the kitchen has a place to cook, and keeps those that were bought', () => {
  const player = newPlayer({ account: 'a', uId: 1, sId: 1, name: '', sex: 1, gm: false, now: 1e9 })
  const placesAt = (lv: number) => {
    grow(player, lv)
    settle(player)
    return player.i.cookNum
  }
  expect([placesAt(36), placesAt(37)]).toEqual([0, 1])
  player.i.cookNum = 3
  // Settling may raise the number to 1, but must not lower 3.
  expect(placesAt(40)).toBe(3)
})
