/*
 * Loads small made-up pictures, a sheet and a font, then checks what the collector and the timed
 * releases free, what they spare, and what comes back by itself. The tests share one stage and one
 * set of resources, and the collector is installed before anything loads, so that the arrival of
 * each picture is noted. Two clocks are in play: `time` stands in for `Date.now` and gives
 * pictures their age, while the timed releases run on faked timers in the last test.
 */
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest'
import type { Stage } from '../../../engine/display/stage'
import { newTestStage } from '../../../engine/display/testStage'
import { resources } from '../../../engine/resource/resourceManager'
import { BitmapLabel } from '../../../engine/text/bitmapLabel'
import { pendingTimers } from '../../../engine/time/timers'
import { Group } from '../../../engine/ui/group'
import { Image } from '../../../engine/ui/image'
import { AddItems, Skin, State } from '../../../engine/ui/skin'
import { SkinComponent } from '../../../engine/ui/skinComponent'
import '../../../framework/ombrel'
import { Movie } from '../../../framework/movie/movie'
import { display } from '../../../framework/runtime/display'
import { releaseFeatureRes, releaseRes, retainRes, scheduleIdleRelease } from './resourceRelease'
import { collectSheets, collectTextures, installTextureCollector } from './textureCollector'

let stage: Stage
let time = Date.now()
const isLoaded = (name: string) => resources.get(name) !== undefined

/**
 * A data URL lets the pictures load through the usual path without any file being served.
 */
function picture(): string {
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = 10
  canvas.getContext('2d')!.fillRect(0, 0, 10, 10)
  return canvas.toDataURL()
}

const json = (content: unknown) => `data:application/json,${encodeURIComponent(JSON.stringify(content))}`
const cut = { x: 0, y: 0, w: 5, h: 5 }
const letters = { size: 10, lineHeight: 10, chars: { 1: { ...cut, width: 5, height: 5, offX: 0, offY: 0 } } }

beforeAll(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(Date, 'now').mockImplementation(() => time)
  stage = display.stage = await newTestStage()
  installTextureCollector()
  // Two names are chosen for the rules in `keptPictures`: `box_tip_png` is spared by its full
  // name, `icon_map_1_png` because it contains `icon_map_`.
  const names = ['a', 'b', 'c', 'box_tip', 'icon_map_1', 'sheet', 'font', 'man_tex', 'own_tex']
  const data = { sheet_json: 'sheet', font_fnt: 'font' }
  const contents = {
    sheet_json: { file: 'sheet.png', frames: { dot: cut, line: cut } },
    font_fnt: { file: 'font.png', ...letters },
  }
  resources.addConfig(
    {
      groups: [{ name: 'feature', keys: 'a_png,b_png' }],
      resources: [
        ...names.map((name) => ({ name: `${name}_png`, type: 'image', url: picture() })),
        ...Object.entries(data).map(([name, type]) => ({
          name,
          type,
          url: json(contents[name as keyof typeof contents]),
        })),
      ],
    },
    '',
  )
})

// A picture left on the stage would count as shown in the next test. Real timers return here, so
// that a failed expectation cannot leave the faked ones in place.
afterEach(() => {
  stage.root.removeChildren()
  vi.useRealTimers()
})

afterAll(() => stage.dispose())

const load = (...names: string[]) => Promise.all(names.map((name) => resources.load(name)))

/**
 * Lets every loaded picture grow a second older before collecting, so that none is spared for
 * having only just come.
 */
function pass(): void {
  time += 1000
  collectTextures()
}

test('what the stage does not show is freed, unless it has only just come or must stay', async () => {
  await load('a_png', 'b_png', 'c_png', 'box_tip_png', 'icon_map_1_png')
  const hidden = stage.root.addChild(new Group())
  hidden.visible = false
  hidden.addChild(new Image('a_png'))
  const view = stage.root.addChild(new SkinComponent())
  const skin = new Skin()
  // This image is in no display list yet: only the state `down` would add it. Its picture must
  // stay all the same, or changing the state would show nothing.
  skin.later = new Image('b_png')
  skin.states = [new State('up'), new State('down', [new AddItems('later', '', 1, '')])]
  view.skinName = skin
  // At an age of 999 ms `c_png` is still too new to be freed. The next pass brings it to 1999 ms,
  // and it goes.
  time += 999
  collectTextures()
  expect(isLoaded('c_png')).toBe(true)
  pass()
  const left = ['a_png', 'b_png', 'c_png', 'box_tip_png', 'icon_map_1_png'].filter(isLoaded)
  expect(left).toEqual(['a_png', 'b_png', 'box_tip_png', 'icon_map_1_png'])
})

test('a sheet stays for one frame shown by name; one that went comes back with the view', async () => {
  await load('sheet_json')
  // The image names the frame `dot`, not the sheet, so the collector has to find its way from a
  // frame to the sheet that holds it.
  const image = stage.root.addChild(new Image('dot'))
  collectSheets()
  expect(image.texture!.bitmap).not.toBeNull()
  stage.root.removeChild(image)
  collectSheets()
  // The sheet and its picture go together. The image keeps its texture object, now without a
  // bitmap, and that is how it is known to need loading again.
  expect([isLoaded('sheet_json'), isLoaded('sheet_png'), image.texture!.bitmap]).toEqual([false, false, null])
  stage.root.addChild(image)
  await expect.poll(() => image.texture!.bitmap).not.toBeNull()
})

