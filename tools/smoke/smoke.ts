import { openBrowser, openGame } from '../gamePage'
import { serveTestBuild } from '../site.mjs'

const [site, browser] = await Promise.all([serveTestBuild(), openBrowser()])
try {
  const { errors } = await openGame(browser, site.url)
  for (const error of errors) console.error(error)
  if (errors.length) process.exitCode = 1
  else console.log('The built game starts in the browser without an error.')
} finally {
  await Promise.all([browser.close(), site.close()])
}
