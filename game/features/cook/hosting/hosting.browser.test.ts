/*
 * Tests the boxes for laying a table and for managing tables and calls. `open` prepares clock,
 * player, dishes and the lists of friends and guild mates before it shows a box, and `choose`
 * seats a guest by way of the friend box. The tests then look at the seats and buttons, and at the
 * requests in `told`, which show what the server would have been asked.
 */
import { expect, test, vi } from 'vitest'
import { cache } from '../../../../framework/data/cache'
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { screens } from '../../../core/session/screens'
import { playAs, testClock } from '../../../core/testing'
import { BanquetInviteState, BanquetType, GuestKind } from '../../../shared/food'
import { boxNames, openBoxes, tapOn } from '../../../ui/featureTest'
import { FriendInvitePanel } from '../../../world/boxes/friendInvitePanel'
import { testCook } from '../testing'
import { BanquetManagePanel } from './banquetManagePanel'
import { InviteBanquetPanel } from './inviteBanquetPanel'

const { answers, told, pass } = testCook()
const NOW = 1_800_000_000

const person = (uId: number) => ({
  uId,
  name: `player ${uId}`,
  lv: 50,
  sex: 1,
  skin: [],
  group: 1,
  online: 1,
  fp: 9,
})
const free = (id: number, fId: number, hp = 50) => ({ id, fId, hp, status: BanquetInviteState.DEFAULT })

/**
 * Takes the function that opens the box, so that it runs after everything is in place, and returns
 * the topmost box.
 */
async function open(show: () => unknown, cooked: object[], more = {}): Promise<any> {
  testClock.set(NOW)
  playAs({
    uId: 5,
    uNa: '沈青崖',
    lv: 60,
    mlv: 60,
    pos: 0,
    gc: 500,
    skin: [],
    sex: 1,
    group: 1,
    guildId: 3,
    ...more,
  })
  cache.set('Food.getCookedList', { l: cooked })
  // A single card, which is too few for the dish offered first in the first test.
  cache.set('Bag.getList', { l: [{ cId: 941, num: 1 }] })
  answers['f.a'] = () => ({ l: [person(7)] })
  answers['lg.f'] = () => ({ l: [person(5), person(8)] })
  show()
  await pass(300)
  return openBoxes().at(-1)
}

/**
 * The picker is not tapped through: its static fields are filled as if a person had been picked,
 * and removing the box then hands over the choice. The fields must be set before the removal.
 */
async function choose(box: any, uId: number, isFriend: boolean): Promise<void> {
  tapOn(box.ct_show.g_seat_2)
  await pass(300)
  Object.assign(FriendInvitePanel, { friendData: person(uId), isFriend })
  UI.remove('FriendInvitePanel')
  await pass(200)
}

test('a table is laid for a mate, and nobody is expected who has left the guild', async () => {
  const box = await open(InviteBanquetPanel.show, [free(1, 2), free(2, 4), free(3, 5)])
  expect(box.list.children.map(({ data }: any) => data.dish.id)).toEqual([3, 2, 1])
  // Two cards would be needed, so it is ingots.
  expect([box.lbl_coin_num.text, box.ct_show.img_invite.visible]).toEqual(['500/60', true])
  await choose(box, 8, false)
  expect([box.ct_show.cpn_invite.uId, box.ct_show.img_invite.visible]).toEqual([8, false])
  // The event carries the player's own guild. The mate loses his seat and has to be chosen again
  // before the table is laid for him.
  put('ON_ENTER_GROUP_CHANNEL', { guildId: 3 })
  await pass(100)
  expect(box.ct_show.cpn_invite.visible).toBe(false)
  await choose(box, 8, false)
  answers['food.h'] = () => ({})
  // The second tap must not lay a second table.
  tapOn(box.btn_coin)
  tapOn(box.btn_coin)
  await pass(300)
  // Dish 3 is the first on offer. Cost 1 means diamonds, and the guest counts as a mate because
  // `isFriend` was false.
  expect(told.filter((line) => line.startsWith('food.h'))).toEqual([
    `food.h {"id":3,"cost":1,"tUid":8,"tUserType":${GuestKind.mate}}`,
  ])
  expect(boxNames()).toEqual(['BanquetManagePanel'])
})

test('without a guest the whole server is meant, and the player is asked first', async () => {
  const box = await open(InviteBanquetPanel.show, [free(1, 2)])
  // The answer is no, so one question and no request are expected.
  const ask = (screens.confirm = vi.fn().mockResolvedValue('no'))
  tapOn(box.btn_coin)
  await pass(100)
  expect([ask.mock.calls.length, told.filter((line) => line.startsWith('food.h'))]).toEqual([1, []])
  // With the last dish gone there is nothing to lay: the note appears, the button is disabled and
  // the price is hidden.
  cache.set('Food.getCookedList', { l: [] })
  await pass(100)
  expect([box.grp_no.visible, box.btn_coin.enabled, box.g_price.visible]).toEqual([true, false, false])
})

test('own tables can be given up, and calls refused; each row shows who sits there', async () => {
  // A lower id ends later, so table 1 comes before table 2.
  const laid = (id: number, more: object) => ({ ...free(id, 2), endTime: NOW + 90_000 - id, ...more })
  const guest = { type: BanquetType.PERSON, status: 2, tUser: person(7), tUserType: GuestKind.friend }
  const everybody = { type: BanquetType.GLOBAL, status: 1 }
  const box = await open(BanquetManagePanel.show, [free(9, 1), laid(2, everybody), laid(1, guest)])
  const rows = () => box.list_invite.children.filter(({ visible }: any) => visible)
  // Dish 9 is free and has no row. The table for everybody has no guest to show, so its head is
  // hidden.
  expect(rows().map(({ cpn_invite: head }: any) => head.visible && head.uId)).toEqual([7, false])
  // The time left is 90,000 - 1 = 89,999 seconds: one day of 86,400 and 3,599 more, which is 59
  // full minutes.
  expect(rows()[0].lbl_time.text).toBe('01天00时59分')
  // This consent also answers the question about the refusal further down.
  screens.confirm = async () => 'yes'
  answers['food.j'] = () => {
    cache.set('Food.getCookedList', { l: [free(1, 2), laid(2, everybody)] })
    return { awds: [{ propId: 941, num: 1 }] }
  }
  tapOn(rows()[0].btn_cancel)
  await pass(200)
  // Dish 1 is free again and its row is gone. The remaining row has no guest but the mark of an
  // empty seat.
  expect(rows().map(({ cpn_invite: head, img_person_2: seat }: any) => [head.visible, seat.visible])).toEqual(
    [[false, true]],
  )
  const call = {
    id: 44,
    fId: 3,
    hp: 9,
    uId: 7,
    tUid: 7,
    type: BanquetType.PERSON,
    user: person(7),
    endTime: NOW,
  }
  answers['food.g'] = () => ({ l: [call] })
  answers['food.k'] = () => {
    cache.set('Food.getPersonalInviteList', { l: [] })
    return {}
  }
  // Setting the index is not enough here; the change event is sent by hand to make the panel
  // switch.
  box.tab_banquet.selectedIndex = 1
  box.tab_banquet.dispatch('change')
  await pass(200)
  // The call ends at NOW, so no time is left.
  expect(box.list_go.children[0].lbl_time.text).toBe('已过期')
  tapOn(box.list_go.children[0].btn_refuse)
  await pass(200)
  // The refusal is still the last request although the list has been refreshed, so the emptied
  // list was used without asking `food.g` again.
  expect([told.at(-1), box.grp_no.visible]).toEqual(['food.k {"id":44}', true])
})
