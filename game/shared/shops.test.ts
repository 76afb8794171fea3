import { expect, test } from 'vitest'
import { getway } from './growth/rows/getway'
import { item } from './growth/rows/item'
import { PropId } from './propIds'
import { shops } from './shops'

test('shops sell what there is, and each of their goods has a number of its own', () => {
  for (const [type, wares] of Object.entries(shops)) {
    const unknown = wares.filter((ware) => 'itemId' in ware && !item[ware.itemId])
    const numbers = wares.map(({ id }) => id)
    expect([unknown, numbers], type).toEqual([[], [...new Set(numbers)]])
  }
})

test('whoever lacks what a shop sells hears of a way to it', () => {
  const sold = Object.values(shops).flatMap((wares) =>
    wares.flatMap((ware) => ('itemId' in ware ? ware.itemId : [])),
  )
  const waysOf = (id: number) => item[id]!.getway?.split(',') ?? []
  expect(sold.filter((id) => !waysOf(id).some((way) => getway[way]))).toEqual([])
  expect(waysOf(483)).toEqual(['10', '17'])
  // What pays in place of ingots: for courage, a return to life, an hour of training and another face.
  const { inspireItem, rebornItem, freeSettleItem, yirong } = PropId
  for (const id of [inspireItem, rebornItem, freeSettleItem, yirong])
    expect([id, waysOf(id)]).not.toEqual([id, []])
  // Its own ways come first, and none twice.
  expect(waysOf(175)).toEqual(['34', '28', '41', '10', '11', '17'])
})
