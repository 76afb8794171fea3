/*
 * Runs the steps of the resource build on small made-up inputs: tables and texts, the checks of
 * names in code, groups and the packing of a release. The fault tests compare the whole list, so a
 * fault too many fails them just as a missing one does. The release tests go one step further and
 * read the result back through the client's own list expansion, and one also through its resource
 * manager, so that both sides must agree on the format.
 */
import { expect, test } from 'vitest'
import { ResourceManager } from '../../engine/resource/resourceManager'
import { decodeTable, type Table } from '../../framework/data/tableCodec'
import { expandCompactResConfig } from '../../game/boot/resources/compactList'
import type { Drawing } from './art'
import { BlockNames } from './blockNames'
import { checkNames } from './codeNames'
import { Faults } from './faults'
import type { BuiltFile } from './files'
import { readGroups } from './groups'
import { releaseFiles, short } from './release'
import { SkinParts } from './skinParts'
import { checkPictures, checkReferences, tableFiles } from './tables'
import { converter, Texts } from './texts'

test('texts of tables become keys of the module that is loaded before them; the file is enciphered', async () => {
  const texts = new Texts()
  // The same words stand at the top of the row and inside a nested list, so the expectation below
  // also proves that equal texts of a table share one key.
  const tables = new Map([['item', { 7: { name: '玄铁', icon: 'a_png', list: [{ name: '玄铁' }] } }]])
  const [file] = tableFiles({ tables, later: new Set() }, texts)
  const content = String(await file!.make())
  expect(content).not.toContain('icon')
  // The content has to be decoded before it can be compared, as not even the column name "icon"
  // may be legible in it.
  const row = (decodeTable(content) as any)[7]
  expect(row).toEqual({ name: row.name, icon: 'a_png', list: [{ name: row.name }] })
  expect(row.name).toMatch(/^item@-?[a-z\d]+$/)
  expect(texts.get(row.name)).toBe('玄铁')
})

test('an id that points to no row of its table is a fault', () => {
  const faults = new Faults()
  const tables = new Map<string, Table>([
    ['a', { 1: { ids: '2,3', deep: [{ id: 4 }, { id: 2 }], none: 0 } }],
    ['b', { 2: {}, 4: {} }],
  ])
  // The columns cover a list written as text, a path into nested rows, a 0 that points nowhere and
  // a column that the table lacks. Only the 3 in "2,3" is a fault, since b has the rows 2 and 4.
  checkReferences(tables, faults, { a: { ids: 'b', 'deep.id': 'b', none: 'b', absent: 'b' } })
  expect(faults.list).toEqual(['game/resource/config/a: row 1: ids is 3, but b has no such row'])
})

test('what is shown by a picture has one', () => {
  const faults = new Faults()
  const tables = new Map<string, Table>([['a', { 1: { icon: 7 }, 2: { icon: 8 }, 3: { icon: 9 }, 4: {} }]])
  // One existing picture out of several patterns is enough: 7 is found as a_7_png and 8 as
  // b_8_png. 9 has neither, and the fault names the first pattern only. Row 4 has no icon and
  // needs none.
  checkPictures(tables, new Set(['a_7_png', 'b_8_png']), faults, { a: { icon: ['a_*_png', 'b_*_png'] } })
  expect(faults.list).toEqual([
    'game/resource/config/a: row 3: no picture "a_9_png"; its recipe belongs into game/resource/art/',
  ])
})

test('traditional texts keep placeholders and follow the exceptions', () => {
  const convert = converter({ words: { 登陸: '登入' }, texts: { 'a@b': '自定' } })
  // The exception is written in traditional characters, so it applies to converted text: 登陆
  // becomes 登陸 and then 登入. The placeholder and the tag come through unchanged.
  expect(convert('a@c', '正在登陆{name}<font color=0xffffff>万</font>')).toBe(
    '正在登入{name}<font color=0xffffff>萬</font>',
  )
  // An exception for a key replaces the whole text, whatever the simplified one says.
  expect(convert('a@b', '别的')).toBe('自定')
})

