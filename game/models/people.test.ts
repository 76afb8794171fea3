/*
 * Checks the models around people and their looks against the shared growth tables: partners,
 * titles, head frames, VIP values and pills. Tables are set once for the whole run, while the
 * cache is filled anew before each test with a typical player of level 50. The tests then
 * overwrite single cache blocks through small helpers and read the models again, so they prove
 * that results follow the cache. Some also change the user's record or a table row directly.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { runFrame } from '../../engine/time/frame'
import { cache } from '../../framework/data/cache'
import { DataCenter } from '../../framework/data/models/dataCenter'
import { put } from '../../framework/runtime/events'
import { platformPort } from '../../framework/runtime/platformPort'
import { installLaterAfterReward } from '../core/flow/laterAfterReward'
import { OpenModule } from '../core/openers/openModule'
import { setGameSetValue } from '../core/player/gameSet'
import { getPositionRow } from '../core/player/sectPosition'
import { getUserField } from '../core/player/userField'
import { setSessionValue } from '../core/session/sessionValues'
import { setTable } from '../core/testing'
import { growthOf } from '../shared/growth/growth'
import { npcPartnerInvite, npcPartnerLv, partnerPeople } from '../shared/growth/rows/partner'
import { vip } from '../shared/growth/rows/vip'
import { withBonus } from '../shared/power'
import { PillRed, TakePillModel } from './bag/takePillModel'
import { getNextVipValue, getVipValue } from './offers/vip'
import {
  getBuildingNpcAwards,
  getPartnerIntimacyTotal,
  getPartnerLv,
  getPartnerTotalFp,
  PartnerModel,
} from './partner/partnerModel'
import { HeadIconModel } from './role/headIconModel'
import { tableRows } from './tableRows'
import { playTypical, useGrowthTables } from './testing'
import { TitleModel } from './title/titleModel'

/**
 * `vi.mock` is moved above the other statements, so its factory can only use a function that was
 * created through `vi.hoisted`.
 */
const upload = vi.hoisted(() => vi.fn())
vi.mock('../core/report/uploadLog', () => ({ uploadLog: upload }))
// Empty modules stand in for the engine's network code, so nothing here opens a connection.
vi.mock('../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../engine/net/httpRequest', () => ({}))

useGrowthTables()
setTable('npc', Object.fromEntries(partnerPeople.map((row) => [row.id, row])))
// The price of 1001 is fixed at 50, so the invitation test can reckon with it whatever the shared
// rows say.
setTable('npc_partner_invite', { ...npcPartnerInvite, 1001: { id: 1001, cost: 50 } })
setTable('vip', vip)
const met = { buildingId: 3, name: '' }
// Each filter gets an entry: 1003 is in building 4, and 9 is somebody other than the partners
// under test. Row 2 has no `npcAwards` at all, which must not break the lookup.
setTable('group_new_travel', {
  1: {
    npcAwards: [
      { ...met, eventId: 1, npc: 1001 },
      { ...met, eventId: 50, npc: 1002 },
    ],
  },
  2: {},
  3: {
    npcAwards: [
      { ...met, eventId: 2, npc: 1003, buildingId: 4 },
      { ...met, eventId: 3, npc: 9 },
    ],
  },
})

/**
 * Like the two helpers below, this replaces the whole list: what an earlier call put there is
 * gone.
 */
const bag = (...items: [cId: number, num: number][]) =>
  cache.set('Bag.getList', { l: items.map(([cId, num]) => ({ cId, num })) })
const partners = (...list: [cId: number, af: number, lv: number][]) =>
  cache.set('Partner.getList', { l: list.map(([cId, af, lv]) => ({ cId, af, lv })) })
const taken = (cId: number, num: number) => cache.set('TakePill.getList', { l: [{ cId, num }] })

beforeEach(() => {
  // The former player's session ends before the next one is filled in; the other way round, the
  // clean-up could hit the new player's data.
  put('dispose_game')
  playTypical(50, { uId: 7 })
  upload.mockClear()
})

