/*
 * Shows the two halves of the cooking feature, the kitchen and the banquet hall, and the boxes
 * that open from them. Each half has an opener that grows a player, gives him what he needs, opens
 * the window on the right tab and then runs an optional further step. Kitchen boxes are shown by
 * importing their view into the page, while the hall is driven by taps on named parts. The steps
 * for hosting build on one another: the invitation box must be open before a guest can be chosen.
 */
import type { Page } from 'playwright'
import { openWindow } from '../inGame'
import { change, command, goGrown, tapPart } from '../player'
import type { Screen } from '../screen'

declare const ombrel: any

/**
 * The numbers are the tabs that openCook is given.
 */
const [KITCHEN, HALL] = [0, 1]

/** Who cooks for somebody with three places, and how many seconds are left. */
type Cooking = [partner: number, seconds: number][]

/**
 * An empty list of dishes leaves the kitchen idle, and 0 seconds stands for a dish that is done.
 * The further step runs only after the window has had five seconds to appear.
 */
const kitchen =
  (name: string, dishes: Cooking, steps?: (page: Page) => Promise<void>) =>
  async (page: Page): Promise<void> => {
    await goGrown(page, name, 60, { set: { cookNum: 3 }, items: [[940, 8]] })
    // One change for each dish, awaited in turn, so the dishes are added in the order of the list.
    for (const cooking of dishes) await change(page, { cooking })
    await openWindow(page, 'openCook', KITCHEN)
    await page.waitForTimeout(5000)
    await steps?.(page)
  }

/** A box of the feature about the first dish. */
const box = (file: string, view: string) => async (page: Page) => {
  // The callback runs in the browser, so file and view are passed in as arguments; it can't reach
  // the variables out here.
  await page.evaluate(
    async ([file, view]) => {
      // The path is only known at run time, so the import goes through a function and the bundler
      // is told not to analyse it.
      const load = (from: string) => import(/* @vite-ignore */ from)
      const { [view!]: View } = await load(`/game/features/cook/kitchen/${file}.ts`)
      const { getFoodList } = await load('/game/models/food.ts')
      // 940 is the item of which the kitchen's player was given eight.
      View.show(getFoodList()[0], 940)
    },
    [file, view],
  )
  await page.waitForTimeout(1500)
}

/** Somebody with dishes and cards for tables. Tables are those of residents. */
const hall =
  (name: string, steps?: (page: Page) => Promise<void>) =>
  async (page: Page): Promise<void> => {
    // The second number grows by 25 from dish to dish: 60, 85, 110, 135, 160, 185. Kind 2 comes
    // twice, so the list also holds a repeated kind.
    const dishes = [1, 2, 3, 4, 5, 2].map((kind, i): [number, number] => [kind, 60 + 25 * i])
    await goGrown(page, name, 60, { dishes, items: [[941, 4]] })
    await openWindow(page, 'openCook', HALL)
    await page.waitForTimeout(6000)
    // Read from the page's cache, so the window must have been opened first and have had time to
    // fetch the list.
    const friends = await page.evaluate(() =>
      ombrel.cache.get('Food.getGlobalInviteList', 'l').map(({ uId }: any) => uId),
    )
    // The second to the fourth resident become friends. A shorter list gives fewer, and with a
    // single resident there are none.
    await change(page, { friends: friends.slice(1, 4) })
    await steps?.(page)
  }

const host = (page: Page) => tapPart(page, 'btn_invite', 2500)

/** The first of the friends whom the player is given. */
const chooseGuest = async (page: Page): Promise<void> => {
  // Works only in the box that host opens: a tap on a seat brings up the list, and its first row
  // is invited.
  await tapPart(page, 'ct_show.g_seat_2', 3000)
  await tapPart(page, 'list.0.btn_invite', 2500)
}

export const screens: Screen[] = [
  {
    name: 'cook',
    shows: 'CookMainPanel',
    steps: kitchen('huangrong', [
      [1001, 9000],
      [1002, 0],
    ]),
  },
  { name: 'cook-done', shows: 'CookMainPanel', steps: kitchen('hongqigong', [[1002, 0]]) },
  { name: 'cook-idle', shows: 'CookMainPanel', steps: kitchen('ouyangke', []) },
  {
    name: 'cook-faster',
    shows: 'CookingSpeedUpPanel',
    steps: kitchen('munianci', [[1001, 9000]], box('cookingSpeedUpPanel', 'CookingSpeedUpPanel')),
  },
  {
    name: 'cook-served',
    shows: 'CookFinishView',
    steps: kitchen('yangkang', [[1001, 0]], box('cookFinishView', 'CookFinishView')),
  },
  { name: 'banquet', shows: 'CookMainPanel', steps: hall('guojing') },
  {
    name: 'banquet-down',
    shows: 'CookMainPanel',
    steps: hall('yangguo', async (page) => {
      // The drag is measured in shares of the height, so it fits any viewport: at 1000 pixels it
      // goes from 670 up to 220. Ten intermediate moves make it a drag with a path instead of a
      // single leap.
      const { height } = page.viewportSize()!
      await page.mouse.move(375, height * 0.67)
      await page.mouse.down()
      await page.mouse.move(375, height * 0.22, { steps: 10 })
      await page.mouse.up()
      await page.waitForTimeout(2000)
    }),
  },
  {
    name: 'banquet-go',
    shows: 'GoBanquetPanel',
    steps: hall('xiaolongnv', (page) => tapPart(page, 'list_v.0.g_seat_1', 2500)),
  },
  {
    name: 'banquet-result',
    shows: 'BanquetSituationView',
    steps: hall('guoxiang', async (page) => {
      // The first tap takes a seat at the first table; the button to pay exists in the box which
      // that opens.
      await tapPart(page, 'list_v.0.g_seat_1', 2500)
      await tapPart(page, 'btn_coin', 4000)
    }),
  },
  { name: 'banquet-host', shows: 'InviteBanquetPanel', steps: hall('huangyaoshi', host) },
  {
    name: 'banquet-guest',
    shows: 'InviteBanquetPanel',
    steps: hall('zhoubotong', async (page) => {
      // The order is fixed, since the seat that chooseGuest taps belongs to the box opened by
      // host.
      await host(page)
      await chooseGuest(page)
    }),
  },
  {
    name: 'banquet-own',
    shows: 'BanquetManagePanel',
    steps: hall('duanzhixing', async (page) => {
      await host(page)
      // Paying raises a question first, and the banquet begins with the answer to it.
      await tapPart(page, 'btn_coin', 1500)
      await tapPart(page, 'yesBtn', 2500)
    }),
  },
  {
    name: 'banquet-calls',
    shows: 'BanquetManagePanel',
    steps: hall('yideng', async (page) => {
      // 130 seconds pass on the server, not in the test, so that things due in that time have
      // happened before the banquet is managed.
      await command(page, { clock: { advance: 130_000 } })
      await page.waitForTimeout(3000)
      await tapPart(page, 'btn_manage', 2000)
      await tapPart(page, 'tab_banquet.1', 2500)
    }),
  },
  {
    name: 'banquet-past',
    shows: 'InviteBanquetPanel',
    steps: hall('qiuqianren', async (page) => {
      await tapPart(page, 'list_v.1.g_seat_1', 2500)
      await tapPart(page, 'btn_coin', 4000)
      // Reckoned from the lower edge, so the point stays near the bottom whatever the height. It
      // comes between the result and the next tap on the invitation button.
      await page.mouse.click(375, page.viewportSize()!.height - 20)
      await page.waitForTimeout(1000)
      await host(page)
      await tapPart(page, 'tab_banquet.1', 2000)
    }),
  },
]
