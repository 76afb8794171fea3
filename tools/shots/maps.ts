import type { Page } from 'playwright'
import { goHome } from './login'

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
