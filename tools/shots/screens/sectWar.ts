import type { Page } from 'playwright'
import { openWindow, waitForView } from '../inGame'
import { jump } from '../maps'
import { closeBoxes, command, goGrown, TOMORROW_AT_ONE } from '../player'
import type { Screen } from '../screen'

declare const ombrel: any

const SECT = 3
const MINUTE = 60_000
const begin = TOMORROW_AT_ONE

/** So many minutes after a war has begun; the page learns it at once. */
async function goTo(page: Page, minutes: number): Promise<void> {
  const now = begin + minutes * MINUTE
  await command(page, { clock: { now } })
  await page.waitForTimeout(1000)
  await page.evaluate(async (seconds) => {
    const load = (source: string) => import(/* @vite-ignore */ source)
    const { setServerTime } = await load('/game/core/time/serverClock.ts')
    const { getEventInfo } = await load('/game/world/events/eventSchedule.ts')
    setServerTime(seconds)
    await getEventInfo(true)
  }, now / 1000)
}

/** A member of the sect, shortly before. */
async function goMember(page: Page, name: string, group = SECT): Promise<void> {
  await command(page, { calendar: true, clock: { now: begin - 30 * MINUTE } })
  await goGrown(page, name, 45, { set: { group, pos: 3, hangId: 1 } })
}

const showDetail = (name: string, minutes: number) => async (page: Page) => {
  await goMember(page, name)
  await goTo(page, minutes)
  await openWindow(page, 'openGroupWar', 'detail')
  await waitForView(page, detail)
  await page.waitForTimeout(4000)
}

/** Whoever grows does so when the attackers are there: they are as strong as the best of a sect. */
async function standAtGate(page: Page, sect = SECT, grow = 0): Promise<void> {
  await goMember(page, 'suyingxue', sect)
  await goTo(page, 1)
  if (grow) await command(page, { player: { grow } })
  await page.waitForTimeout(3000)
  await closeBoxes(page)
  await jump(page, `group_out_${sect}`)
  await closeBoxes(page)
  await goTo(page, 3)
  await page.waitForTimeout(3000)
}

/** Stronger than whoever stands there. It is another sect's war: the next picture needs its own still to be fought. */
async function winWar(page: Page): Promise<void> {
  await standAtGate(page, 5, 150)
  // His neighbours fell the attacker as well, if they are given the time.
  await attack(page)
  await waitForView(page, 'FightResultPanel')
  await page.waitForTimeout(3000)
}

async function attack(page: Page): Promise<void> {
  // The attacker is known by his kind. His neighbours may have felled him already.
  await page.evaluate(async () => {
    const panel = ombrel.UI.getUIComponent('FightPanel')
    const attacker = panel._data.ms.find(({ type }: { type: number }) => type === 2)
    if (attacker) await panel.attack({ id: attacker.id })
  })
}

async function showRank(page: Page): Promise<void> {
  await standAtGate(page)
  await attack(page)
  await page.waitForTimeout(9000)
  await openWindow(page, 'openGroup', 3, 'GroupRank', 'groupWar')
  await waitForView(page, 'GroupRankPanel')
  await page.waitForTimeout(4000)
}

const detail = 'GroupWarNewDetail2View'

export const screens: Screen[] = [
  { name: 'sect-war-coming', shows: detail, steps: showDetail('dingyi', -10) },
  { name: 'sect-war', shows: detail, steps: showDetail('jingxuan', 5) },
  { name: 'sect-war-gate', shows: 'GroupPanel', steps: (page) => standAtGate(page) },
  { name: 'sect-war-won', shows: 'FightResultPanel', steps: winWar },
  { name: 'sect-war-rank', shows: 'GroupRankPanel', steps: showRank },
]
