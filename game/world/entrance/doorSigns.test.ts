/*
 * Compares the door pictures with the chapter list: levels of chapters with more than one level
 * have a sign with their name, and there are no further signs.
 */
import { expect, test } from 'vitest'
import { pictures } from '../../resource/art/doors.json'
import { chapters } from '../../shared/world/chapters'

test('the signs at the doors name the levels behind them', () => {
  const levels = chapters.flatMap((chapter) => (chapter.levels.length > 1 ? chapter.levels : []))
  const words = Object.fromEntries(levels.map(({ id, name }) => [id, { words: name }]))
  expect(pictures['tip_mission_{}.png'].each).toEqual(words)
})
