/*
 * Checks which previews a player sees and what the condition text says, from the first quest to
 * past the last. The real tables and texts are loaded once, and each test starts from quest 1
 * unless it calls playAs again.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { getLocale } from '../../../framework/data/locale'
import { playAs, setTable } from '../../core/testing'
import texts from '../../resource/locate/zh_cn/systemPreview.json'
import { systemPreview } from '../../shared/growth/rows/systemPreview'
import { quests } from '../../shared/world/quests'
import { conditionText, visiblePreviews } from './previews'

vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

const openers = Object.values(systemPreview).map(({ value }) => Number(value))
/**
 * A player on this quest has come past every opening, whatever the order of the table.
 */
const last = Math.max(...openers)

beforeAll(() => {
  getLocale().add({ module: 'systemPreview', ...texts })
  setTable('system_preview', systemPreview)
  setTable('main_task', Object.fromEntries(quests.map((quest) => [quest.id, quest])))
})
beforeEach(() => {
  playAs({ mainTask: { id: 1, do: 0 } })
})

test('a new player sees just the next function, and how far it is', () => {
  const [next, ...others] = visiblePreviews()
  expect([next!.isLock, others]).toEqual([true, []])
  // The text holds the progress in full-width brackets. A function that opens at quest n needs n -
  // 1 quests done, and on quest 1 none is.
  const [, done, all] = /（(\d+)\/(\d+)）/.exec(conditionText('info3', next!))!
  expect([Number(done), Number(all)]).toEqual([0, Number(next!.c.value) - 1])
})

test('whoever has come past all of them sees all, and reads no condition once the main road has ended', () => {
  playAs({ mainTask: { id: last, do: 0 } })
  const previews = visiblePreviews()
  expect([previews.length, previews.some(({ isLock }) => isLock)]).toEqual([openers.length, false])
  // No quest has this id, so the current one has no row and the text is empty.
  playAs({ mainTask: { id: 99_999, do: 0 } })
  expect(conditionText('info1', previews[0]!)).toBe('')
})
