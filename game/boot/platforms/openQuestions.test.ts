/*
 * Drives the manager of opinion questions through level and quest events and checks which
 * questions come, in which order and when they stop. The table, the boxes and the wait for closed
 * boxes are replaced, so a test plays the closing of the last box by calling the function kept in
 * page.boxes.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { on, put } from '../../../framework/runtime/events'
import { setOption } from '../../../framework/runtime/options'
import { setLoginResult } from '../../core/session/loginResult'
import { playAs } from '../../core/testing'
import { OpenQuestionManager } from './openQuestions'
import { PlatformBase } from './platformBase'
import { setPlatform } from './registry'

/**
 * Hoisted because the mock factories below are lifted above the imports and use this record.
 */
const page = vi.hoisted(() => ({ boxes: [] as (() => void)[], opened: 0 }))
vi.mock('../../ui/views/noBoxRunner', () => ({
  NoBoxRunner: class {
    constructor(private readonly run: () => void) {}
    execute() {
      page.boxes.push(this.run)
      return this
    }
    dispose() {
      page.boxes = page.boxes.filter((run) => run !== this.run)
    }
  },
}))
vi.mock('./storeScoreBox', () => ({ StoreScoreNUVAHKBox: class {} }))
vi.mock('../../ui/views/uiOpen', () => ({ UIOpen: { openBox: () => page.opened++ } }))
vi.mock('../../../framework/data/tables', () => {
  // Sorted by level the list is 4, 2, 1, and row 3 is the only quest row. At level 10 row 4 is
  // already reached, so asking starts at row 2; row 5 has neither condition and enters no list.
  const rows = {
    1: { id: 1, type: 1, plat: 'zorbit', lv: 20 },
    2: { id: 2, type: 2, lv: 15 },
    3: { id: 3, type: 1, plat: 'other', taskId: 5 },
    4: { id: 4, type: 1, plat: 'zorbit', lv: 5 },
    5: { id: 5, type: 1 },
  }
  return { getConfig: (name: string) => (name === 'open_question_json' ? rows : null) }
})

const taps = vi.fn()
const rate = vi.fn()
on('question_tap', taps)
let manager: OpenQuestionManager

beforeEach(() => {
  vi.clearAllMocks()
  Object.assign(page, { boxes: [], opened: 0 })
  const platform = new PlatformBase()
  platform.setConstant('showStoreScoreUI', rate)
  setPlatform(platform)
  playAs({ lv: 10, mainTask: { id: 1, do: 0 } })
  manager = new OpenQuestionManager()
  manager.init()
})
afterEach(() => {
  // Without this the old manager could still hear the events of the next test.
  manager.reset()
  for (const name of ['plat', 'pf']) setOption(name)
})

test('what a player reaches is asked in its order, the rating once nothing is open', () => {
  put('lvupPanel_remove')
  expect(taps).not.toHaveBeenCalled()
  playAs({ lv: 30, mainTask: { id: 6, do: 0 } })
  put('lvupPanel_remove')
  // The quest first, then the rating, which holds up the rest.
  expect([taps.mock.calls.length, page.boxes.length, rate.mock.calls.length]).toEqual([1, 1, 0])
  // Runs the rating, which then lets row 1 through as the second tap. With both lists at their end
  // the manager drops its listeners, so the quest event below changes nothing.
  page.boxes[0]()
  expect([taps.mock.calls.length, rate.mock.calls.length]).toEqual([2, 1])
  put('main_task_progress')
  expect(taps).toHaveBeenCalledTimes(2)
  expect(manager.getQuestionList().map(({ id }) => id)).toEqual([1, 4])
})

test('a rating that waits for a box outlasts the other questions', () => {
  playAs({ lv: 15, mainTask: { id: 6, do: 0 } })
  put('lvupPanel_remove')
  playAs({ lv: 30 })
  // Row 1 is the last of its list, so the manager disposes its listeners here; the waiting rating
  // is held apart, and only reset removes it.
  put('lvupPanel_remove')
  expect([taps.mock.calls.length, page.boxes.length]).toEqual([2, 1])
  page.boxes[0]()
  expect(rate).toHaveBeenCalledOnce()
  manager.reset()
  expect(page.boxes).toEqual([])
})

// The platform's own rating stays uncalled in both cases: on this edition a channel other than 151
// gets nothing.
test.each([
  [151, 1],
  [1000, 0],
])('the store’s own box opens for channel %i: %i', (channelId, opened) => {
  setOption('plat', 'android')
  setOption('pf', 'nuvahk')
  setLoginResult({ channelId })
  manager.showUI()
  expect([page.opened, rate.mock.calls.length]).toEqual([opened, 0])
})
