import type { Browser, Page } from 'playwright'
import { openGame } from '../gamePage'
import { goGrown } from '../shots/player'

declare const OpenModule: Record<string, (...args: unknown[]) => unknown>
declare const ombrel: any

/** Openers that need to know something, and what else is opened by hand. */
export const args: Record<string, unknown[]> = {
  openArena: ['local'],
  openCrossToken: ['begin'],
  openGuildBattle: ['begin', 'guildBattle'],
  openSettle: ['change', 1],
  openFateNpcGet: [1001],
  openTequanPush: ['tq1'],
}
/** They lead out of the home, or need to know more. */
const isElsewhere = (name: string) =>
  /Fight$|Info|Unlock|Group|Rank$|FundTip|CommActPart|Face|jump|Guide/.test(name)
/** Openers may name features that no build has. */
export const isMissing = (failure: string) => failure.includes('This build has no feature')

/** All that the home leads to. */
export async function openersOf(page: Page): Promise<string[]> {
  const names = await page.evaluate(() => Object.keys(OpenModule))
  return names.filter((name) => !isElsewhere(name))
}

/** Answers what went wrong, and leaves open what came; views of a feature that this build hasn't are no failure. */
export async function openView(page: Page, name: string, rest = 300): Promise<string> {
  const failure = await page.evaluate(
    async ([name, args, rest]) => {
      const late = new Promise<string>((done) => setTimeout(done, 60_000, 'no end'))
      const opening = (async () => OpenModule[name as string]!(...(args as unknown[])))()
      const failure = await Promise.race([opening.then(() => '', String), late])
      await new Promise((done) => setTimeout(done, rest))
      return failure
    },
    [name, args[name] ?? [], rest] as const,
  )
  return isMissing(failure) ? '' : failure
}

/** The same, and closes it; until then somebody may look at it. */
export async function openAndClose(
  page: Page,
  name: string,
  look = async (): Promise<void> => {},
): Promise<string> {
  const before = await page.evaluateHandle(() => new Set(ombrel.UI.instance._components))
  const failure = await openView(page, name)
  await look()
  await page.evaluate((before) => {
    const { UI } = ombrel
    for (const view of [...UI.instance._components]) if (!before.has(view)) UI.remove(view)
  }, before)
  await before.dispose()
  return failure
}

/** Opens each once: names and resources of the built game are others than those of its sources. */
export async function openFeatures(browser: Browser, url: string): Promise<boolean> {
  const { page, errors } = await openGame(browser, url)
  await goGrown(page, 'shiqian', 42)
  let isFine = true
  for (const name of await openersOf(page)) {
    errors.length = 0
    const failure = await openAndClose(page, name)
    if (failure) errors.push(failure)
    if (!errors.length) continue
    isFine = false
    console.error(`✗ ${name}\n  ${errors.join('\n  ')}`)
  }
  await page.close()
  return isFine
}
