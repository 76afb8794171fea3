/*
 * Opens the skin page once in a browser, then calls its showSkin for one name after the other and
 * saves the window after each. Server and browser are closed at the end. Errors from the page are
 * passed on to the console, but do not by themselves stop the run.
 */
import { mkdirSync } from 'node:fs'
import { parseArgs } from 'node:util'
import { openBrowser } from '../gamePage'
import { serveSources } from '../site.mjs'
import { SAMPLES } from './samples'

/**
 * Pictures of skins without the game around them: `npx tsx tools/skins/shots.ts [name…]`, into .cache/shots/skins. With
 * --release they are made from what a finished build ships (`npm run resources -- --production`).
 */
const folder = '.cache/shots/skins'
const { values: flags, positionals: names } = parseArgs({
  options: { release: { type: 'boolean' } },
  allowPositionals: true,
})
mkdirSync(folder, { recursive: true })
const site = await serveSources()
const browser = await openBrowser()
const page = await browser.newPage({ viewport: { width: 750, height: 1334 } })
page.on('pageerror', (error) => console.error(error.stack))
page.on('console', (line) => {
  if (line.type() === 'error') console.error(line.text(), line.location().url)
})
// Set up before the page is opened, so that its first requests are caught as well.
// /resource/default.res.json is then read from .cache/release/default.res.json; using only the
// pathname drops any query.
if (flags.release)
  await page.route(`${site.url}resource/**`, (route) =>
    route.fulfill({
      path: `.cache/release/${new URL(route.request().url()).pathname.replace('/resource/', '')}`,
    }),
  )
await page.goto(`${site.url}tools/skins/page.html`)
// The page sets showSkin as its last step, after fonts, texts and themes have loaded.
await page.waitForFunction(() => window.showSkin, undefined, { timeout: 60_000 })
// A name without a sample is shown with an empty one.
for (const name of names.length ? names : Object.keys(SAMPLES)) {
  await page.evaluate(([name, sample]) => window.showSkin!(name, sample), [
    name,
    SAMPLES[name] ?? {},
  ] as const)
  await page.screenshot({ path: `${folder}/${name}.png` })
  console.log(`${folder}/${name}.png`)
}
await Promise.all([browser.close(), site.close()])
