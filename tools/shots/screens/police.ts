import type { Page } from 'playwright'
import { neighbours, openWindow } from '../inGame'
import { command, goGrown } from '../player'
import type { Screen } from '../screen'

/** At the constable's, or in one of his lists; the area's people have killed the player before. */
const ask =
  (name: string, ...args: unknown[]) =>
  async (page: Page): Promise<void> => {
    await goGrown(page, name, 42, { set: { kill: 64 }, items: [[483, 3]] })
    await command(page, { player: { enemies: await neighbours(page) } })
    await openWindow(page, 'openPolice', ...args)
    await page.waitForTimeout(4000)
  }

export const screens: Screen[] = [
  { name: 'constable', shows: 'TalkPanel', steps: ask('songjiang', false) },
  { name: 'constable-killers', shows: 'KillerContainerPanel', steps: ask('chaogai', true, 'killer') },
  { name: 'constable-enemies', shows: 'KillerContainerPanel', steps: ask('wuyong', true, 'enemy') },
]
