/*
 * Tests the welfare panel with its own views, canned answers and a clock set by hand. Opening lays
 * down a player and the running rounds before the panel is shown; a test then taps or changes the
 * cache as the server would, waits with pass, and compares what is shown with what was sent. An
 * answer must be in place before the tap that asks for it, and a wait must lie between a change
 * and the look at its result.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { ConfirmDialog } from '../../../framework/ui/confirm'
import { UI } from '../../../framework/ui/ui'
import { ActivityManager } from '../../core/activity/activityManager'
import { putActivityOver } from '../../core/gates/activityWindow'
import { WelfareType as Tab } from '../../core/openers/viewTypes'
import { getGameSetValue } from '../../core/player/gameSet'
import { setServerTime } from '../../core/time/serverClock'
import { playTypical } from '../../models/testing'
import { type ModuleSwitch, ModuleSwitchId } from '../../shared/moduleSwitches'
import { DAY } from '../../shared/time'
import { boxNames, tapOn, testFeature } from '../../ui/featureTest'
import { WelfareMainPanel } from './index'

const tables = ['item', 'open_level', 'open_entrance', 'activity', 'free_buy', 'param', 'npc', 'awards']
const { answers, told, pass } = testFeature('fuli', ['welfare', 'npc'], tables)

const NOW = 1_800_000_000

/**
 * A round's own fields win over the shared times, so a test names just what differs. Each call
 * replaces the whole list, and run() without rounds ends them all.
 */
function run(...rounds: object[]): void {
  const times = { idx: 1, cId: 1, start: NOW - DAY, end: NOW + DAY, awardEnd: NOW + 9 * DAY }
  cache.set('Activity.getList', { l: rounds.map((round) => ({ ...times, ...round })), v: 1 })
  ActivityManager.initActMap(true)
}
/** What is done outside the game has a page of its own, which is always there. */
const outside: ModuleSwitch[] = ['qqGroup', 'fbGroup', 'verify', 'bindAccount', 'question']
/** Places count from the text's end. */
function off(module: ModuleSwitch): string {
  const places: number[] = [...outside, module].map((name) => ModuleSwitchId[name])
  // Id 0 is the last of the 80 digits, so a switch with id 3 puts its 1 at index 76.
  return Array.from({ length: 80 }, (_, at) => Number(places.includes(79 - at))).join('')
}

async function open(tab: Tab | undefined, rounds: object[], record: object = {}): Promise<any> {
  // The test's record is spread last and can replace any of these defaults.
  playTypical(30, { moduleOff: off('patrolBrother'), nextDayTime: NOW + 5000, gc: 1000, ...record })
  // He leads whatever guild he has.
  cache.set('guild_member.home', { guildId: 9, lv: 3, role: 1 })
  // The rounds must be there before the panel opens, as its tabs follow them.
  run(...rounds)
  await WelfareMainPanel.show(tab)
  await pass(400)
  const panel: any = UI.getUIComponent(WelfareMainPanel)
  // Some wait for movies.
  await vi.waitFor(() => expect(page(panel)).toBeTruthy())
  return panel
}
/**
 * A group is a host too, so page(page(panel)) reaches the view inside a grouped tab.
 */
const page = (host: any) => host.host.getView(host.host.curSelect.name)
const names = (panel: any) => panel.tab.dataProvider.source.map(({ name }: { name: Tab }) => name)
/** The dialog's own skin comes with the game's start. */
const agree = () => UI.getUIComponent<any>(ConfirmDialog)?.callback('yes')
/**
 * The space keeps a short route from matching a longer one that begins with it.
 */
const sent = (route: string) => told.filter((line) => line.startsWith(`${route} `))

const sign = { id: 'sign' }
const freeBuy = (...states: [status: number, rebate: number][]) => ({
  id: 'freeBuy',
  l: states.map(([status, rebate], at) => ({ id: at + 1, status, rebate })),
})

beforeEach(() => {
  setServerTime(NOW)
  cache.set('Sign.getInfo', { in: 0, days: 0 })
})

