/*
 * Shows the competitions window as a list, as single competitions and in the boxes reached from
 * them. One opener serves the screens: it grows a player, starts five rounds through a server
 * command, moves the clock so that neighbours gain, gives the player gains of his own, and only
 * then opens the window. The screens differ in the opener's arguments, in which rounds are over
 * and in what is tapped afterwards.
 */
import type { Page } from 'playwright'
import { openWindow } from '../inGame'
import { command, goGrown, serverTime, tapPart } from '../player'
import type { Screen } from '../screen'

/**
 * Round times are in seconds, whereas the clock command below takes milliseconds: 601_000 is ten
 * minutes and one second.
 */
const HOUR = 3600

/** Competitions that began two hours ago, some of them over by now. */
const rounds = (now: number, over: readonly string[]) =>
  ['fpRank', 'levelRank', 'expRank', 'guildExpRank', 'bcCrossRank'].map((id) => {
    // A round that is over ended 700 seconds ago, so its awards began at end + 600, which is 100
    // seconds ago. With an end less than 600 seconds back it would be over but have no awards yet.
    // The others run for another 50 hours.
    const end = over.includes(id) ? now - 700 : now + 50 * HOUR
    const times = { start: now - 2 * HOUR, end, awardStart: end + 600, awardEnd: end + 26 * HOUR }
    // Another round each time: how the one before has ended stays.
    return { id, idx: now, cId: 1, num: 100, lv: 0, ...times }
  })

/**
 * What distinguishes one screen from another. Left out, over means that the five rounds are still
 * running, grow is 62, and change and taps are empty.
 */
interface Step {
  name: string
  args: unknown[]
  over?: string[]
  grow?: number
  change?: object
  /** What is tapped then, by its name. */
  taps?: string[]
}

/** Opens a window of them, and goes on by taps. */
const open =
  ({ name, args, over = [], grow = 62, change = {}, taps = [] }: Step) =>
  async (page: Page): Promise<void> => {
    await goGrown(page, name, grow, change)
    // Read once, so that the five rounds share the same start and the same idx.
    const now = await serverTime(page)
    await command(page, { activities: rounds(now, over) })
    // Neighbours gain something every ten minutes.
    await command(page, { clock: { advance: 601_000 } })
    // Given after the rounds have started, so that the gain falls within them, and before the
    // window opens, so that it can already count there.
    await command(page, { player: { exp: 400_000, counts: { gainBc: 900 } } })
    await page.waitForTimeout(2500)
    // The arguments go on unchanged: 'list' or 'cross' alone, or 'info' followed by the id of one
    // of the five rounds.
    await openWindow(page, 'openRankActivity', ...args)
    await page.waitForTimeout(5000)
    // Taps run one after the other with 2.5 seconds each, because a later part may exist only once
    // an earlier tap has opened its box.
    for (const part of taps) await tapPart(page, part, 2500)
  }

export const screens: Screen[] = [
  {
    name: 'competitions',
    shows: 'NewRankActivityPanel',
    steps: open({
      name: 'shixiu',
      args: ['list'],
      over: ['fpRank', 'guildExpRank'],
      change: { guild: '听雪楼' },
    }),
  },
  {
    name: 'competitions-cross',
    shows: 'NewRankActivityPanel',
    steps: open({ name: 'yangxiong', args: ['cross'] }),
  },
  {
    name: 'competition',
    shows: 'NewRushTopMainPanel',
    steps: open({ name: 'ruanxiaoqi', args: ['info', 'fpRank'], over: ['fpRank'] }),
  },
  {
    name: 'competition-cross',
    shows: 'NewRushTopMainPanel',
    steps: open({ name: 'ruanxiaowu', args: ['info', 'bcCrossRank'] }),
  },
  {
    name: 'competition-guilds',
    shows: 'NewRushTopMainPanel',
    steps: open({ name: 'zhutong', args: ['info', 'guildExpRank'], change: { guild: '听雪楼' } }),
  },
  {
    name: 'competition-ranking',
    shows: 'RushTopRankListPanel',
    steps: open({ name: 'leiheng', args: ['info', 'levelRank'], taps: ['btn_personage'] }),
  },
  {
    name: 'competition-packs',
    shows: 'NewRushTopMainPanel',
    steps: open({ name: 'muhong', args: ['info', 'expRank'], taps: ['tab.1'] }),
  },
  {
    name: 'competition-doubles',
    shows: 'NewRushTopMainPanel',
    steps: open({ name: 'muchun', args: ['info', 'expRank', true] }),
  },
  {
    name: 'competition-goals',
    shows: 'NewRushTopMainPanel',
    steps: open({
      name: 'zhangheng',
      args: ['info', 'guildExpRank'],
      change: { guild: '听雪楼' },
      taps: ['tab.4'],
    }),
  },
  {
    name: 'competition-vote',
    shows: 'BestMemberVotePanel',
    steps: open({
      name: 'likui',
      args: ['info', 'guildExpRank'],
      change: { guild: '听雪楼' },
      taps: ['btn_awd'],
    }),
  },
]
