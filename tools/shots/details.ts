/*
 * Makes the steps that open one detail box each. They log in under a name of their own, load
 * detailSheet.ts inside the page, grow the player and call the chosen function by its name, since
 * a function itself cannot be handed to the page.
 */
import type { Page } from 'playwright'
import { goHome } from './login'

/**
 * A type alone, so the game's modules are not loaded into this process.
 */
type Sheet = typeof import('./detailSheet')

/** Opens a box for somebody who has what is usual at level 60. */
const forGrown =
  <Name extends keyof Sheet>(name: string, show: Name, ...args: Parameters<Sheet[Name]>) =>
  async (page: Page) => {
    await goHome(page, name)
    await page.evaluate(
      async ([show, args]) => {
        const source = '/tools/shots/detailSheet.ts'
        const sheet = await import(/* @vite-ignore */ source)
        sheet.growUp()
        await sheet[show](...args)
      },
      [show, args] as const,
    )
    await page.waitForTimeout(2500)
  }

export const itemDetails = (name: string, propId: number) => forGrown(name, 'showItem', propId)
export const wornPiece = forGrown('dongping', 'showWornPiece')
export const bagPiece = forGrown('zhangqing', 'showBagPiece')
export const setGem = forGrown('yangzhi', 'showSetGem')
export const weaponDeeds = forGrown('shixiu', 'showDeeds')
export const chaseQuestion = forGrown('xiezhen', 'showChase')
export const rules = forGrown('xiebao', 'showRules')
export const pictureQuestion = forGrown('kongming', 'askWithPictures')
export const ranking = forGrown('kongliang', 'showRanking')
