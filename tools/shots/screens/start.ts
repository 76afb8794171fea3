import type { Page } from 'playwright'
import { goHome } from '../login'
import { catchView } from '../moments'
import { command } from '../player'
import type { Screen } from '../screen'

const settle = (page: Page) => page.waitForTimeout(1500)

/** The first view, held by a login list that never answers. */
async function bootView(page: Page): Promise<void> {
  await page.route(/loginList/, () => {})
  await page.reload()
  await page.waitForFunction(() => performance.getEntriesByName('boot picture').length)
  await settle(page)
}

/** What the player is asked after ten seconds of that. */
async function bootQuestion(page: Page): Promise<void> {
  await bootView(page)
  await page.waitForTimeout(12_000)
}

/** The connection breaks in the middle of the game, and the server does not let the player in again. */
async function connectionLost(page: Page): Promise<void> {
  await goHome(page, 'caozheng')
  const breakOff = () => command(page, { faults: [{ on: 'g.enter', kind: 'hang' }], dropSockets: true })
  await catchView(page, 'ConfirmDialog', 600, breakOff)
  await command(page, { clearFaults: true })
}

async function longConfirm(page: Page): Promise<void> {
  await page.evaluate(() => {
    const { confirm } = (globalThis as Record<string, any>).ombrel
    // The game's font has only the signs that its own texts use.
    confirm({ text: '适度游戏益脑，沉迷游戏伤身。合理安排时间，享受健康生活。'.repeat(15), no: '' })
  })
  await settle(page)
}

/** An app shell that has fetched half of the game's files. */
async function hotUpdate(page: Page): Promise<void> {
  await page.addInitScript(() => {
    const progress = { totalSize: 30e6, doneSize: 12.4e6, totalFileNum: 120, doneFileNum: 50, failFileNum: 0 }
    const gsUrl = `${location.origin}/center-base/`
    const nativeShell = {
      launchOptions: { pf: 'tulvern', token: 'dev', testForce: '1', gsUrl },
      told: {} as Record<string, (text: string) => void>,
      addCallback: (name: string, fn: (text: string) => void) => (nativeShell.told[name] = fn),
      call(name: string) {
        if (name === 'nativeUpdateRes') nativeShell.told.nativeUpdateResProgress(JSON.stringify(progress))
      },
    }
    Object.assign(globalThis, { nativeShell })
  })
  await page.reload()
  await page.waitForFunction(() =>
    (globalThis as Record<string, any>).ombrel?.UI.getUIComponentAll(5).some((view: any) => view.lbl_tip_1),
  )
  await settle(page)
}

export const screens: Screen[] = [
  { name: 'start', shows: 'AccountLoginBox' },
  { name: 'start-wide', shows: 'AccountLoginBox', size: [1280, 800] },
  { name: 'start-tall', shows: 'AccountLoginBox', size: [750, 1624] },
  { name: 'boot', shows: 'BootPicture', steps: bootView },
  { name: 'boot-question', shows: 'ConfirmDialog', steps: bootQuestion },
  { name: 'boot-update', shows: 'HotUpdateView', steps: hotUpdate, size: [750, 1624] },
  { name: 'connection-lost', shows: 'ConfirmDialog', steps: connectionLost },
  { name: 'confirm-long', shows: 'ConfirmDialog', steps: longConfirm },
]
