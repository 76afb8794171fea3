/*
 * Holds the chapters, quests and titles against each other, since they refer to one another by
 * bare numbers that no type can check. The tests walk the real tables, so a new quest or spawn is
 * covered as soon as it has its row.
 */
import { expect, test } from 'vitest'
import { FightHeadType as Kind } from '../fight'
import { titleNew } from '../growth/rows/honours'
import { chapters, findLevel } from './chapters'
import { firstQuestOf, quests } from './quests'
import { TaskType } from './taskType'

const levels = chapters.flatMap((chapter) => chapter.levels)

test('everybody who stands in a chapter can be seen there', () => {
  const inRows = [Kind.Monster, Kind.CommonNpc]
  for (const { id, spawns } of levels) {
    // Only these two kinds may go without `at`; a spawn of another kind needs it.
    const hidden = spawns.filter(({ kind, at }) => !at && !inRows.includes(kind))
    expect(hidden, `without a place in ${id}`).toEqual([])
    // Places are found by these numbers: two of one would stand on top of each other.
    const placed = spawns.filter(({ at }) => at).map(({ cId }) => cId)
    expect(new Set(placed).size, `places in ${id}`).toBe(placed.length)
  }
})

test('a new player comes through all chapters by quests alone', () => {
  // The id of the next quest to be walked, counted from 1, so its row is `quests[at - 1]`.
  let at = 1
  for (const { g, levels } of chapters) {
    expect(firstQuestOf(g)).toBe(at)
    // On the way from one chapter to the next players also have something to do elsewhere.
    const isBefore = ({ missionId }: { missionId: number }) =>
      !findLevel(missionId) || levels.some(({ id }) => id === missionId)
    while (quests[at - 1] && isBefore(quests[at - 1]!)) at++
  }
  // A quest that leads back to an earlier chapter stops the walk for good, and `at` then ends
  // short of the length.
  expect(quests.length).toBe(at - 1)
})

test('whoever a quest sends the player against lives in that place', () => {
  for (const { id, type, missionId, bossId } of quests) {
    if (type !== TaskType.RunTime5) continue
    const here = findLevel(missionId)!.level.spawns.map(({ cId }) => cId)
    const wanted = String(bossId).split(',').map(Number)
    expect(
      wanted.every((one) => here.includes(one)),
      `quest ${id}`,
    ).toBe(true)
  }
})

test('quests bring everything that titles are collected from', () => {
  // `need` holds ids with "~" between them; titles without it ask for nothing.
  const pieces = Object.values(titleNew).flatMap(({ need }) => need?.split('~').map(Number) ?? [])
  const given = quests.flatMap(({ awards }) => awards.map(({ propId }) => propId))
  expect(pieces.filter((piece) => !given.includes(piece))).toEqual([])
})
