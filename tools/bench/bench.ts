/*
 * Measures the rows and figures named on the command line, or all of them if none is named, and
 * prints one table. Rows are timed in a browser page against a reference, while figures bring
 * their own measuring function. A result over its limit or an error sets the exit code to 1, but
 * the remaining work still runs.
 */
import { openBrowser } from '../gamePage'
import { serveSources } from '../site.mjs'
import { FIGURES } from './figures'
import type { Times } from './page'
import { ROWS } from './rows'

const wanted = process.argv.slice(2)
/**
 * Names have to match whole. An unknown one beside a known one is passed over silently; only when
 * nothing at all is left does the program stop with the list of names.
 */
const pick = <T extends { name: string }>(all: T[]) =>
  wanted.length ? all.filter(({ name }) => wanted.includes(name)) : all
const [rows, figures] = [pick(ROWS), pick(FIGURES)]
if (!rows.length && !figures.length) {
  const names = [...ROWS, ...FIGURES].map(({ name }) => name)
  console.error(`No row named ${wanted.join(', ')}. There are: ${names.join(', ')}.`)
  process.exit(1)
}

const widest = Math.max(...[...rows, ...figures].map(({ title }) => title.length))
const print = (work: string, ...cells: string[]) =>
  console.log([work.padEnd(widest), ...cells.map((cell) => cell.padStart(10))].join(' '))
const milliseconds = (time: number) => (time < 1 ? `${(time * 1000).toFixed(1)} µs` : `${time.toFixed(2)} ms`)
/**
 * Sets the exit code instead of exiting, so that the table is finished. A later good result does
 * not reset it.
 */
const verdict = (fine: boolean) => {
  if (!fine) process.exitCode = 1
  return fine ? 'ok' : 'over'
}
/**
 * The limit itself still passes: 3 ms against 2 ms is 1.50 ×, which is fine for a limit of 1.5.
 */
const compare = (work: string, limit: number, { ours, reference }: Times) => {
  const ratio = ours / reference
  const numbers = [milliseconds(ours), milliseconds(reference), `${ratio.toFixed(2)} ×`, `${limit} ×`]
  print(work, ...numbers, verdict(ratio <= limit))
}
const failed = (work: string, error: unknown) => {
  process.exitCode = 1
  print(work, `failed: ${error instanceof Error ? error.message : error}`)
}

print('work', 'ours', 'reference', 'ratio', 'limit', '')

if (rows.length) {
  // Started only if a row was picked, and shared by all of them.
  const [site, browser] = await Promise.all([serveSources({ bundled: false }), openBrowser()])
  for (const { name, title, limit } of rows) {
    // A page of its own for each, or what one leaves behind slows the next one down.
    const page = await browser.newPage({ viewport: { width: 750, height: 1334 } })
    try {
      await page.goto(`${site.url}tools/bench/page.html`)
      await page.waitForFunction(() => window.measure)
      // The callback runs in the page and cannot see this scope, so the row's name goes along as
      // an argument.
      compare(title, limit, await page.evaluate((row) => window.measure!(row), name))
    } catch (error) {
      failed(title, error)
    }
    await page.close()
  }
  await Promise.all([browser.close(), site.close()])
}

for (const { title, limit, unit, measure } of figures) {
  try {
    const size = await measure()
    // Only the print is rounded: 250.4 KB shows as 250 and is still over a limit of 250.
    const tell = (work: string, size: number) =>
      print(work, `${size.toFixed(0)} ${unit}`, '', '', `${limit} ${unit}`, verdict(size <= limit))
    if (typeof size === 'number') tell(title, size)
    else if (Array.isArray(size)) for (const [part, each] of size) tell(`${title}: ${part}`, each)
    else compare(title, limit, size)
  } catch (error) {
    failed(title, error)
  }
}