test('tabs follow what there is, and pages stay while the tabs do', async () => {
  const panel = await open(Tab.diceDraw, [sign, freeBuy([0, 0])])
  // The tab asked for has no round here, so the panel falls back to the first one there is.
  expect([names(panel), panel.host.curSelect.name]).toEqual([[Tab.sunView2, Tab.freeBuy], Tab.sunView2])
  const first = page(panel)
  put('module_unlock')
  await pass(100)
  // This compares identity: the page must be the same object, not a new one that looks alike.
  expect(page(panel)).toBe(first)
  run(freeBuy([0, 0]))
  putActivityOver('sign')
  await pass(200)
  expect(names(panel)).toEqual([Tab.freeBuy])
  // Even with its last tab gone the panel stays open, unlike when a switch is turned off in the
  // next test.
  run()
  putActivityOver('freeBuy')
  await pass(200)
  expect([names(panel), boxNames()]).toEqual([[], ['WelfareMainPanel']])
})

test('the hub closes when the server takes away what is looked at, also within a group', async () => {
  for (const [tab, module] of [
    [Tab.sunView2, 'signOnoff'],
    [Tab.freeBuy, 'freeBuy'],
  ] as const) {
    // Each pass opens the panel anew, since the one before ended with it closed.
    await open(tab, [sign, freeBuy([0, 0])])
    cache.update({ 'User.getInfo': { i: { '@s.moduleOff': off(module) } } })
    put('fun_open_userInfo')
    await pass(300)
    expect([module, boxNames()]).toEqual([module, []])
  }
})

test('the first days: button and cell sign the same day, once', async () => {
  const panel = await open(undefined, [sign, { id: 'sevenDayLogin' }])
  const view = page(page(panel))
  // It does the server's part: the day is marked as signed before the reply arrives.
  answers['s.c'] = () => {
    cache.set('Sign.getInfo', { in: 1, days: 1 })
    cache.update({ 'Sign.getInfo': { '@s.days': 1 } })
    return { awds: [] }
  }
  expect([view.currentState, view.lbl_day.text, view.item_day_1.img_icon.visible]).toEqual([
    'day2',
    '第一天',
    false,
  ])
  // Day 2 is too early and gets a hint. Cell and button then both ask for day 1 before the answer
  // is in, and the tap after the wait finds it signed, so four taps make one request.
  tapOn(view.item_day_2)
  tapOn(view.item_day_1)
  tapOn(view.btn_qiandao)
  await pass(200)
  tapOn(view.btn_qiandao)
  expect([sent('s.c').length, view.item_day_1.img_icon.visible]).toEqual([1, true])
})

test('a missed day costs ingots, and the question goes when the day does', async () => {
  // Two and a half days after the start it is day 3, and the data marks day 1 as signed, which
  // leaves day 2 missed.
  const signIn = { initTime: NOW - 2.5 * DAY, data: '1' }
  const panel = await open(undefined, [sign], { signIn })
  const view = page(page(panel))
  const marks = view.list_sign_1.children
    .slice(0, 4)
    .map((cell: any) => [cell.img_signed.visible, cell.img_bq.visible, cell.img_keqiandao_1.visible])
  expect([page(panel).tab_integration.visible, marks]).toEqual([
    false,
    [
      [true, false, false],
      [false, true, false],
      [false, false, true],
      [false, false, false],
    ],
  ])
  answers['s.b'] = () => ({ awds: [] })
  tapOn(view.list_sign_1.children[1].img_touch)
  await pass(100)
  // The event leads to a refresh, and a refresh withdraws the open question without an answer.
  put('sign_in_change')
  await pass(100)
  expect(UI.hasUIComponent(ConfirmDialog)).toBe(false)
  tapOn(view.list_sign_1.children[1].img_touch)
  await pass(100)
  agree()
  await pass(100)
  // One purchase went out, from the second question; the withdrawn one sent nothing.
  expect([sent('s.b'), sent('s.a')]).toEqual([['s.b {"day":2}'], []])
})

test('packs: one at a time, the second after the first, and the price when its time has come', async () => {
  const panel = await open(Tab.freeBuy, [freeBuy([0, 0], [0, 0])])
  const view = page(panel)
  const look = () => [view.btn_buy.label, view.btn_buy.enabled, view.g_time.visible, view.g_tip3.visible]
  expect(look()).toEqual(['购买', true, false, false])
  answers['ac.fb'] = () => {
    // The pack is now bought, and its rebate falls due 100 seconds after NOW.
    run(freeBuy([1, NOW + 100], [0, 0]))
    return { awards: [] }
  }
  tapOn(view.btn_buy)
  // This tap comes before the answer and must not buy again.
  tapOn(view.btn_buy)
  await pass(100)
  expect([sent('ac.fb'), look()]).toEqual([['ac.fb {"gId":1}'], ['返还', true, true, false]])
  // The button is enabled but the rebate is not yet due, so no ac.fr may go out.
  tapOn(view.btn_buy)
  await pass(100)
  expect(sent('ac.fr')).toEqual([])
  // One second past the due time; the wait then gives the view time to notice.
  setServerTime(NOW + 101)
  await pass(1200)
  expect(look()).toEqual(['返还', true, false, false])
  tapOn(view.btn_buy)
  await pass(100)
  expect(sent('ac.fr')).toEqual(['ac.fr {"gId":1}'])
  // What is stored under 1 is the start of the round, NOW - DAY.
  expect(JSON.parse(getGameSetValue('freeBuyDailyMap'))).toEqual({ 1: NOW - DAY })
})

