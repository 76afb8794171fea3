/*
 * Pins down the two orders that travel gains are put in: the order of telling, and the order in
 * the box.
 */
import { expect, test } from 'vitest'
import { setTable } from '../../../core/testing'
import { asShown, asTold, type TravelGain } from './gains'

// Gives ids 1 to 4 the qualities 4, 4, 8 and 6, so that 1 and 2 tie and must be parted by newness
// and id.
setTable('npc', Object.fromEntries([4, 4, 8, 6].map((quality, at) => [at + 1, { id: at + 1, quality }])))

const at = { buildingId: 1, eventId: 1 }
const met = (npc: number): TravelGain => ({ ...at, npc })
const closer = (npc: number, num = 5): TravelGain => ({ ...at, npc, num })
const threads = (npc: number): TravelGain => ({ ...at, npc, num: 5, toHc: 10 })
const found = (propId: number): TravelGain => ({ ...at, propId, num: 1 })

test('a journey tells of new faces first, and of who came closer from the last to the first', () => {
  const [cake, anna, bea, cleo, dora] = [found(937), closer(1), threads(2), closer(4), met(3)]
  expect(asTold([cake, anna, bea, cleo, dora])).toEqual([dora, cleo, anna, bea, cake])
})

test('in the box people lie before things, rare ones first, and new ones before friends', () => {
  // Both things have the same rank, so 937 stays ahead of 955 just as it came.
  const gains = [found(937), closer(2), met(1), closer(1), threads(4), closer(3), found(955)]
  const before = [...gains]
  expect(asShown(gains)).toEqual([
    closer(3),
    threads(4),
    met(1),
    closer(1),
    closer(2),
    found(937),
    found(955),
  ])
  // The sort must leave the caller's array as it was.
  expect(gains).toEqual(before)
})
