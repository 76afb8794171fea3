/*
 * Plays through the world map on a game stage: scrolling, taps, guides, the fight pin and the
 * release of pictures. The stage is opened once for all tests, while each test gets its own scene
 * through enter or show, which also fill the shared variables scene and map; nothing may read
 * those before. Faked timers move on through pass, and the socket answers without a server.
 * afterEach removes the scene and the player again.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { getSocket } from '../../../framework/net/socket'
import { on, pull, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { OpenModule } from '../../core/openers/openModule'
import { setSessionValue } from '../../core/session/sessionValues'
import { changePlayer, playAs } from '../../core/testing'
import { FightType } from '../../shared/fight'
import { firstQuestOf, questAt } from '../../shared/world/quests'
import { openGameStage } from '../../ui/testing'
import type { LazyImage } from '../../ui/widgets/lazyImage'
import { jumpTo } from '../../world/router/jumpTo'
import type { WorldMapView } from './worldMapView'
import { WorldScene } from './worldScene'

// Spying keeps the module's exports in place; the next line then gives jumpTo a fixed answer, so
// that taps are recorded but lead nowhere.
vi.mock('../../world/router/jumpTo', { spy: true })
vi.mocked(jumpTo).mockResolvedValue('arrived')

let finger: TestFinger
let scene: WorldScene
let map: WorldMapView & Record<string, any>

beforeAll(async () => {
  const tables = ['open_level', 'main_task', 'map', 'mission', 'mission_region', 'group']
  ;({ finger } = await openGameStage(['main', 'common', 'base', 'ui'], tables))
})

beforeEach(() => {
  // Only these are faked. Date and the other timers go on as usual.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  vi.spyOn(getSocket(), 'request').mockResolvedValue({ l: [] })
})

afterEach(() => {
  UI.remove('WorldScene')
  changePlayer()
  vi.useRealTimers()
  vi.restoreAllMocks()
  // Clears the recorded calls alone: the answer 'arrived' is set once for the whole module and has
  // to outlast each test.
  vi.mocked(jumpTo).mockClear()
})

/**
 * Timers go first and frames after them, so that the frames already show what a timer has set off.
 */
async function pass(ms = 100): Promise<void> {
  await vi.advanceTimersByTimeAsync(ms)
  finger.frames(3)
}

/** Before a map that shows the regions up to this one. */
async function enter(region: number): Promise<void> {
  playAs({ uId: 1, lv: 60, mlv: 60, guide: 2047, mainTask: { id: firstQuestOf(region)!, do: 0 } })
  await show()
}

async function show(): Promise<void> {
  WorldScene.show()
  scene = UI.getUIComponent<WorldScene>('WorldScene')!
  map = (scene as any).map
  // Both waits together last longer than the 500 after which the map calls showMv, so movies,
  // clouds and pin are in place when a test begins.
  await pass(50)
  await pass(1200)
}

const scrolled = () => scene.commonBg.viewport!.scrollH

async function tap(name: string): Promise<void> {
  // The spot has to lie on the screen, so places further along must be scrolled into sight before
  // they are tapped.
  const { x, y } = map[name].toGlobal(map[name].width / 2, map[name].height - 20)
  finger.tap(x, y)
  await pass()
}

test('the map ends half a screen behind the last region that the player knows, and grows with his quests', async () => {
  await enter(20)
  // 95 is half the width of a point and 375 half the screen of 750, as mappingPoints adds them to
  // the last open region.
  expect(map.width).toBe(map.boss_20.x + 95 + 375)
  expect([map.boss_2.visible, map.boss_20.visible]).toEqual([true, false])
  finger.drag(700, 600, 100, 600).up(100, 600)
  expect(scrolled()).toBeGreaterThan(400)
  finger.frames(200)
  // Pulls far beyond the end; once the frames have run, the scroll must rest where the map's right
  // edge meets the screen's.
  finger.drag(700, 600, -4000, 600).up(100, 600).frames(300)
  expect(scrolled()).toBe(map.width - 750)
  expect([map.boss_2.visible, map.boss_20.visible, map.boss_21.visible]).toEqual([false, true, false])

  // The scene stays open: the event alone has to uncover region 21 and move the gold label,
  // picture 2, on to it from region 20.
  playAs({ uId: 1, mainTask: { id: firstQuestOf(21)!, do: 0 } })
  put('main_task_change')
  expect(map.boss_21.visible).toBe(true)
  const labels = ['boss_20', 'boss_21'].map((name) => map[name].img_label.source)
  expect(labels).toEqual(['box_map_region_1_png', 'box_map_region_2_png'])
})

test('a badge over a place that no quest is about has a picture, too', async () => {
  await enter(20)
  expect(map.my_home.tip1.icon.source).toBe('icon_gantanhao_png')
})

