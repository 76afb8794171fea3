/*
 * Shows the windows and scenes of sects, for members and for players who have none. Helpers such
 * as `openSect`, `lookFor` and `openLottery` only bind a player's state to an opener and return a
 * step; the longer functions run such a step and then tap, click or fight on. What differs between
 * the groups of screens is mostly the state set beforehand: `group` 0 for somebody without a sect,
 * `SECT` for a member.
 */
import type { Page } from 'playwright'
import type { Opener } from '../inGame'
import { skipFight } from '../maps'
import { goGrown, openGrown, serverTime, tapPart } from '../player'
import type { Screen } from '../screen'

/**
 * Exists only in the browser. It may be used inside functions handed to `page.evaluate`; in the
 * script itself it would throw a ReferenceError.
 */
declare const ombrel: any

/**
 * The members' own sect. The sect-rank-other screen asks for the ranking of 4 while its player
 * stays in this one.
 */
const SECT = 2

/** As a member of a sect, one of its windows. */
const openSect = (name: string, kind: string, ...args: unknown[]) =>
  openGrown(name, 'openGroup', 42, [SECT, kind, ...args], { set: { group: SECT, pos: 3, hangId: 1 } })

/** Challenges the first disciple, and does not wait for the last blow. */
async function beatBrother(page: Page): Promise<void> {
  await openSect('shipofeng', 'GroupBrotherChallenge')(page)
  await tapPart(page, 'btn_fight', 6000)
  await skipFight(page)
  await page.waitForTimeout(2500)
}

/** As somebody who looks for one. */
const lookFor = (name: string, opener: Opener, ...args: unknown[]) =>
  openGrown(name, opener, 12, args, { set: { group: 0, pos: 0, hangId: 0 } })

/** Trains in the second room. */
const openRoom = (name: string, room: number) => async (page: Page) => {
  // `hangId` is the room he trains in, and `room` the one that is looked at. With 2 they are the
  // same; sect-room-above looks at 7 from room 2.
  await goGrown(page, name, 30, { set: { group: SECT, pos: 2, hangId: 2 } })
  // `evaluate` hands over a single argument, so path and room travel as one pair. The function
  // cannot see the variables around it.
  await page.evaluate(async ([module, room]) => (await import(module as string)).TrainRoomPanel.enter(room), [
    '/game/features/group/index.ts',
    room,
  ] as const)
  await page.waitForTimeout(4500)
}

/** When the day's work is done. */
const openLottery = (name: string) =>
  openGrown(name, 'openGroupTaskLottery', 30, [], {
    set: { group: SECT, pos: 2, groupTask: { index: 10, num: 0, cId: 999, pg: 0 } },
  })

async function turnCard(page: Page): Promise<void> {
  await openLottery('yilin')(page)
  // A click in the middle of the page: 375 is half of a width of 750, and the height is read
  // because it may differ between screens.
  await page.mouse.click(375, page.viewportSize()!.height / 2)
  await page.waitForTimeout(2600)
}

async function lookAtPrizes(page: Page): Promise<void> {
  await openLottery('dingyi')(page)
  await tapPart(page, 'btn_reward', 1200)
}

async function watchBlows(page: Page): Promise<void> {
  await lookFor('renyingying', 'openGroup', 0, 'GroupInfo')(page)
  // Parts of a list count from 0, so this is the second tab.
  await tapPart(page, 'tab_tab.1')
  await page.waitForTimeout(2300)
}

/**
 * The name is added where this is spread into the list. Its player is another than the one in
 * `beatBrother`, so that victory does not show here.
 */
const brother = { shows: 'GroupBrotherChallengePanel', steps: openSect('luzhibai', 'GroupBrotherChallenge') }

const day = 86_400

/** Whoever has just left his sect waits a day for the next. */
async function waitForSect(page: Page): Promise<void> {
  // The time lies 86,400 seconds ahead of the server's. It must be asked for on a living page,
  // which is why this step cannot be bound in advance like its neighbours.
  const groupTime = { ts: (await serverTime(page)) + day, cost: 20 }
  const set = { group: 0, pos: 0, hangId: 0, groupTime }
  await openGrown('yuelingshan', 'openGroup', 20, [3, 'Attend'], { set })(page)
}

export const screens: Screen[] = [
  {
    name: 'sect-choice',
    shows: 'SelectGroupFightPanel',
    steps: lookFor('linpingzhi', 'openGroup', 0, 'GroupInfo'),
  },
  { name: 'sect-choice-blows', shows: 'SelectGroupFightPanel', steps: watchBlows },
  { name: 'sect-wait', shows: 'GroupAttendConfirm', steps: waitForSect },
  {
    name: 'sect-hall',
    shows: 'GroupAudienceView',
    steps: openGrown('fengqingyang', 'openGroupAudience', 42, [SECT], {
      set: { group: SECT, pos: 3, worship: [] },
    }),
  },
  { name: 'sect-lottery', shows: 'GroupTaskLottery', steps: openLottery('zuolengchan') },
  { name: 'sect-lottery-won', shows: 'GroupTaskLottery', steps: turnCard },
  { name: 'sect-lottery-all', shows: 'GroupTaskLotteryRewardView', steps: lookAtPrizes },
  { name: 'sect-room', shows: 'TrainRoomPanel', steps: openRoom('fangzhi', 2) },
  { name: 'sect-room-above', shows: 'TrainRoomPanel', steps: openRoom('xuanci', 7) },
  { name: 'sect-quit', shows: 'GroupQuitConfirm', steps: openSect('laodenuo', 'Quit') },
  {
    name: 'sect-map',
    shows: 'GroupMapScene',
    async steps(page) {
      await goGrown(page, 'tianboguang', 20, { set: { group: SECT, pos: 3 } })
      // The map is entered by an event and not by an opener. Nothing here reports when it has
      // loaded, so the pause has to be long enough.
      await page.evaluate(() => ombrel.put('goto_module', 'groupMap', true))
      await page.waitForTimeout(4000)
    },
  },
  { name: 'sect-brother', ...brother },
  { name: 'sect-brother-won', shows: 'GroupBrotherResultBox', steps: beatBrother },
  {
    name: 'sect-bout',
    shows: 'GroupNpcFightBox',
    steps: openSect('qingfeng', 'NpcFight', { id: 42, name: '清风', icon: 42, sex: 1, group: SECT }),
  },
  {
    name: 'sect-rank',
    shows: 'GroupRankPanel',
    steps: openSect('songyuan', 'GroupRank', 'groupFp', { gId: SECT }, 'r.j'),
  },
  {
    name: 'sect-rank-other',
    shows: 'GroupRankPanel',
    steps: openSect('zhangcong', 'GroupRank', 'groupFp', { gId: 4 }, 'r.j'),
  },
  {
    name: 'sect-rank-times',
    shows: 'GroupRankPanel',
    steps: openSect('yulianzhou', 'GroupRank', 'groupPro', { group: SECT }),
  },
  {
    name: 'city-war-rank',
    shows: 'GroupRankPanel',
    steps: openSect('moshenggu', 'GroupRank', 'xyBossWar'),
  },
]
