/*
 * Runs the hall inside the cooking panel against canned server answers and a set clock. `openHall`
 * puts player, caches and `answers` in place, then opens the panel and hands back its page, so
 * anything a test needs at opening has to go in as an argument. The tests tap on parts, let time
 * go by with `pass`, and compare the visible rows, the open boxes and the requests noted in
 * `told`.
 */
import { expect, test, vi } from 'vitest'
import { cache } from '../../../../framework/data/cache'
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { ECookMainType } from '../../../core/openers/viewTypes'
import { playAs, testClock } from '../../../core/testing'
import { BanquetInviteState, BanquetType } from '../../../shared/food'
import { boxNames, openBoxes, tapOn } from '../../../ui/featureTest'
import { CookMainPanel } from '../cookMainPanel'
import { testCook } from '../testing'

const { answers, told, pass } = testCook()
const NOW = 1_800_000_000
const ME = 5

const card = (uId: number) => ({
  id: uId,
  uId,
  type: 1,
  name: `player ${uId}`,
  lv: 50,
  sex: 1,
  skin: [],
  group: 1,
})
/**
 * The table's id is 100 more than its host's, so a dish brought to `table(8, 2)` has to be sent
 * with `tId` 108.
 */
const table = (uId: number, fId: number) => ({
  id: 100 + uId,
  fId,
  hp: 40,
  type: BanquetType.GLOBAL,
  uId,
  tUid: uId,
  endTime: NOW + 900,
  user: card(uId),
})
const free = (id: number, fId: number, hp = 50) => ({ id, fId, hp, status: BanquetInviteState.DEFAULT })
/**
 * A higher id also means a later meal, which settles the order of results. `new` is what lets the
 * dish through the filter of `OutcomeQueue`.
 */
const eaten = (id: number) => ({
  id,
  fId: 2,
  hp: 100,
  eatTime: NOW + id,
  new: 1,
  type: 0,
  tId: 8,
  tName: 'player 8',
  tHp: 80,
  tUser: card(8),
})

async function openHall(
  banquets: object[],
  cooked: object[] = [],
  results: object[] = [],
  friends: object | null = { l: [{ uId: 9 }] },
): Promise<any> {
  testClock.set(NOW)
  playAs({ uId: ME, uNa: '沈青崖', lv: 60, mlv: 60, pos: 0, gc: 500, skin: [], sex: 1, group: 1, guildId: 0 })
  // With null the list is really absent, which is not the same as a player who has no friends.
  if (friends) cache.set('Friend.getList', friends)
  else cache.reset('Friend.getList')
  cache.reset('Food.getFoodList')
  cache.set('Food.getCookedList', { l: cooked })
  cache.set('Bag.getList', { l: [{ cId: 941, num: 3 }] })
  answers['food.g'] = () => ({ l: banquets })
  answers['food.e'] = () => ({ l: results })
  answers['food.n'] = () => ({})
  CookMainPanel.show(ECookMainType.COOKING_BANQUET)
  await pass(400)
  return (UI.getUIComponent('CookMainPanel') as any).grp_container.children[0]
}
/**
 * Hidden children of the list do not count as rows.
 */
const rowsOf = (page: any): any[] => page.list_v.children.filter(({ visible }: any) => visible)
const hosts = (page: any) => rowsOf(page).map((row) => row.cpn_invite.uId)
const front = () => openBoxes().at(-1) as any

test('the hall opens also where nobody tells who the player’s friends are', async () => {
  const page = await openHall([table(7, 1)], [], [], null)
  expect(hosts(page)).toEqual([7])
})

test('tables of others, those of friends first; of one kind when that is wanted', async () => {
  const page = await openHall([table(7, 1), table(ME, 1), table(8, 2), table(9, 2)])
  // The player's own table is left out. Of the others, 9 is the only friend in the default list
  // and so comes before 7 and 8.
  expect(hosts(page)).toEqual([9, 7, 8])
  tapOn(page.btn_choose)
  await pass(100)
  // The first entry stands for all kinds, so index 2 is the second kind. It keeps the tables with
  // `fId` 2 and drops that of 7.
  tapOn(page.list_sort.children[2])
  await pass(100)
  expect([hosts(page), page.btn_choose.label, page.g_list.visible]).toEqual([[9, 8], '东坡肉', false])
  // No dish has been cooked here, so a tap on the empty seat must not open a box.
  tapOn(page.list_v.children[0].g_seat_1)
  await pass(100)
  expect(boxNames()).toEqual(['CookMainPanel'])
})

