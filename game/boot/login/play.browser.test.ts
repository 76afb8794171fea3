/*
 * Plays the whole client in a browser page against a test game server and checks what a player
 * meets after login: level-up news, lost connections, activities, the notice board, and what
 * remains once players have left. The tests share one page, one server and one client, so they
 * lean on their order: `lin` is logged in before the first one and stays so until the later tests
 * reload the session. `game.control` changes the server, `setPace` speeds up both sides' clocks,
 * and `events` holds the order in which the client announced things. The last two tests compare
 * snapshots taken with `left`.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { cdp } from 'vitest/browser'
import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Label } from '../../../engine/text/label'
import { tickNames } from '../../../engine/time/frame'
import { pendingTimers } from '../../../engine/time/timers'
import { cache } from '../../../framework/data/cache'
import { skeletons } from '../../../framework/movie/skeletons'
import { getSocket } from '../../../framework/net/socket'
import { display } from '../../../framework/runtime/display'
import { type Boardcast, bus, on } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import type { UIComponent } from '../../../framework/ui/uiComponent'
import { pageGame } from '../../../server/testing/page'
import { ActivityManager } from '../../core/activity/activityManager'
import { laterAfterReward } from '../../core/flow/laterAfterReward'
import { funOpen } from '../../core/gates/funOpen'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { cachedRequest, socketRequest } from '../../core/net/requests'
import { getGameSetValue, setGameSetValue } from '../../core/player/gameSet'
import { getUserField } from '../../core/player/userField'
import { UserInfoService } from '../../core/player/userInfoService'
import { session } from '../../core/session/currentSession'
import { getSessionValue, setSessionValue } from '../../core/session/sessionValues'
import { serverNow } from '../../core/time/serverClock'
import { FunUnlockPanel } from '../../ui/notice/funUnlockPanel'
import { LevelUpPanel } from '../../ui/notice/levelUpPanel'
import { NoticeView } from '../notices/noticeView'
import { SessionManager } from '../session/sessionManager'
import { AccountLoginBox } from './accountLoginBox'
import { find, limit, logInAs, setPace, startClient, tap, waitUnderMask } from './testing'

const game = pageGame('play')
const events: string[] = []
/**
 * Read afresh at each call, because the later tests switch accounts.
 */
const own = () => getUserField('uId')

// The listeners come after the first login, so what that login announces is not recorded.
beforeAll(async () => {
  await startClient(game)
  await logInAs('lin')
  const followed = ['lvupPanel_remove', 'module_unlock', 'module_open_end', 'module_unlock_done']
  // Ahead of those whom each event sets going.
  for (const event of [...followed, 'socket_closed', 'socket_connected'])
    on(event, () => events.push(event), null, 2000)
})

beforeEach(() => {
  events.length = 0
})

afterAll(() => localStorage.clear())

test('a new level is told first, then what it opens, then the story goes on', async () => {
  await game.control({ player: { uId: own(), set: { lv: 4, mlv: 4 } } })
  const level = await find(LevelUpPanel)
  expect([level.lbl_previous_1.text, level.lbl_now_1.text]).toEqual(['1', '4'])
  // Asked for while the level panel is still open, so it has to wait: neither the callback nor the
  // unlock panel may show up before the panel is removed.
  laterAfterReward('quest', () => events.push('quest'))
  expect([events, UI.hasUIComponent(FunUnlockPanel)]).toEqual([[], false])
  UI.remove(level)
  const news = await find(FunUnlockPanel)
  await vi.waitFor(() => expect(news.lbl_name.text).toBe('装备'))
  // Taps again on each try until the postponed callback has run, however many taps the news needs.
  await vi.waitFor(() => {
    tap(news)
    expect(events.at(-1)).toBe('quest')
  }, limit)
  // Compares the two ends of the record and leaves open how many events lie between them.
  expect([events[0], events[1]]).toEqual(['lvupPanel_remove', 'module_unlock'])
  expect(events.slice(-3)).toEqual(['module_open_end', 'module_unlock_done', 'quest'])
})

test('a connection lost for a second comes back, with the answer to what was asked meanwhile', async () => {
  await game.control({ dropSockets: true })
  await vi.waitFor(() => expect(getSocket().connected).toBe(false))
  // Sent while the socket is down. The promise must neither fail nor hang, but settle with the
  // server's answer after the reconnect.
  expect(await socketRequest('u.c', { settle: 1, v: 0 })).toMatchObject({ s: 0 })
  expect(events).toEqual(['socket_closed', 'socket_connected'])
})