test('names in code must exist, those put together at run time in some form', () => {
  const faults = new Faults()
  const texts = new Texts()
  texts.add('common', 'ok', '确 定')
  const source = [
    "load('btn_ok_png')",
    // biome-ignore lint/suspicious/noTemplateCurlyInString: source code
    'load(`box_${icon}_png`, `gone_${icon}_png`)',
    "// 'comment_png'",
    "name + '_png'; tr('common@ok'); tr('common@okk'); 'someone@example'",
    "this.skinName = 'ASkin'; this.skinName = 'ASkinn'",
  ].join('\n')
  // With box_1_png known, the name put together as "box_*_png" has a match, while "gone_*_png" has
  // none.
  const known = {
    resources: new Set(['btn_ok_png', 'box_1_png']),
    skins: new Set(['ASkin']),
    texts,
    themes: new Set(['a']),
    groups: new Set(['a', 'b']),
  }
  checkNames('game/a.ts', source, known, faults)
  // Themes and groups are looked up only for files below game/core/openers/, hence the second
  // place. The groups are split at "&", so a and b pass and c alone is told.
  const opener = "openFeature({ bundle: 'a', locale: 'common', theme: 'aa', resGroup: 'a&b&c' })"
  checkNames('game/core/openers/a.ts', opener, known, faults)
  // What follows the semicolon, guesses and advice, is cut off, so that its wording can change
  // without breaking this test.
  expect(faults.list.map((fault) => fault.split(';')[0])).toEqual([
    // biome-ignore lint/suspicious/noTemplateCurlyInString: source code
    'game/a.ts:2: no resource "gone_${icon}_png"',
    'game/a.ts:4: no text "common@okk"',
    'game/a.ts:5: no skin "ASkinn"',
    'game/core/openers/a.ts:1: no theme "aa"',
    'game/core/openers/a.ts:1: no resGroup "c"',
  ])
})

test('whoever waits for data of the server names what somebody fills', () => {
  const faults = new Faults()
  const blocks = new BlockNames()
  blocks.read('server/a.ts', "view.follow('Mail.getList', read)")
  // The second call carries a type argument between the name and the bracket and must be
  // recognised all the same.
  blocks.read('game/a.ts', "cache.onChange('Mail.getList', show)\ncache.onCache<Mail>('Mail.getLists', show)")
  blocks.check(faults)
  expect(faults.list).toEqual(['game/a.ts:2: nobody fills the block "Mail.getLists"; perhaps Mail.getList'])
})

test('a view declares parts that its skin has, and every one that it has', () => {
  const faults = new Faults()
  const parts = new SkinParts(
    new Map([
      ['ASkin', ['btn_ok', 'lbl_name']],
      ['RowSkin', ['img']],
    ]),
  )
  parts.read(
    'game/a.ts',
    `class A extends UIComponent {
      declare btn_ok: Button
      declare lbl_nmae: Label
      declare later?: Label
      declare data: Row
      private count = 0
      constructor() { super(); this.skinName = 'ASkin' }
    }
    class B extends A {
      lbl_name!: Label
    }
    class Row extends Item {
      declare img: Image
      declare imgg: Image
    }
    class Model extends BaseModel {
      declare rows: Row[]
    }`,
  )
  parts.check(faults)
  // B sets no skin and is measured against that of A, its parent. Row has none in its line either,
  // so its parts may come from any skin. The optional part, the field "data" and the fields of the
  // model raise no fault.
  expect(faults.list).toEqual([
    'game/a.ts:3: no part "lbl_nmae" in ASkin; perhaps lbl_name',
    'game/a.ts:10: "lbl_name" is a part of the skin: write "declare lbl_name"',
    'game/a.ts:14: no part "imgg" in any skin; perhaps img',
  ])
})

