/*
 * Runs the panel for choosing a sect inside a played fight, with timers moved by hand and the
 * socket replaced. look() opens the panel and lets it settle, the tap helpers turn its tabs, and
 * asked keeps the choices that were sent. The tests cover which sexes a sect takes, when the story
 * goes on, and when blows are struck.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { TouchEvent } from '../../../../engine/display/touch'
import { resources } from '../../../../engine/resource/resourceManager'
import { getLocale } from '../../../../framework/data/locale'
import { getSocket } from '../../../../framework/net/socket'
import { UI } from '../../../../framework/ui/ui'
import type { TabBar } from '../../../../framework/ui/widgets/lists'
import { pass, playFights } from '../../../battle/panel/testing'
import { screens } from '../../../core/session/screens'
import { playAs } from '../../../core/testing'
import { allSects } from '../../../shared/world/sects'
import { SelectGroupFightPanel } from './selectGroupFightPanel'

const man = {
  sex: 1,
  skin: [1, 2, 3, 1, 1, 1, 0, 0, 1],
  group: 0,
  lv: 12,
  mainTask: { id: 16, do: 0, pg: 0 },
}
const game = playFights(() => man, ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'])

const asked: unknown[] = []
let answer: () => object
beforeAll(async () => {
  await Promise.all([getLocale().init('group'), getLocale().init('gp'), resources.load('group_json')])
})
beforeEach(() => {
  asked.length = 0
  answer = () => ({ s: 0 })
  // Answers every request alike but records only gp.d, so other traffic does not disturb the
  // comparisons.
  vi.spyOn(getSocket(), 'request').mockImplementation(async ({ route, p }: any) => {
    if (route === 'gp.d') asked.push([route, p])
    return answer() as any
  })
  screens.confirm = async () => 'yes'
})

afterEach(() => UI.remove(SelectGroupFightPanel))

async function look(goOn = () => {}): Promise<SelectGroupFightPanel> {
  await SelectGroupFightPanel.enter(goOn)
  pass(100)
  return UI.getUIComponent(SelectGroupFightPanel)!
}

/**
 * Lets the promises of a choice run out too, which the plain pass() is not awaited for.
 */
const settle = () => vi.advanceTimersByTimeAsync(10)
const tapOn = (tabs: TabBar, at: number) => {
  tabs.getElementAt(at)!.dispatch(TouchEvent.TAP)
  pass(40)
}
const turnTo = (panel: SelectGroupFightPanel, sect: number) => tapOn(panel.tab_group, sect - 1)

test('each sect shows whom it takes, and nobody is chosen who does not take the player', async () => {
  const panel = await look()
  const shown = () => [panel.tab_sex.selectedIndex + 1, panel.img_tip.visible]
  const seen = allSects.map(({ id }) => {
    turnTo(panel, id)
    return shown()
  })
  // The sex in view carries over from sect to sect. The man starts as 1, the third sect takes only
  // women and turns him to 2, and later sects open to both leave it there.
  expect(seen).toEqual(allSects.map(({ sex }, at) => [sex === 3 ? (at < 2 ? 1 : 2) : sex, sex !== 3]))
  turnTo(panel, 3)
  tapOn(panel.tab_sex, 0)
  // The tap on the tab for men is refused before it takes effect, so index 1 stays selected and
  // the reason is told.
  expect([panel.tab_sex.selectedIndex, game.tips.at(-1)]).toEqual([1, '峨眉只收女弟子'])
  game.tips.length = 0
  panel.btn_confirm.dispatch('touchTap')
  await settle()
  // The button checks the player's own sex, not the one in view, and gives the same reason without
  // sending anything.
  expect([asked, game.tips, panel.isEnter]).toEqual([[], ['峨眉只收女弟子'], true])
})

test('the story goes on with the answer to a choice, and waits where there is none', async () => {
  const goOn = vi.fn()
  const panel = await look(goOn)
  turnTo(panel, 4)
  // A refusal must leave the panel open and the story waiting, so that the player can choose
  // again.
  answer = () => {
    throw Object.assign(new Error('refused'), { status: 1 })
  }
  panel.btn_confirm.dispatch('touchTap')
  await settle()
  expect([panel.isEnter, goOn.mock.calls.length]).toEqual([true, 0])
  answer = () => ({ s: 0 })
  panel.btn_confirm.dispatch('touchTap')
  panel.btn_confirm.dispatch('touchTap')
  await settle()
  // Three taps make two requests: the refused one, and a single one for the double tap.
  expect(asked).toEqual([
    ['gp.d', { gId: 4 }],
    ['gp.d', { gId: 4 }],
  ])
  expect([panel.isEnter, goOn.mock.calls.length]).toEqual([false, 1])
  // Whoever has a sect by now has nothing to choose.
  playAs({ uId: 5, ...man, group: 4 })
  // The panel is skipped for a member of a sect, and goOn is called at once, for the second time
  // in this test.
  await SelectGroupFightPanel.enter(goOn)
  expect([UI.hasUIComponent(SelectGroupFightPanel), goOn.mock.calls.length]).toEqual([false, 2])
})

test('the blows of a sect are seen only while its fights show', async () => {
  const panel = await look()
  const blows = vi.spyOn(panel, 'actAttackItem')
  pass(1500)
  expect(blows).not.toHaveBeenCalled()
  tapOn(panel.tab_tab, 1)
  pass(1100)
  expect(blows.mock.calls.length).toBeGreaterThan(0)
  // The dummy has a single hit point and must still have it after being struck.
  expect(panel._data.ms[0]!.hp).toBe(1)
  tapOn(panel.tab_tab, 0)
  blows.mockClear()
  pass(1500)
  expect(blows).not.toHaveBeenCalled()
})
