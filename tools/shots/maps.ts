import type { Page } from 'playwright'
import type { ControlAnswer } from '../../server/control'
import { CONTROL_PATH } from '../../server/testing/script'
import { playerId } from './inGame'
import { goHome } from './login'
import { closeBoxes, command } from './player'
import { rest } from './rest'

declare const ombrel: any

const MOST_GUESTS = 8

/** On the first map, as a player finds it. */
export async function enterMap(page: Page, name: string, key = 'main_201'): Promise<void> {
  await goHome(page, name)
  await jump(page, key)
}

export async function jump(page: Page, key: string): Promise<void> {
  await page.evaluate(async (scene) => {
    const load = (source: string) => import(/* @vite-ignore */ source)
    const { jumpTo } = await load('/game/world/router/jumpTo.ts')
    const { UI } = await load('/framework/ui/ui.ts')
    jumpTo(scene)
    // A busy machine takes its time.
    for (let second = 0; second < 60 && !UI.getUIComponent('FightPanel')?._isReady; second++)
      await new Promise((next) => setTimeout(next, 1000))
  }, key)
  await page.waitForTimeout(9000)
}

/** Until the fight stands there to which the last tap has led. */
export async function awaitFight(page: Page): Promise<void> {
  await page.waitForFunction(() => ombrel.UI.getUIComponent('FightPanel')?._isReady)
  await page.waitForTimeout(6000)
}

/** Things overlap only when it gets crowded: two rows of players, some of whom speak. */
export async function crowd(page: Page): Promise<void> {
  const answer = await page.request.post(new URL(CONTROL_PATH, page.url()).href, { data: {} })
  const { players }: ControlAnswer = await answer.json()
  const uId = await playerId(page)
  const { sId } = players.find((one) => one.uId === uId)!
  const guests = players.filter((one) => one.sId === sId && !one.online).slice(0, MOST_GUESTS)
  for (const { uId: enter } of guests) await command(page, { fight: { enter } })
  await rest(page, 1500)
  // Some of them are announced.
  await closeBoxes(page)
  await page.evaluate(() => {
    const panel = ombrel.UI.getUIComponent('FightPanel')
    const [first, , , fourth] = panel.playerList
    for (const head of [panel.my, first, fourth])
      if (head)
        panel.showTalk({ talk: { foreign: '来得好！看我这一招怎么破你的剑阵' }, id: head.id }, false, 60_000)
  })
}

/** Back to where the player has come from. */
export async function leaveFight(page: Page): Promise<void> {
  await page.evaluate(() => ombrel.UI.getUIComponent('FightPanel').onBack(true))
  await page.waitForTimeout(9000)
}

/** A fight that is only shown ends at once. */
export const skipFight = (page: Page): Promise<void> =>
  page.evaluate(() =>
    ombrel.UI.getUIComponentAll(4)
      .find((box: any) => box.skipFight)
      ?.skipFight(),
  )
