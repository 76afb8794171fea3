/*
 * Opens views that depend on the edition, which each screen selects through its `options`. The
 * steps first wait in inGame until the player's data has arrived, then call the game's own globals
 * or modules in the page to bring up a box, icon or dialog. The welfare pages take a longer way:
 * the player is grown by command, boxes are closed, and the publisher's dialog is answered before
 * a tab can be tapped.
 */
import type { Page } from 'playwright'
import { WelfareType } from '../../../game/core/openers/viewTypes'
import { openWindow } from '../inGame'
import { wantNoFunds } from '../login'
import { closeBoxes, command, tapPart } from '../player'
import type { Screen } from '../screen'

/** What only some editions show. They run on the stand-ins of their hosts, whose new players are in the game at once. */

const game = (gameId: number, name: string, icon: string) => ({
  gameId,
  appid: `app${gameId}`,
  icon,
  name,
  times: 3,
  showTime: 3,
  awards: [{ num: gameId * 50 }],
})

/**
 * The helper derives the rest from the number: game 1 gets `app1` and an award of 50, game 4
 * `app4` and 200.
 */
const games = [
  game(1, '江南烟雨录', 'item_102_png'),
  game(2, '剑侠客栈', 'item_101_png'),
  game(3, '大漠孤烟之丝路', 'item_1000_png'),
  game(4, '棋局', 'item_1001_png'),
]

/**
 * The same four games fill all three lists, so either promotion box finds entries.
 */
const settings = {
  helpGameOpen: '1',
  helpRate: 1,
  helpGame: games,
  tryGame: games,
  liveGame: games,
}

declare const ombrel: any

async function inGame(page: Page): Promise<void> {
  // The undefined fills the place of the argument for the page's function; without it the options
  // would be taken for that argument and the minute's limit would be lost.
  await page.waitForFunction(() => ombrel.cache.has('User.getInfo'), undefined, { timeout: 60_000 })
  await page.waitForTimeout(6000)
}

/** Opens one of the boxes that mini games may offer. */
const promotion = (name: 'HelpGameBox' | 'RecommendGameBox') => async (page: Page) => {
  // Set before anything else, so that the load further down gets these settings whatever the
  // server has at that address.
  await page.route(/settings\.json/, (route) => route.fulfill({ json: settings }))
  await inGame(page)
  await page.evaluate(async (box) => {
    // The load is awaited, so the box is shown only when the settings are in.
    await ombrel.GameSettings.load(`${location.origin}/settings.json`, { 'recommend-game-2': 1 })
    ombrel[box].show()
  }, name)
  await page.waitForTimeout(1500)
}

async function rewardBox(page: Page): Promise<void> {
  await inGame(page)
  await page.evaluate(() =>
    ombrel.UI.openBox(new ombrel.InteractiveBox('InteractiveBoxSkin', { type: 'advert', adunit: 'video' })),
  )
  await page.waitForTimeout(1500)
}

async function rotatingIcon(page: Page): Promise<void> {
  await inGame(page)
  // `games` goes in as an argument, since the function in the page cannot reach this module's
  // constants.
  await page.evaluate((entries) => {
    ombrel.MatrixGameView.show(entries, { width: 102, height: 102, right: 20, top: 400 })
  }, games)
  await page.waitForTimeout(1500)
}

async function storeRating(page: Page): Promise<void> {
  await inGame(page)
  // The class itself is handed to `openBox` here, where rewardBox hands over an instance.
  await page.evaluate(() => ombrel.UI.openBox((globalThis as any).StoreScoreNUVAHKBox))
  await page.waitForTimeout(1500)
}

async function customerService(page: Page): Promise<void> {
  await inGame(page)
  await page.evaluate(() => ombrel.getPlatComp('kefu').open())
  await page.waitForTimeout(1500)
}

async function payWithVouchers(page: Page): Promise<void> {
  await inGame(page)
  // Its own address, as the page has it from its sources.
  const module = '/game/ui/views/confirms.ts'
  // The call's result is dropped with `void` and not awaited: a confirmation is settled by an
  // answer, which nobody gives here, and the step would hang. The 300 in the text and the last
  // argument are the same amount and should change together.
  await page.evaluate(async (path) => {
    const { confirmWithCost } = await import(path)
    void confirmWithCost(ombrel.tr('common@daibiTip', { num: 300 }), 1000, 300)
  }, module)
  await page.waitForTimeout(1500)
}

/** A page of the welfare hub that only publishers' accounts have, by its place there. */
const benefit = (place: number) => async (page: Page) => {
  await inGame(page)
  await wantNoFunds(page)
  await command(page, { player: { grow: 30, set: { vip: 4, vipExp: 128 } } })
  // A second round catches boxes that come up only after the first ones are closed.
  for (let i = 0; i < 2; i++) {
    await page.waitForTimeout(2000)
    await closeBoxes(page)
  }
  await openWindow(page, 'openWelfare', WelfareType.subView1)
  await page.waitForTimeout(5000)
  // The publisher asks whoever rises for his opinion.
  await page.waitForSelector('dialog button')
  // These buttons are elements of the document and not parts of the game, so they are clicked
  // there, in whatever dialogs are open. It happens before the tap on the tab, which the dialog
  // would otherwise precede.
  await page.evaluate(() => {
    for (const button of document.querySelectorAll<HTMLElement>('dialog button')) button.click()
  })
  // `place` is the index within the tab bar: 2 taps `tab_integration.2`.
  await tapPart(page, `tab_integration.${place}`, 2500)
}

export const screens: Screen[] = [
  { name: 'welfare-names', shows: 'WelfareMainPanel', options: 'pf=peltra', steps: benefit(2) },
  { name: 'welfare-questions', shows: 'WelfareMainPanel', options: 'pf=peltra', steps: benefit(4) },
  { name: 'welfare-service', shows: 'WelfareMainPanel', options: 'pf=peltra', steps: benefit(5) },
  { name: 'help-game', shows: 'HelpGameBox', options: 'pf=xiaoyouxi', steps: promotion('HelpGameBox') },
  {
    name: 'more-games',
    shows: 'RecommendGameBox',
    options: 'pf=xiaoyouxi',
    steps: promotion('RecommendGameBox'),
  },
  { name: 'reward-box', shows: 'InteractiveBox', options: 'pf=xiaoyouxi', steps: rewardBox },
  { name: 'rotating-icon', shows: 'MatrixGameView', options: 'pf=xiaoyouxi', steps: rotatingIcon },
  {
    name: 'store-rating',
    shows: 'StoreScoreNUVAHKBox',
    options: 'pf=nuvahk&shell=android',
    steps: storeRating,
  },
  {
    name: 'customer-service',
    shows: 'TopConfirm',
    options: 'pf=peltra&shell=android&gVer=1.2.0',
    steps: customerService,
  },
  { name: 'pay-vouchers', shows: 'ConfirmDialog', options: 'pf=peltra', steps: payWithVouchers },
]
