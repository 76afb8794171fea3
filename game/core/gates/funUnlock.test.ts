/*
 * Drives the one `FunUnlockManager` through openings, tips, button visibility and announcements,
 * with small tables and a made-up player. `reach` changes the player's record and raises the
 * events that clear remembered answers, while `lvupPanel_remove` or `main_task_progress` sets the
 * announcing going. The manager is shared by the tests, so `beforeEach` starts a new game at level
 * 1; `tips` and `boxes` collect what the player would see.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { on, put } from '../../../framework/runtime/events'
import { setOption } from '../../../framework/runtime/options'
import { FunKey } from '../../shared/funKey'
import { screens } from '../session/screens'
import { playAs, setTable, testClock, useTexts } from '../testing'
import { FunUnlockManager, unlockPorts } from './funUnlock'

// Vitest hoists these mocks above the imports, so the rules load without the real network modules.
vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

const { wuxue, arena, guild, guildBoss, dailyBoss, menuDaily, arm, gem, chat, armSkin, youli } = FunKey
const unlocks = FunUnlockManager.i
let tips: string[] = []
/** The boxes that the player would have before them. */
let boxes: { key: FunKey; close: () => void }[] = []

setTable('main_task', [
  { id: 3, order: '1-3', name: '初入江湖' },
  { id: 4, order: '1-4', name: '拜师' },
])
// By quest the order is gem, youli, armSkin, because of the two at quest 50 the lower level goes
// first. By level it is guildBoss, wuxue, arm, arena, dailyBoss. `chat` has neither field and is
// in no list.
setTable('open_level', {
  [wuxue]: { id: wuxue, name: '武学', lv: 5, hide: 1, guideId: 1 },
  [arm]: { id: arm, name: '神兵', lv: 5, guideId: 2 },
  [arena]: { id: arena, name: '华山论剑', lv: 10, hide: 1, guideId: 1 },
  [gem]: { id: gem, name: '宝石', taskId: 4, lv: 8, hide: 1, guideId: 1 },
  [guildBoss]: { id: guildBoss, name: '聚义大会', lv: 3 },
  [dailyBoss]: { id: dailyBoss, name: '日常历练', lv: 30 },
  [chat]: { id: chat, name: '聊天' },
  [armSkin]: { id: armSkin, name: '神兵外观', taskId: 50, lv: 91, guideId: 1 },
  [youli]: { id: youli, name: '游历', taskId: 50, lv: 90, guideId: 1 },
})

function reach(record: { lv?: number; mainTask?: { id: number; do: number }; guildId?: number }): void {
  Object.assign(cache.get('User.getInfo').i, record)
  // Without these events a `false` remembered from an earlier question would be returned again.
  // Neither of them begins an announcement.
  put('user_lv_change')
  put('main_task_id_change')
}

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  put('dispose_game')
  useTexts()
  testClock.set(1)
  tips = []
  boxes = []
  screens.tooltip = (text) => tips.push(text)
  unlockPorts.showBox = (key, close) => {
    boxes.push({ key, close })
    return { dispose() {} }
  }
  playAs({ uId: 1, lv: 1, mlv: 1, mainTask: { id: 1, do: 0 }, guildId: 0 })
  // Whatever is open at this moment counts as announced, so the record has to be in place first.
  // At level 1 and quest 1 both lists start with nothing announced.
  unlocks.init()
})

test('a closed function says why, once', () => {
  // The first call remembers `false`; the second wants a tip and therefore goes past the
  // remembered answer.
  expect([unlocks.isOpen(arena), unlocks.isOpen(arena, true)]).toEqual([false, false])
  expect([unlocks.isOpen(gem, true), unlocks.isOpen(guild, true), unlocks.isOpen()]).toEqual(
    Array(3).fill(false),
  )
  // `guild` has no row and the last call has no key, so neither has a condition to report.
  expect(tips).toEqual(['等级达到10开启华山论剑', '等级达到8开启宝石'])
  expect([unlocks.openCondition(arena), unlocks.openCondition(FunKey.empty)]).toEqual([
    '等级达到10开启',
    false,
  ])
  reach({ lv: 10 })
  expect([unlocks.isOpen(arena), unlocks.openCondition(arena)]).toEqual([true, ''])
})

test('some quests before it opens the level does not count yet', () => {
  expect(unlocks.isOpen(gem, false, '', 1)).toBe(false)
  // One quest early the condition is just quest 4 - 1 = 3, so level 1 is enough; the full row
  // still wants level 8.
  reach({ mainTask: { id: 3, do: 0 } })
  expect([unlocks.isOpen(gem, false, '', 1), unlocks.isOpen(gem)]).toEqual([true, false])
  const around = (id: number, done: number) => {
    reach({ mainTask: { id, do: done } })
    return [unlocks.isPreNotOpen(gem), unlocks.isOpen2(gem), unlocks.canPreDone(gem)]
  }
  expect([around(2, 1), around(3, 0), around(3, 1), around(4, 0)]).toEqual([
    [true, false, false],
    [true, false, true],
    [false, true, false],
    [false, true, false],
  ])
})

