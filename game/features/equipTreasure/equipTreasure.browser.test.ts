/*
 * Opens the treasure panel with a chosen level, free time and number of tickets, then checks its
 * labels and that taps during a draw send no second request.
 */
import { beforeEach, expect, test } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { screens } from '../../core/session/screens'
import { playAs, testClock } from '../../core/testing'
import { boxNames, tapOn, testFeature } from '../../ui/featureTest'
import { EquipTreasurePanel } from './equipTreasurePanel'

const tables = ['equip_draw', 'item', 'equip', 'group', 'npc', 'open_level', 'kill_title']
const game = testFeature(null, ['treasure'], tables)
const NOW = 1_800_000_000

beforeEach(() => {
  testClock.set(NOW)
  // Any question would be declined, so a draw that goes through here wasn't asked about.
  screens.confirm = async () => 'no'
})

async function pass(ms: number): Promise<void> {
  // The test clock and the game advance together in steps of 50 ms, so times and timers agree.
  for (let at = 0; at < ms; at += 50) {
    testClock.ms += 50
    await game.pass(50)
  }
}

async function openPanel(free: number, tickets: number, lv = 57) {
  playAs({ uId: 1, lv, mlv: lv, gc: 1000, group: 2, kill: 0, mainTask: { id: 99, do: 0, pg: 0 } } as never)
  cache.set('Bag.getList', { l: tickets ? [{ cId: 973, num: tickets }] : [] })
  // These 3 are taken from PAVILION_GUARANTEE, which leaves the 7 that the label test expects.
  cache.set('Equip.getDrawInfo', { free, guaranteed: 3 })
  const panel = EquipTreasurePanel.show()
  await pass(300)
  return panel
}

test.each([
  [9, '1'],
  [19, '10'],
  [57, '50'],
  [230, '120'],
])('at level %i its pieces are of level %s', async (lv, range) => {
  // The free draw is still 60 seconds away. Nine tickets cover a single draw but not ten, hence x1
  // beside x600.
  const panel = await openPanel(NOW + 60, 9, lv)
  expect(panel.lbl_level.text).toBe(`可获得${range}级的装备`)
  expect(panel.lbl_num.text).toContain('再探宝7次')
  expect([panel.lbl_num_one.text, panel.lbl_num_ten.text]).toEqual(['x1', 'x600'])
})

test('a free one takes nothing, and a second tap nothing either until the case is empty again', async () => {
  const panel = await openPanel(NOW, 0)
  game.answers['e.j'] = () => ({ awards: [{ propId: 20101, num: 1 }] })
  tapOn(panel.btn_one)
  await pass(500)
  // Only 500 ms into the draw the case is still playing, for it takes 1200.
  tapOn(panel.btn_one)
  tapOn(panel.btn_ten)
  await pass(500)
  expect(game.told).toEqual(['e.j {"isTen":false,"useGc":false}'])
  await pass(1500)
  expect(boxNames()).toEqual(['EquipTreasurePanel', 'CommonRewardPanel'])
})
