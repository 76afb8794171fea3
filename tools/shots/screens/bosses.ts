/*
 * Leads to the pictures of the trials: lists, maps, single bosses, fights and the guild's share.
 * The player's own way runs from `list` through `map`, the guild's from `inGuild`, and both enter
 * a map by an event that `put` raises in the page. `fight` skips the windows and jumps straight to
 * the scene by its key.
 */
import type { Page } from 'playwright'
import { openWindow } from '../inGame'
import { awaitFight, crowd, jump, leaveFight } from '../maps'
import { command, goGrown, openGrown, serverTime, tapPart } from '../player'
import type { Screen } from '../screen'

declare const ombrel: any

const LEVEL = 62
const GUILD = '听雨楼'
const put = (name: string, what: unknown) => async (page: Page) => {
  // `evaluate` hands over a single argument, so name and value travel as a pair.
  await page.evaluate(([name, what]) => ombrel.put(name, what), [name, what] as const)
  await page.waitForTimeout(4000)
}
const list = (name: string) => openGrown(name, 'openDailyBoss', LEVEL)
const map = (name: string, kind: number) => async (page: Page) => {
  await list(name)(page)
  await put('worldboss_enter_select', kind)(page)
}

async function inGuild(page: Page, name: string): Promise<void> {
  await goGrown(page, name, LEVEL, { guild: GUILD })
  await openWindow(page, 'openGuildBoss')
  await page.waitForTimeout(4000)
}

/** The guild has beaten a boss, and everybody finds his share. */
const chest = (name: string, taps: string[]) => async (page: Page) => {
  await inGuild(page, name)
  // The kill is dated by the server's clock, which need not agree with this machine's.
  const time = await serverTime(page)
  await command(page, {
    guild: { name: GUILD, set: { kills: [{ bossId: 61501, time, first: '燕小六', isOwner: true }] } },
  })
  // The list asks every two seconds.
  await page.waitForTimeout(3000)
  // The order counts: the second button is looked for in what the first one opened. One tap ends
  // at the list of chests, two at the share itself.
  for (const part of taps) await tapPart(page, part, 3000)
}

/** The boss stands before the player, and is hit a few times. */
const fight = (name: string, key: string, seconds: number) => async (page: Page) => {
  await goGrown(page, name, LEVEL, { guild: GUILD })
  await jump(page, key)
  await crowd(page)
  await page.evaluate(async () => {
    const panel = ombrel.UI.getUIComponent('FightPanel')
    await panel.selectTarget(panel._data.ms[0].id, panel._delegate.sceneId())
  })
  // The time decides what is seen: 2 seconds leave the fight going for `trials-fight`, while 20
  // are given for `trials-result` to reach its end.
  await page.waitForTimeout(seconds * 1000)
}

/** The whole way by taps: map, boss, fight, and back to the map. */
async function thereAndBack(page: Page): Promise<void> {
  await map('hetie', 1)(page)
  await tapPart(page, 'boss_2', 4000)
  await tapPart(page, 'btn_go')
  await awaitFight(page)
  await leaveFight(page)
}

export const screens: Screen[] = [
  { name: 'trials', shows: 'DailyBossPanel', steps: list('hebai') },
  { name: 'trials-map', shows: 'DailyBossMain', steps: map('hehei', 1) },
  { name: 'trials-map-2', shows: 'DailyBossMain', steps: map('heqing', 3) },
  {
    name: 'trials-boss',
    shows: 'DailyBossInfoPanel',
    steps: openGrown('hehong', 'openDailyBossInfo', LEVEL, [61102]),
  },
  { name: 'trials-guild', shows: 'DailyBossPanel', steps: (page) => inGuild(page, 'helan') },
  {
    name: 'trials-guild-map',
    shows: 'GuildBossMainPanel',
    steps: async (page) => {
      await inGuild(page, 'hezi')
      // `map` would not do here, since it opens the player's own list and puts him in no guild.
      await put('worldboss_enter_select', 999)(page)
    },
  },
  {
    name: 'trials-guild-boss',
    shows: 'GuildBossInfoBox',
    steps: async (page) => {
      await inGuild(page, 'helu')
      await put('worldboss_enter_select', 999)(page)
      await tapPart(page, 'boss_1', 4000)
    },
  },
  { name: 'trials-chest', shows: 'GuildBossAwardListBox', steps: chest('hezhu', ['btn_guildbox']) },
  {
    name: 'trials-share',
    shows: 'GuildBossAwardBox',
    steps: chest('hemei', ['btn_guildbox', 'btn_lingqu']),
  },
  { name: 'trials-back', shows: 'DailyBossMain', steps: thereAndBack },
  { name: 'trials-fight', shows: 'FightPanel', steps: fight('hecheng', 'dailyBoss_61401', 2) },
  { name: 'trials-result', shows: 'FightResultPanel', steps: fight('hejin', 'guildFb_61501', 20) },
]
