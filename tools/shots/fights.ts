import type { Page } from 'playwright'
import { goHome } from './login'

/** On the first map, as a player finds it. */
export async function enterMap(page: Page, name: string, key = 'main_201'): Promise<void> {
  await goHome(page, name)
  const path = '/game/world/router/jumpTo.ts'
  await page.evaluate(
    async ([module, scene]) => {
      const { jumpTo } = await import(module!)
      jumpTo(scene)
    },
    [path, key],
  )
  await page.waitForTimeout(12_000)
}

/** The player has chosen the boss. */
export async function chooseBoss(page: Page): Promise<void> {
  await enterMap(page, 'linchong')
  await page.mouse.click(375, 170)
  await page.waitForTimeout(1000)
}

/** Everybody who is there, with what can be done about them. */
export async function openFighters(page: Page): Promise<void> {
  await enterMap(page, 'likui')
  await page.mouse.click(680, 36)
  await page.waitForTimeout(800)
}

/** How the player treats others. */
export async function openPattern(page: Page): Promise<void> {
  await enterMap(page, 'luzhishen')
  await page.evaluate(async () => {
    const [list, delegates] = ['/game/battle/list/patternSet.ts', '/game/world/delegates/standingIn.ts']
    const { PanelPatternSetSkin } = await import(/* @vite-ignore */ list!)
    const { standingIn } = await import(/* @vite-ignore */ delegates!)
    PanelPatternSetSkin.show('main_201', 0, standingIn())
  })
  await page.waitForTimeout(800)
}

/** Further buttons and the explanation of the place's experience. */
export async function openDrawer(page: Page): Promise<void> {
  await enterMap(page, 'zhutong')
  await page.mouse.click(698, 1560)
  await page.mouse.click(260, 96)
  await page.waitForTimeout(800)
}
