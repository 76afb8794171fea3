/*
 * Checks what the view offers for a formation at a given level, and how its bonuses are worded.
 * The cases pair the guild's level with the level looked at, from none yet up to the top.
 */
import { expect, test } from 'vitest'
import { useTexts } from '../../../core/testing'
import { formationLevels } from '../../../shared/guild/formations'
import { bonusRows, shownLevel } from './shownLevel'

useTexts()
const rows = formationLevels[1]!
const show = (level: number, viewed: number, isInUse = false) => shownLevel(rows, { level, viewed, isInUse })

/** The row's level, what can be done, and the arrows. */
test.each<[level: number, viewed: number, lv: number, can: string, arrows: string]>([
  [0, 0, 1, 'preview activate', 'open'],
  [0, 1, 1, 'preview', 'left grey'],
  [1, 1, 1, 'activate upgrade', 'open'],
  [1, 2, 2, 'preview', 'left grey'],
  [9, 9, 9, 'activate upgrade', 'open'],
  [9, 10, 10, 'preview', 'left hidden'],
  [10, 10, 10, 'activate top', 'hidden'],
])('of a formation of level %i, level %i', (level, viewed, lv, can, arrows) => {
  // The formation is not in use in these cases, so activate appears wherever the level looked at
  // is the guild's own.
  const shown = show(level, viewed)
  const words = {
    preview: shown.isPreview,
    activate: shown.canActivate,
    upgrade: shown.canUpgrade,
    top: shown.isTop,
  }
  // Level 0 has no row of its own and shows the first one.
  expect(shown.row.lv).toBe(lv)
  expect(Object.entries(words).flatMap(([word, is]) => (is ? word : []))).toEqual(can.split(' '))
  // The left arrow adds a word only if it shows; the right one always has a word.
  expect([...(shown.left ? ['left'] : []), shown.right].join(' ')).toBe(arrows)
})

test('bonuses are said in percent, from two members on', () => {
  // Bonuses are in ten-thousandths with the base included: 10500 less 10000, divided by 100, gives
  // +5%. The key 1_5 means formation 1 with five members.
  const row = { ...rows[0]!, '1_5': 10_500 }
  const said = bonusRows(1, { ...show(1, 1), row })
  expect(said).toHaveLength(10)
  expect([said[0], said[4]]).toMatchObject([
    { key: 'atk', specStr: 'main@btnUnActivite' },
    { key: 'atk', specStr: '+5%' },
  ])
})
