/*
 * Runs the update notice, banners, reward adverts and promotion boxes in a real browser against a
 * simulated mini-game host. The setup installs the host as `wx`, loads the real skins and texts,
 * and makes a `WxPlatform` the current platform. Three arrays record what happens: `told` for
 * hints, `asked` for server requests and `host.told` for calls to the host. Tests tap display
 * objects directly but answer the host's windows through page buttons, then check those records.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'

// The runtime is looked at while the modules load.
vi.hoisted(() => {
  // Imports run before ordinary statements, so this has to be hoisted. The user agent is a getter
  // without a setter, hence a property defined on `navigator` itself instead of an assignment.
  Object.defineProperty(navigator, 'userAgent', { value: `${navigator.userAgent} MiniGame` })
  // Just enough of the host for loading the modules; `beforeAll` puts the full one in its place.
  Object.assign(globalThis, { wx: { getLaunchOptionsSync: () => ({ query: {} }) } })
})

import '../../../../framework/ombrel'
import '../../../../engine/resource/pictureTypes'
import { page } from 'vitest/browser'
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { newTestStage } from '../../../../engine/display/testStage'
import { TouchEvent } from '../../../../engine/display/touch'
import { resources } from '../../../../engine/resource/resourceManager'
import { getLocale } from '../../../../framework/data/locale'
import { httputil } from '../../../../framework/net/httputil'
import { JSONParseClass } from '../../../../framework/ui/skins/jsonParseClass'
import { tooltip, tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import type { List } from '../../../../framework/ui/widgets/lists'
import { MiniGameHost } from '../../../../server/hosts/miniGame'
import { GameSettings } from '../gameSettings'
import { PlatformParams } from '../platformParams'
import { setPlatform } from '../registry'
import { WxPlatform } from '../wxPlatform'
import { WxUpDate } from '../wxUpDate'
import { BannerBehavior } from './bannerBehavior'
import { HelpGameBox } from './helpGameBox'
import { InteractiveBox } from './interactiveBox'
import { MatrixGameView } from './matrixGameView'
import type { PromoGameEntry } from './promoGames'
import { RecommendGameBox } from './recommendGameBox'

const told: string[] = []
vi.mock('../../../../framework/ui/tooltip', { spy: true })
// Hints are collected instead of drawn. `tooltipTR` records the key and not the translated text,
// so expectations on it have to name the key.
vi.mocked(tooltip).mockImplementation((text: string) => void told.push(text))
vi.mocked(tooltipTR).mockImplementation((key: string) => void told.push(key))

const host = new MiniGameHost('xiaoyouxi')
const asked: any[] = []
const answer = (button: string) => page.getByRole('button', { name: button, exact: true }).click()
/**
 * The event bubbles, as the second argument says, so listeners on parents hear it too.
 */
const tap = (target: DisplayObject) => target.dispatchEvent(new TouchEvent(TouchEvent.TAP, true))
const opened = () =>
  host.told.filter(({ call }) => call === 'navigateToMiniProgram').map(({ args }) => (args as any).appId)

beforeAll(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  Object.assign(globalThis, { wx: host })
  const stage = await newTestStage()
  UI.setRoot(stage.root)
  for (const folder of ['/resource/', '/resource/locate/zh_cn/'])
    await resources.loadConfig(`${folder}default.res.json`, folder)
  await getLocale().init('ui')
  JSONParseClass.setData(await resources.loadUrl('/resource/default.thm.json'))
  JSONParseClass.setData(await resources.load('theme_json'))
  httputil.setUrl('http://localhost/api.php')
  httputil.setMonitor(async (entry: any) => {
    asked.push(entry.request.data)
    // The advert test finds this `num` again in the result of its box. `useSettings` later
    // installs another monitor, so the order of the tests matters here.
    return { s: 0, num: 5 }
  })
  const platform = new WxPlatform()
  setPlatform(platform)
  platform.init(new PlatformParams())
})
afterAll(() => {
  localStorage.clear()
  setPlatform()
})

beforeEach(() => {
  UI.clearBox()
  // Emptied in place, because the mocks, the monitor and the host go on pushing into these same
  // arrays.
  told.length = asked.length = host.told.length = 0
})

