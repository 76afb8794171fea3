/*
 * Checks the computed floors of the tower against the list of its keepers, joined by `bossId`.
 */
import { expect, test } from 'vitest'
import { STAGES, stageOf } from '../tower'
import { keepers, towerFloors } from './tower'

test('behind each door of the tower stands one person, and a master behind the last of a storey', () => {
  const wrong = Object.values(towerFloors).filter(({ id, bossId }) => {
    const found = keepers.filter((keeper) => keeper.id === bossId)
    return found.length !== 1 || found[0]!.isMaster !== (stageOf(id) === STAGES)
  })
  expect(wrong).toEqual([])
})

test('whoever climbs the tower does not meet the same face twice in a row', () => {
  // Neighbours are compared by name, because a guard and a master have different ids even when
  // they borrow one person's face.
  const nameOf = new Map(keepers.map(({ id, name }) => [id, name]))
  const names = Object.values(towerFloors).map(({ bossId }) => nameOf.get(bossId))
  expect(names.filter((name, at) => name === names[at + 1])).toEqual([])
})
