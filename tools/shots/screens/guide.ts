import type { Page } from 'playwright'
import { goHome } from '../login'
import type { Screen } from '../screen'

/** Somebody speaks; a line of a story, which goes on by itself. */
const speak = (player: string, talk: string, role: object, isTimed: boolean) => async (page: Page) => {
  await goHome(page, player)
  await page.evaluate(
    async ([talk, role, isTimed]) => {
      const source = '/game/ui/guideTalk/guideTalkView.ts'
      const { GuideTalkView } = await import(/* @vite-ignore */ source)
      ;(globalThis as any).ombrel.UI.openBox(new GuideTalkView(), [talk], [role], isTimed)
    },
    [talk, role, isTimed] as const,
  )
  await page.waitForTimeout(3000)
}

export const screens: Screen[] = [
  {
    name: 'guide-talk',
    shows: 'GuideTalkView',
    steps: speak(
      'shien',
      '{name}，江湖路远，先随我来。前面便是襄阳，进了城，先去寻那只遗落的包袱。',
      { t: 4 },
      false,
    ),
  },
  {
    name: 'guide-talk-own',
    shows: 'GuideTalkView',
    steps: speak('caijing', '多谢。我记下了。', { t: -1 }, false),
  },
  {
    name: 'guide-talk-aside',
    shows: 'GuideTalkView',
    steps: speak('gaoqiu', '那一夜，风雪满楼。', {}, true),
  },
]
