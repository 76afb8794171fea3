/*
 * Checks damageFigure against a table of blows, each with its log, the index of the hit or row,
 * and the whole figure expected, so that a needless icon fails as well as a wrong number.
 */
import { expect, test } from 'vitest'
import { damageFigure, type FigureLog } from './damageFigure'

const crit = 'icon_fight_crit_png'

// Index 1 picks the second part: 5 out of 9 with that hit's own crit, or 7 out of 9 in a column. A
// column of one shows the full 9, since only longer ones are split.
test.each<[string, FigureLog, number, { text?: string; font?: string; icon?: string; scale: number }]>([
  ['a hit', { ht: 7 }, 0, { text: '-7', font: 'damage_white_fnt', scale: 0.8 }],
  ['a critical hit', { ht: 70, ct: 1 }, 0, { icon: crit, text: '-70', font: 'damage_yellow_fnt', scale: 1 }],
  ['a miss', { miss: 1, ht: 0 }, 0, { icon: 'icon_fight_miss_png', scale: 0.8 }],
  [
    'the second hit of a double blow',
    {
      ht: 9,
      muiltHt: [
        { ht: 4, hp: 5 },
        { ht: 5, hp: 0, ct: 1 },
      ],
    },
    1,
    { icon: crit, text: '-5', font: 'damage_yellow_fnt', scale: 1 },
  ],
  [
    'a row of a column',
    { ht: 9, cht: [{ ht: 2 }, { ht: 7 }] },
    1,
    { text: '-7', font: 'damage_white_fnt', scale: 0.8 },
  ],
  ['a column of one', { ht: 9, cht: [{ ht: 2 }] }, 0, { text: '-9', font: 'damage_white_fnt', scale: 0.8 }],
  [
    'what the attacker gained, whatever he struck',
    { ht: 9, cht: [{ ht: 2 }, { ht: 7 }], ahp: { hp: 50, addHp: 3 }, isAtk: 2 },
    0,
    { text: '+3', font: 'damage_green_fnt', scale: 0.8 },
  ],
  ['a healing', { addHp: 12, isAtk: true }, 0, { text: '+12', font: 'damage_green_fnt', scale: 0.8 }],
])('%s has its number', (_, log, idx, figure) => {
  expect(damageFigure(log, idx)).toEqual(figure)
})
