/*
 * Shows the player's house and the travels through the town. `atHome` opens the house and may
 * scroll it, and `leave` walks out again. Travels build on one another: `travel` taps the button
 * with a prepared answer, `meet` closes the story after it, and `result` taps on from there.
 * `gains` and `inn` skip the journey and open their boxes directly.
 */
import type { Page } from 'playwright'
import { waitForView } from '../inGame'
import { tapPage } from '../login'
import { goGrown, openGrown, tapPart } from '../player'
import type { Screen } from '../screen'

declare const ombrel: any

/** The player's own house, moved so that this place of the picture lies in the middle. */
const atHome =
  (name: string, grow: number, x?: number) =>
  async (page: Page): Promise<void> => {
    await goGrown(page, name, grow)
    // The signal starts the change of module and returns at once, so the steps wait for the panel
    // to be there before scrolling it.
    await page.evaluate(() => ombrel.put('goto_module', 'myHome', true))
    await waitForView(page, 'HomePanel')
    await page.waitForTimeout(2000)
    // Without an `x`, or with 0, the house stays where it opens; 375 shows the left side and 1700
    // the right.
    if (x) await page.evaluate((x) => ombrel.put('myHomeScrollTo', x), x)
    await page.waitForTimeout(1000)
  }

/** Back out into the world. */
const leave = async (page: Page): Promise<void> => {
  await atHome('chengying', 20)(page)
  await tapPage(page, 436, 1270)
  await page.waitForTimeout(4000)
}

/** The town, and after a tap on "travel" what this answer of the server looks like. */
const travel =
  (name: string, wait: number, ...awds: object[]) =>
  async (page: Page): Promise<void> => {
    await openGrown(name, 'openFateFind', 60)(page)
    // The town is open by now, so its own requests went to the server. From here on 'nfa.a' is
    // answered on the spot with `awds`, and other routes go to the old `request`, called with the
    // socket as its `this`. The replacement stays for the life of the page, so it must be in place
    // before the tap.
    await page.evaluate((awds) => {
      const socket = ombrel.getSocket()
      const { request } = socket
      socket.request = (call: any) =>
        call.route === 'nfa.a' ? Promise.resolve({ awds }) : request.call(socket, call)
    }, awds)
    await tapPart(page, 'btn_find', wait)
  }

/**
 * The two kinds of meeting: `friend` carries a `num`, and `newcomer` doesn't.
 */
const newcomer = { npc: 1003, buildingId: 4, eventId: 50 }
const friend = { npc: 1001, buildingId: 6, eventId: 6, num: 5 }

/** After the story is closed. */
const meet = async (page: Page): Promise<void> => {
  await travel('huangrong', 3000, newcomer)(page)
  // The click is placed from the lower edge, so it holds in any height: a page of 1000 is clicked
  // at 980.
  await page.mouse.click(375, page.viewportSize()!.height - 20)
  await page.waitForTimeout(4000)
}

/** Then a tap anywhere leads on. */
const result = async (page: Page): Promise<void> => {
  // Needs the view that `meet` ends with; the tap is on that view and not on the town.
  await meet(page)
  await tapPage(page, 375, 500)
  await page.waitForTimeout(1500)
}

const gains = async (page: Page): Promise<void> => {
  await openGrown('zhoubotong', 'openFateFind', 60)(page)
  // The list is made here and handed over as data. The third entry keeps building 6, event 6 and
  // `num` 5 of `friend`, but has `npc` 1002 and adds `toHc`, so one picture holds several kinds of
  // gain.
  await page.evaluate(
    async (gains) => {
      const load = (from: string) => import(/* @vite-ignore */ from)
      const { FateFindResultBox } = await load('/game/features/fateFind/gains/fateFindResultBox.ts')
      FateFindResultBox.show(gains)
    },
    [
      newcomer,
      friend,
      { ...friend, npc: 1002, toHc: 10 },
      { propId: 937, num: 1 },
      { propId: 941, num: 2 },
      { propId: 955, num: 1 },
    ],
  )
  await page.waitForTimeout(1000)
}

/** Who comes to the inn. */
const inn = async (page: Page): Promise<void> => {
  await openGrown('ouyangfeng', 'openFateFind', 60)(page)
  // The building box opens by its number, 1, with no tap on the map, so the scroll position of the
  // town doesn't matter.
  await page.evaluate(async () => {
    const load = (from: string) => import(/* @vite-ignore */ from)
    const { FateFindBuildingBox } = await load('/game/features/fateFind/town/fateFindBuildingBox.ts')
    FateFindBuildingBox.show(1)
  })
  await page.waitForTimeout(1500)
}

export const screens: Screen[] = [
  { name: 'house', shows: 'HomePanel', steps: atHome('yangguo', 60) },
  { name: 'house-left', shows: 'HomePanel', steps: atHome('xiaolongnv', 46, 375) },
  { name: 'house-right', shows: 'HomePanel', steps: atHome('guojing', 9, 1700) },
  { name: 'house-left-again', shows: 'WorldScene', steps: leave },
  { name: 'travel', shows: 'FateFindPanel', steps: openGrown('huangyaoshi', 'openFateFind', 60) },
  { name: 'travel-friend', shows: 'FateFindEventBox', steps: travel('hongqigong', 3000, friend) },
  { name: 'travel-met', shows: 'FateFindNpcView', steps: meet },
  { name: 'travel-result', shows: 'FateFindResultBox', steps: result },
  { name: 'travel-gains', shows: 'FateFindResultBox', steps: gains },
  { name: 'travel-inn', shows: 'FateFindBuildingBox', steps: inn },
]
