/*
 * Stages the story scenes and the guided fight without playing through to them. Both kinds of step
 * first hide the home with `leaveHome`, then build the scene or fight inside the page and drive it
 * to a chosen moment, by taps for a scene and by events for the fight. That moment depends on
 * fixed pauses, so a change to the length of an animation can shift what the picture shows.
 */
import type { Page } from 'playwright'
import { waitForView } from '../inGame'
import { goHome } from '../login'
import type { Screen } from '../screen'

declare const ombrel: any

/** Nothing of the home may lie over what new players see before they have one. */
async function leaveHome(page: Page, player: string): Promise<void> {
  await goHome(page, player)
  await page.evaluate(async () => {
    const opener = '/game/core/openers/moduleOpener.ts'
    const { ModuleOpener } = await import(/* @vite-ignore */ opener)
    // The source yields an empty module, so the call serves for the theme and the texts that the
    // scenes use.
    await ModuleOpener({ name: 'guide', source: async () => ({}), theme: 'juqing', locale: 'guide' })
    const { _menuLayer, _panelLayer } = ombrel.UI.instance
    // The layers are hidden, not removed; the home goes on existing beneath the scene.
    _menuLayer.visible = _panelLayer.visible = false
  })
}

/** So many lines of a scene are tapped away, then it goes on for a while. */
const tell = (player: string, scene: string, lines: number, ms: number) => async (page: Page) => {
  await leaveHome(page, player)
  await page.evaluate(async (name) => {
    // Only the first letter changes: FirstStoryScene is looked for in firstStoryScene.ts, while
    // the export keeps its capital. A new scene has to follow this naming.
    const source = `/game/features/guide/story/${name[0]!.toLowerCase()}${name.slice(1)}.ts`
    const { [name]: Scene } = await import(/* @vite-ignore */ source)
    const { UI, getConfig } = ombrel
    // The third and fourth scenes take the second plot, open as a top box and get a callback; the
    // others take the first plot and are run with a number.
    const isLate = /^(Third|Fourth)/.test(name)
    const { plot } = getConfig('guide_json', isLate ? 2 : 1)
    const talks = plot.map(({ text }: { text: string }) => text)
    if (isLate) UI.openTopBox(new Scene(talks, plot, () => {}))
    else UI.runScene(new Scene(talks, plot, 1))
  }, scene)
  for (let line = 0; line < lines; line++) {
    // Each tap waits for a line to be there, or it would be lost on the scene. With 0 lines the
    // loop is skipped and only the time below counts.
    await waitForView(page, 'GuideTalkView')
    await page.waitForTimeout(300)
    await page.mouse.click(375, page.viewportSize()!.height / 2)
  }
  await page.waitForTimeout(ms)
  // Lines go on by themselves, and the last one leads on to another scene.
  await page.evaluate(() => {
    // Stopping the clocks keeps the present line in place until the picture is taken. Views are
    // found by class name, so this relies on names that were not shortened.
    const views: any[] = ombrel.UI.instance._components
    for (const view of views) if (view.constructor.name === 'GuideTalkView') view.clock?.dispose()
  })
}

/** The staged fight after so many rounds; the traitor comes before the last one. */
const fight = (player: string, rounds: number) => async (page: Page) => {
  await leaveHome(page, player)
  await page.evaluate(async (rounds) => {
    const source = '/game/features/guide/fight/guideFightBuilder.ts'
    const { GuideFightBuilder } = await import(/* @vite-ignore */ source)
    const { put } = ombrel
    new GuideFightBuilder().execute()
    const pause = (ms: number) => new Promise((done) => setTimeout(done, ms))
    await pause(3000)
    // Rounds before the twelfth take 600 ms, later ones 1800 ms. Thirteen rounds thus last 10.2
    // seconds after the first pause, five last 3. The events for new fighters precede the step of
    // their round, and the second is reached only by the later screen.
    for (let round = 1; round <= rounds; round++) {
      if (round === 4) put('guide_fighter_appear', 1)
      if (round === 13) put('guide_fighter_appear', 2)
      await pause(300)
      put('replay_one_step')
      await pause(round < 12 ? 300 : 1500)
    }
    put('guide_fight_talk', { talk: 'guide@fight2_7', id: 1, dir: 'left' })
  }, rounds)
  await page.waitForTimeout(600)
}

export const screens: Screen[] = [
  { name: 'story-brook', shows: 'GuideTalkView', steps: tell('lujunyi', 'FirstStoryScene', 0, 3000) },
  { name: 'story-found', shows: 'GuideTalkView', steps: tell('guansheng', 'FirstStoryScene', 1, 1600) },
  { name: 'story-meeting', shows: 'GuideTalkView', steps: tell('qinming', 'FirstStoryScene', 2, 1600) },
  { name: 'story-name', shows: 'NameBox', steps: tell('huyanzhuo', 'FirstStoryScene', 4, 2500) },
  { name: 'story-cliff', shows: 'SecondStoryScene', steps: tell('chaijin', 'SecondStoryScene', 0, 1200) },
  { name: 'story-masters', shows: 'GuideTalkView', steps: tell('liying', 'SecondStoryScene', 0, 5600) },
  { name: 'story-tyrant', shows: 'GuideTalkView', steps: tell('zhutong', 'SecondStoryScene', 2, 6500) },
  { name: 'story-fallen', shows: 'GuideTalkView', steps: tell('luzhishen', 'ThirdStoryScene', 0, 2200) },
  { name: 'story-shadow', shows: 'GuideTalkView', steps: tell('zhangqing', 'ThirdStoryScene', 1, 4000) },
  { name: 'story-help', shows: 'GuideTalkView', steps: tell('yangzhi', 'ThirdStoryScene', 2, 5500) },
  { name: 'story-city', shows: 'GuideTalkView', steps: tell('xuning', 'FourthStoryScene', 0, 3000) },
  { name: 'story-street', shows: 'FourthStoryScene', steps: tell('suochao', 'FourthStoryScene', 3, 3600) },
  { name: 'guide-fight', shows: 'GuideFightView', steps: fight('daizong', 5) },
  { name: 'guide-fight-late', shows: 'GuideFightView', steps: fight('liutang', 13) },
]
