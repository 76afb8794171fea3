/*
 * Runs single guide steps without a guide around them and watches when they end. Boxes are real,
 * while the server's answers are scripted and what it is asked gathers in `told`. Each test starts
 * as a player with guide 8, and dispose_game afterwards ends the run of a step that is still
 * going, so its listeners don't reach into the next test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { put } from '../../../../framework/runtime/events'
import { singleton } from '../../../../framework/runtime/singleton'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import { getUserField } from '../../../core/player/userField'
import { UserInfoService } from '../../../core/player/userInfoService'
import { playAs } from '../../../core/testing'
import { boxNames, openBoxes, tapOn, testFeature } from '../../../ui/featureTest'
import type { GuideStep } from './guideStep'
import { ReportStep } from './reportStep'
import { TalkStep } from './showSteps'
import { WaitBoxesStep } from './waitSteps'

const { answers, told, pass } = testFeature(null, ['npc', 'guide'], ['npc', 'icon_adjust', 'item', 'param'])

beforeEach(() => playAs({ uId: 7, guide: 8, lv: 1, mainTask: { id: 1, do: 0, pg: 0 } }))
afterEach(() => put('dispose_game'))

function begin(step: GuideStep): ReturnType<typeof vi.fn> {
  // A step calls this from dispose but not from stop, so one call means that it came to its proper
  // end.
  const over = vi.fn()
  step.setCallback(over).execute()
  return over
}

test('what has been said makes room; a dialogue may lie over all boxes', async () => {
  const over = begin(new TalkStep(['a', 'b'], [{ t: 34, topBox: true }]))
  await pass(100)
  const [view] = openBoxes()
  expect(UI.isTopBoxChild(view!)).toBe(true)
  tapOn(view!)
  // Two lines need two taps: the first only leads on to the second line.
  expect(over).not.toHaveBeenCalled()
  tapOn(view!)
  expect([over.mock.calls.length, boxNames()]).toEqual([1, []])
})

test('a report marks the guide, goes on at once, and holds news back until its rewards are seen', async () => {
  answers['u.l'] = () => ({ awards: [{ propId: 101, num: 5 }] })
  const over = begin(new ReportStep(4, true))
  await pass(100)
  // Step 4 sets 1 << 4, which is 16, and 8 | 16 makes 24. The callback has run although the panel
  // is still open.
  expect([getUserField('guide'), over.mock.calls.length, boxNames()]).toEqual([24, 1, ['CommonRewardPanel']])
  expect(told).toEqual(['u.l {"step":4}'])
  expect(singleton(UserInfoService).isLockChange).toBe(true)
  // Closing the panel is what releases the lock.
  UI.clearBox()
  await pass(1000)
  expect(singleton(UserInfoService).isLockChange).toBe(false)
})

test('a guide waits for boxes, but never for none', () => {
  const [first, second] = [UI.openBox(new UIComponent()), UI.openBox(new UIComponent())]
  // Of two boxes, the first to go satisfies a wait for one. A wait for three ends when none is
  // left, since a third would never come.
  const one = begin(new WaitBoxesStep(1))
  const three = begin(new WaitBoxesStep(3))
  UI.remove(first!)
  expect([one.mock.calls.length, three.mock.calls.length]).toEqual([1, 0])
  UI.remove(second!)
  expect(three).toHaveBeenCalledOnce()
})
