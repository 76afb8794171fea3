/*
 * Checks that `allInTraditional` rewrites the Chinese text inside nested data and leaves numbers,
 * keys and icon names alone.
 */
import { expect, test } from 'vitest'
import { allInTraditional } from './ownWords'

test('all that a design says is written anew, and nothing else of it', () => {
  const design = { rows: [{ id: 5, desc: '帮会成员共消耗体力100点，"同舟共济"', icon: 'icon_1_png' }] }
  expect(allInTraditional(design)).toEqual({
    rows: [{ id: 5, desc: '幫會成員共消耗體力100點，"同舟共濟"', icon: 'icon_1_png' }],
  })
})