/** The settings as the server would send them. */
async function useSettings(settings: object, counts = {}): Promise<void> {
  // Storage goes first, so that nothing an earlier test left there is read along with the new
  // settings.
  localStorage.clear()
  httputil.setMonitor(async (entry: any) => {
    // Only the settings address gets the settings; any other request is recorded and answered with
    // a bare `{ s: 0 }`.
    if (entry.request.url.includes('settings')) return settings
    asked.push(entry.request.data)
    return { s: 0 }
  })
  await GameSettings.load('http://localhost/settings.json', counts)
}

test('a new version is told once, and started when it is there', async () => {
  WxUpDate.watch()
  host.emit('update check', { hasUpdate: true })
  WxUpDate.updateAlert()
  WxUpDate.updateAlert()
  const windows = host.told.filter(({ call }) => call === 'showModal').map(({ args }) => args)
  // Matching a list also compares its length, so this proves that two calls of `updateAlert`
  // opened a single window.
  expect(windows).toMatchObject([{ content: '检测到有新版本，请重启游戏', showCancel: false }])
  // Stubbed, so that confirming does not really end the host while the test can still see the
  // call.
  const exit = vi.spyOn(host, 'exitMiniProgram').mockImplementation(() => undefined)
  await answer('确定')
  await vi.waitFor(() => expect(exit).toHaveBeenCalled())
})

describe('banners', () => {
  const shown = () =>
    [...document.querySelectorAll<HTMLElement>('.banner-advert')].filter(
      (each) => each.style.display !== 'none',
    ).length
  const all = () => document.querySelectorAll('.banner-advert').length

  test('of the view on top alone are seen', async () => {
    const views = ['a', 'b', 'c'].map((id) => new BannerBehavior(id, { bottom: 20 }))
    for (const view of views) await view.enter()
    // All three banners exist at once, but only the one of the view entered last is visible.
    expect([shown(), all()]).toEqual([1, 3])
    await vi.waitFor(() => expect(views[2].realSize.height).toBe(100))
    const banner = [...document.querySelectorAll<HTMLElement>('.banner-advert')].at(-1)!
    // The banner is 100 high and stands 20 above the bottom edge, so its top is 120 less than the
    // window's height.
    expect(banner.style.top).toBe(`${innerHeight - 120}px`)
    // Leaving from the middle removes that view's banner and does not disturb the visible one.
    // When the top view leaves next, the remaining banner comes back into sight.
    views[1].exit()
    expect([shown(), all()]).toEqual([1, 2])
    views[2].exit()
    expect([shown(), all()]).toEqual([1, 1])
    views[0].exit()
    expect(all()).toBe(0)
  })

  test('do not come after their view has gone', async () => {
    const view = new BannerBehavior('a')
    const entering = view.enter()
    // Leaves while `enter` is still pending, so the banner has to be held back or removed when
    // that finishes.
    view.exit()
    await entering
    expect(all()).toBe(0)
  })
})

describe('an advert for a reward', () => {
  const open = () =>
    UI.openBox(
      new InteractiveBox('InteractiveBoxSkin', {
        type: 'advert',
        adunit: 'video',
        shareType: 'gift',
        params: 3,
      }),
    )

  test('brings nothing when it was cut short, and can be watched again', async () => {
    const box = open() as InteractiveBox & { doBtn: DisplayObject }
    tap(box.doBtn)
    await answer('中途关闭')
    await vi.waitFor(() => expect(told).toEqual(['看完广告后才能获得奖励']))
    // An advert cut short sends no request and leaves the box open, which is what makes the second
    // attempt possible.
    expect([asked.length, UI.hasUIComponent(box as never)]).toEqual([0, true])
    await new Promise((resolve) => setTimeout(resolve, 500))
    tap(box.doBtn)
    await answer('看完广告')
    expect(await box.status).toMatchObject({ type: 'success', res: { num: 5 } })
    // `params` arrives as `outside` and `shareType` as `type`. There is exactly one request, from
    // the advert that was watched to its end.
    expect(asked).toEqual([{ mod: 'Share', do: 'toShare', p: { classify: 'ad', outside: 3, type: 'gift' } }])
    expect(UI.hasUIComponent(box as never)).toBe(false)
  })

  test('can be declined', async () => {
    const box = open() as InteractiveBox & { closeBtn: DisplayObject }
    tap(box.closeBtn)
    expect(await box.status).toEqual({ type: 'close' })
  })
})

