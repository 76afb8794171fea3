import { openBrowser, openGame } from '../gamePage'
import { serveTestBuild } from '../site.mjs'
import { playEditions } from './editions'
import { openFeatures } from './features'

/** A player whose connection breaks before the game's own code has come is told, and can try again. */
async function loseScripts(url: string): Promise<void> {
  const page = await browser.newPage()
  await page.route(/\.js$/, (route) => route.abort())
  await page.goto(url)
  await page.getByRole('button', { name: '重试' }).waitFor()
  await page.close()
}

/** Plays the built game. Arguments choose editions by parts of their launch options. */
const [site, browser] = await Promise.all([serveTestBuild(), openBrowser()])
try {
  // The second one draws from packed pictures, fonts and movies.
  for (const options of ['', '?demo=1']) {
    const { page, errors } = await openGame(browser, site.url + options, undefined, true)
    for (const error of errors) console.error(error)
    if (errors.length) process.exitCode = 1
    await page.close()
  }
  await loseScripts(site.url)
  const fine = await Promise.all([
    openFeatures(browser, site.url),
    playEditions(browser, site.url, process.argv.slice(2)),
  ])
  if (fine.includes(false)) process.exitCode = 1
  if (!process.exitCode)
    console.log('The built game starts in the browser and opens its features without an error.')
} finally {
  await Promise.all([browser.close(), site.close()])
}
