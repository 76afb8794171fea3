/*
 * Pins the exact colours, markup and wordings that the text helpers give, so that a changed
 * constant shows up here. Logging is muted and the texts are set up once for all tests; only the
 * last test also needs a player.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { playAs, useTexts } from '../testing'
import {
  colorHtml,
  getBaseQuality,
  getQualityColor,
  getQualityStroke,
  ItemQuality,
  qualityHtml,
  statusHtml,
  toneOf,
} from './format'
import { getPlayerName, getQualityGradeName, getServerName, toChineseNumber } from './wording'

beforeAll(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  useTexts()
})

test('whole numbers in words', () => {
  const numbers = [0, 10, 11, 20, 21, 100, 101, 110, 305, 315, '999']
  expect(numbers.map(toChineseNumber)).toEqual([
    '零',
    '十',
    '十一',
    '二十',
    '二十一',
    '一百',
    '一百零一',
    '一百一十',
    '三百零五',
    '三百一十五',
    '九百九十九',
  ])
})

test('markup carries its colours as decimal numbers; a count of nothing is never good', () => {
  // 5813297 is 0x58b431, the bright green. The 0 turns red although `isGood` defaults to true, and
  // the last 5 takes the dark red.
  expect([statusHtml(5), statusHtml(0), statusHtml(5, false, true)]).toEqual([
    '<font color=5813297>5</font>',
    '<font color=13780788>0</font>',
    '<font color=8403238>5</font>',
  ])
  expect(colorHtml('a', 1, 2)).toBe('<font color=1 strokecolor=2 stroke="2">a</font>')
  expect(qualityHtml('剑', ItemQuality.BLUE, true)).toBe(colorHtml('剑', 0x407ecb, 0x24182f))
})

test('bright words in dark text take their dark forms', () => {
  // Brightness above 125 counts as bright. 0x3a2c22 comes to about 47, so for the first three the
  // outline decides: none or a light one means paper, a dark one means dark ground.
  const [onPaper, inLight, outlined, onLacquer] = [
    { textColor: 0x3a2c22, stroke: 0, strokeColor: 0 },
    { textColor: 0x3a2c22, stroke: 2, strokeColor: 0xfff3d8 },
    { textColor: 0x3a2c22, stroke: 2, strokeColor: 0x1b1512 },
    { textColor: 0xfff3d8, stroke: 0, strokeColor: 0 },
  ]
  const green = 0x58b431
  expect([onPaper, inLight, outlined, onLacquer].map((label) => toneOf(label, green))).toEqual([
    0x016b08,
    0x016b08,
    green,
    green,
  ])
  // Cream, the white quality, becomes ink on paper; a colour without another form comes back
  // unchanged.
  expect([toneOf(onPaper, 0xfff8e8), toneOf(onPaper, 0x123456)]).toEqual([0x2e241c, 0x123456])
  const blue = getQualityColor(ItemQuality.BLUE)
  expect([toneOf(onPaper, blue), toneOf(onLacquer, blue)]).toEqual([0x326594, 0x8fc0f2])
})

test('qualities', () => {
  // 7 is the half step above 6, and 11 is no member of the enum.
  expect([3, 7, 10, 11].map(getBaseQuality)).toEqual([3, 6, 10, undefined])
  expect([getQualityStroke('3'), getQualityStroke(99)]).toEqual([0x24182f, 0x32231b])
  expect(getQualityGradeName(ItemQuality.ORANGE)).toBe('橙阶')
})

test('names', () => {
  playAs({ uNa: '令狐' })
  expect([getPlayerName(), getPlayerName('任')]).toEqual(['令狐', '任'])
  expect([getServerName({ name: '华山' }), getServerName({ sId: 3, name: '华山' })]).toEqual([
    '华山',
    '3区-华山',
  ])
})
