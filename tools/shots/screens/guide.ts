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

/** The finger on a control of the home, whose neighbours are dark. */
const point = (player: string, target: string, isRect: boolean) => async (page: Page) => {
  await goHome(page, player)
  await page.evaluate(
    async ([target, isRect]) => {
      const source = '/game/features/guide/steps/clickStep.ts'
      const { ClickStep } = await import(/* @vite-ignore */ source)
      const step = new ClickStep(target, '武学之道，贵在勤修。点开这里，看看你的第一本秘籍。').setRole(4)
      ;(isRect ? step.setRect() : step).execute()
    },
    [target, isRect] as const,
  )
  await page.waitForTimeout(2000)
}

export const screens: Screen[] = [
  { name: 'guide-click', shows: 'GuideClickView', steps: point('tongguan', 'guide_menu_wuxue', false) },
  { name: 'guide-area', shows: 'GuideClickView', steps: point('yangjian', 'guide_menu_wuxue', true) },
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