test.each([50, 100])('partners and pills of level %i are worth what the game server reckons', (lv) => {
  // `beforeEach` has already set up a player of level 50, so that one has to go before this level
  // is played.
  put('dispose_game')
  const { modules } = growthOf(playTypical(lv), tableRows)
  // Both sides start from the same player and tables: the client adds up its models, `growthOf`
  // reckons by modules.
  expect(getPartnerTotalFp()).toBe(modules.fate.fp)
  expect(modules.pill).toMatchObject(withBonus(TakePillModel.getPillAttrs(), getPositionRow()).total)
})

test('a partner joins with an invitation, learns with her things, and stops at her last level', () => {
  // One for each state: 1001 has no intimacy and has not joined, 1002 can still learn, 1003 is at
  // her last level.
  partners([1001, 0, 0], [1002, 5, 1], [1003, 5, 50])
  const [first, second, last] = [1001, 1002, 1003].map((id) => PartnerModel.get(id)!)
  expect(PartnerModel.getList().some(({ isRed }) => isRed)).toBe(false)
  // The models were fetched before the bag changed; they still see the new items because they
  // count on each read.
  bag([first!.actItemId, 1], [second!.expCostId, 2], [last!.expCostId, 999])
  // Even 999 items do not help 1003, as there is no level after 50.
  expect([first!.canAct, second!.canLvup, last!.canLvup]).toEqual([true, true, false])
  expect(PartnerModel.getSortList()).toEqual([last, second])
  // 1001 is shown without having joined, since her item is in the bag. Unsorted, the three keep
  // the order of the cache.
  expect(PartnerModel.getShowList(true, false)).toEqual([first, second, last])
  // 1006 has no record and gives level 0. The intimacies are 0 + 5 + 5 = 10.
  expect([getPartnerLv(1003), getPartnerLv(1006), getPartnerIntimacyTotal()]).toEqual([50, 0, 10])
  expect(upload).not.toHaveBeenCalled()
  // No row exists for level 99, so learning is refused and the record goes to the log.
  partners([1001, 5, 99])
  expect(PartnerModel.get(1001)!.canLvup).toBe(false)
  expect(upload).toHaveBeenCalledWith('红颜数据异常: {"cId":1001,"af":5,"lv":99}')
})

test('intimacy makes invitations dearer', () => {
  const costs = [845, 300].map((af) => {
    partners([1001, af, 1])
    return PartnerModel.get(1001)!.inviteCost
  })
  // 84 is a tenth of 845, rounded down. A tenth of 300 would be 30, less than the row's price, so
  // 50 stays.
  expect(costs).toEqual([84, 50])
})

test('whom one can meet depends on the building and the region', () => {
  const people = () => getBuildingNpcAwards(3).map(({ npc }) => npc)
  expect(people()).toEqual([1001, 9])
  // The number is taken out before the row is changed, so that it can be put back for the tests
  // that follow.
  const { region } = npcPartnerLv[1001]!
  const row = tableRows.row('npc_partner_lv', 1001)!
  const platform = vi.spyOn(platformPort, 'getPlatformInfo')
  row.region = 1
  // Only 1001 disappears; the restriction hangs on her partner row and does not touch 9.
  expect(people()).toEqual([9])
  platform.mockReturnValue({ name: 'sorvik', version: '' })
  expect(people()).toEqual([1001, 9])
  row.region = region
  platform.mockRestore()
})

test('titles of the sect show for its positions only, others ask to be looked at', () => {
  const own = (...list: [cId: number, get: 0 | 1][]) =>
    cache.set('Title.getList', { l: list.map(([cId, get]) => ({ cId, get, use: 0, need: [] })) })
  own([100001, 1], [100002, 1], [90001, 1], [90002, 0])
  getUserField().pos = 2
  // With position 2 the sect's title 100001 is hidden although it is owned, while 90002 shows
  // without being owned.
  expect(TitleModel.getList().map(({ cId }) => cId)).toEqual([100002, 90001, 90002])
  const reds = () => [100002, 90001, 90002].map((id) => TitleModel.getById(id)!.isRed)
  expect(reds()).toEqual([false, true, false])
  // This setting marks the title as looked at, and its red mark goes out.
  setGameSetValue('title|90001', 1)
  expect(reds()).toEqual([false, false, false])
  const [title, money] = TitleModel.getById(90001)!.awards
  expect([title, money!.propId]).toEqual([{ propId: 90001, num: 1, isGet: true }, 102])
  expect(TitleModel.getById(90002)!.need).toEqual(['90014', '90015', '90016'])
})

