/*
 * Runs the bars of the home screen in a real game stage, with a simulated finger and a server
 * whose requests are mocked. Each test puts a player and, where needed, a list of activities into
 * the cache, opens one bar as the menu and then lets time pass by hand. What the player would be
 * told lands in a shared array that is emptied before each test, so a tap can be judged by the
 * tooltip it causes. The views have to be opened before a fight is laid over them, because the
 * tests look at how a bar that is already there reacts to it.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { cache } from '../../../framework/data/cache'
import { errorHandler } from '../../../framework/net/errorHandler'
import { getSocket } from '../../../framework/net/socket'
import { display } from '../../../framework/runtime/display'
import { on, pull, put } from '../../../framework/runtime/events'
import { getLocalStorage } from '../../../framework/runtime/storage'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, UIComponent } from '../../../framework/ui/uiComponent'
import { ActivityManager } from '../../core/activity/activityManager'
import { ServerErrorHandler } from '../../core/net/serverErrorHandler'
import { openerPorts } from '../../core/openers/openerPorts'
import { OpenModule } from '../../core/openers/openModule'
import { WelfareType } from '../../core/openers/viewTypes'
import { screens } from '../../core/session/screens'
import { setSessionValue } from '../../core/session/sessionValues'
import { changePlayer, playAs } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import { FightType } from '../../shared/fight'
import { FreeBuyStatus } from '../../shared/offers/freeBuy'
import { DAY } from '../../shared/time'
import type { UserRecord } from '../../shared/userRecord'
import '../../ui/registerViews'
import { openGameStage } from '../../ui/testing'
import '../../ui/widgets/registerWidgets'
import { ShopMainPanel } from '../../ui/shop/shopMainPanel'
import { attachModule } from '../../ui/views/moduleBehavior'
import '../fillPorts'
import '../red/tree'
import { ActivityView } from './activityView'
import { ButtonView } from './buttonView'
import { ChatView } from './chatView'
import { NewEventReminder } from './newEventReminder'
import { PowerChangeView } from './powerChangeView'
import { ProfileView } from './profileView'
import type { SideToolBar, ToolButton } from './sideToolBar'
import { FreeBuyBubble } from './tipBubble'

/**
 * Server time in seconds; activities, gifts and the end of the day are all given relative to it.
 */
const now = 1_800_000_000
let finger: TestFinger
const told: string[] = []
const strip: boolean[] = []

// The stage is built once and shared, so whatever a test leaves on it has to be taken away in
// afterEach.
beforeAll(async () => {
  errorHandler(ServerErrorHandler)
  const tables = ['open_level', 'open_entrance', 'level', 'group_position', 'kill_title', 'param', 'item']
  const more = ['activity', 'first_recharge', 'system_info', 'main_task', 'recharge', 'group']
  ;({ finger } = await openGameStage(
    ['main', 'common', 'base', 'ui', 'chat', 'item', 'maintask', 'gp'],
    [...tables, ...more],
  ))
  on('repos_activity', (shown) => void strip.push(shown))
})

beforeEach(() => {
  // Only timeouts and the performance clock are faked. Server time does not move with them; a test
  // that needs a later moment sets it itself.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  // Every request answers with an empty list, so an opener gets an answer without a server.
  vi.spyOn(getSocket(), 'request').mockResolvedValue({ l: [] })
  screens.tooltip = (text) => void told.push(text)
  screens.isOpen = UI.hasUIComponent
  screens.lockTouchBriefly = () => {}
  openerPorts.findBundle = () => undefined
  // No feature is there; the start-up hears of that, and knows that the player was told.
  const openers: Record<string, (...args: any[]) => any> = OpenModule
  // The entries are read before any opener is replaced, so the wrapper still calls the real one.
  // It swallows the rejection of an opener whose feature cannot be found; by then the tooltip has
  // been recorded.
  for (const [name, open] of Object.entries(openers))
    vi.spyOn(openers, name).mockImplementation(async (...args) => {
      try {
        await open(...args)
      } catch {}
    })
  setServerTime(now)
  // The arrays are emptied in place, because the handlers above keep pushing into these same two.
  told.length = strip.length = 0
})

afterEach(() => {
  UI.clearBox()
  UI.remove('FightPanel')
  UI.remove(ComponentType.Menu)
  changePlayer()
  vi.useRealTimers()
  vi.restoreAllMocks()
})

