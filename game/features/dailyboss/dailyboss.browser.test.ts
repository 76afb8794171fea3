/*
 * Drives the boss panels in a browser against prepared server answers, from the list and its maps
 * to fights, guild chests and leaving the guild. Each test starts from the state that beforeEach
 * builds: a fixed server time, a player in guild 7, and a jump that arrives. The tests tap, move
 * time on with pass, and then look at the open boxes, the requests sent and the tooltips. A test
 * that needs another server answer or resource result replaces it before the step that uses it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { Event } from '../../../engine/events/event'
import { resources } from '../../../engine/resource/resourceManager'
import { cache } from '../../../framework/data/cache'
import { on, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { screens } from '../../core/session/screens'
import { getSessionValue, setSessionValue } from '../../core/session/sessionValues'
import { setServerTime } from '../../core/time/serverClock'
import { DailyBossList } from '../../models/bosses/dailyBossList'
import { playTypical } from '../../models/testing'
import { boxNames, openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import '../../home/bars/chatView'
import '../../models/fillPorts'
import { jumpTo } from '../../world/router/jumpTo'
import { GuildBossAwardListBox } from './guild/guildBossAwardListBox'
import { DailyBossInfoPanel, DailyBossPanel, GuildBossInfoBox } from './index'

// The spy lets the tests count the jumps; beforeEach then puts a fixed result in place of the real
// travel.
vi.mock('../../world/router/jumpTo', { spy: true })
const jump = vi.mocked(jumpTo)

const tables = ['mission_daily', 'mission_daily_times', 'faction_daily', 'monster', 'brother_contract']
const others = ['item', 'open_level', 'level', 'equip', 'gem', 'token', 'param', 'icon_adjust', 'main_task']
/**
 * answers holds the reply for each request name, told collects the requests sent as a name
 * followed by its JSON, and pass lets time go by.
 */
const { answers, told, pass } = testFeature(
  'dailyBoss',
  ['dailyBoss', 'moster', 'mission'],
  [...tables, ...others],
)

const NOW = 1_800_000_000
/**
 * One beaten guild boss. The name contains an unclosed tag, so views that parse markup meet it as
 * well.
 */
const kill = {
  bossId: 61501,
  time: 5,
  first: '<b>燕',
  po: [{ propId: 102, num: 1 }],
  pa: [{ propId: 175, num: 45 }],
}
let tips: string[]

beforeEach(() => {
  setServerTime(NOW)
  playTypical(62, { guildId: 7, guildLv: 1, mainTask: { id: 200, do: 0, pg: 0 }, guide: 2047 } as never)
  tips = []
  screens.tooltip = (text) => void tips.push(text)
  // The reset also clears the recorded calls, so each test counts its jumps from zero.
  jump.mockReset().mockResolvedValue('arrived')
  // Map grounds count as loaded at once. Two tests replace this, one with a failure and one with
  // promises they settle themselves.
  vi.spyOn(resources, 'loadGroup').mockResolvedValue()
  answers['md.a'] = () => ({ l: {}, info: { 1: { num: 1, ad: 0, pay: 0 }, 2: { num: 0, ad: 0, pay: 1 } } })
  answers['lge.a'] = () => ({ l: {}, gInfo: [kill], uInfo: [] })
  answers['u.gns'] = () => ({ l: [] })
})

/**
 * Returns the callback handed to the panel, so a test can check whether and how often it was
 * called.
 */
const show = async (tab: 'daily' | 'guild' = 'daily') => {
  const done = vi.fn()
  DailyBossPanel.show(tab, done)
  await pass(500)
  return done
}
/**
 * Looks the panel up at each call, so a test gets the list that is open at that moment.
 */
const list = () => (UI.getUIComponent('DailyBossPanel') as any).list

