/*
 * Pins down how the compact resource list is expanded into the plain form the resource manager
 * takes. One test covers nested folders, groups and subkeys together, the table covers single file
 * names, and the last covers lists without res.
 */
import { expect, test } from 'vitest'
import { expandCompactResConfig } from './compactList'

const expand = (res: Parameters<typeof expandCompactResConfig>[1] & { res?: object }) =>
  expandCompactResConfig('', res)

test('a compact list becomes a plain one', () => {
  // btn_close_1 gains "_png" because "1" is no known type; common_json ends in one and bgpng ends
  // in "png", so both stay.
  const res = { assets: { ui: { 'btn_close_1.png': '1a2b3c', 'common.json': '9z8y@btn_ok,icon_gold_png' } } }
  const groups = [
    { name: 'preload', keys: 'btn_close_1,common_json,bgpng' },
    { name: 'role', keys: '' },
  ]
  expect(expand({ res, groups })).toEqual({
    groups: [
      { name: 'preload', keys: 'btn_close_1_png,common_json,bgpng' },
      { name: 'role', keys: '' },
    ],
    resources: [
      { name: 'btn_close_1_png', url: 'assets/ui/btn_close_1.1a2b3c.png', type: 'image' },
      {
        name: 'common_json',
        url: 'assets/ui/common.9z8y.json',
        type: 'sheet',
        subkeys: 'btn_ok_png,icon_gold_png',
      },
    ],
  })
})

// No dot means png, and only the first dot of a base name becomes an underscore. Subkeys turn a
// file into a sheet unless its name has "_merge"; "_gather" wins over "_merge".
test.each([
  ['plain', 'h', { name: 'plain_png', url: 'plain.h.png', type: 'image' }],
  ['a.b.c.mp3', 'h', { name: 'a_b.c_mp3', url: 'a.b.c.h.mp3', type: 'sound' }],
  [
    'x_merge.json',
    'h@a',
    { name: 'x_merge_json', url: 'x_merge.h.json', type: 'mergeJson', subkeys: 'a_png' },
  ],
  [
    'x_gather_merge.json',
    'h@a',
    { name: 'x_gather_merge_json', url: 'x_gather_merge.h.json', type: 'gather', subkeys: 'a_png' },
  ],
  ['x_gather.json', 'h', { name: 'x_gather_json', url: 'x_gather.h.json', type: 'gather' }],
  ['x.txt', 'h@a', { name: 'x_txt', url: 'x.h.txt', type: 'sheet', subkeys: 'a_png' }],
  ['x.dat', 'h', { name: 'x_dat', url: 'x.h.dat', type: undefined }],
])('the file %s', (name, content, entry) => {
  expect(expand({ res: { [name]: content }, groups: [] }).resources).toEqual([entry])
})

test('a plain list stays as it is', () => {
  const list = { groups: [], resources: [] }
  // toBe asks for the very same object, not an equal copy.
  expect(expand(list)).toBe(list)
})
