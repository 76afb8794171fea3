import type { Page } from 'playwright'
import { tap } from '../login'
import { openGrown } from '../player'
import type { Screen } from '../screen'

const inGuild = (name: string, ...place: unknown[]) =>
  openGrown(name, 'openNewJinLan', 42, place, { guild: '听雪楼' })

/** Without a guild; taps lead on. */
const alone =
  (name: string, ...taps: [x: number, y: number][]) =>
  async (page: Page) => {
    await openGrown(name, 'openJinlan', 42, [], { add: { gc: 1000 } })(page)
    for (const [x, y] of taps) await tap(page, x, y, 2000)
  }

const joining: [number, number] = [200, 780]
const founding: [number, number] = [550, 780]
const firstGuild: [number, number] = [300, 320]

export const screens: Screen[] = [
  { name: 'guild-donations', shows: 'JinLanBuildView', steps: inGuild('gongsunsheng', 'build') },
  { name: 'guild-hall', shows: 'JinLanMainPanel', steps: inGuild('huarong') },
  { name: 'guild-treasury', shows: 'JinlanBaokuPanel', steps: inGuild('caijing', 'shop') },
  { name: 'guild-none', shows: 'JinlanOriginalPanel', steps: alone('linchong') },
  { name: 'guild-join', shows: 'JinLanJoinView', steps: alone('luzhishen', joining) },
  { name: 'guild-detail', shows: 'JinLanDetailView', steps: alone('wusong', joining, firstGuild) },
  { name: 'guild-found', shows: 'JinLanSettingsView', steps: alone('yangzhi', founding) },
]
