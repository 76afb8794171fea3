/*
 * Plays journeys of the fateFind town in a browser, from the tap on the button to the boxes that
 * open. Each test enters the town through goToTown, sets the server's answer with journey, and
 * lets time run with pass. The requests sent gather in told, and story closes the boxes one by one
 * and returns their names.
 */
import { expect, test, vi } from 'vitest'
import { Event } from '../../../engine/events/event'
import { cache } from '../../../framework/data/cache'
import { UI } from '../../../framework/ui/ui'
import { OpenModule } from '../../core/openers/openModule'
import { getGameSetValue, setGameSetValue } from '../../core/player/gameSet'
import { playAs, testClock } from '../../core/testing'
import { boxNames, openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import { FateFindPanel } from './town/fateFindPanel'

const tables = [
  'item',
  'npc',
  'npc_partner_lv',
  'group_new_travel',
  'group_position',
  'open_level',
  'level',
  'kill_title',
]
const { answers, told, pass: run } = testFeature('fateFind', [], tables)
const NOW = 1_800_000_000

/** Motions go by the clock that tells the server's time. */
async function pass(ms: number): Promise<void> {
  // Goes in steps of 50, moving the clock before the timers run, so that a motion sees the new
  // time. A length between two steps is rounded up: 120 takes three steps and lasts 150.
  for (let at = 0; at < ms; at += 50) {
    testClock.ms += 50
    await run(50)
  }
}

async function goToTown(point = 5, more = {}): Promise<any> {
  testClock.set(NOW)
  const tourPoint = { point, nextTime: NOW + 90, cd: 1800 }
  const mainTask = { id: 60, do: 0, pg: 0 }
  playAs({ uId: 5, lv: 50, mlv: 50, vip: 2, pos: 1, hc: 0, group: 2, sex: 1, mainTask, tourPoint, ...more })
  cache.set('Partner.getList', { l: [{ cId: 1001, af: 10, lv: 1 }] })
  cache.set('Bag.getList', { l: [{ cId: 200, num: 1 }] })
  FateFindPanel.show()
  await pass(300)
  return UI.getUIComponent('FateFindPanel')
}
/**
 * Setting the property alone is not taken for a tap here, so the change event is sent by hand.
 */
function tick(check: any): void {
  check.selected = true
  check.dispatch(Event.CHANGE)
}
const journey = (...awds: object[]) => {
  answers['nfa.a'] = () => ({ awds })
}

/** What opens one after the other, each closed as soon as it can be. */
async function story(): Promise<string[]> {
  const seen: string[] = []
  // Waits about 20 seconds at most for boxes, and stops after six, so a box that keeps coming back
  // cannot hang the test. An empty round ends the story only once something has been seen; before
  // that it means that the first box is still to come.
  for (let i = 0; i < 200 && seen.length < 6; i++) {
    await pass(100)
    const name = boxNames().find((each) => each !== 'FateFindPanel')
    if (!name) {
      if (seen.length) break
      continue
    }
    seen.push(name)
    // This view gets five more seconds before it is closed, so that it can play.
    if (name === 'FateFindNpcView') await pass(5000)
    UI.remove(openBoxes().find((each) => each.constructor.name === name)!)
  }
  return seen
}

test.each([
  [
    'somebody new',
    { npc: 1002, buildingId: 3, eventId: 50 },
    ['FateFindEventBox', 'FateFindNpcView', 'FateFindResultBox'],
  ],
  ['a friend', { npc: 1001, buildingId: 1, eventId: 1, num: 5 }, ['FateFindEventBox', 'FateFindResultBox']],
  [
    'a friend too close',
    { npc: 1001, buildingId: 1, eventId: 1, num: 5, toHc: 10 },
    ['FateFindEventBox', 'FateFindResultBox'],
  ],
  ['a thing', { propId: 955, num: 1, buildingId: 1, eventId: 1 }, ['FateFindEventBox', 'CommonRewardPanel']],
])('a journey to %s is told box by box', async (_, gain, boxes) => {
  const panel = await goToTown()
  journey(gain)
  tapOn(panel.btn_find)
  // The second tap comes while the first journey is still going on; told must show a single
  // request all the same.
  tapOn(panel.btn_find)
  expect(await story()).toEqual(boxes)
  expect(told).toEqual(['nfa.a {"quick":0}'])
})

test('who goes to a far house sees the map move there, and hears nothing once he has left', async () => {
  const panel = await goToTown()
  journey({ npc: 1001, buildingId: 3, eventId: 3, num: 5 })
  tapOn(panel.btn_find)
  await pass(700)
  expect(panel.grp_1.scrollH).toBe(panel.map.building(3).x - 375)
  // Closed in the middle of the journey, after the map has moved but before any story is told; no
  // box may follow.
  UI.remove(panel)
  expect(await story()).toEqual([])
})

test('without points the way leads to what refills them; the clock tells when the next one comes', async () => {
  const openBag = vi.spyOn(OpenModule, 'openBag').mockResolvedValue(undefined)
  const panel = await goToTown(0)
  // The next point is due 90 seconds after the start, hence 00:01:30.
  expect([panel.lbl_num.text, panel.g_icon.visible]).toEqual(['00:01:30', false])
  tapOn(panel.btn_find)
  await pass(100)
  expect([told, openBag.mock.calls[0]![0]]).toEqual([[], 'bagdetail'])
})

test('only patrons travel all at once', async () => {
  const panel = await goToTown(5, { vip: 1 })
  tick(panel.btn_yijian)
  expect(panel.btn_yijian.selected).toBe(false)
  // The first visit must leave nothing behind: its boxes go and the saved setting returns to 0, so
  // the 1 expected later can only come from the second tick.
  UI.clearBox()
  setGameSetValue('fate_find_batch', 0)
  const patron = await goToTown(5)
  tick(patron.btn_yijian)
  expect([patron.btn_yijian.selected, getGameSetValue('fate_find_batch')]).toEqual([true, 1])
  journey(
    { npc: 1001, buildingId: 1, eventId: 1, num: 5, toHc: 10 },
    { propId: 955, num: 1, buildingId: 1, eventId: 1 },
  )
  tapOn(patron.btn_find)
  await pass(300)
  const [friend, tea] = (openBoxes().at(-1) as any).list.children
  expect([friend.g_head.visible, tea.g_head.visible, told]).toEqual([true, false, ['nfa.a {"quick":1}']])
  // Together with the 300 before, this passes the 1500 for which the friend stays visible. His
  // cell then shows the 10 from toHc instead of a head.
  await pass(1600)
  expect([friend.g_head.visible, friend.lbl_num.text]).toEqual([false, '10'])
})