test('who comes from a fight finds its map again, once, and his way back ends in any case', async () => {
  // Opening has to set this value back to 0; that is why the map comes up only once.
  setSessionValue('dailyBossFight', 3)
  const fromFight = await show()
  expect([fromFight.mock.calls.length, boxNames(), getSessionValue('dailyBossFight')]).toEqual([
    1,
    ['DailyBossMain'],
    0,
  ])
  // Leaving the map removes its box and leaves the list with its four entries.
  put('worldboss_exit_select')
  await pass(300)
  expect([boxNames(), list().list.dataProvider.length]).toEqual([[], 4])

  // Whoever closes all boxes closes the map as well.
  setSessionValue('dailyBossFight', 3)
  await show()
  UI.clearBox()
  await pass(300)
  expect(list().list.dataProvider.length).toBe(4)

  // Without its ground there is no map, but the list.
  vi.mocked(resources.loadGroup).mockRejectedValue(new Error('offline'))
  setSessionValue('guildDailyFight', 999)
  const inVain = await show()
  // The callback is called once even though the ground failed to load, so whoever waits for it is
  // not left hanging.
  expect([inVain.mock.calls.length, boxNames(), !!list()]).toEqual([1, [], true])
})

test('of two maps only the one that was wanted last shows', async () => {
  await show()
  // Collects the resolvers in the order of the requests, so the test decides which ground arrives
  // first.
  const grounds: (() => void)[] = []
  vi.mocked(resources.loadGroup).mockImplementation(() => new Promise((done) => grounds.push(done)))
  put('worldboss_enter_select', 1)
  put('worldboss_enter_select', 2)
  // Reversed, the second map's ground comes first and the outdated one for map 1 last. That late
  // arrival must not replace map 2.
  for (const arrive of grounds.reverse()) arrive()
  await pass(300)
  expect(openBoxes().map((box) => (box as any).kind)).toEqual([2])
})

test('who has lost his guild finds the daily bosses, and cannot look at the others', async () => {
  cache.get('User.getInfo').i.guildId = 0
  // He was in a fight for it.
  setSessionValue('guildDailyFight', 999)
  // Asks for the guild tab on purpose: without a guild the panel has to choose the other one, and
  // no map may open for the fight.
  await show('guild')
  expect(boxNames()).toEqual([])
  const { rbtn_1, rbtn_2 } = list()
  expect(rbtn_1.selected).toBe(true)
  // Selecting and dispatching the change stand for a tap. The choice has to spring back, with a
  // tooltip as the reason.
  rbtn_2.selected = true
  rbtn_2.group.dispatch(Event.CHANGE)
  expect([rbtn_1.selected, tips]).toEqual([true, ['你未加入帮会']])
})

test('a boss is challenged once, and without rewards only by who wants it', async () => {
  await DailyBossList.i.req()
  await DailyBossInfoPanel.show(DailyBossList.i.getModel(61102))
  await pass(300)
  const box = openBoxes().at(-1) as DailyBossInfoPanel
  expect([box.lbl_num.text, box.btn_go.label, box.reborn_check.visible]).toEqual(['1/1', '挑战', true])
  jump.mockResolvedValue('refused')
  // Both taps come before the first jump has answered, so the single call below shows that the
  // second was ignored. A refused jump leaves the box open.
  for (let n = 0; n < 2; n++) tapOn(box.btn_go)
  await pass(100)
  expect([jump.mock.calls, boxNames()]).toEqual([[['dailyBoss_61102']], ['DailyBossInfoPanel']])
  // What the server refuses does not stay on the screen.
  const { reborn_check: check } = box
  // Setting the check alone tells nobody; the event makes the box react as it does to a player.
  const mark = (is: boolean) => {
    check.selected = is
    check.dispatch(Event.CHANGE)
  }
  mark(true)
  await pass(100)
  expect(check.selected).toBe(false)
  // Whoever thinks better of it before the server has heard is taken at his last word.
  answers['u.sns'] = () => new Promise((hear) => setTimeout(hear, 500, {}))
  mark(true)
  mark(false)
  // Two answers of 500 ms one after the other fit into this wait, so the last request has been
  // answered as well.
  await pass(1200)
  expect([check.selected, told.at(-1)]).toEqual([false, 'u.sns {"type":"dailyFb","bId":61102,"isCheck":0}'])

  // Closing the question counts as a no. The jump count below stays at 1, which is the call for
  // the first boss.
  screens.confirm = vi.fn(async () => 'close' as const)
  await DailyBossInfoPanel.show(DailyBossList.i.getModel(61201))
  await pass(300)
  tapOn((openBoxes().at(-1) as DailyBossInfoPanel).btn_go)
  await pass(100)
  expect([vi.mocked(screens.confirm).mock.calls.length, jump.mock.calls.length]).toEqual([1, 1])
})