test('results come one after the other, newest first; what nobody came to is given back', async () => {
  const refused = {
    ...free(3, 1),
    status: BanquetInviteState.REJECT,
    type: BanquetType.PERSON,
    tUser: card(7),
  }
  // Emptying the cooked list keeps a further round of the queue from finding the refused dish
  // again.
  answers['food.j'] = () => {
    cache.set('Food.getCookedList', { l: [] })
    return { awds: [{ propId: 941, num: 1 }] }
  }
  // The refused dish ends at NOW + 15, between the meals at NOW + 10 and NOW + 20, so it has to be
  // shown second.
  await openHall([], [{ ...refused, endTime: NOW + 15 }], [eaten(10), eaten(20)])
  const seen: unknown[] = []
  for (let box = front(); box.name === 'BanquetSituationView'; box = front()) {
    seen.push([box.record.id, box.currentState])
    // The queue waits for the box to close before it goes on to the next result.
    UI.remove(box)
    await pass(200)
  }
  expect(seen).toEqual([
    [20, 'positive'],
    [3, 'negative'],
    [10, 'positive'],
  ])
  // An eaten dish is acknowledged as its box opens, a refused one is taken back after its box has
  // closed; the order is still that of the boxes.
  const acknowledged = told.filter((line) => /food\.[jn]/.test(line))
  expect(acknowledged).toEqual(['food.n {"id":20}', 'food.j {"id":3}', 'food.n {"id":10}'])
})

/** The guest's own box waits for three seconds; later it is the hall that tells. */
test.each([100, 2000, 5000])('a result that comes after %i ms shows once', async (late) => {
  const page = await openHall([table(8, 2)], [free(11, 2), free(12, 2, 70), free(13, 1)])
  tapOn(page.list_v.children[0].g_seat_1)
  await pass(300)
  const box = front()
  // Dish 13 is of another kind than the table and is not offered. Of the two that fit, 12 comes
  // first with 70 hp against 50.
  expect(box.list.children.map(({ data }: any) => data.dish.id)).toEqual([12, 11])
  expect([box.ct_show.lbl_fp_1.text, box.lbl_coin_num.text]).toEqual(['17', '3/1'])
  answers['food.i'] = () => ({})
  // Two quick taps must lead to a single request.
  tapOn(box.btn_coin)
  tapOn(box.btn_coin)
  await pass(50)
  expect(told.filter((line) => line.startsWith('food.i'))).toEqual([
    'food.i {"id":12,"tId":108,"cost":2,"type":2}',
  ])
  // The lists change a moment before the guest is told.
  await pass(late)
  cache.set('Food.getFoodList', { l: [eaten(12)] })
  cache.set('Food.getCookedList', { l: [free(11, 2), free(13, 1)] })
  await pass(100)
  put('go_banquet_result', true)
  await pass(200)
  const results = () => boxNames().filter((name) => name === 'BanquetSituationView')
  expect(results()).toHaveLength(1)
  UI.remove(front())
  // Longer than the guest's box waits, so a second showing by the hall would have come up by now.
  // The single `food.n` proves that the result was also acknowledged just once.
  await pass(4000)
  expect([results(), told.filter((line) => line.startsWith('food.n'))]).toEqual([[], ['food.n {"id":12}']])
})

test('a row whose host has changed shows nothing of the one before', async () => {
  const page = await openHall([table(8, 2)])
  vi.spyOn(console, 'error')
  answers['food.g'] = () => ({ l: [{ ...table(7, 1), user: { ...card(7), name: '新客' } }] })
  // Long enough for the hall to fetch its tables again without a tap.
  await pass(8500)
  const [row] = rowsOf(page)
  expect([row.cpn_invite.getUserInfo.name, row.lbl_name_2.text]).toEqual(['新客', '阳春面'])
})
