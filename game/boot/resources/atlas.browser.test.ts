/*
 * Checks atlas and JSON loading through the real resource manager, with fetch replaced by a table
 * of files in memory. Importing the two processors registers the types "gather" and "json",
 * without which the lists below could not be loaded. Each test fills the table, loads by name or
 * address and compares what the manager hands out. Texture.liveCount, taken before loading, shows
 * whether textures are left over after release or failure.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Texture } from '../../../engine/display/texture'
import { resources } from '../../../engine/resource/resourceManager'
import { BitmapFont } from '../../../engine/text/bitmapFont'
import './atlasProcessor'
import './jsonProcessor'

/**
 * Answers by exact address; what is not in here gets a 404. Every test starts with an empty table.
 */
let files: Record<string, Blob | string>
const frame = (x: number, y: number, w: number, h: number) => ({ x, y, w, h })

beforeEach(() => {
  files = {}
  vi.stubGlobal('fetch', async (url: string) =>
    url in files ? new Response(files[url]) : new Response('', { status: 404 }),
  )
})
afterEach(() => vi.unstubAllGlobals())

/**
 * A real encoded picture, since the loader has to decode it. At 64 by 32 it covers all frames
 * below; the farthest, heads_png, ends at 50, 24.
 */
function picture(): Promise<Blob> {
  const canvas = new OffscreenCanvas(64, 32)
  canvas.getContext('2d')!.fillRect(0, 0, 64, 32)
  return canvas.convertToBlob()
}

/**
 * The lists fnt and sheet decide how Atlas.unpack reads the entries they name. The font calls its
 * page "num.png" while the frame is num_png, so the page is found only after the file name is
 * turned into a resource name.
 */
const atlas = {
  ui_gather_json: {
    file: 'ui.png',
    frames: {
      btn_png: { ...frame(0, 0, 8, 6), scale9grid: '1,2,3,4' },
      num_png: frame(10, 0, 20, 10),
      heads_png: frame(30, 4, 20, 20),
      boy_tex_png: frame(0, 10, 5, 5),
    },
  },
  fnt: ['num_fnt'],
  sheet: ['heads_json'],
  num_fnt: 'page id=0 file="num.png"\nchar id=49 x=2 y=1 width=5 height=6 xadvance=6',
  heads_json: { file: 'heads_png', frames: { girl_png: frame(3, 2, 4, 4) } },
  boy_tex_json: { imagePath: 'boy_tex_png', name: 'boy' },
  level_json: [1, 2, 3],
}

test('one packed picture serves pictures, fonts, sheets, skeletons and data, and goes as one', async () => {
  const before = Texture.liveCount
  files['r/ui.png'] = await picture()
  files['r/ui_gather.json'] = JSON.stringify(atlas)
  resources.addConfig(
    { groups: [], resources: [{ name: 'ui_gather_json', url: 'ui_gather.json', type: 'gather' }] },
    'r/',
  )
  await resources.load('ui_gather_json')
  const place = (name: string) => {
    const { x, y, width, height } = resources.get(name).place
    return [x, y, width, height]
  }
  expect(place('btn_png')).toEqual([0, 0, 8, 6])
  // The string "1,2,3,4" is read as x, y, width and height.
  expect(resources.get('btn_png').scale9Grid).toMatchObject({ x: 1, y: 2, width: 3, height: 4 })
  // Places count from the corner of the whole picture: heads_png lies at 30, 4 and girl_png at 3,
  // 2 within it, which gives 33, 6.
  expect(place('girl_png')).toEqual([33, 6, 4, 4])
  expect(place('boy_tex_png')).toEqual([0, 10, 5, 5])
  expect(resources.get('num_fnt')).toBeInstanceOf(BitmapFont)
  // Character 49 is "1"; its 2, 1 within num_png at 10, 0 becomes 12, 1.
  expect(resources.get('num_fnt').glyph('1').place).toMatchObject({ x: 12, y: 1 })
  expect([resources.get('boy_tex_json').name, resources.get('level_json')]).toEqual(['boy', [1, 2, 3]])

  // Destroying the atlas also unloads its page, which the processor keeps as an entry of its own.
  resources.destroy('ui_gather_json')
  expect([resources.get('btn_png'), Texture.liveCount]).toEqual([undefined, before])
})

// The first case fails while the page is loading, before there is an Atlas. The second fails in
// unpack with the picture already loaded, so the processor must dispose of that texture itself.
test.each([
  ['its picture is missing', { ...atlas, ui_gather_json: { ...atlas.ui_gather_json, file: 'gone.png' } }],
  ['a font names a page that is not there', { ...atlas, num_fnt: 'page id=0 file="gone.png"' }],
])('nothing stays of an atlas when %s', async (_case, content) => {
  const before = Texture.liveCount
  files['b/ui.png'] = await picture()
  // The loader finds the atlas's own entry under the name of the resource, so it moves to bad_json
  // here.
  files['b/bad_gather.json'] = JSON.stringify({
    ...content,
    bad_json: content.ui_gather_json,
    ui_gather_json: 0,
  })
  resources.addConfig(
    { groups: [], resources: [{ name: 'bad_json', url: 'bad_gather.json', type: 'gather' }] },
    'b/',
  )
  await expect(resources.load('bad_json')).rejects.toThrow()
  expect([resources.get('bad_json'), Texture.liveCount]).toEqual([undefined, before])
})

test('a file that cannot be read is missing, a list that cannot be read is a failure', async () => {
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
  files['j/broken.json'] = files['j/default.res.json'] = '{'
  expect(await resources.loadUrl('j/broken.json', 'json')).toBeUndefined()
  await expect(resources.loadConfig('j/default.res.json', 'j/')).rejects.toThrow()
  expect(logged.mock.calls[0]).toEqual(['json parse error: j/broken.json'])
  // The name contains "default.res.", so the parsed list is expanded: late.json with hash h
  // becomes late_json at late.h.json.
  files['j/default.res.2.json'] = JSON.stringify({ res: { 'late.json': 'h' }, groups: [] })
  await resources.loadConfig('j/default.res.2.json', 'j/')
  expect(resources.getEntry('late_json')).toMatchObject({ url: 'late.h.json', root: 'j/' })
})
