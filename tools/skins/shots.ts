import { mkdirSync } from 'node:fs'
import { openBrowser } from '../gamePage'
import { serveSources } from '../site.mjs'
import { SAMPLES } from './samples'

/** Pictures of skins without the game around them: `npx tsx tools/skins/shots.ts [name…]`, into .cache/shots/skins. */
const folder = '.cache/shots/skins'
const names = process.argv.slice(2)
mkdirSync(folder, { recursive: true })
const site = await serveSources()
const browser = await openBrowser()
const page = await browser.newPage({ viewport: { width: 750, height: 1334 } })
page.on('pageerror', (error) => console.error(error.stack))
page.on('console', (line) => {
  if (line.type() === 'error') console.error(line.text(), line.location().url)
})
await page.goto(`${site.url}tools/skins/page.html`)
await page.waitForFunction(() => window.showSkin, undefined, { timeout: 60_000 })
for (const name of names.length ? names : Object.keys(SAMPLES)) {
  await page.evaluate(([name, sample]) => window.showSkin!(name, sample), [
    name,
    SAMPLES[name] ?? {},
  ] as const)
  await page.screenshot({ path: `${folder}/${name}.png` })
  console.log(`${folder}/${name}.png`)
}
await Promise.all([browser.close(), site.close()])
