/*
 * Opens the rank bar with its skin on a game stage, with the ranking request mocked and the
 * server's time set by hand. The tests check the rows, the player's own row, answers that come
 * late, and the text for each phase. open() puts an activity into the cache and rebuilds the
 * activity map before the bar appears, because the bar reads that map while it sets itself up.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { Stage } from '../../../engine/display/stage'
import { Event } from '../../../engine/events/event'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { cache } from '../../../framework/data/cache'
import { ActivityManager } from '../../core/activity/activityManager'
import { changePlayer, playAs, testClock } from '../../core/testing'
import { RankDataCache, type RankReply, type RankRow } from '../../models/rankDataCache'
import { openGameStage } from '../testing'
import { CommonActivityRankBar } from './commonActivityRankBar'

let stage: Stage
let finger: TestFinger
const start = 2_000_000

beforeAll(async () => {
  ;({ stage, finger } = await openGameStage(['main', 'ui', 'item'], ['item']))
})

beforeEach(() => {
  vi.restoreAllMocks()
  vi.spyOn(console, 'log').mockImplementation(() => {})
  stage.root.removeChildren()
  changePlayer()
  // Without a guild, so that the guild ranking has to show lbl_none in place of the own row.
  playAs({ uId: 5, guildId: 0 })
  // In the middle of a round that open() lets run from start to start + 200, with awards until
  // start + 300.
  testClock.set(start + 100)
})

/**
 * None of them is player 5, and the fourth is one more than the bar shows.
 */
const people = [1, 2, 3, 4].map((rank): RankRow => ({ uId: 100 + rank, name: `甲${rank}`, sId: 2, rank }))
const own: RankRow = { uId: 5, name: '<b>我</b>', sId: 2, rank: 27 }
const reply = (l: RankRow[]): RankReply => ({ l, self: own })

async function open(actType: string): Promise<CommonActivityRankBar> {
  const times = { start, end: start + 200, awardEnd: start + 300 }
  cache.set('Activity.getList', { l: [{ id: actType, idx: 1, cId: 1, open: start - 100, ...times }], v: 1 })
  ActivityManager.initActMap(true)
  const bar = new CommonActivityRankBar()
  bar.skinName = 'ViewCommonActivityRankShowSkin'
  // Set while the bar is off the stage, so the id is only kept until the bar is ready.
  bar.actType = actType
  stage.root.addChild(bar)
  await settled()
  return bar
}

async function settled(): Promise<void> {
  // The mocked answer passes through several promises before the rows are set, and only then can
  // frames lay them out.
  for (let turn = 0; turn < 5; turn++) await Promise.resolve()
  finger.frames(4)
}

const names = ({ list_rank }: CommonActivityRankBar) =>
  (list_rank.children as any[]).map(({ lbl_1 }) => lbl_1.text)

test.each([
  ['crossArena', people, ['甲1', '甲2', '甲3'], true],
  ['crossArena', [people[0]!, own], ['甲1', '<b>我</b>'], false],
  ['guildBattle', people.map((row) => ({ ...row, uId: 0, guildId: row.rank })), ['甲1', '甲2', '甲3'], false],
])('%s with %j shows %j, and the own row below: %s', async (activity, rows, shown, hasOwn) => {
  vi.spyOn(RankDataCache, 'getCommActRank').mockResolvedValue(reply(rows))
  const bar = await open(activity)
  expect([names(bar), bar.cop_my.visible]).toEqual([shown, hasOwn])
  expect(bar.lbl_none.visible).toBe(activity === 'guildBattle')
  expect(bar.grp_2.visible).toBe(activity !== 'guildBattle')
})

test('an answer that comes after another tab was chosen is not shown', async () => {
  const answers: ((reply: RankReply) => void)[] = []
  vi.spyOn(RankDataCache, 'getCommActRank').mockImplementation(
    () => new Promise((resolve) => answers.push(resolve)),
  )
  const bar = await open('crossArena')
  bar.btn_2.selected = true
  // Tells the bar about the change by hand, which sends the second request while the first is
  // still open.
  bar.btn_1.group!.dispatch(Event.CHANGE)
  // The later request is answered first; the people of the first tab then arrive too late and must
  // not replace it.
  answers[1]!(reply([{ sId: 9, name: '九区', rank: 1 }]))
  answers[0]!(reply(people))
  await settled()
  expect(names(bar)).toEqual(['九区'])
})

test('places of a round that has left the list are asked for no more: the server would refuse', async () => {
  const ask = vi.spyOn(RankDataCache, 'getCommActRank').mockResolvedValue(reply(people))
  await open('crossArena')
  // Moves the time from start + 100 to start + 401, past the end of the awards, so the only
  // request is the one made on opening.
  testClock.ms += 301_000
  cache.set('Activity.getList', { l: [], v: 2 })
  ActivityManager.initActMap()
  await settled()
  expect(ask).toHaveBeenCalledOnce()
})

test('the time until it begins becomes the time until it ends, and then its end', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
  const ask = vi.spyOn(RankDataCache, 'getCommActRank').mockResolvedValue(reply(people))
  testClock.set(start - 5)
  const bar = await open('crossArena')
  const texts = [bar.lbl_time.text]
  // The first step goes from start - 5 to start + 1, where the countdown to the beginning
  // completes. The second reaches start + 202, past the end. The hand-set clock decides the time
  // left, so one second of fake timers is enough for the bar to notice.
  for (const seconds of [6, 201]) {
    testClock.ms += seconds * 1000
    vi.advanceTimersByTime(1000)
    texts.push(bar.lbl_time.text)
  }
  expect(texts).toEqual(['0时0分6秒后开启', '0时3分20秒后结束', '活动已结束'])
  // The last request is the forced one that follows the end of the round.
  expect(ask).toHaveBeenLastCalledWith('crossArena', 'personal', 4, true)
  vi.useRealTimers()
})
