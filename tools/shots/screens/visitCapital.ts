/*
 * Puts a player at a chosen point of a palace visit by sending the state through command and then
 * opening the window. open does this for a round that began a minute ago, and the other steps
 * start from it, directly or through inYard, and tap or wait further. Stage 0 is a visit not yet
 * begun; stages 1 to 5 are running ones.
 */
import type { Page } from 'playwright'
import { openWindow } from '../inGame'
import { closeEventPage, command, goGrown, serverTime, tapPart } from '../player'
import type { Screen } from '../screen'

declare const ombrel: any

const TICKET = 902

/** While the palace is open, on a visit that has come to this stage. */
const open =
  (name: string, stage = 0, visit: object = {}, kind = 'palace') =>
  async (page: Page) => {
    await goGrown(page, name, 55, { items: [[TICKET, 3]] })
    const now = await serverTime(page)
    const round = { id: kind, idx: now - 60, cId: 1, start: now - 60, end: now + 9000, awardEnd: now + 9900 }
    // Stage 0 stays 0, while stage 3 gives 10000103.
    const progress = stage && 10_000_100 + stage
    // The caller's fields are spread last and so win over these defaults.
    const running = { expire: now + 800, name: '小李子', buff: 3, lv: 50, progress, ...visit }
    // At stage 0 the defaults of a running visit are left out and just the caller's fields are
    // sent, such as accomplish for the sweep.
    await command(page, { activities: [round], player: { palace: stage ? running : visit } })
    await page.waitForTimeout(2500)
    await openWindow(page, 'openVisitCapital', 'begin', kind)
    await page.waitForTimeout(stage ? 7000 : 5000)
    if (!stage) await closeEventPage(page)
  }

async function disguise(page: Page): Promise<void> {
  await open('jinlian')(page)
  await tapPart(page, 'btn_start', 4000)
}

async function sweep(page: Page): Promise<void> {
  await open('ximen', 0, { accomplish: 5 })(page)
  await tapPart(page, 'btn_yijian')
  await tapPart(page, 'btn_start', 2500)
}

/** The cart waits for its passengers from the sixth second on. */
async function inYard(page: Page): Promise<void> {
  await open('wusong', 1)(page)
  // Goes on once the time's remainder by 30 lies between 10 and 20. At 8 the distance to 15 is 7,
  // so it waits another half second; at 10 it is 5 and the loop ends.
  while (Math.abs(((await serverTime(page)) % 30) - 15) > 5) await page.waitForTimeout(500)
  await page.waitForTimeout(1000)
}

async function aboard(page: Page): Promise<void> {
  await inYard(page)
  await page.evaluate(() => {
    const panel = ombrel.UI.getUIComponent('FightPanel')
    // Picks the first listed figure whose maxHp is 1 and skips entries without info. If there is
    // none, reading from the missing result throws and the step fails, so the cart must be in the
    // yard by now.
    const seat = panel.playerList.find(({ getUserInfo }: any) => getUserInfo?.maxHp === 1).getUserInfo
    panel.selectTarget(seat.id, panel._delegate.sceneId(), seat)
  })
  await page.waitForTimeout(3500)
}

async function over(page: Page): Promise<void> {
  await open('songjiang', 5, { boxKey: 0, gemNums: 7103, exp: 123_456 })(page)
  await tapPart(page, 'btn_goto', 4000)
}

export const screens: Screen[] = [
  { name: 'palace', shows: 'VisitCapitalMainPanel', steps: open('pan') },
  { name: 'palace-cross', shows: 'VisitCapitalMainPanel', steps: open('panke', 0, {}, 'crossPalace') },
  { name: 'palace-disguise', shows: 'VisitCapitalIdentityPanel', steps: disguise },
  { name: 'palace-sweep', shows: 'VisitCapitalSweepPanel', steps: sweep },
  { name: 'palace-yard', shows: 'VisitCapitalCartScene', steps: inYard },
  { name: 'palace-cart', shows: 'VisitCapitalCartScene', steps: aboard },
  { name: 'palace-guards', shows: 'VisitCapitalGuardScene', steps: open('lujunyi', 2, { killMs: 4 }) },
  { name: 'palace-captain', shows: 'VisitCapitalCaptainScene', steps: open('wuyong', 3) },
  { name: 'palace-gate', shows: 'VisitCapitalGateScene', steps: open('gongsun', 4) },
  { name: 'palace-treasure', shows: 'VisitCapitalTreasureScene', steps: open('guansheng', 5, { boxKey: 1 }) },
  { name: 'palace-over', shows: 'VisitCapitalSettleBox', steps: over },
]
