/*
 * Opens the tomb panel and its talk box with recorded server answers and checks what the player
 * sees, hears and sends. Before each test the clock, the player, the running round and the answers
 * are set anew; a test then changes some of them, opens the panel or the box, taps, and lets time
 * pass. `told` holds the requests that went out, `tips` the short messages, and `boxNames()` what
 * is open. Changes to the answers have to come before the step that asks for them.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../../framework/data/cache'
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { ActivityManager } from '../../../core/activity/activityManager'
import { OpenModule } from '../../../core/openers/openModule'
import { screens } from '../../../core/session/screens'
import { serverNow, setServerTime } from '../../../core/time/serverClock'
import { playTypical } from '../../../models/testing'
import { type TombEvent, TombFind, TombStatus } from '../../../shared/tomb'
import { boxNames, openBoxes, tapOn, testFeature } from '../../../ui/featureTest'
import '../../../home/bars/chatView'
import '../../../models/fillPorts'
import { tooltip, tooltipTR } from '../../../../framework/ui/tooltip'
import { playMovie } from '../../../ui/widgets/playMovie'
import { jumpTo } from '../../../world/router/jumpTo'
import { TombMessage } from '../data/tombData'
import type { TombBossInfoPanel } from '../fight/tombBossInfoPanel'
import { TombMapPanel } from '../index'
import { TombTalkBox } from '../talk/tombTalkBox'

const tips: string[] = []
// Vitest lifts `vi.mock` above the imports, so the panel already gets the spied module. With `spy`
// the real functions stay until an implementation replaces them, as happens below.
vi.mock('../../../../framework/ui/tooltip', { spy: true })
const tell = (text: string) => void tips.push(text)
vi.mocked(tooltip).mockImplementation(tell)
vi.mocked(tooltipTR).mockImplementation(tell)
vi.mock('../../../world/router/jumpTo', { spy: true })
const jump = vi.mocked(jumpTo)
/** Movies take a second here, whether their pictures are there or not. */
vi.mock('../../../ui/widgets/playMovie', { spy: true })
// Disposing clears the timer, so a movie that is replaced or closed early never calls
// `completeFunc`.
vi.mocked(playMovie).mockImplementation(({ completeFunc }) => {
  const timer = setTimeout(() => completeFunc?.(), 1000)
  return { dispose: () => clearTimeout(timer) }
})

const tables = ['tomb_forbidden_area', 'cross_tomb_forbidden_area', 'monster', 'npc', 'item', 'gem', 'equip']
const others = ['open_level', 'open_entrance', 'level', 'param', 'icon_adjust', 'token', 'main_task', 'count']
const { answers, told, pass } = testFeature(null, ['tomb', 'moster', 'npc'], [...tables, ...others])

/**
 * All times in the tests are counted from this moment, so none depends on the real clock.
 */
const NOW = 1_800_000_000
const [BOX, BOSS] = [207, 204]
/**
 * Answer to `ac.tb`. It is read anew with each request, so a test may change it as long as it does
 * so before `open()`.
 */
let info: any

/**
 * A find by the player himself, user 7. Each id gets a `pos` of its own: id 1 gives 1 + 30 + 1800
 * = 1831, id 3 gives 1891. Any `cId` but BOSS makes it a box, and only a boss has `hp`.
 */
const find = (id: number, cId: number): TombEvent => ({
  id,
  pos: 1 + 30 * id + 120 * 15,
  type: cId === BOSS ? TombFind.boss : TombFind.box,
  cId,
  status: TombStatus.open,
  findUser: '燕',
  findRole: 7,
  guildRole: 7,
  user_id: 7,
  ts: NOW + id,
  ...(cId === BOSS && { hp: 500 }),
})

beforeEach(() => {
  setServerTime(NOW)
  playTypical(180, {
    uId: 7,
    phyInfo: { phy: 3, nextTime: 0, phyCd: 300, payPhy: 0 },
    mainTask: { id: 200, do: 0, pg: 0 },
    guide: 2047,
  } as never)
  begin()
  // Emptied in place, because the mocks hold on to this very array.
  tips.length = 0
  screens.tooltip = (text) => void tips.push(text)
  jump.mockReset().mockResolvedValue('arrived')
  info = {
    uInfo: { findNum: 3, max: 5, ts: NOW - 9000, buyNum: 0 },
    svInfo: { boxNum: 4, msNum: 2, ts: NOW + 60 },
    gId: 1,
  }
  // `regrowSearches` changes the cached reply itself, so each request gets a copy and `info` stays
  // as the test has set it.
  answers['ac.tb'] = () => structuredClone(info)
  answers['ac.tbet'] = () => ({ l: [] })
  answers['ac.k'] = () => ({ l: [], self: {}, ext: NOW + 99 })
})