const game = (gameId: number, more: Partial<PromoGameEntry> = {}): PromoGameEntry => ({
  gameId,
  appid: `app${gameId}`,
  icon: 'item_102_png',
  name: '游戏',
  awards: [{ num: 50 }],
  ...more,
})

describe('help for another game', () => {
  const settings = {
    helpGameOpen: '1',
    helpRate: 1,
    helpGameTimes: 3,
    helpGameCd: 0,
    helpGame: [game(1, { times: 2 }), game(2, { times: 3 })],
  }

  test('is asked for as often as the day allows, game by game', async () => {
    await useSettings(settings)
    const helped: unknown[] = []
    for (let i = 0; i < 4; i++) {
      const box = HelpGameBox.show({ success: ({ gameId }) => helped.push(gameId) }) as any
      if (box) tap(box.getBtn)
    }
    // The first game uses up its two turns and the second gets the third. The fourth round adds
    // nothing, which fits the daily total of 3.
    expect(helped).toEqual([1, 1, 2])
  })

  test('waits at the beginning of a day', async () => {
    await useSettings({ ...settings, helpGamePreCd: 60 })
    const now = vi.spyOn(Date, 'now')
    // Noon and not midnight: the box is still refused here, so the 60 seconds do not count from
    // the start of the day.
    const noon = new Date(2030, 0, 1, 12).getTime()
    const shows = (seconds: number) => {
      now.mockReturnValue(noon + seconds * 1000)
      return !!HelpGameBox.show()
    }
    // The four calls depend on their order. 0 and 59 seconds are too early, 61 is enough, and
    // 86,400 is noon of the next day, where the wait begins again.
    expect([shows(0), shows(59), shows(61), shows(86_400)]).toEqual([false, false, true, false])
    now.mockRestore()
  })
})

test('a game counts as tried after long enough an absence', async () => {
  await useSettings({ tryGame: [game(7, { playTime: 30 })], liveGame: [game(8)] })
  const tried: unknown[] = []
  const box = RecommendGameBox.show({ success: ({ gameId }) => tried.push(gameId) })
  // The row appears only after the list has laid itself out, so the lookup is repeated until the
  // expectations hold.
  const row = await vi.waitFor(() => {
    const found = (box.tryGameList as List).getChildAt(0) as any
    expect(found.currentState).toBe('unfinished')
    return found
  })
  const now = vi.spyOn(Date, 'now')
  const play = (seconds: number) => {
    row.open()
    host.emit('hide')
    // The clock first runs freely and then stands still at the value set here, so each round adds
    // its seconds to the one before.
    now.mockReturnValue(Date.now() + seconds * 1000)
    host.emit('show', {})
  }
  play(10)
  expect([told, tried]).toEqual([['请完整体验游戏'], []])
  // Exactly the required 30 seconds: the limit itself already counts.
  play(30)
  expect([tried, row.currentState]).toEqual([[7], 'complete'])
  // The game is complete by now, so it opens once more but is not counted a second time.
  play(30)
  expect(tried).toEqual([7])
  expect(opened()).toEqual(['app7', 'app7', 'app7'])
  now.mockRestore()
})

test('the rotating icon leads into the game it shows', () => {
  const games = [game(1), game(2, { once: true }), game(3)]
  const view = MatrixGameView.show(games, { width: 102, height: 102, right: 10 }) as any
  tap(view.area)
  view.tick()
  tap(view.area)
  tap(view.area)
  view.tick()
  tap(view.area)
  // The first tap opens game 1 and the tick moves to game 2. Tapping that removes it, so game 3
  // appears without a tick and takes the third tap. The last tick wraps round to game 1. No entry
  // has a `showTime`, so each manual tick switches at once.
  expect(opened()).toEqual(['app1', 'app2', 'app3', 'app1'])
  UI.remove(view)
})
