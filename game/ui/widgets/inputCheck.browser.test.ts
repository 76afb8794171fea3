/*
 * Checks the cleaning of typed text, the verdicts on names and the recognition of emoji.
 */
import { expect, it } from 'vitest'
import { useTexts } from '../../core/testing'
import { cleanInputText, getNameError, hasEmoji } from './inputCheck'

useTexts()

it('makes one plain line of a typed text', () => {
  expect(cleanInputText('  a\r\nb\nc  ')).toBe('a b c')
  // Trimming comes before the signs are replaced, so the space left by `<` stays in front.
  expect(cleanInputText('<b>@x')).toBe(' b> x')
  expect(cleanInputText('<b>@x', true)).toBe('<b>@x')
})

// The name with `%` is too long as well: the format is judged before the length.
it.each([
  ['', '不能为空!'],
  ['一二三四五六七八九', '长度不能超过8个字符!'],
  ['一二三四五六七八九%', '名字格式不正确'],
  ['一二三四五六七八', undefined],
])('judges the name "%s"', (name, error) => {
  expect(getNameError(name)).toBe(error)
})

it('tells emoji from text', () => {
  for (const text of ['好😀', '1\u20E3', '#\uFE0F\u20E3', '→', '☀', '✂', '⌚', '㊙'])
    expect(hasEmoji(text)).toBe(true)
  for (const text of ['[好] #1', '，。！？《》', 'abc', '']) expect(hasEmoji(text)).toBe(false)
})
