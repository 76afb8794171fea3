/*
 * Plays the competition screens through against made-up server answers and a clock that the tests
 * set. Requests are answered by the functions in answers, by route, and written to told as route
 * and JSON, which is how tests check what was sent. play lays down the state the server would have
 * given, and an answer may call it again to imitate what a claim or a vote changes. The clock
 * begins 100 seconds into a competition; tests then tap, move the clock or put bus events and look
 * at what is drawn.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import { ActivityManager } from '../../core/activity/activityManager'
import { getGameSetValue } from '../../core/player/gameSet'
import { screens } from '../../core/session/screens'
import { getSessionValue } from '../../core/session/sessionValues'
import { playAs, testClock } from '../../core/testing'
import { RushTopManager } from '../../models/rushTop/rushTopManager'
import { boxNames, openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import { NewRankActivityPanel, NewRushTopMainPanel } from './index'
import { RushTopRankListPanel } from './ranking/rushTopRankListPanel'
import { BestMemberVotePanel } from './vote/bestMemberVotePanel'

const feature = testFeature('rushtop', ['activity'], ['activity_rank', 'npc', 'param', 'open_level', 'item'])
const { answers, told, pass } = feature

const start = 2_000_000
/**
 * The competition runs for 1000 seconds, is settled for 600 and gives rewards for 7400.
 */
const [end, awardStart, awardEnd] = [start + 1000, start + 1600, start + 9000]

const somebody = (rank: number) => ({
  uId: 200_000 + rank,
  name: `侠客${rank}`,
  sId: rank,
  rank,
  score: 100_000 - rank,
  group: 2,
  skin: [1, 1, 1, 1, 1, 1, 1, 1, 1],
})
const ext = 9_999_999_999
/**
 * Agrees to every question at once, so no test waits at a box.
 */
const confirm = vi.fn(async (_question: { text: string }) => 'yes' as const)

/**
 * Each call replaces the whole list, so rounds left out are gone, and so are the dots unless
 * waiting is given again. What a round brings wins over the common times, as with a later end for
 * levelRank.
 */
function play(rounds: Record<string, object>, waiting: object = {}): void {
  const times = { idx: start, cId: 1, open: start - 10, start, end, awardStart, awardEnd, num: 100 }
  const l = Object.entries(rounds).map(([id, more]) => ({ id, ...times, ...more }))
  cache.set('Activity.getList', { l, v: 1 })
  cache.set('RedDot.getInfo', { rankActivity: waiting })
  ActivityManager.initActMap(true)
}

/** Time goes on for the server, too. */
async function at(seconds: number): Promise<void> {
  testClock.set(seconds)
  // More than a second has to go by after the clock jumps, so that the countdowns take notice of
  // it.
  await pass(1100)
}

beforeEach(() => {
  confirm.mockClear()
  screens.confirm = confirm
  testClock.set(start + 100)
  playAs({
    uId: 7,
    uNa: '沈青崖',
    lv: 62,
    mlv: 62,
    sId: 3,
    group: 2,
    sex: 1,
    guildId: 0,
    vipExp: 0,
    skin: [1],
  })
  const people = [1, 2].map(somebody)
  answers['ac.k'] = () => ({ l: people, self: { uId: 7, rank: 9, score: 5 }, ext })
  // The same route serves both rankings: isSv 1 gives servers, 0 gives players.
  answers['ac.ck'] = ({ isSv }) =>
    isSv
      ? { l: [{ sId: 3, name: '三区', score: 900, rank: 1 }], self: { sId: 3, score: 900, rank: 1 }, ext }
      : { l: people, self: { uId: 7, rank: 9, score: 5 }, ext }
  answers['ac.z'] = () => ({ conf: [] })
})

/** At the card's edge, which shrinks from under the finger. */
function tapBadge({ tip }: any): void {
  const { x, y } = tip.toGlobal(10, 10)
  feature.finger.tap(x, y)
}

