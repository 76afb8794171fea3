/*
 * Checks that a player's power, the attributes on his card and the modules listed there agree. One
 * player is settled, grown twice and settled again before his card is read.
 */
import { expect, test } from 'vitest'
import { powerOf } from '../../game/shared/power'
import { newPlayer } from '../world/player'
import { settle } from '../world/settle'
import { playerCard } from './cards'
import { grow } from './grow'

const start = { account: 'a', uId: 1, sId: 1, name: '', gm: false, now: 1e9 }

test.each([1, 2])('whoever grows up (sex %i) has a page that adds up to the power in lists', (sex) => {
  const player = newPlayer({ ...start, sex })
  settle(player)
  expect(player.i).toMatchObject({ fp: 269, equipWearInfo: 0 })
  // The second growth replaces the pieces of the first but goes on numbering, hence number 12 at
  // position 6 though only six pieces are listed.
  for (const lv of [10, 30]) grow(player, lv)
  settle(player)
  const { i, attrs, formatAttrs, moduleAttrs } = playerCard(player)
  expect(i.fp).toBeGreaterThan(10_000)
  expect(powerOf(attrs)).toBe(i.fp)
  const lines = Object.values(formatAttrs).flatMap((line) => Object.values(line))
  const powers = lines.map((module) => (typeof module === 'object' ? module.fp : 0))
  const shown = [...powers, ...Object.values(moduleAttrs).map((each) => powerOf(each))]
  // Without a first value this throws on an empty list, so a card that lists nothing fails too.
  const sum = shown.reduce((a, b) => a + b)
  expect(i.fp! - sum).toBeGreaterThanOrEqual(0)
  expect(i.fp! - sum).toBeLessThan(50)
  // Others have no list of this player's pieces: each comes with its position, under a number never used before.
  expect(i.equip!['6']).toMatchObject({ cId: 12, eId: 20464, lv: 15 })
  expect(player.equipList).toHaveLength(6)
})
