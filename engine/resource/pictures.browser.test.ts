/*
 * Checks the picture, sheet and font processors in a real browser, where pictures are truly
 * decoded and drawn. Importing `./pictureTypes` is what registers the three types on the shared
 * `resources` manager. Each test lists its resources, loads them through a `fetch` that answers
 * from `files`, and compares contents and texture counts. That manager outlives a test, so each
 * one destroys what it loaded.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { newTestStage } from '../display/testStage'
import { Texture } from '../display/texture'
import type { BitmapFont } from '../text/bitmapFont'
import { Bitmap } from '../ui/image'
import './pictureTypes'
import { resources } from './resourceManager'

let files: Record<string, Blob | string>

beforeEach(async () => {
  // Keys are full addresses, root `r/` included, because that is what reaches `fetch`.
  files = { 'r/ui/all.png': await picture(), 'r/ui/num.png': await picture() }
  vi.stubGlobal('fetch', async (url: string) =>
    url in files ? new Response(files[url]) : new Response('', { status: 404 }),
  )
})
afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

function picture(): Promise<Blob> {
  const canvas = new OffscreenCanvas(40, 20)
  canvas.getContext('2d')!.fillRect(0, 0, 40, 20)
  return canvas.convertToBlob()
}

test('pictures, sheets and fonts load, serve their parts and free their memory', async () => {
  const before = Texture.liveCount
  files['r/ui/all.json'] = JSON.stringify({
    file: 'all.png',
    frames: {
      btn_png: { x: 10, y: 0, w: 8, h: 6, offX: 1, offY: 2, sourceW: 10, sourceH: 10, scale9grid: '1,2,3,4' },
    },
  })
  // Character 49 is "1", hence the lookup `chars['1']` below.
  files['r/ui/num.fnt'] =
    'common lineHeight=20\npage id=0 file="num.png"\nchar id=49 width=5 height=5 xadvance=6'
  files['r/bad.png'] = 'no picture'
  // Only the sheet needs a type: `.json` alone would give plain data, while `.png` and `.fnt`
  // already lead to image and font.
  resources.addConfig(
    {
      groups: [],
      resources: [
        { name: 'all_json', url: 'ui/all.json', type: 'sheet', subkeys: 'btn_png' },
        { name: 'num_png', url: 'ui/num.png', scale9grid: '1,2,3,4' },
        { name: 'num_fnt', url: 'ui/num.fnt' },
        { name: 'bad_png', url: 'bad.png' },
      ],
    },
    'r/',
  )
  const frame: Texture = await resources.load('btn_png')
  // The size is that of the source picture, 10 x 10, not of the 8 x 6 cut-out; 4 is the last
  // number of the grid.
  expect([frame.width, frame.height, frame.offsetX, frame.scale9Grid?.height]).toEqual([10, 10, 1, 4])
  const font: BitmapFont = await resources.load('num_fnt')
  // The page `num.png` is found as the listed `num_png`, so the font shares that texture together
  // with its grid.
  expect([font.data.chars['1'].advance, font.texture]).toEqual([6, resources.get('num_png')])
  expect(font.texture.scale9Grid?.x).toBe(1)
  // One for each of the two pages; the frame does not count.
  expect(Texture.liveCount).toBe(before + 2)

  await expect(resources.load('bad_png')).rejects.toMatchObject({ code: 1001, url: 'r/bad.png' })
  expect([resources.destroy('all_json'), resources.destroy('num_fnt')]).toEqual([true, true])
  // Destroying the font also unloaded its page, although `num_png` was never destroyed by name.
  expect([frame.bitmap, resources.get('num_png'), Texture.liveCount]).toEqual([null, undefined, before])
  // Unloading leaves entry and subkeys in place, so the frame's name still leads to its sheet.
  expect((await resources.load('btn_png')).bitmap).toBeTruthy()
  resources.destroy('all_json')
})

test('a picture goes to the graphics card once, and not again after minutes out of sight', async () => {
  const stage = await newTestStage()
  const upload = vi.spyOn(WebGL2RenderingContext.prototype, 'texImage2D')
  // Counts just the uploads that carry a decoded picture, leaving out any made from other data.
  const sent = () => upload.mock.calls.filter((args) => args.some((arg) => arg instanceof ImageBitmap)).length
  resources.addConfig({ groups: [], resources: [{ name: 'late_png', url: 'ui/all.png' }] }, 'r/')
  const image = new Bitmap(await resources.load('late_png'))
  stage.root.addChild(image)
  stage.render()
  stage.root.removeChildren()
  const now = performance.now()
  // Three frames are drawn one pretended minute apart, with another bitmap in place of the
  // picture.
  for (let minute = 1; minute < 4; minute++) {
    vi.spyOn(performance, 'now').mockReturnValue(now + minute * 60_000)
    stage.root.addChild(new Bitmap(Texture.EMPTY))
    stage.render()
  }
  stage.root.addChild(image)
  stage.render()
  expect(sent()).toBe(1)
  stage.dispose()
  resources.destroy('late_png')
})
