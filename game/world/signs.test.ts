/*
 * Compares the words noted for the painted signs with the names in the chapter tables, so that
 * renaming a level or chapter without its picture fails here.
 */
import { expect, test } from 'vitest'
import { pictures as doors } from '../resource/art/doors.json'
import { pictures as places } from '../resource/art/worldPlaces.json'
import { chapters } from '../shared/world/chapters'

const wordsOf = (signs: Record<string, { words: string }>) =>
  Object.fromEntries(Object.entries(signs).map(([id, { words }]) => [id, words]))

test('painted signs name the places that they stand for', () => {
  // Chapters with a single level add nothing here, so a sign for such a level would fail too.
  const levels = chapters.flatMap((chapter) => (chapter.levels.length > 1 ? chapter.levels : []))
  expect(wordsOf(doors['tip_mission_{}.png'].each)).toEqual(
    Object.fromEntries(levels.map(({ id, name }) => [id, name])),
  )
  expect(wordsOf(places['icon_jianghulu_place_{}.png'].each)).toEqual(
    Object.fromEntries(chapters.map(({ g, name }) => [g, name])),
  )
})
