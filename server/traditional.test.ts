/*
 * Holds the quick converter against the library's own.
 */
import { Converter } from 'opencc-js'
import { expect, test } from 'vitest'
import { toTraditional } from './traditional'

test('signs take the form that their word asks for, as the library would write it', () => {
  // 发 becomes 發 in 发现 but 髮 in 头发; 𠮷 takes two UTF-16 units.
  const text =
    '皇后后来发现头发里有干粮，一面吃面一面说：干杯！{name}只剩一只钟，复活后系统才开启。𠮷时已到，台上了结恩怨'
  expect(toTraditional(text)).toBe(Converter({ from: 'cn', to: 'tw' })(text))
  expect(toTraditional('为何发兵这里')).toBe('為何發兵這裡')
})