/**
 * Gives the rows in the order shown, each as goal, progress and state.
 */
const sheet = (panel: any) =>
  page(panel).list_1.children.map(({ data }: any) => [data.max, data.value, data.status])

test('a guild gathers: what can be claimed stands first, and who has left it keeps what he had', async () => {
  const assembly = { id: 'leagueAssemble', members: 5, awardNum: [1] }
  const panel = await open(Tab.leagueAssemble, [assembly], { guildId: 9 })
  // Five members fill the goal of 4 but not that of 6. The goal of 2 was claimed before, as
  // awardNum holds its id, and stands last.
  expect(sheet(panel)).toEqual([
    [4, 4, 'reached'],
    [6, 5, 'open'],
    [2, 2, 'claimed'],
  ])
  answers['ac.ao'] = () => ({ awds: [] })
  const [first] = page(panel).list_1.children
  tapOn(first.btn_get)
  tapOn(first.btn_get)
  await pass(100)
  expect([sent('ac.ao'), getGameSetValue('assembleopentime')]).toEqual([['ac.ao {"id":2}'], NOW - DAY])
  // Out of the guild and with no members counted, the goal of 4 is open again, while the claimed
  // one stays claimed.
  cache.update({ 'User.getInfo': { i: { '@s.guildId': 0 } } })
  run({ ...assembly, members: 0 })
  await pass(100)
  expect(sheet(panel).map(([, , status]: unknown[]) => status)).toEqual(['open', 'open', 'claimed'])
  expect(page(panel).list_1.children[0].btn_goto.visible).toBe(true)
})

test('the guild’s name: given once by its leader, then taken by everybody', async () => {
  const event = { id: 'leagueRename', pre: '', msg: '', rename: false, renameNum: 0, awardNum: [] }
  const panel = await open(Tab.leagueRename, [event], { guildId: 9, uNa: '云中君' })
  const view = page(panel)
  // Goes the whole way with one name. When the text is refused there is no dialog, and agree then
  // does nothing.
  const type = async (text: string) => {
    view.lbl_editor.text = text
    tapOn(view.btn_yes)
    await pass(100)
    agree()
    await pass(100)
  }
  answers['ac.am'] = ({ pre }) => {
    run({ ...event, pre })
    return {}
  }
  await type('五个字太长')
  await type('听(雨')
  // Just one request is expected: the name of five characters was stopped before it, and the other
  // travels encoded.
  expect(sent('ac.am')).toEqual([`ac.am {"pre":"${encodeURIComponent('听(雨')}"}`])
  expect([view.lbl_prefix.text, view.lbl_editor.text, view.lbl_editor.enabled]).toEqual(['听(雨', '', true])
  view.lbl_editor.text = '云'
  // Somebody else's renaming redraws the page while a name is half typed, and the typed text must
  // survive that.
  run({ ...event, pre: encodeURIComponent('听(雨'), renameNum: 1 })
  await pass(100)
  expect(view.lbl_editor.text).toBe('云')
  // Now the player's own name carries the prefix, so the editor shows it whole and the button is
  // off.
  cache.update({ 'User.getInfo': { i: { '@s.uNa': '听(雨君' } } })
  run({ ...event, pre: encodeURIComponent('听(雨'), renameNum: 2, rename: true })
  await pass(100)
  expect([view.lbl_editor.text, view.btn_yes.enabled, view.g_renum.visible]).toEqual([
    '听(雨君',
    false,
    false,
  ])
  // Two members have renamed: both goals of 1 are reached, and those of 3 and 5 stand at 2.
  expect(sheet(panel)).toEqual([
    [1, 1, 'reached'],
    [1, 1, 'reached'],
    [3, 2, 'open'],
    [5, 2, 'open'],
  ])
})
