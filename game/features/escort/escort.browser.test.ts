/*
 * Drives the escort panel through the shared feature harness: choosing and sending a cart, the
 * refusal for lack of respect, the record book and the fetching of awards. The tests change the
 * cached record with know, as a server would, and count the requests in told by their route.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { openerPorts } from '../../core/openers/openerPorts'
import { serverNow, setServerTime } from '../../core/time/serverClock'
import { playTypical } from '../../models/testing'
import { ROBBERIES } from '../../shared/escort'
import { escortOrders, questOfOrder } from '../../shared/growth/rows/escort'
import { boxNames, openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import { EscortFullPanel } from './index'

const tables = ['item', 'open_level', 'level', 'param', 'escort', 'map', 'mission_region', 'main_task', 'npc']
const { answers, told, pass } = testFeature('escort', ['escort'], tables)
const asked = (route: string) => told.filter((line) => line.startsWith(route))

const idle = { status: 0, carId: 0, escortTime: 0, award: 0, snatchCount: 0 }
/**
 * Replaces the whole record: fields that aren't given fall back to idle and don't keep their
 * former value.
 */
const know = (record: object) => cache.set('Escort.getInfo', { i: { ...idle, ...record } })

async function open(record: object = {}, respect = 500): Promise<any> {
  // The main task stands at the quest of the tenth order, which makes that one the furthest way in
  // the first test.
  playTypical(42, { respect, mainTask: { id: questOfOrder(escortOrders[9]!), do: 0, pg: 0 } })
  know(record)
  const panel = EscortFullPanel.show()
  await pass(300)
  return panel
}

beforeEach(() => {
  setServerTime(1_800_000_000)
})

test('the furthest way is chosen; a cart is sent once, and its picture goes along the road', async () => {
  const panel = await open()
  const order = escortOrders[9]!
  expect([panel.currentState, panel.lbl_num.text]).toEqual(['uning', `500/${order.cost}`])
  answers['m.j'] = ({ id }) => {
    // Half of the travelling time is left, so the progress bar must stand at 0.5.
    know({ status: 1, carId: id, escortTime: serverNow() + order.time / 2 })
    return {}
  }
  tapOn(panel.btn_start)
  // The second tap comes before any answer, and must not send another cart.
  tapOn(panel.btn_start)
  await pass(300)
  expect(asked('m.j')).toEqual([`m.j {"id":${order.id}}`])
  expect([panel.currentState, panel.pro.value / panel.pro.maximum]).toEqual(['ing', 0.5])
  expect(panel.img_mache.x).toBeGreaterThan(150)
  const region = vi.spyOn(openerPorts, 'showRegion').mockResolvedValue()
  tapOn(panel.btn_goto)
  expect(region.mock.calls[0]![0].id).toBe(order.mapid)
  // Another order is selected while the cart is on the way of the tenth, so the panel must show
  // that nothing goes on here.
  panel.list_biaodan.selectedIndex = 0
  know({ status: 1, carId: order.id, escortTime: serverNow() + 9 })
  await pass(100)
  expect(panel.currentState).toBe('noting')
})

test('without enough respect nothing is asked', async () => {
  const panel = await open({}, 3)
  tapOn(panel.btn_start)
  await pass(100)
  expect(asked('m.j')).toEqual([])
})

test('the book tells the latest first, and what may still be robbed today', async () => {
  const entry = { carId: 2, num: 1, award: [{ propId: 101, num: 5 }] }
  answers['m.m'] = () => ({
    l: [
      { ...entry, type: 1, aname: '' },
      { ...entry, type: 3, aname: '<b>叶孤', sex: 1, skin: [1, 1, 1, 1, 1, 1, 0, 0, 1] },
    ],
  })
  // All robberies of the day are used up, so 0 of 3 remain. The reply has the entry of type 3
  // last, yet its name must stand first in the list, with its tag as plain text.
  const panel = await open({ snatchCount: ROBBERIES })
  tapOn(panel.btn_record)
  await pass(300)
  const box = openBoxes().at(-1) as any
  expect([box.lbl_jiebiao.text, box.list.children[0].lbl_name.text]).toEqual(['0/3', '<b>叶孤'])
})

test('what a cart has brought is fetched by itself, once, and again only if that failed', async () => {
  // The reply is held back, so the record can change while the request is still open.
  let answer!: (reply: object) => void
  answers['m.r'] = () => new Promise((resolve) => (answer = resolve))
  await open({ award: 1 })
  // A changed record that still has an award must not lead to a second request while the first is
  // open.
  know({ award: 1, snatchCount: 1 })
  await pass(100)
  expect(asked('m.r')).toHaveLength(1)
  // The award is gone from the record before the reply arrives, so nothing is left to fetch
  // afterwards.
  know({ award: 0 })
  answer({ awards: [{ propId: 101, num: 5 }] })
  await pass(300)
  expect([asked('m.r').length, boxNames().at(-1)]).toEqual([1, 'CommonRewardPanel'])
  delete answers['m.r']
  // With no answer set for the route, each of the two changes leads to a new attempt: 1 + 2 = 3
  // requests.
  for (const snatchCount of [0, 1]) {
    know({ award: 1, snatchCount })
    await pass(300)
  }
  expect(asked('m.r')).toHaveLength(3)
})
