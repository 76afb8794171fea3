import { fileURLToPath } from 'node:url'
import type { Page } from 'playwright'
import { build, type Rolldown } from 'vite'
import type * as Built from './built'

export type { Badge, Seen } from './built/signs'

const entry = fileURLToPath(new URL('built/index.ts', import.meta.url))

/** The built game has none of our modules, so what the tries need in its page comes along in one script. */
async function bundle(): Promise<string> {
  const lib = { entry, formats: ['iife' as const], name: 'built' }
  const [{ output }] = (await build({
    configFile: false,
    logLevel: 'warn',
    build: { lib, write: false, minify: false },
  })) as [Rolldown.RolldownOutput]
  return output[0].code
}

let script: Promise<string> | undefined

/** Whoever has entered the game sees from now on what it shows. */
export async function openEyes(page: Page): Promise<void> {
  script ??= bundle()
  await page.addScriptTag({ content: await script })
  await ask(page, 'countRequests')
}

/** Calls what runs in the page. */
function ask<Name extends keyof typeof Built>(
  page: Page,
  name: Name,
): Promise<ReturnType<(typeof Built)[Name]>> {
  return page.evaluate((name) => (globalThis as any).built[name](), name as string)
}

export const look = (page: Page) => ask(page, 'look')
export const nextFrames = (page: Page) => ask(page, 'nextFrames')
export const litRules = (page: Page) => ask(page, 'litRules')

/** As a player would: by the button that closes it, beside a box, or by the menu. Answers whether there was a way out. */
export async function leave(page: Page): Promise<boolean> {
  const before = await ask(page, 'openNames')
  for (const [x, y] of await ask(page, 'waysOut')) {
    await page.mouse.click(x, y)
    for (let wait = 0; wait < 4; wait++) {
      await page.waitForTimeout(200)
      if ((await ask(page, 'openNames')) !== before) return true
    }
  }
  return false
}
