import type { Page } from 'playwright'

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

/** Where a point of a centred box lies on this screen; given is its place on one of the design's size. */
function placeOf(page: Page, x: number, y: number): [number, number] {
  const { height } = page.viewportSize()!
  const scale = Math.min(1, height / 1334)
  // Screens taller than that keep a bar free at the top.
  const top = height > 1334 ? 60 : 0
  return [375 + (x - 375) * scale, (height + top) / 2 + (y - 667) * scale]
}

/** Taps, and lets what it opens come to rest. */
async function tap(page: Page, x: number, y: number, ms = 600): Promise<void> {
  await page.mouse.click(...placeOf(page, x, y))
  await page.waitForTimeout(ms)
}

async function logIn(page: Page, name: string): Promise<void> {
  // On a busy machine the dialog may still be on its way in.
  const isWriting = () => page.evaluate(() => document.activeElement?.tagName === 'INPUT')
  do await tap(page, 400, 585, 100)
  while (!(await isWriting()))
  await page.keyboard.type(name)
  await tap(page, 400, 655, 100)
  await page.keyboard.type('secret1')
  await tap(page, 375, 760)
}

/** A new account is taken straight into the game. */
export async function enterHome(page: Page, name = 'linchong'): Promise<void> {
  await logIn(page, name)
  // The login lies over everything until the first scene stands.
  await page.waitForFunction(() => {
    const { UI } = (globalThis as any).ombrel
    const isCovered = UI.instance._components.some((view: object) => view.constructor.name === 'LoginScene')
    return UI.hasUIComponent('MenuView') && !isCovered
  })
}

/** The same, with all that comes a little later. */
export async function goHome(page: Page, name?: string): Promise<void> {
  await enterHome(page, name)
  await page.waitForTimeout(2500)
}

export async function openNotices(page: Page): Promise<void> {
  // All screens share one server, which announces nothing.
  const json = { s: 0, gonggao: { l: notices, ver: 1 } }
  await page.route('**/gongGaoList*', (route) => route.fulfill({ json }))
  await page.reload()
  await page.waitForFunction(() => window.__gameReady)
  await page.waitForTimeout(1500)
}

export async function openRegistration(page: Page): Promise<void> {
  await tap(page, 540, 760, 1000)
}

/** The second login of an account lets it choose. */
export async function chooseServer(page: Page, name = 'wusong'): Promise<void> {
  await goHome(page, name)
  await page.reload()
  await logInAgain(page)
}

/** From the new page of a known account to the scene where it chooses, with all that loads there. */
export async function logInAgain(page: Page): Promise<void> {
  await page.waitForFunction(() => window.__gameReady)
  await page.waitForTimeout(1000)
  await tap(page, 400, 655, 100)
  await page.keyboard.type('secret1')
  await tap(page, 375, 760, 5000)
}

export async function openServers(page: Page): Promise<void> {
  await chooseServer(page, 'luzhishen')
  await tap(page, 375, 955, 1000)
  await tap(page, 140, 570, 1000)
}

/** The board inside the game, whose button belongs to a part of the home screen that is not built yet. */
export async function openBoard(page: Page): Promise<void> {
  await goHome(page, 'yanqing')
  await page.evaluate((list) => {
    const { ombrel, NoticeView } = globalThis as Record<string, any>
    ombrel.cache.set('Notice.inGame', { l: list })
    return NoticeView.show(false)
  }, notices)
  await page.waitForTimeout(1500)
}
