/*
 * Shows the guide's ways of speaking and pointing: a spoken line, a finger on a control, the first
 * visit to a function, and what stands in for the opening film. The builders `speak`, `point` and
 * `firstVisit` take a player and the details, and return steps for a page. Inside the browser they
 * load the game's own classes and run them directly, so the guide needn't be played up to that
 * point. Fixed waits at the end give the view time to appear.
 */
import type { Page } from 'playwright'
import { FunKey } from '../../../game/shared/funKey'
import { type Opener, openWindow } from '../inGame'
import { goHome } from '../login'
import { goGrown } from '../player'
import type { Screen } from '../screen'

declare const ombrel: any

/** Somebody speaks; a line of a story, which goes on by itself. */
const speak = (player: string, talk: string, role: object, isTimed: boolean) => async (page: Page) => {
  await goHome(page, player)
  // The arguments cross into the browser as one tuple; `as const` keeps the type of each place, so
  // the text, the role and the flag stay distinct. The view takes lists of lines and roles, here
  // with one of each.
  await page.evaluate(
    async ([talk, role, isTimed]) => {
      const source = '/game/ui/guideTalk/guideTalkView.ts'
      const { GuideTalkView } = await import(/* @vite-ignore */ source)
      ombrel.UI.openBox(new GuideTalkView(), [talk], [role], isTimed)
    },
    [talk, role, isTimed] as const,
  )
  await page.waitForTimeout(3000)
}

/** The finger on a control of the home, whose neighbours are dark. */
const point = (player: string, isRect: boolean) => async (page: Page) => {
  await goHome(page, player)
  await page.evaluate(async (isRect) => {
    const folder = '/game/features/guide/steps'
    const { ClickStep } = await import(/* @vite-ignore */ `${folder}/clickStep.ts`)
    const { CountInStep } = await import(/* @vite-ignore */ `${folder}/waitSteps.ts`)
    const { formatSteps } = await import(/* @vite-ignore */ `${folder}/formatSteps.ts`)
    const step = new ClickStep('guide_menu_wuxue', '武学要一招一式地练。点开这里，看看你的第一本秘籍。')
    // `formatSteps` gets the two steps in playing order and hands back the first. Only that one is
    // executed from here; the click step must come on through it. With `isRect` the step is
    // switched by `setRect` before it goes into the list, whose result is used as the step.
    const { first } = await formatSteps([new CountInStep(), isRect ? step.setRect() : step])
    first.execute()
  }, isRect)
  await page.waitForTimeout(2000)
}

/** What a function's own guide shows first, where the player meets it. */
const firstVisit =
  (player: string, key: FunKey, lv: number, opener: Opener, ...args: unknown[]) =>
  async (page: Page): Promise<void> => {
    // Three things in this order: the player grows to the level, the mark `guide_` plus key is set
    // to 0, and only then the window opens. Were the mark reset after opening, the window would
    // already have read the old value. For the guild the key serves twice, once for the mark and
    // once as the argument of 'FunGuide'.
    await goGrown(page, player, lv)
    await page.evaluate(async (key) => {
      const source = '/game/core/player/gameSet.ts'
      const { setGameSetValue } = await import(/* @vite-ignore */ source)
      setGameSetValue(`guide_${key}`, 0)
    }, key)
    await openWindow(page, opener, ...args)
    await page.waitForTimeout(6000)
  }

/** What a page shows in place of the film with which the tale begins. */
async function beginTale(page: Page): Promise<void> {
  await goHome(page, 'mengkang')
  await page.evaluate(async () => {
    const source = '/game/features/guide/small/openingVideoStep.ts'
    const { OpeningVideoStep } = await import(/* @vite-ignore */ source)
    new OpeningVideoStep().execute()
  })
  await page.waitForTimeout(800)
}

/**
 * The levels differ per function, from 3 for the region to 32 for travel. 'guide-region' passes 2
 * on to its opener, and 'guide-travel' passes nothing.
 */
export const screens: Screen[] = [
  { name: 'guide-mist', shows: 'StoryMist', steps: beginTale, isLast: true },
  {
    name: 'guide-region',
    shows: 'GuideClickView',
    steps: firstVisit('lishishi', FunKey.mapEnter, 3, 'jumptoMap', 2),
  },
  {
    name: 'guide-travel',
    shows: 'GuideClickView',
    steps: firstVisit('zhangshun', FunKey.youli, 32, 'openFateFind'),
  },
  {
    name: 'guide-guild',
    shows: 'GuideClickView',
    steps: firstVisit('ruanxiaoer', FunKey.guild, 22, 'FunGuide', FunKey.guild),
  },
  {
    name: 'guide-treasures',
    shows: 'GuideClickView',
    steps: firstVisit('ruanxiaowu', FunKey.tujian, 14, 'FunGuide', FunKey.tujian),
  },
  { name: 'guide-click', shows: 'GuideClickView', steps: point('tongguan', false) },
  { name: 'guide-area', shows: 'GuideClickView', steps: point('yangjian', true) },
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
