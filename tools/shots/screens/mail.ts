/*
 * Opens the mail view on one of its tabs, and for two screens a box or thread above it, by
 * importing the box's module in the page and calling its `show`.
 */
import type { Page } from 'playwright'
import { openGrown } from '../player'
import type { Screen } from '../screen'

const open = (name: string, tab: string) => openGrown(name, 'openMail', 26, [tab])

/** Opens a box of the feature as a tap on its row would. */
const openBox =
  (name: string, tab: string, source: string, box: string, id: number, then?: string) =>
  async (page: Page) => {
    await open(name, tab)(page)
    // `evaluate` takes a single argument, so the four values travel as one tuple.
    await page.evaluate(
      async ([source, box, id, then]) => {
        const { [box]: Box } = await import(/* @vite-ignore */ source)
        const view = Box.show(id)
        // `then` names a method of the view just shown, called without arguments; the thread uses
        // it for `offer`.
        if (then) view[then]()
      },
      [source, box, id, then] as const,
    )
    await page.waitForTimeout(2500)
  }

/**
 * `as const` keeps this a tuple of three, so that spreading it fills `source`, `box` and `id` and
 * leaves the next place for `then`.
 */
const letters = [`/game/features/mail/npcLetterView.ts`, 'NpcLetterView', 416] as const

export const screens: Screen[] = [
  { name: 'mail', shows: 'MailView', steps: open('huarong', 'mail') },
  { name: 'mail-letters', shows: 'MailView', steps: open('xuning', 'msg') },
  {
    name: 'mail-detail',
    shows: 'MailDetailBox',
    steps: openBox('lijun', 'mail', '/game/features/mail/mailDetailBox.ts', 'MailDetailBox', 1),
  },
  { name: 'mail-thread', shows: 'NpcLetterView', steps: openBox('yanqing', 'msg', ...letters, 'offer') },
]
