/*
 * Checks how the dish records work out health, power and rank from fixed tables. The player holds
 * position 3, whose bonus is 20 percent, and has one partner, so the expected figures follow from
 * these settings. Both the player and the partner list are set anew before each test, while the
 * record pools are shared and carry objects over from one step to the next.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../../framework/data/cache'
import { playAs, setTable } from '../../../core/testing'
import { useGrowthTables } from '../../../models/testing'
import { BanquetInviteState } from '../../../shared/food'
import { item } from '../../../shared/growth/rows/item'
import { cookPrivateBanquet } from '../../../shared/growth/rows/kitchen'
import { partnerPeople } from '../../../shared/growth/rows/partner'
import { BanquetInvite } from './banquetInvite'
import { CookedDish } from './cookedDish'
import { CookingRecord } from './cookingRecord'
import { EatenRecord } from './eatenRecord'
import { FoodRecord } from './foodRecord'

vi.mock('../../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../../engine/net/httpRequest', () => ({}))

useGrowthTables()
setTable('npc', Object.fromEntries(partnerPeople.map((row) => [row.id, row])))
setTable('item', item)
setTable('cook_private_banquet', cookPrivateBanquet)
setTable('group_position', { 0: { id: 0 }, 3: { id: 3, hpPer: 20 } })

const cook = { id: 7, pos: 0, nId: 1001, time: 7200, finishTime: 0 }
const dish = { id: 8, fId: 2, hp: 101, status: BanquetInviteState.DEFAULT }

beforeEach(() => {
  playAs({ uId: 5, pos: 3 })
  cache.set('Partner.getList', { l: [{ cId: 1001, af: 100, lv: 1 }] })
})

test('nobody knows what cooks, only about how wholesome it will be', () => {
  const done = CookingRecord.create({ ...cook, fId: 2, hp: 10, favour: 40 })
  expect([done.hp, done.favour, done.isKnown]).toEqual([12, 40, true])
  CookingRecord.recyle(done)
  const hidden = CookingRecord.create(cook)
  // The pool hands back the object just recycled, so `isKnown` being false below shows that the
  // earlier dish's kind was cleared with the new data.
  expect(hidden).toBe(done)
  expect([hidden.hp, hidden.power, hidden.favour, hidden.isKnown]).toEqual([96, 24, 100, false])
  expect([hidden.icon, hidden.bigIcon]).toEqual(['img_dish_unknow_png', 'img_dish_unknow_png'])
  // Partner 99 isn't in the list, so closeness counts as 0 and no health comes out.
  hidden.data = { ...cook, nId: 99 }
  expect([hidden.hp, hidden.npcName]).toEqual([0, ''])
})

test('the position in the sect adds to what the player eats, not to what others offer', () => {
  const [own] = CookedDish.create([dish])
  // 101 * 120 / 100 keeps its fraction here, whereas a cooking record rounds down.
  expect([own!.hp, own!.power, own!.bigIcon]).toEqual([121.2, 30, 'item_dish_7202_png'])
  const eaten = EatenRecord.create({ ...dish, eatTime: 9, new: 1, type: 1, tHp: 50 })
  expect([eaten.tHp, eaten.tPower, eaten.time]).toEqual([60, 15, 9])
  expect(CookedDish.create([])).toEqual([])
  expect(FoodRecord.establishBanquetCost(4)).toEqual({ propId: 941, num: 2 })
})

test('friends come first, then those of the guild', () => {
  cache.set('Friend.getList', { l: [{ uId: 2 }] })
  cache.set('GuildMember.getList', { l: [{ uId: 3 }] })
  // Listed against the order of rank: 4 is a stranger, 3 a guild member, 2 a friend.
  const tables = [4, 3, 2].map((tUid) => ({ tUid, id: tUid, fId: 1, hp: 1 }) as any)
  expect(BanquetInvite.create(tables).map(({ sort }) => sort)).toEqual([3, 2, 1])
})
