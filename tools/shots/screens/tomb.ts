/*
 * Builds the steps for the screens of a timed activity, all of which begin with visit: it prepares
 * a player, starts a round around the server's clock, opens the window and makes finds. talk then
 * opens a conversation about one find, info goes on from talk, and fight leads from a boss into
 * battle and, if asked, back out. The pauses belong to the sequence, since the next tap needs what
 * the last step put on the page.
 */
import type { Page } from 'playwright'
import { openWindow } from '../inGame'
import { awaitFight, leaveFight } from '../maps'
import { closeEventPage, command, goGrown, serverTime, tapPart } from '../player'
import type { Screen } from '../screen'

declare const ombrel: any

const HOUR = 3600
const LEVEL = 85
const KEY = 126
/**
 * Values of an event's type. Callbacks given to page.evaluate run in the browser and can't see
 * these constants, so the type is passed in or written out there as 1.
 */
const [BOSS, BOX] = [1, 2]

interface Visit {
  form?: 'tomb' | 'crossTomb'
  /** Finds of the player, made before he looks at the map. */
  finds?: number
  taps?: string[]
}

/** The tomb, two hours after its opening. */
const visit =
  (name: string, { form = 'tomb', finds = 8, taps = [] }: Visit = {}) =>
  async (page: Page): Promise<void> => {
    await goGrown(page, name, LEVEL, { guild: '听雨楼', items: [[KEY, 3]] })
    const now = await serverTime(page)
    // The round is already running and has ten hours left. With now at 100000 it opens at 89200,
    // starts at 92800, ends at 136000 and gives awards until 179200.
    const times = {
      open: now - 3 * HOUR,
      start: now - 2 * HOUR,
      end: now + 10 * HOUR,
      awardEnd: now + 22 * HOUR,
    }
    await command(page, {
      activities: [{ id: form, idx: now, cId: 1, lv: 0, ...times, mapType: 109, acId: 20 }],
    })
    await page.waitForTimeout(2500)
    await openWindow(page, 'openTomb')
    await page.waitForTimeout(5000)
    await closeEventPage(page)
    await page.evaluate(
      async ([finds]) => {
        const source = '/game/features/tomb/data/tombData.ts'
        const { searchTomb, TombData } = await import(/* @vite-ignore */ source)
        // Bosses are rare: with many finds one of them has to be there.
        const isLacking = () => finds! > 2 && !TombData.i.events.some((each: any) => each.type === 1)
        // Searches run one after the other. With finds at 8, eight are made, then up to two more
        // while no boss has turned up; with finds at 2, isLacking is false and exactly two are
        // made.
        for (let n = 0; n < finds! || (n < 10 && isLacking()); n++) TombData.i.addEvent(await searchTomb())
        // Announced once, after the last find has been added.
        ombrel.put('tomb_after_search')
      },
      [finds] as const,
    )
    await page.waitForTimeout(1000)
    for (const part of taps) await tapPart(page, part, 2500)
  }

/** What is told of a find of that kind, after so many lines. */
const talk = (name: string, type: number, lines: number) => async (page: Page) => {
  await visit(name)(page)
  await page.evaluate(
    async ([type]) => {
      const load = (source: string) => import(/* @vite-ignore */ source)
      const { TombData } = await load('/game/features/tomb/data/tombData.ts')
      const { TombTalkBox } = await load('/game/features/tomb/talk/tombTalkBox.ts')
      const event = TombData.i.events.find((each: any) => each.type === type)
      ombrel.UI.openBox(new TombTalkBox(event))
    },
    [type] as const,
  )
  await page.waitForTimeout(3000)
  // One click for each line, with a pause before the next. Four lines take 3.2 seconds in pauses
  // alone.
  for (let line = 0; line < lines; line++) {
    await page.mouse.click(375, 600)
    await page.waitForTimeout(800)
  }
  await page.waitForTimeout(1500)
}

/** Before a boss whom the player has found, by the way that he would take. */
const fight = (name: string, form: 'tomb' | 'crossTomb', isBack: boolean) => async (page: Page) => {
  await visit(name, { form })(page)
  await page.evaluate(async () => {
    const load = (source: string) => import(/* @vite-ignore */ source)
    const { TombData } = await load('/game/features/tomb/data/tombData.ts')
    const { TombBossInfoPanel } = await load('/game/features/tomb/fight/tombBossInfoPanel.ts')
    // Takes the first boss among the finds. visit runs with its default of eight finds here, which
    // is what turns on the extra searches for one.
    await TombBossInfoPanel.show(TombData.i.events.find((each: any) => each.type === 1))
  })
  await page.waitForTimeout(2500)
  await tapPart(page, 'btn_go')
  await awaitFight(page)
  // Without isBack the page stays in the fight, for the screen that shows it.
  if (!isBack) return
  await leaveFight(page)
}

export const screens: Screen[] = [
  { name: 'tomb', shows: 'TombMapPanel', steps: visit('mojin') },
  { name: 'tomb-cross', shows: 'TombMapPanel', steps: visit('faqiu', { form: 'crossTomb' }) },
  { name: 'tomb-search', shows: 'TombTalkBox', steps: searching },
  { name: 'tomb-log', shows: 'TombLogPanel', steps: visit('banshan', { taps: ['btn_log'] }) },
  { name: 'tomb-detail', shows: 'TombMessageDetailPanel', steps: visit('xieling', { taps: ['btn_detail'] }) },
  { name: 'tomb-said', shows: 'TombTalkBox', steps: talk('luoyang', BOSS, 3) },
  { name: 'tomb-boss', shows: 'TombTalkBox', steps: talk('guanshan', BOSS, 4) },
  { name: 'tomb-box', shows: 'TombTalkBox', steps: talk('guancai', BOX, 3) },
  { name: 'tomb-info', shows: 'TombBossInfoPanel', steps: info },
  { name: 'tomb-fight', shows: 'FightPanel', steps: fight('changling', 'tomb', false) },
  { name: 'tomb-back', shows: 'TombMapPanel', steps: fight('maoling', 'tomb', true) },
  { name: 'tomb-cross-back', shows: 'TombMapPanel', steps: fight('zhaoling', 'crossTomb', true) },
]

async function searching(page: Page): Promise<void> {
  // Two finds keep the extra search for a boss out of play, so the tapped search follows a short,
  // fixed preparation.
  await visit('qianling', { finds: 2, taps: ['btn_search'] })(page)
  await page.waitForTimeout(9000)
}

async function info(page: Page): Promise<void> {
  // Four lines bring the talk to the point where btn_yes is tapped, the same state that the screen
  // 'tomb-boss' shows.
  await talk('dingling', BOSS, 4)(page)
  await tapPart(page, 'btn_yes', 3000)
}