test('the pictures of a recipe file are a group, also where the list of groups has only its name', async () => {
  const files = ['letter.png', 'stamp.fnt', 'stamp.png']
  // Only the feature and the file name are filled in; the cast hides that the rest of a drawing is
  // absent.
  const drawings = files.map((file) => ({ feature: 'mail', file }) as Drawing)
  const groups = await readGroups(new Map(), drawings, new Faults())
  // A font brings its picture along.
  expect(groups.find(({ name }) => name === 'mail')?.keys).toEqual(['letter_png', 'stamp_fnt'])
})

test('a release packs pictures of a folder and lists them under the names that the client uses', async () => {
  const picture = (path: string, size: [number, number]): BuiltFile => ({
    path,
    key: `key of ${path}`,
    make: () => '',
    size,
    grid: '1,1,2,2',
  })
  // The sizes decide the outcome: the two buttons share a sheet, and the panel of 700 by 1000 gets
  // one of its own. The jpg has no size and stays a single file.
  const files: BuiltFile[] = [
    picture('assets/kit/btn_a.png', [100, 40]),
    picture('assets/kit/btn_b.png', [80, 40]),
    picture('assets/kit/panel.png', [700, 1000]),
    { path: 'assets/kit/bg.jpg', key: '0123456789', make: () => '' },
    { path: 'default.thm.json', key: 'theme', make: () => '' },
    { path: 'locate/zh_cn/locale_common.json', key: 'chinese1', make: () => '' },
    { path: 'locate/zh_hant/locale_common.json', key: 'chinese2', make: () => '' },
  ]
  const released = releaseFiles(files, [{ name: 'preload', keys: ['btn_a_png', 'bg_jpg'] }])
  const json = async (path: string) =>
    JSON.parse(String(await released.find((file) => file.path === path)!.make()))
  const list = await json('default.res.json')
  // In a group "_png" is left out and other endings stay, so btn_a_png is written as btn_a but
  // bg_jpg in full.
  expect(list.groups).toEqual([{ name: 'preload', keys: 'btn_a,bg_jpg' }])
  // Files of a language do not appear in the common list; the list in that language's folder has
  // them.
  expect(list.res.locate).toEqual({})
  const { kit } = list.res.assets
  // For a single file the list holds the first eight characters of its key.
  expect(kit['bg.jpg']).toBe('01234567')
  // The entry of a sheet joins its hash and the pictures in it with "@". The hash is part of the
  // sheet's file name, so the sheet can be found only through this entry.
  const [hash, names] = kit['kit_sheet.json'].split('@')
  expect(names).toBe('btn_a,btn_b')
  const sheet = await json(`assets/kit/kit_sheet.${hash}.json`)
  expect(sheet.frames.btn_b_png).toMatchObject({ w: 80, h: 40, scale9grid: '1,1,2,2' })
  expect(released.map(({ path }) => path)).toContain(`assets/kit/${sheet.file}`)
  expect(kit['panel_sheet.json']).toMatch(/@panel$/)
  expect((await json('locate/zh_hant/default.res.json')).res).toEqual({
    'locale_common.json': 'chinese2',
  })
  // The list is released twice, under its plain name and under one that contains its key.
  const { key } = released.find(({ path }) => path === 'default.res.json')!
  expect(released.map(({ path }) => path)).toContain(`default.res.${key}.json`)
})

