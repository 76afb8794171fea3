/*
 * Tests conditions, sect positions, function guides and invitations together on small tables and a
 * fixed clock. Each test sets the player with `playAs` and then asks; session, cache and session
 * values are reset before each, since the modules keep state between calls.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { on, put } from '../../../framework/runtime/events'
import { FunKey } from '../../shared/funKey'
import { guideOpeners } from '../openers/guideOpeners'
import { openerPorts } from '../openers/openerPorts'
import { screens } from '../session/screens'
import { changeGuiding, resetSessionValues } from '../session/sessionValues'
import { playAs, setTable, testClock, useTexts } from '../testing'
import { checkCondition, getConditionText } from './conditions'
import { getGameSetValue, setGameSetValue } from './gameSet'
import { canShowInvite, isGuideStepPending, isInviteRefusedToday, showFunGuideOnce } from './guides'
import { getPositionBonus, getSectPositionTitle } from './sectPosition'

vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  useTexts()
  put('dispose_game')
  cache.reset()
  resetSessionValues()
  setTable('main_task', [
    { id: 1, order: '1-1', name: '初出茅庐' },
    { id: 2, order: '1-2', name: '林中遇险' },
  ])
  // Both functions wait for quest 5, but only the gem row has a guide to start.
  setTable('open_level', { [FunKey.gem]: { taskId: 5, guide: [{}] }, [FunKey.fate]: { taskId: 5 } })
  setTable('group', { 2: { group: '武当' } })
  setTable('group_position', {
    1: { id: 1, atkPer: 0, name: '弟子' },
    2: { id: 2, atkPer: 20, name: '大师兄,大师姐' },
  })
  testClock.set(Date.parse('2026-03-04T12:00+08:00') / 1000)
})

test('what a player lacks, the level first', () => {
  const tips: string[] = []
  screens.tooltip = (text) => tips.push(text)
  playAs({ lv: 60, mlv: 80, mainTask: { id: 1, do: 0 } })
  // The higher of `lv` and `mlv` counts: 80 is enough for 70.
  expect(checkCondition({ lv: 70 })).toBe(true)
  expect(checkCondition({ lv: 90, taskId: 2 })).toBe(false)
  // Quest 2 is wanted, so the text names quest 1, the one to finish first.
  expect(checkCondition({ taskId: 2 }, true, '宝石')).toBe(false)
  // With `show` off the answer is the same but no third tip is added.
  expect(checkCondition({ taskId: 2 }, false)).toBe(false)
  expect(tips).toEqual(['等级达到90开启', '完成任务1-1.初出茅庐开启宝石'])
  playAs({})
  // A record without a level counts as level 1.
  expect([getConditionText({ lv: 2 }), getConditionText({ lv: 1 })]).toEqual(['等级达到2开启', ''])
})

test('a position has a title and strengthens', () => {
  const titles = [getSectPositionTitle(2, 2), getSectPositionTitle(1, 2, 2), getSectPositionTitle(2, 1, 0)]
  expect(titles).toEqual(['大师姐', '武当-弟子', '散人'])
  playAs({})
  expect(getPositionBonus('atk')).toBe(1)
  playAs({ pos: 2 })
  // An `atkPer` of 20 gives 1 + 20/100 = 1.2; the row has nothing for `def`, which stays at 1.
  expect([getPositionBonus('atk'), getPositionBonus('def')]).toEqual([1.2, 1])
})

test('a function guides once', () => {
  playAs({ uId: 1 })
  // Without a guide bundle `showFunGuideOnce` would return false before starting anything.
  vi.spyOn(openerPorts, 'findBundle').mockReturnValue(async () => ({}))
  const started = vi.spyOn(guideOpeners, 'FunGuide').mockResolvedValue()
  // The first two calls save nothing, so the third is still a first time; it saves, and the fourth
  // is refused.
  expect([false, false, true, true].map((save) => showFunGuideOnce(FunKey.gem, save))).toEqual([
    true,
    true,
    true,
    false,
  ])
  expect(started).toHaveBeenCalledTimes(3)
  expect(showFunGuideOnce(FunKey.fate)).toBe(false)
})

test('guides wait for their quest', () => {
  // Gem is pending only at quest 5 with `do` 0. Fate is pending everywhere except at quest 5 with
  // `do` 1; where both are, gem is asked first and wins.
  const pending = [4, 5, 6].flatMap((id) =>
    [0, 1].map((done) => {
      playAs({ mainTask: { id, do: done } })
      return isGuideStepPending(FunKey.gem) ? 'gem' : isGuideStepPending(FunKey.fate)
    }),
  )
  expect(pending).toEqual([true, true, 'gem', false, true, true])
})

test('invitations come when nothing else is going on and the player wants them', () => {
  playAs({ uId: 2 })
  expect(canShowInvite()).toBe(true)
  changeGuiding(true)
  expect(canShowInvite()).toBe(false)
  changeGuiding(false)
  // The listener's answer is what `canPopUp` pulls, so it has to be disposed of before the later
  // checks.
  const replay = on('fight_is_replaying', () => true)
  expect(canShowInvite()).toBe(false)
  replay.dispose()
  const today = Date.parse('2026-03-04T11:00+08:00') / 1000
  // 28 days before 4 March 2026 is 4 February: the same day of the month must not pass for today.
  const refusals = [today, today - 31 * 86_400, today - 28 * 86_400].map((time) => {
    setGameSetValue('inviteFightToday', time)
    return isInviteRefusedToday()
  })
  expect(refusals).toEqual([true, false, false])
  // The last refusal left in the settings is not of today, so only this 2 can block the
  // invitation.
  setGameSetValue('inviteFight', 2)
  expect([canShowInvite(), getGameSetValue('inviteFight')]).toEqual([false, 2])
})
