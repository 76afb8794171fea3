/*
 * Plays each chosen edition in a page of its own, five at a time, and reports what went wrong. The
 * functions in the lower half run inside the page and work on the game's global ombrel, while play
 * calls them in turn and presses the buttons that the host's dialogs wait for. Failures are
 * gathered per edition, so one that breaks does not keep the others from being tried.
 */
import type { Browser, Page } from 'playwright'
import { openGame } from '../gamePage'

/** Every edition on the local stand-in of its host: it starts, logs in, sells, shares and shows adverts. */
interface Edition {
  /** Launch options. */
  options: string
  /** Players type a name and a password. */
  account?: true
  /**
   * Where one of these is absent, its step is skipped; it is not expected to fail.
   */
  sells?: true
  shares?: true
  adverts?: true
}

const all = { sells: true, shares: true, adverts: true } as const

const editions: Edition[] = [
  { options: 'pf=zorbit', account: true },
  { options: 'pf=vandok&shell=ios', account: true },
  { options: 'pf=traxo&shell=android', account: true },
  { options: 'pf=sebrin&token=player' },
  { options: 'pf=tulvern&token=player' },
  { options: 'pf=peltra', ...all },
  { options: 'pf=nuvahk&shell=android&gv=release&gVer=1.1.0&sec=0', ...all },
  { options: 'pf=taiwan', ...all },
  { options: 'pf=meltor', ...all },
  { options: 'pf=fallun', ...all },
  { options: 'pf=sorvik', ...all },
  { options: 'pf=shen', ...all },
  { options: 'pf=xiaoyouxi', ...all },
  { options: 'pf=ttxyx', ...all },
  { options: 'pf=baiduxyx', ...all },
]

const AT_ONCE = 5

/**
 * Answers the list that openGame handed out, with the failures of the steps added. A step that
 * throws ends the steps after it, but the page is still closed.
 */
async function play(browser: Browser, url: string, edition: Edition): Promise<string[]> {
  const { options, account, sells, shares, adverts } = edition
  // Drawing is software's work here, and nobody looks.
  const { page, errors } = await openGame(browser, `${url}?${options}`, [150, 267], true)
  // Holds for clicks and for waitForFunction. It does not limit evaluate, which is why enterGame
  // keeps a time limit of its own.
  page.setDefaultTimeout(60_000)
  try {
    if (account) await page.evaluate(logIn)
    await page.evaluate(enterGame)
    if (sells) {
      const before = await page.evaluate(ingots)
      // Not awaited yet: the button has to be pressed while the payment is still running. Sharing
      // and adverts below go the same way.
      const paid = page.evaluate(buy)
      await answer(page, '付款')
      const result = await paid
      // Only 0 counts as paid; undefined, from a platform that gives no result, is an error as
      // well.
      if (result !== 0) errors.push(`the payment ended with ${result}`)
      // The ingots may arrive after the payment has ended, so this waits until there are more than
      // before.
      await page.waitForFunction(hasMore, before)
    }
    if (shares) {
      const shared = page.evaluate(share)
      await answer(page, '分享')
      if (!(await shared)) errors.push('nothing was shared')
    }
    if (adverts) {
      const watched = page.evaluate(watch)
      await answer(page, '看完广告')
      if (!(await watched)) errors.push('the advert did not count')
    }
  } catch (error) {
    errors.push(String(error))
  }
  await page.close()
  return errors
}

const answer = (page: Page, button: string) => page.getByRole('button', { name: button, exact: true }).click()

// These run in the page.

declare const ombrel: any

/**
 * Playwright sends the source text of such a function to the page, so it can use its arguments and
 * the page's globals, but no constant or helper of this module. The login box is recognised by the
 * parts it has. The name is made from the launch options: "?pf=vandok&shell=ios" becomes
 * "pfvandokshellios", so each edition has a player of its own.
 */
function logIn(): void {
  const box = ombrel.UI.instance._components.find((view: any) => view.txt_1 && view.btn_login)
  // Who logs in elsewhere is sent away.
  box.txt_1.text = location.search.replace(/\W/g, '')
  box.txt_2.text = 'secret1'
  box.logIn()
}

/** New players are taken into the game at once, others tap. */
async function enterGame(): Promise<void> {
  // Looks every 100 ms. The game counts as entered when the login scene is gone and the player's
  // data is in the cache; either alone is not enough.
  const until = Date.now() + 60_000
  while (Date.now() < until) {
    const login = ombrel.UI.instance._components.find((view: any) => view._isLoginScene_)
    if (!login && ombrel.cache.has('User.getInfo')) return
    if (login?.grp_login?.visible) login.enterServer()
    await new Promise((resolve) => setTimeout(resolve, 100))
  }
  throw new Error('not in the game after a minute')
}

const ingots = (): number => ombrel.cache.get('User.getInfo').i.gc
const hasMore = (before: number): boolean => ombrel.cache.get('User.getInfo').i.gc > before

async function buy(): Promise<number | undefined> {
  const isDollar = /pf=(peltra|nuvahk)/.test(location.search)
  // The price depends on the edition: 30 for taiwan, 0.99 for peltra and nuvahk, 6 for the others.
  const need = location.search.includes('taiwan') ? 30 : isDollar ? 0.99 : 6
  const row = { id: 1, name: '60元宝', desc: '', rechargeEng: 99, giftId: 0, need }
  return (await ombrel.getPlatform().payment(row))?.result
}

const share = async (): Promise<boolean> => !!(await ombrel.getPlatform().share({ title: '江湖' }))

/**
 * Platforms offer adverts in one of two ways: a function under the constant "AD", which reports
 * "success", or an advert object whose show() gives the answer itself.
 */
async function watch(): Promise<boolean> {
  const platform = ombrel.getPlatform()
  const showAdvert = platform.getConstant('AD')
  if (showAdvert) return (await showAdvert(2)) === 'success'
  return (await platform.getVideoAdvert({ adUnitId: 'test' })).show()
}

/** Those whose launch options hold all the parts. Answers whether all went well. */
export async function playEditions(browser: Browser, url: string, parts: string[]): Promise<boolean> {
  // Parts are matched as pieces of text: "shell=android" picks traxo and nuvahk. With no parts
  // every edition is played.
  const queue = editions.filter(({ options }) => parts.every((part) => options.includes(part)))
  let isFine = true
  // All workers take from the same queue. As shift runs without a pause, no edition is played
  // twice, and a worker that finds the queue empty ends at once.
  const work = async () => {
    for (let next = queue.shift(); next; next = queue.shift()) {
      const errors = await play(browser, url, next)
      console.log(`${errors.length ? '✗' : '✓'} ${next.options}`)
      for (const error of errors) console.error(`  ${error}`)
      // Once false it stays false, whatever later editions do.
      isFine &&= !errors.length
    }
  }
  await Promise.all(Array.from({ length: AT_ONCE }, work))
  return isFine
}