/**
 * Sets up a round that has begun, still runs, and gives awards until NOW + 1800. `times` is spread
 * last, so `{ start: NOW + 60 }` puts the start ahead and leaves the rest.
 */
function begin(times: object = {}): void {
  const round = { id: 'tomb', idx: 1, cId: 1, start: NOW - 9, end: NOW + 900, awardEnd: NOW + 1800 }
  cache.set('Activity.getList', { l: [{ ...round, mapType: 109, acId: 20, ...times }], v: 1 })
  ActivityManager.initActMap(true)
}

const open = async () => {
  const done = vi.fn()
  // Time has to pass while the panel loads. The race also lets a test go on if `show` has not
  // settled after 500 ms.
  await Promise.race([TombMapPanel.show(done), pass(500)])
  await pass(300)
  return { done, panel: openBoxes()[0] as any }
}
const points = (panel: any) => panel.map.grp_points.children.length

test('the way back ends also where the tomb cannot be seen', async () => {
  // The failing request makes `load` reject. `done` must still run exactly once, as the caller
  // keeps touches locked until then.
  answers['ac.tb'] = () => {
    throw { status: 400 }
  }
  const { done } = await open()
  expect([done.mock.calls.length, boxNames()]).toEqual([1, []])
})

test('before it opens it can be looked at, each form as itself', async () => {
  begin({ start: NOW + 60 })
  await open()
  expect(told).toContain('ac.tb {"isCross":0,"id":1}')
})

test('searches have grown by themselves up to the most there are, and what others find shows at once', async () => {
  const { done, panel } = await open()
  expect([done.mock.calls.length, panel.lbl_num.text, panel.lbl_time.visible]).toEqual([1, '5/5', false])
  // Three searches grew to five, and the two new ones moved `ts` on by 7200, from NOW - 9000 to
  // NOW - 1800.
  expect(cache.get('Tomb.getInfo').uInfo.ts).toBe(NOW - 1800)
  new TombMessage().execute({ tombBox: { reduce: 1 } })
  expect(panel.lbl_num_1.text).toBe('3')
  cache.set('TombFind.getInfo', { l: [find(1, BOX), find(2, BOSS)] })
  expect(points(panel)).toBe(2)
  // The finished box loses its point while the boss keeps his.
  cache.set('TombFind.getInfo', { l: [{ ...find(1, BOX), status: TombStatus.finished }, find(2, BOSS)] })
  expect(points(panel)).toBe(1)
})

// Each row replaces one half of `info`, so only one reason against searching applies. With no
// searches left, `ts` lies ahead, as otherwise one would have grown before the tap.
test.each([
  [{ uInfo: { findNum: 0, max: 5, ts: NOW + 60, buyNum: 0 } }, 'tomb@lftNum0'],
  [{ svInfo: { boxNum: 0, msNum: 0, ts: NOW + 60 } }, 'tomb@searchTip'],
])('with %j nobody searches', async (change, tip) => {
  Object.assign(info, change)
  const { panel } = await open()
  tapOn(panel.btn_search)
  await pass(100)
  expect([tips, told.filter((line) => line.startsWith('ac.tbfd'))]).toEqual([[tip], []])
})

test('one search however often it is tapped: the marker goes there, and then it is told what was found', async () => {
  const { panel } = await open()
  answers['ac.tbfd'] = () => find(3, BOSS)
  // Both taps come before the answer, so the button is not yet locked by the panel's `tell`;
  // `singly` has to drop the second.
  for (let n = 0; n < 2; n++) tapOn(panel.btn_search)
  await pass(100)
  expect([told.filter((line) => line.startsWith('ac.tbfd')).length, points(panel)]).toEqual([1, 1])
  // Long enough for the marker's way and the movie after it. Only then does the talk box open.
  await pass(6000)
  expect(boxNames()).toEqual(['TombMapPanel', 'TombTalkBox'])
  const { x } = panel.map.cop_sign
  // The marker is far enough from both edges for the window to be centred on it exactly, without
  // being held back at 0 or at the end of the map.
  expect([x > 2000, panel.commonBg.viewport.scrollH]).toEqual([true, x - panel.commonBg.width / 2])
})