test('a card counts down, turns grey with its winner at the end, and goes when it is over', async () => {
  play({ fpRank: {}, levelRank: { end: end + 500 } })
  const panel = await NewRankActivityPanel.show()
  await pass(200)
  const cards = () => panel.list_top.children as any[]
  // At start + 100 the countdown to end + 1 has 901 seconds, a little over 15 minutes; with end
  // 500 later it has 1401, which is 23 whole minutes.
  expect(cards().map(({ lbl_daytime }) => lbl_daytime.text)).toEqual([
    '活动倒计时:00天00时15分',
    '活动倒计时:00天00时23分',
  ])
  // One second beyond the countdown's goal of end + 1, while levelRank runs on until end + 500.
  await at(end + 2)
  expect([cards()[0].g_1.visible, cards()[0].g_2.visible, cards()[0].lbl_name.text]).toEqual([
    false,
    true,
    '侠客1',
  ])
  // The clock jumps without time for the cards to follow, so the tap meets a card whose
  // competition has closed. Both competitions stop giving rewards at awardEnd, so the list is left
  // empty.
  testClock.set(awardEnd + 1)
  tapBadge(cards()[0])
  await pass(300)
  expect(confirm).toHaveBeenCalledOnce()
  expect(panel.list_top.dataProvider!.length).toBe(0)
})

test('where nothing goes on the list is empty', async () => {
  play({})
  const panel = await NewRankActivityPanel.show('cross')
  await pass(100)
  expect(panel.list_top.dataProvider!.length).toBe(0)
})

test('a card leads to its competition, which counts as seen from then on', async () => {
  play({ fpRank: {} })
  const list = await NewRankActivityPanel.show()
  await pass(200)
  tapBadge((list.list_top.children as any[])[0])
  await vi.waitFor(async () => {
    await pass(50)
    expect(boxNames()).toContain('NewRushTopMainPanel')
  })
  expect(getGameSetValue('fpRank')).toBe(start)
  testClock.set(awardEnd + 1)
  // Closes the panel and the list together, so no box is left.
  put('Activity_Over')
  await pass(500)
  expect(openBoxes()).toEqual([])
})

/**
 * The page made first: the rewards, or the doubling where the panel was opened on it.
 */
const pageOf = (panel: NewRushTopMainPanel) => panel.grp_container.children[0] as any

test('the reward of a place is claimed once, after the competition was settled', async () => {
  play({ fpRank: {} }, { fpRank: 1 })
  const panel = await NewRushTopMainPanel.show('fpRank')
  await pass(300)
  const page = pageOf(panel)
  expect([
    page.lbl_rank.text,
    page.cop_role_rank_2.lbl_name.text,
    page.cop_role_rank_3.lbl_no.visible,
  ]).toEqual(['第9名', '侠客2', true])
  // Rewards can't be had while the competition runs, so this tap must send no claim.
  tapOn(page.btn_awd)
  expect(told.some((each) => each.startsWith('ac.l '))).toBe(false)

  await at(awardStart + 5)
  put('Activity_EndfpRank')
  await pass(300)
  expect([page.btn_awd.label, page.lbl_des.text]).toEqual(['main@awd', '领奖倒计时:'])
  // award 1 in the renewed list is what turns the button to claimed.
  answers['ac.l'] = () => {
    play({ fpRank: { award: 1 } })
    return { awards: [{ propId: 102, num: 50 }] }
  }
  tapOn(page.btn_awd)
  await pass(500)
  expect(told.filter((each) => each.startsWith('ac.l '))).toEqual(['ac.l {"type":"fpRank"}'])
  expect(page.btn_awd.label).toBe('main@awded')
})

test('between servers the own place and that of the server are claimed apart; late answers change nothing', async () => {
  play({ bcCrossRank: {} }, { bcCrossRank: 1, svBcCrossRank: 1 })
  testClock.set(awardStart + 5)
  const panel = await NewRushTopMainPanel.show('bcCrossRank')
  await pass(300)
  const page = pageOf(panel)
  const choose = (index: number) => {
    page.tab_crossrushtop.selectedIndex = index
    page.tab_crossrushtop.dispatch('change')
  }
  const forServers = answers['ac.ck']!
  // Replaced when the server ranking is asked for; until it is called, that answer stays open.
  let late = () => {}
  answers['ac.ck'] = (p) =>
    p.isSv ? new Promise<object>((resolve) => (late = () => resolve(forServers(p)))) : forServers(p)
  choose(1)
  await pass(50)
  choose(0)
  await pass(50)
  // The answer for servers comes when players are shown again, and must not overwrite them.
  late()
  await pass(100)
  expect(page.cop_role_rank_1.lbl_name.text).toBe('1区-侠客1')

  // late is not called again, so what is shown now has to come from the answer that has already
  // arrived.
  choose(1)
  await pass(200)
  expect([page.cop_role_rank_1.lbl_name.text, page.rankTit.text]).toEqual(['3区', '区服排名:'])
  answers['ac.cl'] = () => ({ awards: [] })
  tapOn(page.btn_awd)
  await pass(300)
  expect(told.at(-1)).toBe('ac.cl {"type":"bcCrossRank","isSv":1}')
})