test('a thing found for a title opens its page once, after the reward it came with, and only for its player', () => {
  installLaterAfterReward()
  cache.set('User.getInfo', cache.get('User.getInfo'))
  const open = vi.spyOn(OpenModule, 'openTitleUnlock').mockResolvedValue(undefined)
  cache.set('Title.getList', { l: [{ cId: 90001, use: 0, get: 0, need: [90011] }] })
  const change = (delta: object) => cache.update({ 'Title.getList': { l: delta } })
  // The delta finds the entry by its `cId` and appends to its `need`. Before `game_inited` such a
  // gain opens nothing.
  change({ '@f_cId_@90001': { need: { '@a': [90012] } } })
  expect(open).not.toHaveBeenCalled()
  put('game_inited')
  change({ '@f_cId_@90001': { use: 1 } })
  // While this flag stands, a reward is on screen and the pages have to wait.
  setSessionValue('RewardShow', true)
  change({
    '@f_cId_@90001': { '@s.need': [90011, 90012, 90013] },
    '@a': [{ cId: 90002, use: 0, get: 0, need: [90014] }],
  })
  expect(open).not.toHaveBeenCalled()
  setSessionValue('RewardShow', false)
  put('common_reward_closed')
  // Frames are stepped by hand. The exact list of calls below also proves that neither title opens
  // twice.
  for (const _ of [1, 2]) runFrame(false)
  expect(open.mock.calls).toEqual([
    [90001, true],
    [90002, true],
  ])
})

test('the first frame of a group is the one that counts', () => {
  cache.set('Show.getList', { l: [{ cId: 90103 }] })
  expect([HeadIconModel.getByGroupId(1)?.cId, HeadIconModel.getByGroupId(2)]).toEqual([90103, null])
})

test('who is beyond the table of VIP levels has what its last row gives', () => {
  const read = (level: number) => {
    getUserField().vip = level
    return [getVipValue('powerTimes'), getNextVipValue('powerTimes')]
  }
  // Level 10 has no next value, and level 12 gets the same 12 as level 10.
  expect([read(0), read(10), read(12)]).toEqual([
    [2, 3],
    [12, undefined],
    [12, undefined],
  ])
  getUserField().vip = 0
  expect(getVipValue('freeGuaji')).toBe(1)
})

test('pills ask to be taken up to the limit of the level, and to be made when there are enough', () => {
  const pill = TakePillModel.get(1004)!
  expect(TakePillModel.pillList.map((grade) => grade.length)).toEqual([3, 3, 3, 3, 3])
  taken(1004, pill.max)
  bag([1004, 2])
  // Neither kind asks: the limit is reached, and two pills are too few to make another. With
  // three, further down, making is offered even at the limit.
  expect([TakePillModel.getRedByIndex(1), TakePillModel.getRedByIndex(1, PillRed.take)]).toEqual([
    false,
    false,
  ])
  taken(1004, pill.max - 1)
  expect([PillRed.take, PillRed.compound].map((kind) => TakePillModel.getRedByIndex(1, kind))).toEqual([
    true,
    false,
  ])
  taken(1004, pill.max)
  bag([1004, 3])
  expect([TakePillModel.getRedByIndex(1, PillRed.compound), TakePillModel.getRed()]).toEqual([true, true])
  expect(TakePillModel.getPillAttrs('def')).toEqual({ atk: 0 })
})

test("pills shown to the next player are that player's", () => {
  const former = TakePillModel.pillList[0]![0]
  put('dispose_game')
  // Reads the list between two players, when it could fill itself with the former one's models.
  // The next player must still get models of his own.
  void TakePillModel.pillList
  DataCenter.reset()
  playTypical(30)
  expect(TakePillModel.pillList[0]![0]).toBe(TakePillModel.get(1001))
  expect(TakePillModel.get(1001)).not.toBe(former)
})