test('one lost for half a minute is told, and comes back at the word of the player', async () => {
  // Kept for the comparison below: a reconnect must leave the player's data in place, where a new
  // login would load it afresh.
  const { name } = singleton(UserInfoService)
  // A regular sync that falls into the gap would soon ask in a dialog of its own.
  const sync = vi.spyOn(singleton(UserInfoService), 'doSync').mockResolvedValue()
  await game.control({ faults: [{ on: 'socket', kind: 'refuse' }], dropSockets: true })
  await vi.waitFor(() => expect(getSocket().connected).toBe(false))
  setGameSetValue('news_5', 1)
  const since = serverNow()
  // Any faster, and a refusal would seem to take too long: that question leads back to the login.
  await setPace(game, 4)
  // At four times the pace, 30 seconds of server time take about 7.5 real ones, well within the 15
  // allowed here.
  await vi.waitFor(() => expect(serverNow() - since).toBeGreaterThan(30), 15_000)
  await setPace(game, 1)
  // The log is fetched for the number of its last entry, so that the check at the end looks only
  // at requests made after this point.
  const { log } = await game.control({ clearFaults: true, log: {} })
  tap((await find<UIComponent & { yesBtn: DisplayObject }>('ConfirmSkin')).yesBtn)
  await vi.waitFor(() => expect(getSocket().connected).toBe(true), 10_000)
  await vi.waitFor(() => expect(events.at(-1)).toBe('socket_connected'))
  await vi.waitFor(() => expect(UI.hasUIComponent('ConfirmSkin')).toBe(false))
  // Has to come before the `doSync` below, which would otherwise resolve without sending anything.
  sync.mockRestore()
  expect([singleton(UserInfoService).name, getSessionValue('RewardShow')]).toEqual([name, undefined])
  // What the player chose without a connection reaches the server with the next sync.
  await singleton(UserInfoService).doSync()
  const { log: later } = await game.control({ log: { after: log!.at(-1)!.no } })
  expect(later!.map(({ name }) => name)).toContain('g.info')
})

test('an activity opens its button, and closes it at its end', async () => {
  const [shown, ends]: [boolean[], string[]] = [[], []]
  const button = funOpen.watch('sign', (isOpen: boolean) => shown.push(isOpen))
  const end = ActivityManager.onActivityTimer('sign', ['end'], (field) => ends.push(field))
  const now = serverNow()
  // Began 9 seconds ago and ends in 40, which at pace 20 is about 2 real seconds.
  await game.control({ activities: [{ id: 'sign', idx: 1, cId: 1, start: now - 9, end: now + 40 }] })
  await singleton(UserInfoService).doSync()
  await vi.waitFor(() => expect(shown.at(-1)).toBe(true))
  await setPace(game, 20)
  await vi.waitFor(() => expect(shown.at(-1)).toBe(false), 10_000)
  await setPace(game, 1)
  // The end must be reported exactly once, and the activity must be gone by then.
  expect([ends, ActivityManager.isInActivity('sign')]).toEqual([['end'], undefined])
  button.dispose()
  end.dispose()
})

test('the notice board tells what goes on and what is announced, until the server takes it away', async () => {
  // The parts between `##` are text, link, text. The row is expected to show the two texts and
  // leave out the link.
  SessionManager.gonggao.l = [{ title: '开服', content: '详情##https://example.com/a##请看' }]
  await NoticeView.show(false)
  const board = await find(NoticeView)
  const row = () => board.list.getChildAt(0) as unknown as { lbl_desc: Label }
  expect([board.tab.selectedIndex, board.scrl_act.visible, board.scrl_gg.visible]).toEqual([1, true, false])
  // The tab's buttons may not be laid out yet. The rejection makes `waitFor` try again until the
  // first one exists.
  tap(await vi.waitFor(() => board.tab.getChildAt(0) ?? Promise.reject()))
  await vi.waitFor(() => expect(row()?.lbl_desc.text.trim()).toBe('详情 请看'))
  expect([board.scrl_act.visible, board.scrl_gg.visible]).toEqual([false, true])
  await game.control({ player: { uId: own(), set: { moduleOff: '10000' } } })
  await vi.waitFor(() => expect(UI.hasUIComponent('NoticeView')).toBe(false))
  // Puts the setting back, since the tests below play on with the same server and account.
  await game.control({ player: { uId: own(), set: { moduleOff: '' } } })
})

/** All that could pile up from player to player. */
function left(): Record<string, unknown> {
  // Events whose last listener has gone are left out, so an emptied list equals one that never
  // existed: two listeners on `a` and none on `b` give `{ a: 2 }`.
  const counts = (lists: Boardcast['lists']) =>
    Object.fromEntries(
      [...lists].flatMap(([event, { items }]) => (items.length ? [[event, items.length]] : [])),
    )
  // Timers are sorted, because the order in which they were started may differ between rounds and
  // means nothing here.
  return {
    timers: pendingTimers()
      .map(({ ms, fn }) => `${ms} ${fn.name}`)
      .sort(),
    listeners: counts(bus.lists),
    blocks: counts(cache._updateBoardcast.lists),
    ticks: tickNames(),
    movies: skeletons.clock.runningNames(),
  }
}

