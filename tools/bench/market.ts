import type { Page } from 'playwright'
import { openBrowser, openGame } from '../gamePage'
import { goGrown } from '../shots/player'
import { serveTestBuild } from '../site.mjs'

const VISITS = 10

/** Milliseconds from the tap on the market's button until its first goods stand there, for whoever was there before. */
export async function marketOpens(): Promise<number> {
  const [site, browser] = await Promise.all([serveTestBuild(), openBrowser()])
  try {
    const { page } = await openGame(browser, site.url)
    await goGrown(page, 'linchong', 20)
    await visit(page)
    const times: number[] = []
    for (let i = 0; i < VISITS; i++) times.push(await visit(page))
    // What else the machine does only ever adds.
    return Math.min(...times)
  } finally {
    await Promise.all([browser.close(), site.close()])
  }
}

async function visit(page: Page): Promise<number> {
  const { x, y } = await page.evaluate(() => {
    const whole = globalThis as any
    const { UI } = whole.ombrel
    // A built game has no names for its classes.
    const rows = () => UI.instance._components.find((view: any) => view.tab_shop)?.list_1?.numChildren
    whole.__waited = undefined
    const begin = () => {
      const tapped = performance.now()
      const note = () => Object.assign(whole, { __waited: performance.now() - tapped })
      const look = () => requestAnimationFrame(rows() ? note : look)
      look()
    }
    window.addEventListener('pointerup', begin, { once: true })
    const { btn_shop: button } = UI.getUIComponent('buttonComp')
    return button.toGlobal(button.width / 2, button.height / 2)
  })
  await page.mouse.click(x, y)
  const waited = await page.waitForFunction(() => (globalThis as any).__waited as number | undefined)
  await page.evaluate(() => (globalThis as any).ombrel.UI.clearBox())
  await page.waitForTimeout(1200)
  return (await waited.jsonValue())!
}
