import type { Page } from 'playwright'
import { goHome } from './login'

declare const ombrel: any

/** On the first map, as a player finds it. */
export async function enterMap(page: Page, name: string, key = 'main_201'): Promise<void> {
  await goHome(page, name)
  await jump(page, key)
}

export async function jump(page: Page, key: string): Promise<void> {
  await page.evaluate(async (scene) => {
    const load = (source: string) => import(/* @vite-ignore */ source)
    const { jumpTo } = await load('/game/world/router/jumpTo.ts')
    const { UI } = await load('/framework/ui/ui.ts')
    jumpTo(scene)
    // A busy machine takes its time.
    for (let second = 0; second < 60 && !UI.getUIComponent('FightPanel')?._isReady; second++)
      await new Promise((next) => setTimeout(next, 1000))
  }, key)
  await page.waitForTimeout(9000)
}

/** Until the fight stands there to which the last tap has led. */
export async function awaitFight(page: Page): Promise<void> {
  await page.waitForFunction(() => ombrel.UI.getUIComponent('FightPanel')?._isReady)
  await page.waitForTimeout(6000)
}

/** Back to where the player has come from. */
export async function leaveFight(page: Page): Promise<void> {
  await page.evaluate(() => ombrel.UI.getUIComponent('FightPanel').onBack(true))
  await page.waitForTimeout(9000)
}

/** A fight that is only shown ends at once. */
export const skipFight = (page: Page): Promise<void> =>
  page.evaluate(() =>
    ombrel.UI.getUIComponentAll(4)
      .find((box: any) => box.skipFight)
      ?.skipFight(),
  )
