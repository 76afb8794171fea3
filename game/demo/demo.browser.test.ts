/*
 * Opens and closes the demo screen hundreds of times on a small real stage and compares the
 * engine's and framework's counts before and after. The setup loads what the visits share and
 * replaces the clock, so that time moves only through frames(). Each visit plays the movie, drags
 * the list, switches the tab and leaves without waiting for things to end. What a visit fails to
 * give back shows up as a higher count at the end.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { engineCounts, Stage } from '../../engine/display/stage'
import { TouchDispatcher } from '../../engine/display/touch'
import { resources } from '../../engine/resource/resourceManager'
import { setClock } from '../../engine/time/clock'
import { runFrame, tickNames } from '../../engine/time/frame'
import { pendingTimers } from '../../engine/time/timers'
import { activeTweenCount } from '../../engine/time/tween'
import { getLocale } from '../../framework/data/locale'
import { res } from '../../framework/data/resConfig'
import { Movie } from '../../framework/movie/movie'
import { skeletons } from '../../framework/movie/skeletons'
import { bus } from '../../framework/runtime/events'
import { nameTable } from '../../framework/ui/nameTable'
import { UI } from '../../framework/ui/ui'
import { installGame } from '../boot/entry/installGame'
import { loadBootSkins } from '../boot/resources/bootSkins'
import { DemoBox, DemoScene } from './demoScene'
import { type Good, loadGoods } from './goods'

let stage: Stage
let host: HTMLElement
let goods: Good[]
let time = 10_000

/** Time passes only here. */
function frames(count: number, ms = 1000 / 30): void {
  for (let i = 0; i < count; i++) {
    time += ms
    runFrame(false)
  }
}

/** Loads that a frame began end, and what waits for them goes on. */
const settle = () => new Promise((done) => setTimeout(done))

beforeAll(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  host = document.createElement('div')
  // Small, since there is much to draw and nobody looks.
  host.style.cssText = 'position:fixed;left:0;top:0;width:75px;height:133px'
  document.body.append(host)
  stage = await Stage.create({ host })
  // Hands the clock over to `time`, which frames() raises before it runs each frame; afterAll
  // gives the clock back with null.
  setClock(() => time)
  installGame(stage)
  await res.loadRes()
  await res.loadLocateRes('zh_cn')
  await Promise.all([...['common', 'ui', 'demo'].map((module) => getLocale().init(module)), loadBootSkins()])
  // What all visits share is there before the first one.
  await Promise.all([
    Movie.preload('login_preload_ske_json'),
    ...['bg_login_jpg', 'img_talk_land_png', 'bigtitle_fnt'].map((name) => resources.load(name)),
    ...['kit', 'items'].map((group) => resources.loadGroup(group)),
  ])
  await res.loadTheme('theme_demo_json')
  goods = await loadGoods()
})

afterAll(() => {
  setClock(null)
  stage.dispose()
  host.remove()
})

/**
 * All values are plain numbers or names, so that toEqual can compare two snapshots and a failure
 * shows which one grew.
 */
const counts = () => ({
  ...engineCounts(stage),
  tweens: activeTweenCount(),
  ticks: tickNames(),
  timers: pendingTimers().length,
  busListeners: [...bus.lists.values()].reduce((sum, { items }) => sum + items.length, 0),
  uiListeners: UI.instance.listenerCount,
  names: nameTable.size,
  movies: Object.keys(skeletons.clock.runningNames()).length,
})

/** A short stay that leaves in the middle of everything. Pictures of a whole stage, as behind boxes, take long here. */
async function visit(looksCloser: boolean): Promise<void> {
  const scene = UI.runScene(DemoScene, goods)
  frames(2)
  // runFrame is synchronous, so promise callbacks get their turn only when the test yields here.
  await settle()
  stage.render()
  // Proves that the hero really plays. Without it a visit that showed nothing would also leave
  // nothing behind, and the counts would match for the wrong reason.
  expect(skeletons.clock.runningNames()).toHaveProperty('login_preload')
  const finger = new TouchDispatcher(stage)
  finger.begin(375, 1000)
  // The finger goes up 100 units a frame and lifts at its last place, so the list is left while it
  // may still be moving.
  for (const y of [900, 800, 700]) {
    frames(1)
    finger.move(375, y)
  }
  finger.end(375, 700)
  frames(2)
  scene.tab.selectedIndex = 2
  if (looksCloser) {
    const box = UI.openBox(DemoBox, goods[7])
    frames(2)
    UI.remove(box)
    frames(1)
  }
  UI.remove(scene)
  // The two long frames let 800 ms pass after the removal, so that what ends by itself with time
  // can do so before the next visit or the count.
  frames(2, 400)
}

test('opening and closing the screen 500 times leaves nothing behind', async () => {
  // The first visits fill whatever is made once and then kept. They open the box as well, so that
  // its share is already in the first snapshot.
  for (let i = 0; i < 5; i++) await visit(true)
  const before = counts()
  // The box opens at i = 0, 20, 40 and so on up to 480, which makes 25 of the 500 visits.
  for (let i = 0; i < 500; i++) await visit(i % 20 === 0)
  expect(counts()).toEqual(before)
}, 240_000)
