/*
 * Checks which runs of text and style the markup parser yields, and that escaped text comes back
 * unchanged. Most cases are rows of one table, run through the same comparison.
 */
import { expect, test } from 'vitest'
import { escapeMarkup, HtmlTextParser } from './htmlTextParser'

/**
 * A fresh parser for each case, so none depends on another.
 */
const parse = (markup: string) => new HtmlTextParser().parser(markup)

// Each row holds the test's name, the markup and the expected pairs of text and style. `{}` stands
// for a run without any style.
test.each([
  ['plain text', '江湖', [['江湖', {}]]],
  [
    'colours in every notation',
    '<font color=5813297>a</font><font color=\'#ff0000\'>b</font><FONT Color="0x00ff00">c</FONT>',
    [
      ['a', { textColor: 5813297 }],
      ['b', { textColor: 0xff0000 }],
      ['c', { textColor: 0x00ff00 }],
    ],
  ],
  [
    'all of a font',
    "<font size='28' fontfamily='Song Ti' stroke=1.5 strokeColor=#102030>a</font>",
    [['a', { size: 28, fontFamily: 'Song Ti', stroke: 1.5, strokeColor: 0x102030 }]],
  ],
  [
    'nested styles end where they began',
    '<b>a<u>b</u></b>c',
    [
      ['a', { bold: true }],
      ['b', { bold: true, underline: true }],
      ['c', {}],
    ],
  ],
  ['links', "<u><a href='event:copy_a>b'>x</a></u>", [['x', { underline: true, href: 'event:copy_a>b' }]]],
  ['line ends', 'a<br>b<br/>c', [['a\nb\nc', {}]]],
  ['unknown tags go, their content stays', '<div class="x">a<img src=1 /></div>', [['a', {}]]],
  ['entities', '&lt;b&gt; &amp;amp; &#20013; &nothing;', [['<b> &amp; 中 &nothing;', {}]]],
  ['broken markup shows', 'a < b, <font color=', [['a < b, <font color=', {}]]],
  [
    'what was never closed or never opened',
    '</i><b>a<i>b</b>c',
    [
      ['a', { bold: true }],
      ['b', { bold: true, italic: true }],
      ['c', {}],
    ],
  ],
  ['a colour that is none', '<font color=red>a</font>', [['a', {}]]],
])('%s', (_name, markup, expected) => {
  // The whole list is compared, so runs must also be joined as expected: "a<br>b<br/>c" has to
  // give one run, not five.
  expect(parse(markup).map(({ text, style }) => [text, style])).toEqual(expected)
})

test('the words of other players cannot become markup', () => {
  // Holds all five characters that escapeMarkup replaces.
  const name = `<a href='event:x'>&"`
  expect(parse(`<b>${escapeMarkup(name)}</b>`)).toEqual([{ text: name, style: { bold: true } }])
})
