/*
 * Serves the sources, opens the movie page in a browser and saves one picture for each movie
 * named, or for all in the cache if none is. The movies take turns, since they share one page and
 * its stage.
 */
import { mkdirSync, readdirSync } from 'node:fs'
import { openBrowser } from '../gamePage'
import { serveSources } from '../site.mjs'

/** Frames of movies as the engine plays them: `npx tsx tools/movies/shots.ts [name…]`, into .cache/shots/movies. */
const folder = '.cache/shots/movies'
mkdirSync(folder, { recursive: true })
const files = readdirSync('.cache/resource/assets/movies').filter((file) => file.endsWith('_ske.json'))
/**
 * Cuts off the nine characters of _ske.json, since showMovie adds its own ending to the bare name.
 */
const names = process.argv.length > 2 ? process.argv.slice(2) : files.map((file) => file.slice(0, -9))
const site = await serveSources()
const browser = await openBrowser()
const page = await browser.newPage({ viewport: { width: 750, height: 1334 } })
page.on('pageerror', (error) => console.error(error.stack))
page.on('console', (line) => {
  if (line.type() === 'error') console.error(line.text())
})
await page.goto(`${site.url}tools/movies/page.html`)
await page.waitForFunction(() => window.showMovie, undefined, { timeout: 60_000 })
for (const name of names) {
  await page.evaluate((movie) => window.showMovie!(movie), name)
  await page.screenshot({ path: `${folder}/${name}.png` })
  console.log(`${folder}/${name}.png`)
}
await Promise.all([browser.close(), site.close()])