test('nothing of a player is left for the next one in the same page', async () => {
  const user = singleton(UserInfoService)
  const settings: unknown[] = []
  const ids: number[] = []
  const maps: WeakRef<UIComponent>[] = []
  let first: unknown
  for (const name of ['lin', 'wu', 'lin', 'wu']) {
    // The first round goes on with `lin`, who is still logged in from the tests above. `settings`
    // grows by one a round, so it also tells the rounds apart and gives the levels 10 to 13.
    if (settings.length) await logInAs(name)
    events.length = 0
    // What this account had stored before: 0 in its first round, its own id in its second.
    const before = getGameSetValue('news_9')
    ids.push(own())
    setGameSetValue('news_9', own())
    setSessionValue('RewardShow', true)
    laterAfterReward('quest', () => events.push('quest'))
    // From here on the round leaves things half done on purpose: a lock, a waiting callback, a
    // filled cache. The checks after the reload expect them gone.
    user.lockChange(true)
    await game.control({ player: { uId: own(), set: { lv: 10 + settings.length } } })
    await vi.waitFor(() => expect(getUserField('lv')).toBe(10 + settings.length))
    await waitUnderMask(() => new Promise((done) => setTimeout(done, 100)))
    await cachedRequest('f.c', 'Friend.getBlackList')
    // A weak reference, so that the test itself does not keep the scene alive.
    maps.push(new WeakRef(await find('WorldScene')))
    await session.reload(true)
    await find(AccountLoginBox)
    expect([user.info, user.isLockChange, cache.has('Friend.getBlackList')]).toEqual([null, false, false])
    // An empty `events` shows that the postponed `quest` callback was dropped with the session and
    // did not run for the next player.
    expect([getSessionValue('RewardShow'), FunUnlockManager.i.isGuiding(), events]).toEqual([
      undefined,
      false,
      [],
    ])
    settings.push(before)
    // Short timers run out, and what a dialog asked for arrives.
    await setPace(game, 5)
    if (!first) {
      // `setTimeout` is faked and follows the client's time, so at pace 5 these ten seconds pass
      // in about two real ones. The limits of `waitFor` are real time.
      await new Promise((done) => setTimeout(done, 10_000))
      first = left()
    }
    await vi.waitFor(() => expect(left()).toEqual(first), 10_000)
    await setPace(game, 1)
  }
  // Each finds their own again.
  expect(settings).toEqual([0, 0, ids[0], ids[1]])
  // What the renderer has not drawn for a minute it forgets; the last one may lie about a little longer.
  await setPace(game, 20)
  await vi.waitFor(
    async () => {
      // A `WeakRef` still yields its target until that has been collected, so each try asks the
      // browser to collect first.
      await (cdp() as any).send('HeapProfiler.collectGarbage')
      expect(maps.filter((map) => map.deref()).length).toBeLessThan(2)
    },
    { timeout: 60_000, interval: 2000 },
  )
  await setPace(game, 1)
})

test('thirty players in a row leave no more behind than five', async () => {
  const rounds = 30
  /** What stands on the stage, and what the renderer draws by itself. */
  const drawn = () => {
    // A part counts as one plus whatever is inside it: a container with two plain children makes
    // 3.
    const count = (part: DisplayObject): number =>
      (part as DisplayContainer).children?.reduce((sum, child) => sum + count(child), 1) ?? 1
    type Apart = { renderGroupChildren: Apart[] }
    const groups = (group: Apart): number =>
      group.renderGroupChildren.reduce((sum, child) => sum + groups(child), 1)
    const { root } = display.stage
    return { parts: count(root), groups: groups(root.node.parentRenderGroup ?? root.node.renderGroup) }
  }
  let early: object = {}
  // Needed when this test runs by itself, as `beforeAll` leaves `lin` in the game. After the test
  // above nobody is.
  if (SessionManager.inGame) await session.reload(true)
  for (let round = 1; round <= rounds; round++) {
    await logInAs(round % 2 ? 'lin' : 'wu')
    await session.reload(true)
    await find(AccountLoginBox)
    // The fifth round gives the measure and the thirtieth is held against it. By then, one thing
    // left behind per login would add up to 25.
    if (round !== 5 && round !== rounds) continue
    await setPace(game, 5)
    await new Promise((done) => setTimeout(done, 10_000))
    const now = () => Object.assign(left(), drawn())
    if (round === 5) early = now()
    else await vi.waitFor(() => expect(now()).toEqual(early), 10_000)
    await setPace(game, 1)
  }
}, 600_000)
