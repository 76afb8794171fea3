/*
 * Shows four kinds of events with their pages, boxes and maps. A visit grows a player with a
 * guild, starts the event through a server command, moves the clock and waits until the page's own
 * list contains the event. Only then does it open the window, close the page lying on top if
 * asked, and go on by taps. Two screens also enter a boss fight and leave it, to show that the map
 * comes back.
 */
import type { Page } from 'playwright'
import { type Opener, openWindow } from '../inGame'
import { awaitFight, leaveFight } from '../maps'
import { closeEventPage, command, goGrown, serverTime, tapPart } from '../player'
import type { Screen } from '../screen'

declare const ombrel: any

const HOUR = 3600
const LEVEL = 80

type EventName = 'practice' | 'yumenPass' | 'crossArena' | 'guildBattle'
/**
 * The first entry is the opener's name, the others are its arguments; visit spreads the whole
 * tuple into openWindow.
 */
const openers: Record<EventName, [opener: Opener, ...args: unknown[]]> = {
  practice: ['openBloodyBattle'],
  yumenPass: ['openCrossToken', 'begin'],
  crossArena: ['openArena', 'cross'],
  guildBattle: ['openGuildBattle', 'begin', 'guildBattle'],
}

/**
 * With nothing given, the event is still running, its first page stays open and nothing is tapped.
 */
interface Visit {
  /** How long ago it has ended. */
  over?: number
  /** What lies over the map by itself at first is closed. */
  closes?: true
  taps?: string[]
}

/** An event that has been going on for two hours, and on by taps. */
const visit =
  (name: string, event: EventName, { over, closes, taps = [] }: Visit = {}) =>
  async (page: Page): Promise<void> => {
    await goGrown(page, name, LEVEL, { guild: '听雨楼' })
    const now = await serverTime(page)
    // With over = 700 the event ended 700 seconds ago and its awards, due 600 seconds after the
    // end, began 100 seconds ago. A value below 600 would show it ended but without awards. 0
    // counts as not given, so the event then runs for ten more hours.
    const end = over ? now - over : now + 10 * HOUR
    const times = {
      open: now - 3 * HOUR,
      start: now - 2 * HOUR,
      end,
      awardStart: end + 600,
      awardEnd: end + 12 * HOUR,
    }
    // Only practice gets a mapType; for the others the spread of false adds no field. The server's
    // time as idx makes a later visit a different round.
    await command(page, {
      activities: [
        { id: event, idx: now, cId: 1, lv: 0, ...times, ...(event === 'practice' && { mapType: 172 }) },
      ],
    })
    // Ten minutes and one second, in milliseconds, while the times above are in seconds.
    await command(page, { clock: { advance: 601_000 } })
    // The page asks for the list when it hears of another one.
    await page.waitForFunction(
      (event) => ombrel.cache.get('Activity.getList', 'l', []).some((round: any) => round.id === event),
      event,
    )
    await page.waitForTimeout(1000)
    await openWindow(page, ...openers[event])
    await page.waitForTimeout(6000)
    // Must come before the taps, because the page covers the bosses and buttons of the map.
    if (closes) await closeEventPage(page)
    for (const part of taps) await tapPart(page, part, 2500)
  }

/** Into a fight by taps, and out of it: the map is there again. */
async function thereAndBack(page: Page, name: string, event: EventName): Promise<void> {
  // The page is closed first, then boss_1 opens the box that holds btn_go. The fight has to have
  // begun before it can be left.
  await visit(name, event, { closes: true, taps: ['boss_1', 'btn_go'] })(page)
  await awaitFight(page)
  await leaveFight(page)
}

export const screens: Screen[] = [
  {
    name: 'practice',
    shows: 'BloodyBattleMainPanel',
    steps: visit('zhanzhao', 'practice', { closes: true }),
  },
  { name: 'event-detail', shows: 'CommonActivityDetailPanel', steps: visit('xuqing', 'practice') },
  { name: 'event-guilds', shows: 'CommonActivityDetailPanel', steps: visit('zhaohu', 'guildBattle') },
  {
    name: 'event-awards',
    shows: 'CommonActivityDetailPanel',
    steps: visit('baijinchan', 'yumenPass', { over: 700 }),
  },
  {
    name: 'event-ranking',
    shows: 'CommonActivityRankPanel',
    steps: visit('zhihua', 'crossArena', { taps: ['btn_rank'] }),
  },
  {
    name: 'event-packs',
    shows: 'CommonActivityGiftPacksPanel',
    steps: visit('aihu', 'practice', { closes: true, taps: ['btn_libao'] }),
  },
  {
    name: 'practice-boss',
    shows: 'PracticeBossInfoBox',
    steps: visit('baiyutang', 'practice', { closes: true, taps: ['boss_1'] }),
  },
  { name: 'pass', shows: 'CrossTokenMainPanel', steps: visit('luzhi', 'yumenPass', { closes: true }) },
  {
    name: 'pass-boss',
    shows: 'CrossTokenBossInfoBox',
    steps: visit('ouyangchun', 'yumenPass', { closes: true, taps: ['boss_3'] }),
  },
  {
    name: 'practice-back',
    shows: 'BloodyBattleMainPanel',
    // The event must match the panel that the screen expects, since leaving the fight leads back
    // to that event's map.
    steps: (page) => thereAndBack(page, 'jiangping', 'practice'),
  },
  {
    name: 'pass-back',
    shows: 'CrossTokenMainPanel',
    steps: (page) => thereAndBack(page, 'hanzhang', 'yumenPass'),
  },
]
