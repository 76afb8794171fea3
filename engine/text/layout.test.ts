/*
 * Runs layoutText against a made-up letter measure, so that each expected break and size can be
 * worked out by hand without a canvas. The measure has to be in place before the first layout,
 * because measured widths are remembered per font.
 */
import { beforeAll, describe, expect, test } from 'vitest'
import { type LayoutOptions, layoutText } from './layout'
import { textMeasurer } from './measure'
import type { TextElement } from './textElement'

/** Chinese letters as wide as their size, others half of it. */
beforeAll(() => {
  textMeasurer.width = (text, font) => {
    const size = Number.parseFloat(font.match(/([\d.]+)px/)![1])
    // Array.from walks whole characters, so an emoji of two code units counts once: 20 wide at
    // size 20.
    return Array.from(text).reduce((width, char) => width + (char >= '\u2010' ? size : size / 2), 0)
  }
})

/**
 * At size 20 a Chinese letter takes 20 and a Latin letter, digit or blank 10.
 */
function layOut(text: string | TextElement[], width = Infinity, more: Partial<LayoutOptions> = {}) {
  const elements = typeof text === 'string' ? [{ text }] : text
  return layoutText(elements, { size: 20 }, { width, lineSpacing: 0, letterSpacing: 0, ...more })
}

function lines(text: string | TextElement[], width?: number): string[] {
  return layOut(text, width).lines.map((line) => line.elements.map((element) => element.text).join(''))
}

describe('line ends', () => {
  // 'sword ' is 60 wide but fits into 50, as its single last blank is not counted; three blanks
  // after 80 make 110, so they move on together.
  test.each([
    ['fits exactly', '江湖路远', 80, ['江湖路远']],
    ['between any two Chinese letters', '江湖路远', 40, ['江湖', '路远']],
    ['no full stop at the start of a line', '江湖路。', 60, ['江湖', '路。']],
    ['no opening bracket at the end of a line', '江湖《路》', 60, ['江湖', '《路》']],
    ['English words stay whole', 'sword of dawn', 60, ['sword ', 'of ', 'dawn']],
    ['a last blank needs no room', 'sword dawn', 50, ['sword ', 'dawn']],
    ['a number stays with its sign', '攻击+150%', 60, ['攻击', '+150%']],
    ['a word longer than the line is cut', 'aaaaaaaa', 30, ['aaa', 'aaa', 'aa']],
    ['a line is never empty, however narrow', '江湖', 5, ['江', '湖']],
    ['a gap for an inline picture moves as one', '花费元宝   吗', 100, ['花费元宝', '   吗']],
    ['characters of two code units stay whole', '😀😀', 10, ['😀', '😀']],
    ['the text says so', '江\n\n湖', undefined, ['江', '', '湖']],
  ])('%s', (_name, text, width, expected) => {
    expect(lines(text, width)).toEqual(expected)
  })

  test('the rules hold across differently styled runs', () => {
    // 江湖路 alone would fill the 60, but the comma of the next run may not begin a line and takes 路
    // along.
    const runs = [{ text: '江湖路', style: { textColor: 1 } }, { text: '，远' }]
    expect(lines(runs, 60)).toEqual(['江湖', '路，远'])
  })

  test('no letter is lost', () => {
    const text = '他说：“江湖路远, see you（再见）…” 100% 的  人'
    // Widths below one letter are included: each line must still take a character, or the loop
    // would not end.
    for (let width = 1; width < 500; width += 7) expect(lines(text, width).join('')).toBe(text)
  })
})

test('sizes: the largest letters give a line its height, spacing stands between lines', () => {
  const runs = [{ text: '江' }, { text: '湖', style: { size: 40 } }, { text: '\n路' }]
  const { width, height, lines } = layOut(runs, Infinity, { lineSpacing: 6 })
  // Height is 40 + 6 + 20.
  expect({ width, height, first: lines[0].height }).toEqual({ width: 60, height: 66, first: 40 })
  // Spacing follows the last letter too: 2 × (20 + 5).
  expect(layOut('江湖', Infinity, { letterSpacing: 5 }).width).toBe(50)
  expect(layOut('')).toMatchObject({ width: 0, height: 0 })
})