/**
 * Time moves in steps of 50 ms with three frames after each, so timers and drawing take turns as
 * they would in play. The length is rounded up to whole steps: 100 ms makes two steps and six
 * frames.
 */
async function pass(ms = 100): Promise<void> {
  for (let at = 0; at < ms; at += 50) {
    await vi.advanceTimersByTimeAsync(50)
    finger.frames(3)
  }
}

/**
 * Taps the middle of the target in stage coordinates, then waits half a second for whatever the
 * tap opens or moves.
 */
async function tap(target: DisplayObject): Promise<void> {
  const { x, y } = target.toGlobal(target.width / 2, target.height / 2)
  finger.tap(x, y)
  await pass(500)
}

/**
 * By default a record began 100 seconds ago, ends in 5000 and gives awards until 9000. Its own
 * fields are spread last and win, which is how a test makes an activity that has yet to start.
 */
const run = (...records: object[]) => {
  const times = { idx: 1, cId: 1, start: now - 100, end: now + 5000, awardEnd: now + 9000 }
  cache.set('Activity.getList', { l: records.map((record) => ({ ...times, ...record })), v: 1 })
  ActivityManager.initActMap(true)
}

async function open<View extends UIComponent>(
  type: new () => View,
  record: Partial<UserRecord> = {},
): Promise<View> {
  // Defaults that the views need to draw themselves; the record of the test is spread after them
  // and may replace each one.
  const all = { mainTask: { id: 99, do: 0 }, phyInfo: { phy: 5, nextTime: now + 9, phyCd: 300, payPhy: 0 } }
  playAs({
    uId: 1,
    uNa: '<b>甲',
    lv: 60,
    mlv: 60,
    fp: 500,
    exp: 3,
    sc: 12,
    gc: 13,
    guide: 2047,
    ...all,
    ...record,
  })
  const view = new type()
  UI.setMenu<UIComponent>(view)
  await pass(500)
  return view
}

/** A fight that the player stands in; the outer level of a place by default. */
async function fight(type: FightType, module: string, isIn = false): Promise<UIComponent> {
  // A scene counts as out exactly when it is not in, so one flag covers both levels of a place.
  const scene = { fightType: () => type, isIn: () => isIn, isOut: () => !isIn, groupId: 2, sceneId: () => '' }
  setSessionValue('in_fight', scene)
  const panel = Object.assign(new UIComponent().setName('FightPanel'), { fighterDie() {} })
  // The module is attached before the panel is shown, since the bars ask for the current module
  // when they decide what to show.
  attachModule(panel, module)
  UI.showPanel(panel)
  await pass()
  return panel
}

