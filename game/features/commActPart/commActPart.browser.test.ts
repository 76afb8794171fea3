/*
 * Opens the event pages for details, ranking and packs in a browser and checks them against
 * prepared answers. Before each test the clock, the player and the answers are set, and begin()
 * puts one running round into the cache; a test that needs another state calls begin() again
 * before it opens its page. Answers are keyed by request name and may be replaced midway, as long
 * as that precedes the tap that asks for them. The requests made are read from told, and the
 * tooltips from tips.
 */
import { beforeEach, expect, test } from 'vitest'
import { Event } from '../../../engine/events/event'
import { cache } from '../../../framework/data/cache'
import { on, pull } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { checkRes } from '../../core/activity/activityConfigs'
import { ActivityManager } from '../../core/activity/activityManager'
import { getGameSetValue } from '../../core/player/gameSet'
import { screens } from '../../core/session/screens'
import { setServerTime } from '../../core/time/serverClock'
import { RankDataCache } from '../../models/rankDataCache'
import { playTypical } from '../../models/testing'
import { eventDesigns } from '../../shared/growth/rows/eventRanks'
import { eventPacks } from '../../shared/offers/rows/eventPacks'
import { boxNames, openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import '../../models/fillPorts'
import '../../models/bosses/practiceBossList'
import { CommonActivityDetailPanel, CommonActivityGiftPacksPanel, CommonActivityRankPanel } from './index'

const events = [
  'cross_experience',
  'cross_experience_rank',
  'cross_experience_buy',
  'cross_pvp_rank',
  'cross_pvp_buy',
]
const others = ['item', 'open_level', 'level', 'equip', 'gem', 'param', 'recharge', 'guild_battle_rank']
const { answers, told, pass } = testFeature('commActPart', ['commActPart'], [...events, ...others])

/**
 * The times below are offsets from this moment, so the tests do not depend on the real clock.
 */
const NOW = 1_800_000_000
let tips: string[]

beforeEach(async () => {
  setServerTime(NOW)
  playTypical(80, { uId: 5, sId: 3, guildId: 0, vipExp: 0, gc: 1000, nextDayTime: NOW + 9999 } as never)
  tips = []
  // Tooltips are collected as text, which lets a test compare them as a list.
  screens.tooltip = (text) => void tips.push(text)
  const packs = ({ ids }: { ids: number[] }) => ({ conf: eventPacks.filter(({ id }) => ids.includes(id)) })
  // The names contain markup, so that a row which interpreted it would show something other than
  // the plain characters expected further down.
  const people = [1, 2].map((rank) => ({ uId: rank, name: `<b>甲${rank}`, sId: 2, rank, score: 9 }))
  Object.assign(answers, {
    'ac.u': ({ name }: { name: 'practice' }) => ({ conf: eventDesigns[name] }),
    'ac.z': packs,
    'ac.xb': () => ({ gifts: {}, giftsExpire: NOW + 900 }),
    'ac.ck': () => ({ l: people, self: { uId: 5, sId: 3, rank: 0, score: 0 }, ext: NOW + 60 }),
    'ac.k': () => ({ l: [], self: { rank: 0, score: 0 }, ext: NOW + 60 }),
  })
  await begin('practice')
})

async function begin(id: string, change: object = {}): Promise<void> {
  // By default the round is running: it began 9 ago and ends in 900. Awards are open from 960 to
  // 1800, which leaves a gap of 60 after the end.
  const times = { start: NOW - 9, end: NOW + 900, awardStart: NOW + 960, awardEnd: NOW + 1800 }
  const round = { id, idx: 1, cId: 1, ...times, phy: 100, awardNode: [0], gifts: {}, giftsExpire: NOW + 900 }
  const design = { [id]: [{ idx: 1, salt: 's' }] }
  const dl = { cross_experience: design, cross_experience_buy: design, cross_pvp_rank: design }
  // The change is spread last and so wins over the defaults, as with an end of NOW - 5 for a round
  // that is over.
  cache.set('Activity.getList', { l: [{ ...round, ...change }], v: 1, dl })
  ActivityManager.initActMap(true)
  if (id !== 'guildBattle')
    await checkRes(id === 'practice' ? 'cross_experience_json' : 'cross_pvp_rank_json')
}

const front = <T>() => openBoxes().at(-1) as T
/**
 * Sets the index and sends the change event itself, as a player's choice would, then leaves time
 * for answers and layout.
 */
const choose = async (bar: any, at: number) => {
  bar.selectedIndex = at
  bar.dispatch(Event.CHANGE)
  await pass(200)
}

test('each tab has its own places and rewards, and an answer that comes late is not shown under another one', async () => {
  CommonActivityDetailPanel.show('practice')
  await pass(300)
  const panel = front<any>()
  // The rankMax of the last visible reward tells which tab's rewards are shown: 100 for the first
  // tab, 8 for the second.
  const last = () =>
    panel.grp_reward.children.find((view: any) => view.visible).list.dataProvider.source.at(-1).rankMax
  expect([panel.lbl_name.text, panel.lbl_rank.text, last()]).toEqual(['血战极意门', '我的排名:未上榜', 100])
  RankDataCache.reset()
  // Holds back each answer until the test releases it. Entry 0 belongs to the request of the
  // second tab, entry 1 to that of the first tab, which is chosen last.
  const late: ((reply: object) => void)[] = []
  answers['ac.ck'] = () => new Promise((resolve) => late.push(resolve))
  await choose(panel.tab2, 1)
  await choose(panel.tab2, 0)
  // The tab on show is answered first with rank 7, then the one already left with rank 1. If the
  // late answer were taken over, the label would say 1.
  late[1]!({ l: [], self: { uId: 5, rank: 7 }, ext: 0 })
  late[0]!({ l: [], self: { sId: 3, rank: 1 }, ext: 0 })
  await pass(200)
  expect([panel.lbl_rank.text, last()]).toEqual(['我的排名:第7名', 100])
  await choose(panel.tab2, 1)
  expect(last()).toBe(8)
})

test('the reward is claimed once, and the page closes with the last awards', async () => {
  // The round ended 5 ago and awards opened 1 ago, so claiming is possible until NOW + 1800.
  await begin('practice', { end: NOW - 5, awardStart: NOW - 1 })
  cache.set('RedDot.getInfo', { rankActivity: { svPractice: 1 } })
  CommonActivityDetailPanel.show('practice')
  await pass(300)
  const panel = front<any>()
  // The badge data names just the second tab, so a tap on the first must give a tooltip and send
  // no claim.
  tapOn(panel.btn_reward)
  await pass(100)
  expect([tips, panel.img_red_0.visible, panel.img_red_1.visible]).toEqual([['未参与活动'], false, true])
  await choose(panel.tab2, 1)
  answers['ac.cl'] = () => ({ awards: [] })
  // Both taps come without a pause between them, before any answer; a single claim may go out.
  for (let n = 0; n < 2; n++) tapOn(panel.btn_reward)
  await pass(100)
  expect(told.filter((line) => line.startsWith('ac.cl'))).toEqual([
    'ac.cl {"type":"practice","isSv":1,"isCross":true}',
  ])
  // One past the end of the awards. The page has to notice this by itself, since nothing is tapped
  // any more.
  setServerTime(NOW + 1801)
  await pass(2000)
  expect(boxNames()).not.toContain('CommonActivityDetailPanel')
})

test('before an event begins its page says when it will', async () => {
  await begin('practice', { start: NOW + 60 })
  CommonActivityDetailPanel.show('practice')
  await pass(300)
  expect(front<any>().lbl_time.text).toContain('后活动开启')
})

test('the ranking follows its tabs; of guilds it says who has none', async () => {
  CommonActivityRankPanel.show('practice', 'sv')
  await pass(300)
  const panel = front<any>()
  // Opened with 'sv', the page must start on index 1. The pulled value is true while it is open
  // and undefined once the boxes are cleared.
  expect([panel.tab_1.selectedIndex, panel.lbl_title.text, pull('get_comm_act_rank_show')]).toEqual([
    1,
    '区服榜单',
    true,
  ])
  await choose(panel.tab_1, 0)
  expect(panel.list_rank.getChildAt(1).lbl_1.text).toBe('<b>甲2')
  UI.clearBox()
  expect(pull('get_comm_act_rank_show')).toBeUndefined()

  // The player was set up with guildId 0, so his own row must show the label for none in place of
  // guild details.
  await begin('guildBattle')
  CommonActivityRankPanel.show('guildBattle', 'guild')
  await pass(300)
  const { my, tab_1, lbl_des } = front<any>()
  expect([my.lbl_none.visible, my.g_has.visible, tab_1.visible, lbl_des.text]).toEqual([
    true,
    false,
    false,
    '暂无帮会上榜',
  ])
})

test('packs stand by their tabs, chests as far as stamina was spent; what is free keeps the badge', async () => {
  // Keeps the arguments of each announcement; the last entry says whether the event still has
  // something free to take.
  const told1: unknown[] = []
  const listener = on('commActGiftPacks_upDate_canGet', (...args) => void told1.push(args))
  await CommonActivityGiftPacksPanel.show('practice')
  await pass(100)
  const panel = front<any>()
  const states = () => panel.list.dataProvider.source.map(({ state }: { state: string }) => state)
  // Of the three chests the first is in awardNode and counts as opened; the others are not yet
  // reached.
  expect([states(), panel.list_libao.dataProvider.length, told1.at(-1)]).toEqual([
    ['open', 'no', 'no'],
    2,
    ['practice', true],
  ])
  // Seen by now: the dot of the advert goes, that of what is free stays.
  expect(panel.tab_type.getChildAt(0).tip.visible).toBe(true)
  await pass(700)
  await choose(panel.tab_type, 1)
  expect([0, 1].map((at) => panel.tab_type.getChildAt(at).tip.visible)).toEqual([false, true])
  expect(panel.list_libao.dataProvider.length).toBe(3)

  // The purchase writes its result into the cache before it answers, so that the page finds pack
  // 103 bought once when it reads the state again.
  answers['ac.xa'] = () => {
    cache.set('Practice.getInfo', { gifts: { 103: 1 }, giftsExpire: NOW + 900 })
    return { awards: [] }
  }
  for (let n = 0; n < 2; n++) tapOn(panel.list_libao.getChildAt(0).btn_buy)
  await pass(200)
  expect(told.filter((line) => line.startsWith('ac.xa'))).toEqual(['ac.xa {"type":"practice","gId":103}'])
  // Choosing the same tab again has the list checked after a fresh fill, where the pack must
  // appear as bought out.
  await choose(panel.tab_type, 1)
  expect([panel.list_libao.getChildAt(0).grp_buyout.visible, told1.at(-1)]).toEqual([
    true,
    ['practice', false],
  ])
  // An advert is still to be had.
  expect(getGameSetValue('practice_GiftPacksAwded')).toBeFalsy()
  listener.dispose()
})

test('a chest that is ready opens once', async () => {
  // With an empty awardNode the first chest is reached but unopened, unlike in the default round,
  // where it is already taken.
  await begin('practice', { awardNode: [] })
  await CommonActivityGiftPacksPanel.show('practice')
  await pass(300)
  answers['ac.xc'] = () => ({ awards: [] })
  const { list } = front<any>()
  for (let n = 0; n < 2; n++) tapOn(list.getChildAt(0))
  await pass(100)
  expect(told.filter((line) => line.startsWith('ac.xc'))).toEqual(['ac.xc {"num":0}'])
})

// One round ended 1 ago, the other begins in 9. Either way a tooltip must give the reason and no
// box may open.
test.each([
  [{ end: NOW - 1 }, '活动已结束'],
  [{ start: NOW + 9 }, '活动尚未开启'],
])('from the bag there is no way to packs with %j', async (change, tip) => {
  await begin('practice', change)
  await CommonActivityGiftPacksPanel.show('practice')
  expect([tips, boxNames()]).toEqual([[tip], []])
})