test('the daily fights are open with those of the guild, for its members', () => {
  // Level 3 is enough for `guildBoss` but not for `dailyBoss`, which is asked without a tip, so
  // only the missing guild is reported.
  reach({ lv: 3 })
  expect([unlocks.isOpen(menuDaily), unlocks.isOpen(menuDaily, true), tips]).toEqual([
    false,
    false,
    ['你未加入帮会'],
  ])
  reach({ guildId: 7 })
  expect(unlocks.isOpen(menuDaily)).toBe(true)
  reach({ guildId: 0, lv: 30 })
  expect(unlocks.isOpen(menuDaily)).toBe(true)
})

test('who hears of an opening finds all buttons as they are then', () => {
  const button = { visible: true, includeInLayout: true }
  const seen: boolean[] = []
  const handles = [
    unlocks.bindVisibleFun(gem, () => seen.push(button.visible)),
    unlocks.bindVisible(arena, button as any),
  ]
  // The callback was bound before the button, yet it has to find the arena button shown again:
  // told in binding order, it would still see `false`.
  reach({ lv: 10 })
  unlocks.checkVisible()
  expect(seen).toEqual([true, true])
  for (const handle of handles) handle.dispose()
})

test('what opens is announced one by one, quests first, when the level-up box has gone', () => {
  const events: unknown[] = []
  const shown: boolean[] = []
  unlocks.bindVisibleFun(arena, (isShown) => shown.push(isShown))
  const listeners = ['module_unlock', 'module_open_end', 'module_unlock_done'].map((event) =>
    on(event, (key) => events.push([event, key])),
  )
  reach({ lv: 10, mainTask: { id: 4, do: 0 } })
  expect([events, unlocks.isOpen1(gem)]).toEqual([[], false])
  put('lvupPanel_remove')
  // The gem's box is still open, so the second event finds the manager guiding and starts nothing.
  put('main_task_progress')
  expect([boxes.map(({ key }) => key), unlocks.isGuiding(), unlocks.isOpen1(gem)]).toEqual([
    [gem],
    true,
    true,
  ])
  // Closing starts the next announcement before its own end is reported. guildBoss ends at once
  // and starts wuxue inside that same call, hence two `module_open_end` in a row and the gem's
  // `module_unlock_done` last.
  boxes[0].close()
  expect(events.splice(0)).toEqual([
    ['module_unlock', gem],
    ['module_unlock', guildBoss],
    // A function without box or guide is over at once.
    ['module_unlock', wuxue],
    ['module_open_end', undefined],
    ['module_open_end', undefined],
    ['module_unlock_done', gem],
  ])
  // Once at binding, then once each for gem, guildBoss and wuxue.
  expect(shown).toEqual([false, true, true, true])
  // Next comes arm, whose guide opens no box and holds up the arena until `one_guide_over`.
  boxes[1].close()
  expect([boxes.length, unlocks.isGuiding()]).toEqual([2, true])
  // The guide of the divine weapon is over.
  put('one_guide_over')
  expect(boxes.map(({ key }) => key)).toEqual([gem, wuxue, arena])
  for (const { dispose } of listeners) dispose()
})

test('who comes back hears nothing of old functions, nor of the former player', () => {
  reach({ lv: 5 })
  put('lvupPanel_remove')
  put('lvupPanel_remove')
  expect(boxes.map(({ key }) => key)).toEqual([wuxue])
  put('dispose_game')
  playAs({ uId: 2, lv: 6, mlv: 6, mainTask: { id: 1, do: 0 } })
  unlocks.init()
  // At level 6 the new list already stands at arena, which needs 10, so nothing is due and the
  // former player's box remains the only one.
  put('main_task_progress')
  expect([boxes.length, unlocks.isGuiding(), unlocks.isOpen1(wuxue), unlocks.isOpen1(chat)]).toEqual([
    1,
    false,
    true,
    false,
  ])
})

test('without guides everything is announced in one go', () => {
  setOption('skipGuide', '1')
  unlockPorts.showBox = (_key, done) => {
    done()
    return { dispose() {} }
  }
  reach({ lv: 30, mainTask: { id: 4, do: 0 } })
  put('lvupPanel_remove')
  expect([unlocks.isGuiding(), unlocks.isOpen1(dailyBoss)]).toEqual([false, true])
  setOption('skipGuide')
})

test('a quest opens what the level is enough for, whatever else waits for a higher one', () => {
  // armSkin needs level 91 and stays closed; placed before youli in the list, it would block it.
  reach({ lv: 90, mainTask: { id: 50, do: 0 } })
  put('lvupPanel_remove')
  boxes[0].close()
  expect(boxes.map(({ key }) => key)).toEqual([gem, youli])
})