test('a font stays while a label is written in it', async () => {
  await load('font_fnt')
  const label = stage.root.addChild(new BitmapLabel())
  Object.assign(label, { font: 'font_fnt', text: '1' })
  pass()
  expect(label.bitmapFont!.texture.bitmap).not.toBeNull()
  stage.root.removeChild(label)
  pass()
  expect([isLoaded('font_fnt'), isLoaded('font_png')]).toEqual([false, false])
  stage.root.addChild(label)
  await expect.poll(() => label.bitmapFont!.texture.bitmap).not.toBeNull()
})

test('a picture that a feature took from a hidden view is there when the view shows again', async () => {
  await load('a_png', 'b_png')
  const view = stage.root.addChild(new Group())
  const inner = view.addChild(new Group())
  const image = inner.addChild(new Image('a_png'))
  const shown = stage.root.addChild(new Image('b_png'))
  // Both groups are hidden, and the search upwards from the image stops at the nearest one,
  // `inner`. Showing `view` alone therefore loads nothing; showing `inner` does.
  view.visible = inner.visible = false
  resources.destroy('feature')
  expect([image, shown].map(({ texture }) => !!texture!.bitmap)).toEqual([false, false])
  // This image never left the stage and nothing covers it, so it is loaded anew without any change
  // to it.
  await expect.poll(() => shown.texture!.bitmap).not.toBeNull()
  view.visible = true
  expect(isLoaded('a_png')).toBe(false)
  inner.visible = true
  await expect.poll(() => image.texture!.bitmap).not.toBeNull()
})

test('skeletons go when nobody plays or pools them', async () => {
  await load('man_tex_png', 'own_tex_png')
  const free = vi.spyOn(resources, 'destroy')
  Movie.create('own_ske_json', true)
  const log = vi.mocked(console.log)
  // Messages of earlier passes are dropped, because the test judges this pass by what it logs.
  log.mockClear()
  pass()
  const told = log.mock.calls.map(([text]) => text)
  expect(told).toContain('释放龙骨:man')
  expect(told).toContain('对象池创建出来的龙骨，不释放:own')
  free.mockRestore()
})

test('one pass is planned, however many are asked for', () => {
  // Other timers may be waiting too, so the planned pass is picked out by its period of two
  // minutes.
  const planned = () => pendingTimers().filter(({ ms }) => ms === 120_000).length
  collectTextures()
  collectTextures()
  expect(planned()).toBe(1)
})

test('a resource goes some time after its last holder, a group a minute after it was left', async () => {
  await load('a_png', 'b_png', 'c_png', 'sheet_json')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  releaseFeatureRes('', ['box_tip_png'])
  vi.advanceTimersByTime(40_000)
  releaseFeatureRes('', ['sheet_json'])
  // What has rested long enough takes nothing along that was left just now.
  vi.advanceTimersByTime(6000)
  // After 46 seconds the first resource has gone, while the sheet, left only 6 seconds ago, stays.
  // It has rested for 51 seconds at the next check.
  expect([isLoaded('box_tip_png'), isLoaded('sheet_png')]).toEqual([false, true])
  vi.advanceTimersByTime(45_000)
  expect(isLoaded('sheet_png')).toBe(false)

  // A release without a holder must not count below zero. Two retains and one release then leave
  // one holder, and the resource outlives the minute; a count starting from -1 would have ended at
  // zero.
  releaseRes('c_png')
  retainRes('c_png')
  retainRes('c_png')
  releaseRes('c_png')
  vi.advanceTimersByTime(60_000)
  expect(isLoaded('c_png')).toBe(true)
  releaseRes('c_png')
  vi.advanceTimersByTime(44_000)
  expect(isLoaded('c_png')).toBe(true)
  // Whoever looks into the window again leaves it later.
  retainRes('c_png')
  // The wait of 45 seconds starts afresh with this release: 44 are not enough, and one more is.
  releaseRes('c_png')
  vi.advanceTimersByTime(44_000)
  expect(isLoaded('c_png')).toBe(true)
  vi.advanceTimersByTime(1000)
  expect(isLoaded('c_png')).toBe(false)

  releaseFeatureRes('feature')
  vi.advanceTimersByTime(40_000)
  // One picture of the group is shown before the wait is over, and that spares the whole group,
  // `b_png` included.
  stage.root.addChild(new Image('a_png'))
  vi.advanceTimersByTime(10_000)
  expect([isLoaded('a_png'), isLoaded('b_png')]).toEqual([true, true])
  stage.root.removeChildren()

  scheduleIdleRelease('feature')
  vi.advanceTimersByTime(30_000)
  // With `true` as its last argument the call withdraws the plan made 30 seconds earlier, so a
  // further minute frees nothing.
  scheduleIdleRelease('feature', [], true)
  vi.advanceTimersByTime(60_000)
  expect(isLoaded('a_png')).toBe(true)
  scheduleIdleRelease('feature')
  vi.advanceTimersByTime(59_000)
  expect(isLoaded('a_png')).toBe(true)
  vi.advanceTimersByTime(1000)
  expect(isLoaded('a_png')).toBe(false)
})
