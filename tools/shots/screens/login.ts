/*
 * Reaches the views around signing in: notices, registration, the login scene and the list of
 * servers, and also the notice board inside the game. One list of notices serves both places, as a
 * made-up network answer before login and as a cache entry in the game.
 */
import type { Page } from 'playwright'
import { chooseServer, goHome } from '../login'
import { tapPart } from '../player'
import type { Screen } from '../screen'

declare const ombrel: any

const notices = [
  { type: 2, sort: 1, title: '开服公告', content: '二十六处江湖已经开启，新区「云梦泽」恭候各路英雄。' },
  { type: 3, sort: 1, icon: 'midAtumn', title: '中秋月圆', content: '月圆之夜，邀三五好友同饮。' },
  {
    type: 1,
    sort: 1,
    title: '江湖初见',
    content:
      '少侠，欢迎踏入江湖。<br/><br/>礼包码 <u><a href="event:copy_JH2026"><font color="#a8321f">点此复制</font></a></u>',
  },
]

async function openNotices(page: Page): Promise<void> {
  // All screens share one server, which announces nothing.
  const json = { s: 0, gonggao: { l: notices, ver: 1 } }
  // The route must stand before the reload, because it catches only requests made after it is set.
  await page.route('**/gongGaoList*', (route) => route.fulfill({ json }))
  await page.reload()
  // The reload starts a new document, so this waits for the flag of the new page and not of the
  // one left behind.
  await page.waitForFunction(() => window.__gameReady)
  await page.waitForTimeout(1500)
}

async function openRegistration(page: Page): Promise<void> {
  await tapPart(page, 'btn_register', 1000)
}

async function openServers(page: Page): Promise<void> {
  await chooseServer(page, 'luzhishen')
  await tapPart(page, 'serviceBtn')
  await tapPart(page, 'tab.2')
}

/** The board inside the game, whose button belongs to a part of the home screen that is not built yet. */
async function openBoard(page: Page): Promise<void> {
  await goHome(page, 'yanqing')
  await page.evaluate((list) => {
    // The function runs in the page and sees nothing of this module, hence the globals taken here
    // and `notices` handed over as an argument.
    const { ombrel, NoticeView } = globalThis as Record<string, any>
    // The board is shown only after its list is in the cache.
    ombrel.cache.set('Notice.inGame', { l: list })
    return NoticeView.show(false)
  }, notices)
  await page.waitForTimeout(1500)
}

export const screens: Screen[] = [
  { name: 'login-notices', shows: 'NoticeAllServerView', steps: openNotices },
  { name: 'login-register', shows: 'AccountRegisterBox', steps: openRegistration, isLast: true },
  { name: 'login-scene', shows: 'LoginScene', steps: (page) => chooseServer(page) },
  { name: 'login-servers', shows: 'ServerListPanel', steps: openServers },
  { name: 'notice-board', shows: 'NoticeView', steps: openBoard },
]