test('while a boss is dead nobody asks for him; then he stands there whole, and the map behind looks anew', async () => {
  // The boss has no health left and comes back five seconds after NOW; the cd ends after three.
  const dead = { ms: [{ cId: 61102, hp: 0, maxHp: 9, nextTime: NOW + 5 }], cd: NOW + 3, kill: '燕', onNum: 1 }
  answers['md.a'] = () => ({ l: { 61102: dead } })
  await DailyBossList.i.req()
  await DailyBossInfoPanel.show(DailyBossList.i.getModel(61102))
  await pass(300)
  const box = openBoxes().at(-1) as DailyBossInfoPanel
  // Emptied after the box has opened, so only requests made while waiting are counted. The 2500 ms
  // end before the cd does.
  told.length = 0
  await pass(2500)
  expect([told, box.grp_dead.visible, box.btn_go.enabled]).toEqual([[], true, false])
  // Past both times at once. The server's answer still says hp 0, yet the box has to show the boss
  // alive with a full bar.
  setServerTime(NOW + 10)
  await pass(2000)
  expect([box.grp_dead.visible, box.btn_go.enabled, box.pro_hp.value]).toEqual([false, true, 1000])
  const looks = vi.fn()
  // Listening starts just before the box is removed, so the one event counted comes from closing
  // it.
  const listener = on('dailyboss_cache_change', looks)
  UI.remove(box)
  expect([looks.mock.calls.length, getSessionValue('In_DailyBossinfo')]).toEqual([1, 0])
  // Ends the listener here, so it does not go on hearing events in the tests that follow.
  listener.dispose()
})

test('a share of what the guild has beaten is claimed once, however often the button is tapped', async () => {
  await show('guild')
  // One kill and no claim of the player's own make one open share.
  expect(list().btn_guildbox.lbl_num.text).toBe('1')
  const chest = UI.openBox(new GuildBossAwardListBox()) as GuildBossAwardListBox
  await pass(300)
  answers['lge.b'] = () => ({})
  const row = chest.list.getChildAt(0) as any
  // Two taps in a row may send a single request only, which the filter on told checks.
  for (let n = 0; n < 2; n++) tapOn(row.btn_lingqu)
  await pass(300)
  expect(told.filter((line) => line.startsWith('lge.b'))).toEqual(['lge.b {"bossId":61501,"time":5}'])
  // After the claim the reward box is on top, the chest shows its empty notice and the button's
  // count is down to 0.
  expect([boxNames().at(-1), chest.grp_no.visible, list().btn_guildbox.lbl_num.text]).toEqual([
    'GuildBossAwardBox',
    true,
    '0',
  ])
})

test('who leaves the guild has nothing to do with its bosses any more', async () => {
  const { GuildBossList } = await import('../../models/bosses/guildBossList')
  await GuildBossList.i.req()
  await GuildBossInfoBox.show(GuildBossList.i.getModel(61501))
  await pass(300)
  expect(boxNames()).toEqual(['GuildBossInfoBox'])
  // The event carries no data, so the cache has to hold the new state before it is sent.
  cache.get('User.getInfo').i.guildId = 0
  put('user_guild_change')
  await pass(100)
  expect(boxNames()).toEqual([])
})