test('a picture with words stands in for the one of the same name where people write otherwise', async () => {
  const file = (path: string, size?: [number, number]): BuiltFile => ({
    path,
    key: `key of ${path}`,
    make: () => '{}',
    size,
  })
  // btn_zhan.png exists both in the common folder and in the traditional one, while frame.png is
  // only common.
  const files = [
    file('assets/kit/btn_zhan.png', [100, 40]),
    file('assets/kit/frame.png', [100, 40]),
    file('locate/zh_cn/locale_common.json'),
    file('locate/zh_hant/assets/kit/btn_zhan.png', [100, 40]),
  ]
  const released = releaseFiles(files, [])
  const manager = new ResourceManager()
  // The language's list is added after the common one, as its entries have to win over those of
  // the same name.
  for (const folder of ['', 'locate/zh_hant/']) {
    const { make } = released.find(({ path }) => path === `${folder}default.res.json`)!
    manager.addConfig(expandCompactResConfig('', JSON.parse(String(await make()))), folder)
  }
  const loaded: string[] = []
  manager.mapType('sheet', {
    async load(host, { name, root }) {
      // Root and name together show from which folder a sheet was taken.
      loaded.push(root + name)
      // Each sheet tells all that it holds.
      for (const key of ['btn_zhan_png', 'frame_png'])
        host.addSubkey(key, { name, root, url: '', type: 'sheet' })
      return name
    },
    get: (_host, _entry, key) => key,
    remove() {},
  })
  // The order matters: frame_png brings in the common sheet first, and its claim on btn_zhan_png
  // must not displace the traditional picture that is asked for next.
  await manager.load('frame_png')
  expect(await manager.load('btn_zhan_png')).toBe('kit_zh_hant_sheet_json')
  expect(loaded).toEqual(['kit_sheet_json', 'locate/zh_hant/kit_zh_hant_sheet_json'])
})

test('a release packs fonts and movies with what they draw from', async () => {
  const file = (path: string, content: object, size?: [number, number]): BuiltFile => ({
    path: `assets/fonts/${path}`,
    key: `key of ${path}`,
    make: () => JSON.stringify(content),
    size,
  })
  const files = [
    file('hit_1.fnt', { file: 'hit_1.png', chars: {} }),
    file('hit_1.png', {}, [40, 20]),
    file('sword_ske.json', { format: 'skeleton' }),
    file('sword_tex.json', { imagePath: 'sword_tex.png' }),
    file('sword_tex.png', {}, [30, 20]),
    file('alone.fnt', { file: 'alone.png' }),
    file('alone.png', {}, [30, 20]),
    ...['zh_cn', 'zh_hant'].map((language) => ({
      ...file('', {}),
      path: `locate/${language}/locale_common.json`,
    })),
  ]
  // The extra argument names what goes into the pack "fight", by pattern or by full name. Naming
  // the movie's picture is enough to bring its two JSON files along.
  const released = releaseFiles(files, [], { fight: ['hit_*', 'sword_tex_png'] })
  const json = async (path: RegExp) =>
    JSON.parse(String(await released.find((file) => path.test(file.path))!.make()))
  const list = expandCompactResConfig('', await json(/^default.res.json/))
  const entries = list.resources.map(({ name, type, subkeys }) => [name, type, subkeys])
  // Pictures come before the fonts and movies that draw from them. The font that no pack names
  // gets a pack of its own, together with its picture.
  expect(entries).toEqual([
    ['fight_gather_merge_json', 'gather', 'hit_1_png,sword_tex_png,hit_1_fnt,sword_tex_json,sword_ske_json'],
    ['alone_gather_merge_json', 'gather', 'alone_png,alone_fnt'],
  ])
  const atlas = await json(/fight_gather_merge/)
  // Inside the pack the movie refers to its picture by resource name, sword_tex_png, and no longer
  // by file name.
  expect(atlas).toMatchObject({
    fnt: ['hit_1_fnt'],
    sheet: [],
    sword_tex_json: { imagePath: 'sword_tex_png' },
    fight_gather_merge_json: { frames: { hit_1_png: { w: 40 }, sword_tex_png: { w: 30 } } },
  })
})

// Cutting "_png" off a_json_png would leave a_json, which is a key itself, so the two must stay
// distinguishable. The last two have "png" in the name as well as in the ending.
test.each(['btn_ok_png', 'a_json', 'a_json_png', 'apng_png', 'mapng_png'])(
  '%s comes back from its short form',
  (key) => {
    const list = expandCompactResConfig('', { res: {}, groups: [{ name: 'all', keys: short(key) }] })
    expect(list.groups[0]!.keys).toBe(key)
  },
)
