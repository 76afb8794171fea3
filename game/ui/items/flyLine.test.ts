/*
 * Checks what `lineOf` makes of the kinds of entries and what `tellConversions` makes of rewards
 * won twice, with the texts and growth tables loaded. The upload of reports is mocked, so the last
 * test can count reports without sending them.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { PropModel } from '../../core/items/propModel'
import { useTexts } from '../../core/testing'
import { playTypical, useGrowthTables } from '../../models/testing'
import { type FlyEntry, lineOf, tellConversions } from './flyLine'

/**
 * `vi.mock` runs ahead of the imports, so the function its factory uses must be hoisted too.
 */
const upload = vi.hoisted(() => vi.fn())
vi.mock('../../core/report/uploadLog', () => ({ uploadLog: upload }))

beforeAll(() => {
  useTexts()
  useGrowthTables()
  playTypical(10)
})

const [green, red] = [0x58b431, 0xce2121]

test.each<[string, FlyEntry, object]>([
  [
    'a reward',
    { propId: 175, num: 3 },
    { upper: '强化石', text: 'x3', colour: green, frame: 'box_bg_3_png' },
  ],
  ['much of it', { propId: 101, num: 1_234_567 }, { text: 'x123.45万' }],
  ['less than a million', { propId: 101, num: 123_456 }, { text: 'x123456' }],
  ['a loss', { propId: 101, num: -5 }, { text: '-5', colour: red }],
  ['an entry of the bag', { cId: 175, propId: 101 }, { upper: '强化石', text: 'x1' }],
  ['ingots in place of a token', { propId: 81002, toId: 102, toNum: 20 }, { upper: '元宝', text: 'x20' }],
  ['an attribute', { attr: 'atk', value: 12 }, { text: '攻击+12', colour: green }],
  ['a lost one', { attr: 'atk', value: -12 }, { text: '攻击-12', colour: red }],
  ['an attribute in words', { attr: 'atk', value: -1, specStr: '大增' }, { text: '攻击大增', colour: green }],
  [
    'words with a number',
    { custom: true, name: 'main@lvMax', num: 2 },
    { text: '等级已满+2', colour: green },
  ],
  ['what is not in the tables', { propId: 1, num: 2 }, { text: '' }],
])('%s has its line', (_name, entry, line) => {
  // Compares only the fields a case names, so pictures and the like can be left out.
  expect(lineOf(entry)).toMatchObject(line)
})

test('items of the bag fly as they are', () => {
  // A real `PropModel` takes the first branch of `lineOf`; the plain record with a `cId` above
  // goes through `itemOf` instead.
  const item = new PropModel().init({ cId: 175, num: 2 })
  expect(lineOf(item)).toMatchObject({ upper: '强化石', text: 'x2' })
})

test('what was won twice tells what it has become, and what cannot is reported', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const twice = { toNum: 30, tranNum: 1 }
  // Five entries give four lines. The fourth has no `toId` and is not of a durable kind, so it is
  // reported and dropped; the fifth was not won twice and passes through. Markup is stripped to
  // compare the bare words.
  const lines = tellConversions([
    { propId: 80112, ...twice },
    { propId: 140601, toId: 135, ...twice },
    { propId: 3102, toId: 109, ...twice },
    { propId: 140601, ...twice },
    { propId: 101, num: 1 },
  ]).map((entry) => lineOf(entry).text.replaceAll(/<[^>]*>/g, ''))
  expect(lines).toEqual([
    '重复获得赤霄，已自动转化为30点耐久',
    '获得断水砚，已自动分解为天运银币x30',
    '暂无法习得的武学已转化为武学币',
    'x1',
  ])
  expect(upload).toHaveBeenCalledTimes(1)
})