test('the whole ranking is looked at by its own tabs, and leaves the page behind as it was', async () => {
  play({ bcCrossRank: {} })
  await NewRushTopMainPanel.show('bcCrossRank')
  await pass(300)
  const ranking = RushTopRankListPanel.show(singleton(RushTopManager).getModel('bcCrossRank'))
  await pass(300)
  expect(ranking.list_rank.dataProvider!.length).toBe(2)
  expect([ranking.cop_my.lbl_1.text, ranking.cop_my.lbl_rank.text]).toEqual(['沈青崖', '9'])
  ranking.tab_crossrushtop.selectedIndex = 1
  ranking.tab_crossrushtop.dispatch('change')
  await pass(300)
  expect([ranking.cop_my.lbl_2.text, getSessionValue('rushTopRankType')]).toEqual(['3区', 'server'])
  UI.remove(ranking)
  await pass(500)
  // Choosing servers in the ranking had changed this value to server; closing it puts it back.
  expect(getSessionValue('rushTopRankType')).toBe('cross')
})

test('members of a guild vote once', async () => {
  play({ guildExpRank: {} })
  // The vote is open only to members, and beforeEach gives guildId 0.
  playAs({ guildId: 5 })
  const members = [
    { uId: 11, name: '<甲>', score: 5, voteNum: 0, fp: 9 },
    { uId: 12, name: '乙', score: 5, voteNum: 1, fp: 1 },
  ]
  answers['ac.pk'] = () => ({ l: members })
  const panel = await NewRushTopMainPanel.show('guildExpRank')
  await pass(300)
  tapOn(pageOf(panel).btn_awd)
  await pass(300)
  const box = openBoxes().find((each) => each instanceof BestMemberVotePanel) as BestMemberVotePanel
  const rows = () => box.list.children as any[]
  // Scores are equal, so the votes decide: one vote with fp 1 stands above no vote with fp 9.
  expect([rows().map(({ lbl_name }) => lbl_name.text), box.lbl_num.text]).toEqual([['乙', '<甲>'], '1/1'])
  answers['ac.vt'] = () => {
    play({ guildExpRank: { vote: 1 } })
    return {}
  }
  tapOn(rows()[1].btn_vote)
  await pass(500)
  // A name may hold signs that would be read as markup, so the question must carry it escaped.
  expect(confirm.mock.calls[0]![0].text).toContain('&lt;甲&gt;')
  expect(told).toContain('ac.vt {"type":"guildExpRank","id":11}')
  expect([box.lbl_num.text, rows()[0].btn_vote.enabled]).toEqual(['0/1', false])
})

const limit = (totalLimit: number) => [{ vipExp: 0, totalLimit }]
const awards = [{ propId: 101, num: 5 }]
/**
 * Pack 41 costs nothing and may be had once, pack 44 costs 120 and may be had three times.
 */
const packs = [
  { id: 41, type: '2', price: 0, awards, limit_content: limit(1), recharge_type: 'expRank' },
  { id: 44, type: '2', price: 120, awards, limit_content: limit(3), recharge_type: 'expRank' },
]

