/*
 * Browser tests of the friends window, the applications box and the box for finding players,
 * driven by taps against prepared server answers. A test sets answers by route, opens a real panel
 * and lets time pass so that requests and drawing finish. It then compares what is shown, what was
 * sent (told) and which tips came up. The cache, the player, the clock, the tips and the four list
 * answers are set anew before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { ArrayCollection } from '../../../engine/data/arrayCollection'
import { cache } from '../../../framework/data/cache'
import { tooltip, tooltipTR } from '../../../framework/ui/tooltip'
import type { List } from '../../../framework/ui/widgets/lists'
import { OpenModule } from '../../core/openers/openModule'
import { screens } from '../../core/session/screens'
import { playAs } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import { tapOn, testFeature } from '../../ui/featureTest'
import { AddFriendBox, type AddFriendRow } from '../../ui/people/addFriendBox'
import type { FriendRecord } from '../../ui/people/friendRows'
import { UIOpen } from '../../ui/views/uiOpen'
import { FriendApplyPanel, type FriendApplyRow } from './applyPanel'
import { NewFriendMainPanel } from './friendsPanel'
import type { NewFriendMemberRow } from './memberRow'
import type { NewFriendMemberView } from './memberView'
import type { NewFriendPoliceView } from './policeView'
import type { FriendTab } from './tabs'

const tips: string[] = []
vi.mock('../../../framework/ui/tooltip', { spy: true })
/**
 * Tips land in the array instead of on the screen; from tooltipTR it is the text key, not the
 * translated text, that is kept.
 */
const tell = (text: string) => void tips.push(text)
vi.mocked(tooltip).mockImplementation(tell)
vi.mocked(tooltipTR).mockImplementation(tell)

const NOW = 1_800_000_000
const feature = testFeature('newfriend', ['newfriend'], ['kill_title', 'mission', 'item', 'open_level'])
const { answers, told, pass } = feature
const person = (uId: number, more: object = {}) => ({
  uId,
  name: `侠士${uId}`,
  online: 1,
  fp: 10,
  lv: 9,
  ...more,
})
const crowd = (count: number, from = 100) => Array.from({ length: count }, (_, at) => person(from + at))

beforeEach(() => {
  cache.reset()
  playAs({ uId: 7, uNa: '沈青', sId: 1, lv: 60, kill: 0, moduleOff: '' })
  setServerTime(NOW)
  tips.length = 0
  screens.tooltip = (text) => void tips.push(text)
  answers['f.a'] = () => ({ l: [person(1), person(2)] })
  answers['uem.c'] = () => ({ l: [person(3, { bnum: 0, stage: 'main_201', isHide: 0 })] })
  answers['f.c'] = () => ({ l: [person(4)] })
  answers['by.c'] = () => ({ l: [person(5, { status: 1, kill: 200 })], i: 2 })
})

async function open(tab?: FriendTab): Promise<NewFriendMainPanel> {
  const panel = NewFriendMainPanel.show(tab)
  await pass(400)
  return panel
}

async function choose(panel: NewFriendMainPanel, index: number, ms = 400): Promise<void> {
  panel.tab.selectedIndex = index
  panel.tab.dispatch('change')
  await pass(ms)
}

const records = (list: List) => (list.dataProvider as ArrayCollection).source as FriendRecord[]
/**
 * Pages already built stay hidden in the container, so the visible one alone counts.
 */
const pages = ({ container }: NewFriendMainPanel) =>
  container.children.filter(({ visible }) => visible) as (NewFriendMemberView | NewFriendPoliceView)[]
const shown = (panel: NewFriendMainPanel) => [
  panel.lbl_title.text,
  ...pages(panel).flatMap(({ list }) => records(list).map(({ uId }) => uId)),
]
const rowOf = <Row>(list: List, uId: number) =>
  list.children.find((row: any) => row.visible && row.data?.uId === uId) as Row

