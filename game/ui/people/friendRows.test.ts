/*
 * Checks the order of friend lists and the texts of a row against a fixed clock and a player on
 * server 3.
 */
import { expect, test, vi } from 'vitest'
import { playAs, testClock, useTexts } from '../../core/testing'
import { type FriendRecord, type FriendRow, fillFriendRow, sortFriendList } from './friendRows'

// The rows made below have no player view, which the real function would be handed.
vi.mock('../../core/view/heads', () => ({ setHeadView: () => {} }))

const now = 1_800_000_000
const friend = (uId: number, online: number, acTime?: number) => ({ uId, online, acTime }) as FriendRecord

test('friends who play come first, then those seen last', () => {
  const list = [friend(5, 0, 10), friend(4, 1, 1), friend(2, 0, 10), friend(3, 1, 99), friend(1, 0, 70)]
  // Both who play tie, so uId decides and their acTime of 1 and 99 does not count. Then 70 comes
  // before the two with 10, again by uId.
  expect(sortFriendList(list).map(({ uId }) => uId)).toEqual([3, 4, 1, 2, 5])
  // The list passed in must keep its order.
  expect(list[0]!.uId).toBe(5)
})

test('a row tells whether somebody is there, and from which server he comes', () => {
  useTexts()
  testClock.set(now)
  playAs({ sId: 3 })
  const texts = (record: Partial<FriendRecord>) => {
    const [img_on_off_line, lbl_time, lbl_name, lbl_zhanli, lbl_level] = [{}, {}, {}, {}, {}]
    const row = { img_on_off_line, lbl_time, lbl_name, lbl_zhanli, lbl_level } as unknown as FriendRow
    fillFriendRow(row, { uId: 1, name: '沈青', online: 0, fp: 90, lv: 7, ...record })
    return `${row.lbl_name.textFlow![0]!.text} ${row.lbl_time.text}`
  }
  expect(texts({ online: 1, sId: 3 })).toBe('沈青 在线')
  expect(texts({ acTime: now - 3600, sId: 12 })).toBe('沈青(12区) 1小时前')
  // Without acTime the time is taken from online: 172,800 seconds are two days.
  expect(texts({ online: now - 172_800 })).toBe('沈青 2天前')
})