test('who closes the map on the way hears nothing more of it', async () => {
  const { panel } = await open()
  answers['ac.tbfd'] = () => find(3, BOSS)
  tapOn(panel.btn_search)
  await pass(100)
  // After 100 ms the marker is still on its way. Neither movie nor talk box may follow once the
  // panel is gone.
  UI.remove(panel)
  await pass(6000)
  expect(boxNames()).toEqual([])
})

test('who is too young for a tomb that runs may look at it, and hears which level the search takes', async () => {
  screens.confirm = vi.fn()
  playTypical(46, { uId: 7, mainTask: { id: 200, do: 0, pg: 0 }, guide: 2047 } as never)
  begin()
  const { panel } = await open()
  tapOn(panel.btn_search)
  await pass(100)
  expect(screens.confirm).not.toHaveBeenCalled()
  expect([panel.lbl_num_3.text, tips]).toEqual(['00:01:01', [expect.stringContaining('50')]])
})

test('with the last awards the tomb closes', async () => {
  screens.confirm = vi.fn(async () => 'yes' as const)
  await open()
  // One second past `awardEnd`, which `begin` sets to NOW + 1800.
  setServerTime(NOW + 1801)
  put('Activity_Over')
  await pass(300)
  expect([vi.mocked(screens.confirm).mock.calls.length, boxNames(), serverNow()]).toEqual([1, [], NOW + 1801])
})

const talk = async (event: TombEvent) => {
  cache.set('TombFind.getInfo', { l: [event] })
  const box = UI.openBox(new TombTalkBox(event)) as TombTalkBox
  await pass(200)
  return box
}
const toChoice = async (box: TombTalkBox) => {
  // Taps on until the choice shows. The bound of six ends the loop if it never does, so the test
  // fails instead of hanging.
  for (let n = 0; n < 6 && !box.btn_yes.visible; n++) {
    tapOn(box.commonBg)
    await pass(100)
  }
}

test('what was found is told line by line; a boss can be fought at once or left for later', async () => {
  const box = await talk(find(4, BOSS))
  expect([box.lbl_talk.text, box.btn_yes.visible]).toEqual(['石壁上刻满了武功图谱，有些已被人凿去。', false])
  await toChoice(box)
  // At the choice a tap on the background changes nothing; only the two buttons lead on.
  tapOn(box.commonBg)
  expect([box.talkNode.visible, box.pro_hp.value, box.btn_yes.visible]).toEqual([false, 500, true])
  answers['ac.tbms'] = () => ({ hp: 500, cd: NOW + 5, kill: '', onNum: 2, gId: 1 })
  tapOn(box.btn_yes)
  await pass(300)
  const info = openBoxes().at(-1) as TombBossInfoPanel
  expect([boxNames(), info.btn_go.enabled, info.lbl_number.text]).toEqual([['TombBossInfoPanel'], false, '2'])
  // The open panel asks again by itself, and with `cd` at 0 the fight can be entered. The scene
  // name checked below is built from the find's id 4 and its `cId` 204.
  answers['ac.tbms'] = () => ({ hp: 400, cd: 0, kill: '', onNum: 1, gId: 1 })
  await pass(2100)
  for (let n = 0; n < 2; n++) tapOn(info.btn_go)
  await pass(100)
  expect([tips, jump.mock.calls]).toEqual([['main@tiliLack'], [['tombBoss_4_204']]])
  // Somebody else has felled him: there is nothing more to be seen.
  delete answers['ac.tbms']
  await pass(2100)
  expect(boxNames()).toEqual([])
})

test('a box opens with its movie, and only for who has a key', async () => {
  const waysTo = vi.spyOn(OpenModule, 'openBag').mockResolvedValue()
  const box = await talk(find(5, BOX))
  await toChoice(box)
  tapOn(box.btn_yes)
  await pass(200)
  expect([tips, boxNames()]).toEqual([['藏宝钥匙不足'], ['TombTalkBox']])
  expect(waysTo).toHaveBeenCalledExactlyOnceWith('getway', 126)
  cache.set('Bag.getList', { l: [{ cId: 126, num: 2 }] })
  answers['ac.tbob'] = () => ({
    awds: [{ propId: 109, num: 5 }],
    endTime: NOW,
    endUser: 7,
    endUserName: '燕',
  })
  tapOn(box.btn_yes)
  await pass(100)
  // The movie takes a second, so after 100 ms nothing may have been sent. The request goes out
  // when the movie has ended.
  expect(told.some((line) => line.startsWith('ac.tbob'))).toBe(false)
  await pass(3000)
  expect([told.filter((line) => line.startsWith('ac.tbob')), boxNames()]).toEqual([
    ['ac.tbob {"id":5}'],
    ['CommonRewardPanel'],
  ])
})