test('each tab lists its own players, and asks for them once; killers are news each time', async () => {
  const panel = await open()
  expect(shown(panel)).toEqual(['好友', 1, 2])
  for (const [at, list] of [
    ['复仇', 3],
    ['缉捕', 5],
    ['黑名单', 4],
  ].entries()) {
    // The count starts with 0 and tab 0 is already open, so enemies are 1, killers 2 and blocked
    // players 3.
    await choose(panel, at + 1)
    expect(shown(panel)).toEqual(list)
  }
  await choose(panel, 2)
  await choose(panel, 0)
  const routes = told.map((call) => call.split(' ')[0])
  // Two visits to the killers make two requests; the other lists came once and stay cached.
  expect(routes.filter((route) => route === 'by.c')).toHaveLength(2)
  for (const route of ['f.a', 'uem.c', 'f.c']) expect(routes.filter((each) => each === route)).toHaveLength(1)
})

test('from a fight there are foes alone', async () => {
  const panel = await open('enemy')
  // The tabs are killer and enemy here, so the wanted one is the second of 2.
  expect([panel.tab.numElements, ...shown(panel)]).toEqual([2, '复仇', 3])
})

test('a list that does not come leaves the former one on the screen, and is asked for again', async () => {
  const panel = await open()
  const { 'f.c': blocked } = answers
  // With no answer prepared the request fails, which sends the tab back to the former index.
  delete answers['f.c']
  await choose(panel, 3)
  expect([panel.tab.selectedIndex, ...shown(panel)]).toEqual([0, '好友', 1, 2])
  answers['f.c'] = blocked!
  // The failed list was never marked as loaded, so the second try sends a request.
  await choose(panel, 3)
  expect(shown(panel)).toEqual(['黑名单', 4])
})

test('killers that come late do not stand under another tab', async () => {
  const panel = await open()
  let answer = () => {}
  answers['by.c'] = () =>
    new Promise((done) => {
      answer = () => done({ l: [person(5, { status: 1, kill: 200 })], i: 0 })
    })
  await choose(panel, 2)
  await choose(panel, 1)
  // By now three choices were made: opening, killers, enemies. The answer belongs to the second
  // and must not bring its page up.
  answer()
  await pass(400)
  expect([panel.tab.selectedIndex, ...shown(panel)]).toEqual([1, '复仇', 3])
})

test('a change of any list shows, and rows stay what their tab makes of them', async () => {
  const panel = await open()
  // A change in a list whose tab is not chosen must leave the friends on display.
  cache.update({ 'Friend.getBlackList': { l: { '@a': [person(9)] } } })
  cache.update({ 'Friend.getList': { l: { '@d_uId_@1': 1 } } })
  await pass(200)
  const [{ list, lbl_num }] = pages(panel) as [NewFriendMemberView]
  expect([records(list).length, lbl_num.text]).toEqual([1, '好友数量：1/100'])
  const row = rowOf<NewFriendMemberRow>(list, 2)
  expect([row.img_bg.source, row.btn_chat.visible]).toEqual(['box_friend_1_png', true])
  answers['c.f'] = () => ({ l: [] })
  const chat = vi.spyOn(OpenModule, 'openChat').mockResolvedValue(undefined as never)
  tapOn(row.btn_chat)
  await pass(200)
  expect(chat).toHaveBeenCalledOnce()
  await choose(panel, 1)
  // The same list object still serves, as friends and enemies share the view and only its rows are
  // filled anew.
  tapOn(rowOf<NewFriendMemberRow>(list, 3).btn_kill)
  expect(tips).toEqual(['newfriend@tip5'])
})

async function openApplications(friends: number, applicants: number): Promise<FriendApplyPanel> {
  // Friends count from 1000 and applicants from 100, so no uId stands for both.
  cache.set('Friend.getList', { l: crowd(friends, 1000) })
  // Set before the box is built, since it takes its first badge count at construction.
  cache.set('RedDot.getInfo', { friend: { state: applicants } })
  answers['f.d'] = () => ({ l: crowd(applicants).map((row) => ({ ...row, faId: row.uId })) })
  const box = UIOpen.openBox(new FriendApplyPanel())
  await pass(400)
  return box
}

