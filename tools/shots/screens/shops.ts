/*
 * Gives a player some growth and fixed amounts of money, then opens a shop or the buying boxes by
 * importing their modules inside the page. Both ways start with `goShopping`, which ends with
 * boxes closed so that none covers the shop.
 */
import type { Page } from 'playwright'
import type { ShopType } from '../../../game/shared/shops'
import { goHome } from '../login'
import { change, closeBoxes } from '../player'
import type { Screen } from '../screen'

const spare = { gc: 3280, bc: 40, anc: 300, smeltCurrency: 260, guildContri: 64 }

/** Somebody who can buy a few things. */
async function goShopping(page: Page, name: string): Promise<void> {
  await goHome(page, name)
  await change(page, { grow: 24 })
  // Follows the growth in a change of its own, so these amounts stand whatever the growth has
  // brought.
  await change(page, { set: { ...spare, group: 2, mainTask: { id: 54, do: 0 } }, guild: '青城会' })
  await closeBoxes(page)
}

async function openShop(page: Page, name: string, type: ShopType = 'normal'): Promise<void> {
  await goShopping(page, name)
  // The type is passed in as an argument because the function runs in the browser, without the
  // variables of this script.
  await page.evaluate(async (type) => {
    const source = '/game/ui/shop/shopMainPanel.ts'
    const { ShopMainPanel } = await import(/* @vite-ignore */ source)
    await ShopMainPanel.show(type)
  }, type)
  await page.waitForTimeout(2500)
}

async function openBuyBoxes(page: Page): Promise<void> {
  await goShopping(page, 'shixiu')
  await page.evaluate(async () => {
    const source = '/tools/shots/sheets/shops.ts'
    const { showBuyBoxes } = await import(/* @vite-ignore */ source)
    await showBuyBoxes()
  })
  await page.waitForTimeout(2000)
}

export const screens: Screen[] = [
  { name: 'shop', shows: 'ShopMainPanel', steps: (page) => openShop(page, 'shien') },
  { name: 'shop-boxes', shows: 'TicketBuyBox', steps: openBuyBoxes },
  {
    name: 'shop-tall',
    shows: 'ShopMainPanel',
    steps: (page) => openShop(page, 'caozheng', 'furnace'),
    size: [750, 1624],
  },
  {
    name: 'shop-low',
    shows: 'ShopMainPanel',
    steps: (page) => openShop(page, 'muhong', 'brotherContract'),
    size: [750, 1000],
  },
]
