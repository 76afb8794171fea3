/*
 * Prepares activities and personal records through command, then opens the welfare window at a
 * chosen tab. Personal screens pass through enterWelfare and openWith, which open wraps into a
 * step. Guild screens use openGuildEvent, which makes its own player and round because role and
 * guild matter there. openLevelGifts starts from openWith and then replaces the window's content
 * by hand.
 */
import type { Page } from 'playwright'
import { WelfareType as Tab } from '../../../game/core/openers/viewTypes'
import { LEADER, MEMBER, type Role } from '../../../game/shared/guild/roles'
import { goGuild } from '../guild'
import { openWindow } from '../inGame'
import { command, goGrown, serverTime, thenTap } from '../player'
import type { Screen } from '../screen'

declare const ombrel: any

const DAY = 86_400

/** All that is ever given away, at once, for somebody who has had some of it. */
async function enterWelfare(page: Page, name: string): Promise<void> {
  await goGrown(page, name, 30)
  const now = await serverTime(page)
  // Shared by the three rounds below: they began a day ago, run for three more days and give
  // awards for six days after that.
  const times = { idx: 1, cId: 1, start: now - DAY, end: now + 3 * DAY, awardEnd: now + 9 * DAY }
  const activities = ['sign', 'freeBuy'].map((id) => ({ id, ...times }))
  // The sign-in record starts nine and a half days back, long before the rounds themselves.
  const signIn = { data: '11011010', initTime: now - 9.5 * DAY }
  await command(page, {
    activities,
    player: { ownRounds: [{ id: 'sevenDayLogin', ...times }], set: { signIn } },
  })
  // The first offer is bought and its rebate falls due in 2.3 days, within the round's remaining
  // three; the second is still untouched.
  const bought = { id: 1, status: 1, rebate: now + 2.3 * DAY }
  await command(page, { player: { parts: { freeBuy: { l: [bought, { id: 2, status: 0, rebate: 0 }] } } } })
  await page.waitForTimeout(2000)
}

async function openWith(page: Page, name: string, tab: Tab): Promise<void> {
  await enterWelfare(page, name)
  await openWindow(page, 'openWelfare', tab)
  await page.waitForTimeout(5000)
}
const open = (name: string, tab: Tab) => (page: Page) => openWith(page, name, tab)

/**
 * The keys serve twice, as the id of the activity sent to the server and as the way to its tab. A
 * new guild event needs both under one name.
 */
const GUILD = { leagueAssemble: Tab.leagueAssemble, leagueRename: Tab.leagueRename }

/** As somebody in a guild, whose leader may have named it. */
const openGuildEvent =
  (name: string, id: keyof typeof GUILD, role: Role, prefix = '') =>
  async (page: Page): Promise<void> => {
    await goGuild(page, name, { role, lv: 30 })
    const now = await serverTime(page)
    const times = { idx: now, cId: 1, start: now - DAY, end: now + 3 * DAY }
    await command(page, { activities: [{ id, ...times }] })
    // Carries the same idx as the round just sent, which ties the record to it. A message goes
    // along only when a prefix is handed in.
    const named = { idx: now, pre: prefix, msg: prefix && '换上名号，一同闯荡江湖！', taken: [], asked: 0 }
    // The guild is named after the first three letters of the player's name, so 'touming' leads to
    // 'tou盟'.
    await command(page, { guild: { name: `${name.slice(0, 3)}盟`, set: { prefix: named } } })
    await page.waitForTimeout(2000)
    await openWindow(page, 'openWelfare', GUILD[id])
    await page.waitForTimeout(5000)
  }

/** No edition gives these out, so their tab never shows. */
const openLevelGifts = async (page: Page): Promise<void> => {
  // This tab merely gets the window onto the page; its content is thrown out below.
  await openWith(page, 'dengji', Tab.sunView2)
  await page.evaluate(async () => {
    const { ombrel } = globalThis as any
    const load = (from: string) => import(/* @vite-ignore */ from)
    const { LevelGiftView } = await load('/game/features/welfare/levels/levelGiftView.ts')
    // Set before the view is created, so the data is there whenever the view first reads it.
    ombrel.cache.set('greatKnight.getInfo', { i: [20], l: { 50: 20 } })
    const hub = ombrel.UI.getUIComponent('WelfareMainPanel')
    const view = new LevelGiftView()
    view.height = hub.height
    // Emptied first, so that the new view stands alone in the container instead of lying over the
    // tab's page.
    hub.container.removeChildren()
    hub.container.addChild(view)
  })
  await page.waitForTimeout(3000)
}

export const screens: Screen[] = [
  { name: 'welfare-seven-days', shows: 'SevenDaySignView', steps: open('qiri', Tab.sunView2) },
  {
    name: 'welfare-signs',
    shows: 'LeiJiSignView',
    steps: thenTap(open('leijiqian', Tab.sunView2), 'tab_integration.1'),
  },
  { name: 'welfare-free-buy', shows: 'FreeBuyView', steps: open('lingyuan', Tab.freeBuy) },
  {
    name: 'welfare-assembly',
    shows: 'LeagueAssembleView',
    steps: openGuildEvent('jijieling', 'leagueAssemble', MEMBER),
  },
  {
    name: 'welfare-prefix',
    shows: 'LeagueRenameView',
    steps: openGuildEvent('touming', 'leagueRename', LEADER, '听雨'),
  },
  {
    name: 'welfare-prefix-unset',
    shows: 'LeagueRenameView',
    steps: openGuildEvent('mingming', 'leagueRename', LEADER),
  },
  {
    name: 'welfare-prefix-words',
    shows: 'LeagueMsgBox',
    steps: thenTap(openGuildEvent('liuyan', 'leagueRename', LEADER), 'btn_MSG'),
  },
  { name: 'welfare-patrol', shows: 'PatrolBrotherView', steps: open('shoutu', Tab.patrolBrother) },
  { name: 'welfare-levels', shows: 'WelfareMainPanel', steps: openLevelGifts },
  { name: 'welfare-group', shows: 'WelfareMainPanel', steps: open('ruqun', Tab.subView1) },
]