test('applications are answered one by one or together, as long as there is room for friends', async () => {
  const box = await openApplications(99, 2)
  // 99 and 2 make 101, over the limit of 100, so nothing but the first load has been sent.
  tapOn(box.btn_yes)
  await pass(200)
  expect([tips.splice(0), told]).toEqual([['newfriend@numLimit'], ['f.d {}']])
  const row = rowOf<FriendApplyRow>(box.list, 100)
  // One alone fits. With no answer prepared for f.f the request goes out, but no success is told.
  tapOn(row.btn_apply)
  await pass(200)
  expect([tips, told.at(-1)]).toEqual([[], 'f.f {"ac":1,"faId":100}'])
  answers['f.f'] = () => ({})
  tapOn(row.btn_apply)
  await pass(200)
  expect(tips.splice(0)).toEqual(['newfriend@addSuc'])
  tapOn(box.btn_no)
  await pass(200)
  expect(told.at(-1)).toBe('f.f {"ac":4,"faId":0}')
  cache.set('Friend.getList', { l: crowd(100, 1000) })
  tapOn(row.btn_apply)
  cache.set('Friend.getApply', { l: [] })
  await pass(200)
  tapOn(box.btn_yes)
  expect([tips, box.grp_no.visible]).toEqual([['newfriend@numLimit', 'newfriend@noReq'], true])
})

test('new applications come into the open box, answered ones ask for nothing', async () => {
  await openApplications(0, 2)
  const asked = () => told.filter((call) => call.startsWith('f.d')).length
  // 2 falls to 1: no request, but the box must remember the 1 for the next step to count as a
  // rise.
  cache.update({ 'RedDot.getInfo': { friend: { '@s.state': 1 } } })
  await pass(200)
  expect(asked()).toBe(1)
  cache.update({ 'RedDot.getInfo': { friend: { '@s.state': 2 } } })
  await pass(200)
  expect(asked()).toBe(2)
})

test('players are found by name and asked once', async () => {
  const box = UIOpen.openBox(new AddFriendBox())
  await pass(300)
  const find = async (name: string) => {
    box.input.text = name
    tapOn(box.btn_find)
    await pass(400)
  }
  // The player's own name, blanks, and half a surrogate pair, which encodeURIComponent cannot
  // encode: each gets a tip and no request.
  for (const name of ['沈青', '  ', '\ud83d']) await find(name)
  expect([tips.splice(0), told]).toEqual([['main@notExist', 'main@chatTip1', 'main@chatInvalid'], []])
  answers['f.k'] = () => ({ l: [person(1), person(2, { req: 1 }), person(7)] })
  cache.set('Friend.getList', { l: [] })
  await find(' 侠士 ')
  expect(told).toEqual([`f.k ${JSON.stringify({ name: encodeURIComponent('侠士'), encode: 1 })}`])
  const rows = [1, 2, 7].map((uId) => rowOf<AddFriendRow>(box.list, uId))
  const buttons = () => rows.map(({ btn_add }) => [btn_add.label, btn_add.enabled])
  expect(buttons()).toEqual([
    ['添加好友', true],
    ['已申请', false],
    ['添加好友', true],
  ])
  const [first, , own] = rows
  // uId 7 is the player himself, so this ends in a tip; the tap on the first row gets no answer
  // and leaves its button usable.
  tapOn(own!.btn_add)
  tapOn(first!.btn_add)
  await pass(300)
  expect([tips.splice(0), first!.btn_add.enabled]).toEqual([['main@CanNotSelf'], true])
  answers['f.e'] = () => ({})
  tapOn(first!.btn_add)
  await pass(300)
  expect([tips, first!.btn_add.label]).toEqual([['main@friendReq'], '已申请'])
})
