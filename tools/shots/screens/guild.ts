/*
 * Shows the guild from within and from without. `inGuild` opens a place for a player who has a
 * guild, while `alone` starts without one and follows a path of taps. `found` extends that path up
 * to the question about payment, and the last two screens go on from `found` and `alone` by hand.
 */
import type { Page } from 'playwright'
import { tap } from '../login'
import { command, openGrown } from '../player'
import type { Screen } from '../screen'

/**
 * The place goes on as the window's arguments, so without one the window opens as it does by
 * default. The guild bears the player's name.
 */
const inGuild = (name: string, ...place: unknown[]) =>
  openGrown(name, 'openNewJinLan', 42, place, { guild: name })

/** Without a guild; taps lead on. */
const alone =
  (name: string, ...taps: [x: number, y: number][]) =>
  async (page: Page) => {
    // Taps run one after another with a wait of 2000 each, since the next point belongs to the
    // view the last tap opened. Without taps the first panel stays.
    await openGrown(name, 'openJinlan', 42, [], { add: { gc: 1000 } })(page)
    for (const [x, y] of taps) await tap(page, x, y, 2000)
  }

/**
 * Points in page coordinates; they hold only for the layout at the size these screens are taken
 * in.
 */
const joining: [number, number] = [200, 780]
const founding: [number, number] = [550, 780]
const nameInput: [number, number] = [450, 447]
const firstGuild: [number, number] = [300, 320]

/** With a name, up to the question whether to pay. */
const found = (name: string) => async (page: Page) => {
  // The last tap is on the name field, so that the keys typed next land in it.
  await alone(name, founding, nameInput)(page)
  await page.keyboard.type('听雪楼')
  await tap(page, 375, 1125, 2500)
}

export const screens: Screen[] = [
  { name: 'guild-donations', shows: 'JinLanBuildView', steps: inGuild('gongsunsheng', 'build') },
  { name: 'guild-hall', shows: 'JinLanMainPanel', steps: inGuild('huarong') },
  { name: 'guild-treasury', shows: 'JinlanBaokuPanel', steps: inGuild('caijing', 'shop') },
  { name: 'guild-none', shows: 'JinlanOriginalPanel', steps: alone('linchong') },
  { name: 'guild-join', shows: 'JinLanJoinView', steps: alone('luzhishen', joining) },
  { name: 'guild-detail', shows: 'JinLanDetailView', steps: alone('wusong', joining, firstGuild) },
  { name: 'guild-found', shows: 'JinLanSettingsView', steps: alone('yangzhi', founding) },
  { name: 'guild-pay', shows: 'JinLanCreateConfirmView', steps: found('chaijin') },
  {
    name: 'guild-founded',
    shows: 'JinLanCreatedPanel',
    steps: async (page) => {
      await found('songjiang')(page)
      await tap(page, 500, 841, 4000)
    },
  },
  {
    name: 'guild-call',
    shows: 'JinLanRoomInviteBox',
    // The push comes once the list for joining is open, so the invitation appears over it.
    steps: async (page) => {
      await alone('likui', joining)(page)
      await command(page, { push: { t: 'upush.uf', d: { cId: 1, name: '陆听雪' } } })
      await page.waitForTimeout(1500)
    },
  },
]