test('the profile tells who the player is, and leaves fights and panels alone', async () => {
  const view = await open(ProfileView, { group: 2, pos: 3 })
  const texts = [view.lbl_name, view.lbl_fp, view.lbl_cash_1, view.lbl_cash_2, view.lbl_cash_3]
  // The name keeps its "<b>" as plain text: what a player calls himself must not work as markup.
  expect(texts.map(({ text }) => text)).toEqual(['<b>甲', '500', '12', '13', expect.stringMatching(/^5\//)])
  expect([view.g_name.x, view.g_menpai.visible, pull('GET_PROFILE_VIEW_VIS', true)]).toEqual([
    149,
    true,
    true,
  ])
  await tap(view.head)
  expect(told).toEqual(['该功能尚未开放'])
  expect(pull('get_comp_by_name', 'guide_playerHead_c' as unknown)).toBe(view.head)

  // On the outer level of a sect fight both the profile and the head go away. A guide that asks
  // for the head then gets its own question back, the sign that nobody has the part.
  const panel = await fight(FightType.group, 'group_2')
  expect([view.visible, view.grp_user.visible]).toEqual([false, false])
  expect(pull('get_comp_by_name', 'guide_playerHead_c' as unknown)).toBe('guide_playerHead_c')
  panel.visible = false
  await pass()
  expect([view.visible, view.grp_user.visible]).toEqual([true, true])
  UI.remove(panel)
  // The same module on the inner level: now the scene is in, so both rules say yes.
  await fight(FightType.group, 'group_2', true)
  expect([view.visible, view.grp_user.visible]).toEqual([true, true])
})

test('more power is shown as it grows, less is not worth a word', async () => {
  playAs({ uId: 1, fp: 500, lv: 1 })
  const view = PowerChangeView.i
  await pass(200)
  view.refresh()
  // A fall from 500 to 400 changes the label but does not bring the view up.
  view.show(400)
  expect([view.visible, view.powerLabel.text]).toEqual([false, '400'])
  view.show(600)
  await pass(400)
  // The second rise comes while the first is still on show, and the view carries on to 700 instead
  // of closing at 600.
  view.show(700)
  expect([view.visible, view.powerLabel.text, view.changeLabel.text]).toEqual([true, '600', '+100'])
  await pass(1000)
  expect([view.powerLabel.text, view.alpha]).toEqual(['700', 1])
  await pass(1200)
  expect(view.alpha).toBe(0)
})

const shown = (bar: SideToolBar) => bar.buttons.filter(({ visible }) => visible)

test('every tool opens, or says why not; what is folded away is unfolded by the switch', async () => {
  run({ id: 'sevenDayTask' }, { id: 'limitRecharge' }, { id: 'sevenDayTaskAgain' })
  const views = [
    await open(ActivityView, { moduleOff: '0' }),
    await open(ButtonView, { moduleOff: '0' }),
  ] as SideToolBar[]
  vi.spyOn(ShopMainPanel, 'show').mockImplementation(async () => void told.push('shop'))
  for (const view of views) {
    expect([shown(view).length > 3, view.btn_switch.visible, view.windowHeight]).toEqual([true, true, 303])
    await tap(view.btn_switch)
    expect([view.isExpanded, view.windowHeight]).toEqual([true, view.getVaildHeight()])
    for (const button of shown(view)) {
      told.length = 0
      await tap(button)
      // The icon stands on both sides only so that a failure names the button. Exactly one entry
      // means that the tap neither did nothing nor opened twice.
      expect([button.icon, told.length]).toEqual([button.icon, 1])
    }
    await tap(view.btn_switch)
    expect([view.isExpanded, view.windowHeight]).toEqual([false, 303])
  }
  // This module is not among those with tools, so both bars hide.
  await fight(FightType.dailyBoss, 'dailyBoss')
  expect(views.map(({ visible }) => visible)).toEqual([false, false])
})

test('a timed gift counts down to the next that goes, and its button goes with the last', async () => {
  const gifts = (...ends: number[]) => ({
    id: 'timePushGift',
    l: ends.map((ext) => ({ num: 1, ext: now + ext })),
  })
  run(gifts(100, 50))
  const { btn_timepush1: button } = await open(ActivityView, { moduleOff: '0' })
  expect([(button as ToolButton).visible, button.lbl_time.text]).toEqual([true, '00:00:50'])
  // The gift with 50 seconds has now run out, and the one with 100 has 50 left. The same text
  // therefore proves that the countdown went over to the next gift.
  setServerTime(now + 50)
  await pass(1100)
  expect(button.lbl_time.text).toBe('00:00:50')
  run(gifts(100, 300))
  expect(told).toEqual([])
  // With a third gift in the list something opens by itself, which shows as one tooltip since the
  // feature is not there.
  run(gifts(100, 300, 400))
  await pass()
  expect(told).toEqual(['该功能尚未开放'])
  setServerTime(now + 400)
  await pass(1100)
  expect((button as ToolButton).visible).toBe(false)
})

test('a free pack is recommended at its button for ten seconds a day, and leads to its page', async () => {
  // The bubble remembers in local storage that it was shown; a leftover entry would keep it from
  // appearing.
  getLocalStorage().removeItem('freeBuyTipInfo')
  const welfare = vi.spyOn(OpenModule, 'openWelfare').mockResolvedValue()
  const tips = (bar: ActivityView) => bar.children.filter((child) => child instanceof FreeBuyBubble)
  const round = { id: 'freeBuy', l: [{ id: 1, status: FreeBuyStatus.offered, rebate: 0 }] }
  run(round)
  const player = { moduleOff: '0', zone: 0, nextDayTime: now + 3600 }
  const first = await open(ActivityView, player)
  // The day ends in 3600 seconds, hence one hour.
  expect(tips(first)[0]!.lbl_time.text).toBe('1时')
  await tap(tips(first)[0]!)
  expect(welfare).toHaveBeenCalledWith(WelfareType.freeBuy)
  await pass(4000)
  // Nobody sees it under a box.
  const box = UI.openBox(new UIComponent())
  // About 5 seconds were used up before the box. These 20 would end the ten if they counted, but
  // the bubble is still there; the 7 after the box are enough to finish it.
  await pass(20_000)
  expect(tips(first).length).toBe(1)
  UI.remove(box)
  await pass(7000)
  expect(tips(first).length).toBe(0)

  expect(tips(await open(ActivityView, player)).length).toBe(0)
  setServerTime(now + DAY)
  cache.update({ 'User.getInfo': { i: { '@s.nextDayTime': now + 3600 + DAY } } })
  // The default end lies 5000 seconds after the start of the test, long past on the next day, so
  // the round gets a later one.
  run({ ...round, end: now + 2 * DAY, awardEnd: now + 2 * DAY })
  put('next_day_change')
  // The change of day is announced twice on purpose: there must still be one bubble, not two.
  put('next_day_change')
  await pass(500)
  const bar = ActivityView.II!
  expect(tips(bar).length).toBe(1)
  await tap(bar.btn_rechange)
  expect(tips(bar).length).toBe(0)
})

test('events are announced in four icons at most, and the bar beside them makes room', async () => {
  const view = await open(NewEventReminder)
  const icons = () => (view.list_event.dataProvider!.source as { type: string }[]).map(({ type }) => type)
  // The first is an event of several servers and alone of its kind, so it keeps its own icon; the
  // two of the own server share one.
  run({ id: 'heroLand' }, { id: 'tomb' }, { id: 'palace' })
  await pass()
  expect([icons(), strip.at(-1)]).toEqual([['heroLand', 'event_group'], true])
  // Now two events of several servers share an icon. The third starts in a minute, is not open yet
  // and gets none.
  run({ id: 'heroLand' }, { id: 'crossTomb' }, { id: 'palace', start: now + 60 })
  await pass()
  expect(icons()).toEqual(['cross_event_group'])
  await tap(view.list_event)
  expect(UI.hasUIComponent('LoopActivityPanel')).toBe(true)
})

test('the chat line shows what was said last, and the way back to a fight', async () => {
  const view = await open(ChatView, {
    firstChat: { type: 1, uId: 5, name: '<b>乙', msg: 'main@lv', time: now },
  })
  expect(view.lbl_chat.text).toBe('<b>乙：main@lv')
  cache.set('Friend.getBlackList', { l: [], il: [6], v: 9 })
  const say = (channel: string, uId: number) => {
    put('UPDATE_CHAT_VIEW', channel, { uId, name: '丙', msg: '来' })
    return view.lbl_chat.text
  }
  // The texts are taken one after the other. A fight log leaves the line as it was, a cross-server
  // message replaces it, and one from player 6, who is on the blacklist, empties it.
  expect([say('FIGHT_LOG', 5), say('CROSS', 5), say('WORLD', 6)]).toEqual([
    '<b>乙：main@lv',
    '【跨服】丙：来',
    '',
  ])
  // Player 8 is somebody else, so guild words make the icon blink until the guild channel is
  // entered.
  say('GROUP', 8)
  await pass(700)
  expect(view.icon_chat.alpha).toBeLessThan(1)
  put('ON_ENTER_GROUP_CHANNEL')
  expect(view.icon_chat.alpha).toBe(1)
  await tap(view.btn_mask)
  expect(told).toEqual(['该功能尚未开放'])

  expect(view.btn_back.visible).toBe(false)
  const panel = await fight(FightType.worldboss, 'wb')
  expect([view.btn_back.visible, view.img_back.source]).toEqual([true, 'btn_map_back_png'])
  // A lower window has more room beside the scene, and the player's head stands where it stood in it.
  const { stageW, stageH } = display
  const end = () => view.width - view.btn_mask.right
  const height = vi.spyOn(display, 'stageH', 'get').mockReturnValue(0.75 * stageH)
  view.onResize()
  // At three quarters of the height the view is scaled down and thus wider than the stage in its
  // own pixels, yet the line still ends at 300.
  expect([view.width > stageW, end()]).toEqual([true, 300])
  height.mockRestore()
  view.onResize()
  // With the panel hidden the fight goes on in the session, so the button now leads back to it and
  // not to the map.
  panel.visible = false
  await pass()
  expect([view.btn_back.visible, view.img_back.source]).toEqual([true, 'btn_fight_back_png'])
  const returned = vi.fn()
  const handle = on('unselect_menu_enter_fight', returned)
  await tap(view.btn_back)
  expect(returned).toHaveBeenCalledWith(true)
  handle.dispose()
})
