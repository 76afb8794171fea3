/*
 * Opens the guild's inner views: bosses, formation, members, applications and the notice.
 * `openGuild` loads a view by its path and name, and an optional last step goes on from there by
 * tapping named parts. `members` and `bosses` fix the view and its state, so that an entry names
 * only the player and what follows. The boss screens build on `meet`, which has to come first.
 */
import type { Page } from 'playwright'
import { openGuild } from '../guild'
import { ask } from '../inGame'
import { command, TOMORROW_AT_ONE, tapPart } from '../player'
import type { Screen } from '../screen'

/**
 * Shared by the member list and the notice box, so both show a guild with the same notice.
 */
const standing = { set: { notice: '今夜亥时共赴襄阳，各带回气丹十枚。破阵者，赏神兵残片。' } }
const members = (name: string, then?: (page: Page) => Promise<void>) =>
  openGuild(name, 'members/memberListView', 'JinLanMemberListView', standing, then)

/**
 * The appointment box is reached through the menu of a member: the third row, as rows count from
 * 0, and then the button in the menu it opens.
 */
async function appoint(page: Page): Promise<void> {
  await tapPart(page, 'list.2.player')
  await tapPart(page, 'btn_rise')
}

/** The first boss is open and hurt. */
async function meet(page: Page): Promise<void> {
  // Both requests are for boss 1, and the second waits for the answer to the first. The pause
  // after them lets the list take in the new state before anything on it is tapped.
  for (const route of ['lg.ff', 'lg.fa']) await ask(page, route, { cId: 1 })
  await page.waitForTimeout(3000)
}
/**
 * The clock is moved before the view opens, so the list is built from the new time and not
 * corrected afterwards. The guild gets 2600 of wealth along with it.
 */
const bosses = (name: string, then: (page: Page) => Promise<void>) => async (page: Page) => {
  await command(page, { clock: { now: TOMORROW_AT_ONE } })
  await openGuild(name, 'bosses/bossListView', 'GuildBossListView', { set: { wealth: 2600 } }, then)(page)
}

export const screens: Screen[] = [
  { name: 'guild-bosses', shows: 'GuildBossListView', steps: bosses('断肠草', meet) },
  {
    name: 'guild-boss-ranks',
    shows: 'GuildBossRankingBox',
    steps: bosses('无名剑', async (page) => {
      // Row 0 of the list is the boss that `meet` has just opened, so its buttons can be tapped.
      await meet(page)
      await tapPart(page, 'list.0.btn_rank')
    }),
  },
  {
    name: 'guild-boss-fight',
    shows: 'GuildBossFight',
    steps: bosses('铁布衫', async (page) => {
      await meet(page)
      await tapPart(page, 'list.0.btn_goto')
      await page.waitForTimeout(6000)
    }),
  },
  {
    name: 'guild-boss-result',
    shows: 'GuildBossSettlementBox',
    steps: bosses('金钟罩', async (page) => {
      // The same way as the fight above, up to its scene; skipping makes sense only once the fight
      // is running, hence the wait before `btn_skip`.
      await meet(page)
      await tapPart(page, 'list.0.btn_goto')
      await page.waitForTimeout(6000)
      await tapPart(page, 'btn_skip')
      await page.waitForTimeout(2000)
    }),
  },
  {
    name: 'guild-formation',
    shows: 'JinLanZhenfaView',
    steps: openGuild('青莲子', 'formations/zhenfaView', 'JinLanZhenfaView', {
      set: { wealth: 2600, formation: 1, tactics: { 1: 2 } },
    }),
  },
  { name: 'guild-members', shows: 'JinLanMemberListView', steps: members('松溪客') },
  {
    name: 'guild-manage',
    shows: 'JinLanMemberListView',
    steps: members('竹里馆', (page) => tapPart(page, 'btn_manage')),
  },
  {
    name: 'guild-member',
    shows: 'JinLanMemberMenu',
    steps: members('云中君', (page) => tapPart(page, 'list.2.player')),
  },
  { name: 'guild-appoint', shows: 'JinLanAppointBox', steps: members('江上人', appoint) },
  {
    name: 'guild-applications',
    shows: 'JinLanApplyListView',
    steps: openGuild('石头记', 'members/applyListView', 'JinLanApplyListView'),
  },
  {
    name: 'guild-notice',
    shows: 'JinLanNoticeEditBox',
    steps: openGuild('月下影', 'members/noticeEditBox', 'JinLanNoticeEditBox', standing),
  },
]
