/*
 * Feeds mail lists and letter threads into the cache and checks the order and states that the
 * model reads back from it. The model keeps no list itself, so emptying the cache before each test
 * is enough to part them.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../framework/data/cache'
import type { LetterThread, Mail } from '../shared/letters'
import { MailModel } from './mailModel'

// Vitest lifts these calls above the imports, so the model loads with empty network modules.
vi.mock('../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../engine/net/httpRequest', () => ({}))

const award = [{ propId: 101, num: 1 }]
const mail = (mId: number, time: number, fields: Partial<Mail> = {}): Mail =>
  Object.assign({ mId, time, isAw: 0 as const, isRe: 0 as const }, fields)
const model = MailModel.Instance

beforeEach(() => cache.reset())

test('what is still to be done comes first, the newest on top, and each mail shows how it lies', () => {
  // Mail 5 is done though still sealed: with an award only `isAw` counts, without one `isRe`.
  const l = [
    mail(1, 10),
    mail(2, 30, { award, isAw: 1, isRe: 1 }),
    mail(3, 40, { isRe: 1 }),
    mail(4, 5, { award, isRe: 1 }),
    mail(5, 50, { award, isAw: 1 }),
  ]
  cache.set(MailModel.CACHE, { l })
  expect(model.getProxy().map((each) => [each.mId, model.getState(each)])).toEqual([
    [1, 'closed_without_item'],
    [4, 'open_with_item_1'],
    [5, 'closed_with_item'],
    [3, 'open_without_item'],
    [2, 'open_with_item_2'],
  ])
  expect(model.getReads()).toEqual([4, 3, 2])
  expect(model.getMsgProxy()).toEqual([])
})

test('letters not yet opened come first, then those that wait for the player', () => {
  // Equal statuses keep their cached order, so thread 1 stays before 3.
  const sl: LetterThread[] = [2, 1, 0, 1].map((status, at) => ({ cId: at, status, info: [] }))
  cache.set(MailModel.CACHE, { l: [], sl })
  expect(model.getMsgProxy().map(({ cId }) => cId)).toEqual([2, 1, 3, 0])
  expect(MailModel.formatMsgDesc('{playername}，见字如晤', '沈青崖')).toBe('沈青崖，见字如晤')
})