test('every place opens what it shows', async () => {
  const region = vi.spyOn(OpenModule, 'jumptoMap').mockResolvedValue()
  const tapped: unknown[] = []
  const listener = on('btn_click', ({ name }) => tapped.push(name))
  await enter(20)
  await tap('boss_2')
  expect(region).toHaveBeenCalledExactlyOnceWith(2)
  for (const name of ['boss_1002', 'boss_2003']) {
    // Neither place is sure to be in sight at the start of the map, and a tap reaches only what is
    // on the screen.
    scene.onScroller(map.getScrollX(map[name]))
    await tap(name)
  }
  expect(vi.mocked(jumpTo).mock.calls).toEqual([['group_in_2'], ['city']])
  // Only the region puts a btn_click; the sect and the city go straight to jumpTo.
  expect(tapped).toEqual(['guide_btn_map_c|2'])
  listener.dispose()
})

test('guides bring their place to the middle, as far as the map reaches', async () => {
  await enter(20)
  expect(pull('get_comp_by_name', 'guide_btn_map_c|7')).toBe(map.boss_7)
  // Region 7 comes to the middle. Region 2 lies so near the left edge that its position is cut off
  // at 0.
  expect(scrolled()).toBe(map.boss_7.x + 95 - 375)
  expect(map.boss_7.visible).toBe(true)
  pull('get_comp_by_name', 'guide_btn_map_c|2')
  expect(scrolled()).toBe(0)
  scene.visible = false
  // A hidden map returns the name it was given, not a point.
  expect(pull('get_comp_by_name', 'guide_btn_map_c|7')).toBe('guide_btn_map_c|7')
})

test('guides ask for their place again and again, and the player can scroll the map all the same', async () => {
  await enter(20)
  const ask = (name: string) => pull('get_comp_by_name', name as unknown)
  ask('guide_btn_map_c|7')
  // Stands for a scroll by the player. Asking for the same name again must not pull the map back,
  // as getComp remembers where it led last; gGotoStart below makes it forget.
  scene.onScroller(100)
  ask('guide_btn_map_c|7')
  expect(scrolled()).toBe(100)
  // The next quest leads there anew.
  put('gGotoStart')
  ask('guide_btn_map_c|7')
  expect(scrolled()).toBe(map.boss_7.x + 95 - 375)
  // Of this one he does not know yet.
  ask('guide_btn_map_c|40')
  // Region 40 lies beyond the present width of the map, so asking for it must not scroll.
  expect(scrolled()).toBe(map.boss_7.x + 95 - 375)
})

test('whoever may have a guild finds its hall on his map', async () => {
  playAs({ uId: 1, lv: 22, mlv: 22, guide: 2047, mainTask: { id: questAt(22), do: 0 } })
  await show()
  expect(pull('get_comp_by_name', 'guide_btn_guildEntrance')).toBe(map.boss_2001)
  await pass()
  // Measured only after the guide has asked for the hall, since that is what scrolls it onto the
  // screen.
  const { x } = map.boss_2001.toGlobal(map.boss_2001.width / 2, 0)
  expect([map.boss_2001.visible, x > 0 && x < 750]).toEqual([true, true])
})

test('a pin shows where the player fights, but not in his sect', async () => {
  await enter(12)
  const fight = (type: FightType) =>
    setSessionValue('in_fight', { fightType: () => type, groupId: 12, cId: 1201 })
  fight(FightType.worldboss)
  const { cop_position: pin, boss_12: place } = map
  expect([pin.visible, pin.x + pin.width / 2]).toEqual([true, place.x + place.width / 2])
  // This type has no entry in the table of fightPoint, so no point is found and the pin hides.
  fight(FightType.group)
  expect(pin.visible).toBe(false)
  setSessionValue('in_fight', null)
})

test('its pictures are given up after a minute out of sight, and come back with it', async () => {
  await enter(12)
  const picture: LazyImage = map.lazyImg1
  // Loading ends at no fixed moment, so the source is polled, and pass keeps timers and frames
  // moving between the tries.
  await vi.waitFor(async () => {
    await pass()
    expect(picture.source).toBe('bg_main_map_3_1_png')
  })
  scene.visible = false
  // 59 seconds hidden and 2 in sight add up to more than a minute, yet the picture must stay:
  // coming back has to stop the countdown. The 60.1 seconds further down are hidden without a
  // break.
  await pass(59_000)
  scene.visible = true
  await pass(2000)
  expect(picture.source).toBe('bg_main_map_3_1_png')
  scene.visible = false
  await pass(60_100)
  expect(picture.source).not.toBe('bg_main_map_3_1_png')
  scene.visible = true
  await vi.waitFor(async () => {
    await pass()
    expect(picture.source).toBe('bg_main_map_3_1_png')
  })
})
