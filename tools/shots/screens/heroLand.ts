/*
 * Puts a player in the middle of an island round and opens its map, boxes, tasks and fight.
 * `goIsland` makes the state on the server, and `open` goes through it before opening the panel
 * and tapping the named parts in turn. `openTasks` and `fight` start from `open`, so they begin
 * with the same round. Steps inside the browser reach the views through the global `ombrel`.
 */
import type { Page } from 'playwright'
import { MemberTask } from '../../../game/shared/goals'
import { goGuild } from '../guild'
import { openWindow, playerId } from '../inGame'
import { jump } from '../maps'
import { command, serverTime, tapPart } from '../player'
import type { Screen } from '../screen'

declare const ombrel: any

/**
 * The member level given to each player here when he joins his guild.
 */
const LEVEL = 72

/** In the middle of a round: the guild has reached something, and won a boss. */
async function goIsland(page: Page, name: string): Promise<void> {
  // One reading of the clock serves the whole state. It is also the round's `idx`, and the guild's
  // island carries the same number, which ties its kills and goals to this round.
  const now = await serverTime(page)
  const round = {
    id: 'heroLand',
    idx: now,
    cId: 1,
    start: now - 3600,
    end: now + 40_000,
    awardEnd: now + 80_000,
  }
  await goGuild(page, name, { lv: LEVEL })
  // The id is asked for after the guild is joined, as the goals below list the player as the one
  // who reached them.
  const uId = await playerId(page)
  // The position sets the time: 61701 fell at `now - 0`, 61703 at `now - 600`. Both name the
  // player as first.
  const kills = [61701, 61703].map((bossId, at) => ({ bossId, time: now - 600 * at, first: name }))
  const reached = [21, 22].map((id) => ({ type: MemberTask.task, id, l: [uId] }))
  await command(page, {
    activities: [round],
    guild: { name: `${name.slice(0, 3)}盟`, set: { hlToken: 3, island: { idx: now, kills, reached } } },
  })
  await page.waitForTimeout(1500)
}

const open =
  (name: string, ...parts: string[]) =>
  async (page: Page) => {
    await goIsland(page, name)
    await openWindow(page, 'openHeroLand')
    await page.waitForTimeout(5000)
    for (const part of parts) await tapPart(page, part, 2500)
  }

/** Behind the news. */
const openTasks = (name: string) => async (page: Page) => {
  await open(name, 'btn_xianshi')(page)
  // Each click near the top edge puts away what lies over the tasks, and the wait lets the next
  // piece come up before the following click.
  for (let n = 0; n < 3; n++) {
    await page.mouse.click(375, 60)
    await page.waitForTimeout(1500)
  }
}

/** One boss is hit until the ranking of guilds says something. */
async function fight(page: Page): Promise<void> {
  await open('踏浪行')(page)
  await jump(page, 'heroLand_61702_1')
  // The target is the first monster in the data of the scene, so the jump must have arrived before
  // this runs.
  await page.evaluate(async () => {
    const panel = ombrel.UI.getUIComponent('FightPanel')
    await panel.selectTarget(panel._data.ms[0].id, panel._delegate.sceneId())
  })
  await page.waitForTimeout(6000)
}

export const screens: Screen[] = [
  { name: 'island', shows: 'HeroLandMainPanel', steps: open('东海客') },
  { name: 'island-boss', shows: 'HeroLandBossInfoBox', steps: open('南山翁', 'boss_1') },
  { name: 'island-chest', shows: 'HeroLandBoxRewardPanel', steps: open('西窗月', 'btn_reward') },
  { name: 'island-news', shows: 'HeroLandTaskGetBox', steps: open('北溟鱼', 'btn_xianshi') },
  { name: 'island-tasks', shows: 'HeroLandTaskPanel', steps: openTasks('听潮生') },
  {
    name: 'island-members',
    shows: 'RushTopRankView',
    steps: async (page) => {
      await openTasks('观潮客')(page)
      // `MemberTask` is imported here and not in the browser, so its value is passed in. The entry
      // with that kind is one the guild has reached, by the goals set in `goIsland`.
      await page.evaluate((kind) => {
        const { list } = ombrel.UI.getUIComponent('HeroLandTaskPanel')
        list.children.find(({ data }: any) => data.kind === kind).act()
      }, MemberTask.task)
      await page.waitForTimeout(2500)
    },
  },
  { name: 'island-remind', shows: 'BossReminderBox', steps: open('望海楼', 'btn_revive') },
  { name: 'island-fight', shows: 'FightPanel', steps: fight },
]
