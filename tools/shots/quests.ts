import type { Page } from 'playwright'
import type { ControlCommand } from '../../server/control'
import { CONTROL_PATH } from '../../server/testing/script'
import { goHome } from './login'

type About<Part extends 'player' | 'fight'> = Omit<NonNullable<ControlCommand[Part]>, 'uId'>

/** Lets the server change the player in the page, what happens around him, or the whole world. */
export async function command(
  page: Page,
  {
    player,
    fight,
    ...world
  }: Omit<ControlCommand, 'player' | 'fight'> & { player?: About<'player'>; fight?: About<'fight'> },
): Promise<void> {
  const uId = await page.evaluate(() => (globalThis as any).ombrel.cache.get('User.getInfo', 'i.uId'))
  const data: ControlCommand = {
    ...world,
    ...(player && { player: { uId, ...player } }),
    ...(fight && { fight: { uId, ...fight } }),
  }
  await page.request.post(new URL(CONTROL_PATH, page.url()).href, { data })
}

/** The same, with time for the page to show it. */
export async function change(page: Page, player: About<'player'>): Promise<void> {
  await command(page, { player })
  await page.waitForTimeout(1500)
}

/** Those about levels and functions come one after the other. */
export async function closeBoxes(page: Page): Promise<void> {
  const box = 4
  const lowest = page.viewportSize()!.height - 24
  for (let free = 0, tries = 0; free < 3 && tries < 100; tries++) {
    const isOpen = await page.evaluate((type) => (globalThis as any).ombrel.UI.hasUIComponent(type), box)
    free = isOpen ? 0 : free + 1
    if (isOpen) await page.mouse.click(375, lowest)
    await page.waitForTimeout(300)
  }
}

/** Somebody with a finished quest, one for his sect, and more to come. */
export async function openQuests(page: Page, name = 'wuyong'): Promise<void> {
  await goHome(page, name)
  await change(page, { grow: 18 })
  await change(page, {
    set: { mainTask: { id: 13, do: 3 }, group: 2, pos: 1, groupTask: { index: 2, num: 3, cId: 21 } },
  })
  await closeBoxes(page)
}

export async function claimQuest(page: Page): Promise<void> {
  await openQuests(page, 'gongsun')
  await page.mouse.click(150, 1050)
  await page.waitForTimeout(1500)
}

/** More than the screen holds, some of it changed into something else. */
export async function showRewards(page: Page): Promise<void> {
  await goHome(page, 'daizong')
  await page.evaluate(() => {
    const ids = [80001, 101, 102, 172, 175, 109, 20414, 7102, 1001, 1002, 140601, 90011, 501, 7201]
    const rewards = ids.map((propId, at) => ({ propId, num: 7 * at + 1 }))
    const changed = { propId: 1102, num: 3, toId: 109, toNum: 60, tranNum: 2 }
    ;(globalThis as any).CommonRewardPanel.show([...rewards, changed], '大侠威武')
  })
  await page.waitForTimeout(5000)
}

/** Somebody who was away for hours. */
export async function showIdleRewards(page: Page): Promise<void> {
  await goHome(page, 'lidashi')
  await page.evaluate(async (module) => {
    const rewards = [105, 107, 109].map((propId, at) => ({ propId, num: 900 - 400 * at }))
    const income = [
      { propId: 105, num: 12 },
      { propId: 107, spNum: 0.2 },
      { propId: 109, spNum: 0.3 },
    ]
    ;(await import(module)).IdleRewardPanel.show(rewards, 27_184, income)
  }, '/game/ui/rewards/idleRewardPanel.ts')
  await page.waitForTimeout(3000)
}

/** What a quest asks for and pays, in full. */
export async function openQuest(page: Page, name = 'xuning'): Promise<void> {
  await openQuests(page, name)
  await page.evaluate(
    async (module) => (await import(module)).MainTaskDetailView.show(),
    '/game/home/quests/taskDetailViews.ts',
  )
  await page.waitForTimeout(2000)
}

export async function openSectQuest(page: Page): Promise<void> {
  await openQuest(page, 'suochao')
  await page.mouse.click(290, 370)
  await page.waitForTimeout(1000)
}
