import type { Page } from 'playwright'
import { openGrown } from '../player'
import type { Screen } from '../screen'

const inGuild = (name: string, ...place: unknown[]) =>
  openGrown(name, 'openNewJinLan', 42, place, { guild: '听雪楼' })

/** Without a guild; taps lead on. */
const alone =
  (name: string, ...taps: [x: number, y: number][]) =>
  async (page: Page) => {
    await openGrown(name, 'openJinlan', 42, [], { add: { gc: 1000 } })(page)
    for (const [x, y] of taps) {
      await page.mouse.click(x, y)
      await page.waitForTimeout(2000)
    }
  }

const [joining, founding, firstGuild] = [
  [200, 780],
  [550, 780],
  [300, 320],
] as [number, number][]

export const screens: Screen[] = [
  { name: 'guild-donations', shows: 'JinLanBuildView', steps: inGuild('gongsunsheng', 'build') },
  { name: 'guild-hall', shows: 'JinLanMainPanel', steps: inGuild('huarong') },
  { name: 'guild-treasury', shows: 'JinlanBaokuPanel', steps: inGuild('caijing', 'shop') },
  { name: 'guild-none', shows: 'JinlanOriginalPanel', steps: alone('linchong') },
  { name: 'guild-join', shows: 'JinLanJoinView', steps: alone('luzhishen', joining!) },
  { name: 'guild-detail', shows: 'JinLanDetailView', steps: alone('wusong', joining!, firstGuild!) },
  { name: 'guild-found', shows: 'JinLanSettingsView', steps: alone('yangzhi', founding!) },
]