test('packs are sold while it runs; at its end the player is back at the places', async () => {
  answers['ac.z'] = () => ({ conf: packs })
  play({ expRank: { gifts: {}, giftsExpire: end } })
  const panel = await NewRushTopMainPanel.show('expRank')
  await pass(300)
  const tabs = () => panel.tab.children.map(({ name }) => name)
  expect(tabs()).toEqual(['awrad', 'rechargeGift', 'yuanbaoGift', 'doubleBuff', 'achievement'])
  const dots = () => (panel.tab.children as any[]).filter(({ red }) => red.visible).map(({ name }) => name)
  // Just the free pack of the first tab asks to be taken; the one for 120 does not.
  expect(dots()).toEqual(['rechargeGift'])

  panel.ontap('rechargeGift')
  await pass(300)
  const shown = () => panel.grp_container.children.find(({ visible }) => visible) as any
  const row = () => shown().list.children[0]
  expect([row().btn_buy.lbl_cost.text, row().buy_limit.text]).toEqual(['免费领取', '限购1次'])
  answers['ac.n'] = () => {
    play({ expRank: { gifts: { 41: 1 }, giftsExpire: end } })
    return { awards }
  }
  tapOn(row().btn_buy)
  await pass(500)
  expect(told.filter((each) => each.startsWith('ac.n '))).toEqual(['ac.n {"type":"expRank","gId":41}'])
  // gifts says 41 was had once and its limit is 1, so none is left.
  expect(row().btn_buy.lbl_cost.text).toBe('已售罄')

  await at(end + 2)
  put('Activity_EndexpRank')
  await pass(500)
  // The pack tabs need a running competition; the others stay.
  expect(tabs()).toEqual(['awrad', 'doubleBuff', 'achievement'])
  expect(shown().btn_awd).toBeDefined()
})

test('who looks at the places when it ends is offered no packs any more', async () => {
  answers['ac.z'] = () => ({ conf: packs })
  play({ expRank: { gifts: {}, giftsExpire: end } })
  const panel = await NewRushTopMainPanel.show('expRank')
  await at(end + 2)
  // No tab was chosen, so the rewards are still selected and the tabs are rebuilt at once, without
  // the way back from the packs.
  put('Activity_EndexpRank')
  await pass(500)
  expect(panel.tab.children.map(({ name }) => name)).toEqual(['awrad', 'doubleBuff', 'achievement'])
})

test('a goal that was claimed goes to the end of the list', async () => {
  const l = [1, 2, 3, 4].map((id) => ({ id, award: 0 }))
  play({ fpRank: { achieveNum: 10_000, l } })
  const panel = await NewRushTopMainPanel.show('fpRank')
  await pass(300)
  panel.ontap('achievement')
  await pass(300)
  const rows = () =>
    pageOf(panel).grp_container.children.find(({ visible }: any) => visible).list_achevent.children
  const texts = () =>
    [...rows()].map((row: any) => `${row.progreess_achievement.lbl.text} ${row.btn_get.label}`)
  const open = ['10000/20000 activity@btnTip', '10000/50000 activity@btnTip']
  // With 10000 reached, the goals of 5000 and 10000 can be claimed: meeting a goal exactly is
  // enough.
  expect(texts()).toEqual(['10000/5000 main@awd', '10000/10000 main@awd', ...open])
  answers['ac.ll'] = () => {
    play({ fpRank: { achieveNum: 10_000, l: [{ id: 1, award: 1 }, ...l.slice(1)] } })
    return { awards }
  }
  tapOn(rows()[0].btn_get)
  await pass(800)
  expect(told).toContain('ac.ll {"type":"fpRank","id":1,"achieveType":1}')
  expect(texts()).toEqual(['10000/10000 main@awd', ...open, '10000/5000 main@awded'])
  expect([...rows()].map(({ scaleX }: any) => scaleX)).toEqual([1, 1, 1, 1])
})

test('doubled rewards are renewed for an order, as long as there is room', async () => {
  play({ expRank: {} })
  cache.set('Bag.getList', { l: [{ cId: 140, num: 1 }] })
  cache.set('AwardBuff.getInfo', { i: { exp: 90 } })
  const panel = await NewRushTopMainPanel.show('expRank', true)
  await pass(300)
  const page = pageOf(panel)
  expect([page.lbl_cost.text, page.progressBar.lbl.text]).toEqual(['1/1', '90'])
  answers['ab.a'] = () => ({})
  tapOn(page.btn_buy)
  await pass(1500)
  expect(told.some((each) => each.startsWith('ab.a'))).toBe(false)
  // Nothing but this number changes between the two taps, so it alone lets the second one through.
  cache.update({ 'AwardBuff.getInfo': { i: { exp: -10 } } })
  tapOn(page.btn_buy)
  await pass(1500)
  expect(told).toContain('ab.a {"type":"expRank"}')
})
