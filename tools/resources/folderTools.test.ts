/*
 * Tries the tools that write lists and chart points on a real folder in the system's temporary
 * place. Each test lays out its files with "write", runs a tool on the folder and reads back what
 * it wrote. Whatever the tool prints is caught in "lines", so that warnings can be compared too.
 * Folder and lines are new for each test.
 */
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { checkResource } from './checkResource'
import { checkThm } from './checkThm'
import { type ChartFigure, wuxuePos } from './wuxuePos'

let folder: string
let lines: string[]

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'resource-'))
  lines = []
  // The replacement also keeps the tools' messages out of the test output.
  vi.spyOn(console, 'log').mockImplementation((...words) => lines.push(words.join(' ')))
})
afterEach(() => {
  // The real console comes back before the folder is removed, so later output is not swallowed.
  vi.restoreAllMocks()
  rmSync(folder, { recursive: true })
})

function write(files: Record<string, string>): void {
  for (const [path, content] of Object.entries(files)) {
    mkdirSync(dirname(join(folder, path)), { recursive: true })
    writeFileSync(join(folder, path), content)
  }
}
const read = (path: string) => readFileSync(join(folder, path), 'utf8')

test('the resource lists name every file below the top, sources and lists left out', () => {
  write({
    'README.md': '',
    'skins/ASkin.exml': '',
    'assets/README.md': '',
    'assets/a.b.png': '',
    'assets/old.res.json': '',
    'assets/skins/x.exml': '',
    'assets/constructor.valueOf': '',
    'locate/zh_cn/common.json': '{}',
  })
  checkResource(folder)
  expect(read('default.res.json')).toMatch(/^\{"groups":\[\],"resources":\[/)
  const resources = JSON.parse(read('default.res.json')).resources as { url: string }[]
  // The order of a folder's entries is not relied on. localeCompare puts "constructor" before
  // "README", which a plain comparison of characters would not.
  expect(resources.sort((a, b) => a.url.localeCompare(b.url))).toEqual([
    { url: 'assets/a.b.png', type: 'image', name: 'a.b_png' },
    { url: 'assets/constructor.valueOf' },
    { url: 'assets/README.md', name: 'README_md' },
    { url: 'assets/skins/x.exml' },
  ])
  expect(JSON.parse(read('locate/zh_cn/default.res.json')).resources).toEqual([
    { url: 'locate/zh_cn/common.json', type: 'json', name: 'common_json' },
  ])
  // The ending "valueOf" is also the name of a method that every object inherits, and must still
  // count as unknown.
  expect(lines.sort()).toEqual(['遗漏类型 constructor.valueOf', '遗漏类型 x.exml'])
})

test('the lists of a folder that the client starts from take new files in and keep the rest', () => {
  const button = { url: 'assets/ui/btn.png', type: 'image', name: 'btn_png', scale9grid: '1,1,2,2' }
  // The address lacks "locate/zh_cn/", which tells the tool that this list counts from its own
  // folder; new addresses are then shortened in the same way.
  const texts = { url: 'common.json', type: 'json', name: 'common_json' }
  const groups = [{ name: 'ui', keys: 'btn_png' }]
  write({
    'assets/ui/btn.png': '',
    'assets/ui/new.png': '',
    'locate/zh_cn/common.json': '{}',
    'default.res.json': JSON.stringify({ groups, resources: [button, { url: 'assets/gone.png' }] }),
    'locate/zh_cn/default.res.json': JSON.stringify({ groups: [], resources: [texts] }),
  })
  checkResource(folder)
  // The grid and the groups survive because they are taken from the old list, while gone.png drops
  // out because no file stands behind it.
  expect(JSON.parse(read('default.res.json'))).toEqual({
    groups,
    resources: [button, { url: 'assets/ui/new.png', type: 'image', name: 'new_png' }],
  })
  expect(JSON.parse(read('locate/zh_cn/default.res.json')).resources).toEqual([texts])
})

test('the theme list holds each skin once and tells of wrong names', () => {
  // The XML line in front matters: the tool's pattern wants a character before the tag, and here
  // the line break is that character.
  const skin = (name: string) => `<?xml version="1.0"?>\n<e:Skin class="${name}" xmlns:e="ui"/>`
  write({
    'skins/a/BarSkin.exml': skin('FooSkin'),
    'skins/b/BarSkin.exml': skin('BarSkin'),
    'skins/b/note.txt': 'no skin',
    'skins/b/FirstSkin.exml': '<e:Skin class="FirstSkin"/>',
    'skins/stock/ButtonSkin.exml': skin('ButtonSkin'),
  })
  checkThm(folder)
  const theme = JSON.parse(read('default.thm.json'))
  expect(Object.keys(theme)).toEqual(['skins', 'autoGenerateExmlsList', 'path', 'exmls'])
  expect(Object.keys(theme.skins)).toHaveLength(13)
  // FirstSkin.exml opens with the tag itself and is therefore not found. The stock skin is left
  // out by its path. The second BarSkin.exml is a duplicate by file name, although its class is
  // the one that fits.
  expect(theme.exmls).toEqual(['resource/skins/a/BarSkin.exml'])
  expect(lines).toEqual([
    'ClassName 与 SkinName 不一致 ./skins/a/BarSkin.exml',
    '重名Skin ./skins/b/BarSkin.exml',
  ])
})

test('chart points go from the skin into the table under their figure', () => {
  const group = (inside: string, place = '') => `<e:Group ${place}>${inside}</e:Group>`
  // Seven points run from x="02.9" to x="62.9". The fractions show how numbers are cut: 2.9
  // becomes 2, and -3.7 becomes -3 and not -4.
  const points = Array.from({ length: 7 }, (_, i) => group('', `x="${i}2.9" y="-3.7"`)).join('')
  // The bends have no y, which has to be read as 0.
  const bends = Array.from({ length: 7 }, (_, i) => group('', `x="${i}"`)).join('')
  write({
    'skins/wuxue/FullWuxue2Skin.exml': `<e:Skin xmlns:e="ui"><e:Image/>${group(group(group(bends) + points))}</e:Skin>`,
    'assets/config/wuxuePosConf.json': '{"1":{"1":{"1":"kept"}}}',
  })
  const figure: ChartFigure = { sex: 1, kind: 'sect', sect: 4, position: 4, fashion: 119101, unisex: true }
  wuxuePos(folder, figure)
  // The second run writes to the same table, so it must add its entry and leave the first one in
  // place.
  wuxuePos(folder, { ...figure, kind: 'fashion' })
  const table = JSON.parse(read('assets/config/wuxuePosConf.json'))
  const record = table['4']['4']['1']
  expect(Object.keys(record)).toEqual(['wx', 'jm', 'wxl', 'jml'])
  // Of the seven points the first six go to "wx" and the last one, with x 62, to "jm"; the bends
  // are divided likewise.
  expect(record.wx).toHaveLength(6)
  expect(record.wx[0]).toEqual({ x: 2, y: -3 })
  expect(record.jm).toEqual([{ x: 62, y: -3 }])
  expect(record.jml).toEqual([{ x: 6, y: 0 }])
  expect(table.fashion['1']['119101']).toEqual(record)
  // The figure has sex 1, but being unisex its fashion is recorded under 2 as well.
  expect(table.fashion['2']['119101']).toEqual(record)
  expect(table['1']['1']['1']).toBe('kept')
})
