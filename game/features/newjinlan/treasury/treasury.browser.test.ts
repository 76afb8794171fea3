/*
 * Opens the treasury with a faked shop of four goods and checks that one page is filled by one
 * request. Activity_Over then makes the panel build its tabs anew, and the result must still be a
 * single page of four.
 */
import { beforeEach, expect, test } from 'vitest'
import { put } from '../../../../framework/runtime/events'
import { playAs, testClock } from '../../../core/testing'
import { openBoxes, testFeature } from '../../../ui/featureTest'
import { JinlanBaokuPanel } from './treasuryPanel'

const tables = ['item', 'param', 'open_level', 'level', 'main_task', 'brother_contract_store', 'vip']
const { answers, told, pass } = testFeature('jinlanpu', ['jinlan'], tables)

beforeEach(() => {
  testClock.set(1000)
  playAs({ uId: 7, lv: 42, guildId: 9, guildLv: 1, guildContri: 50, mainTask: { id: 400, do: 0 } } as object)
  answers['shop.md'] = () => ({
    i: { ref: 0, refYb: 0 },
    l: [1, 2, 3, 4].map((id) => ({ id, itemId: 175, num: 10, cost: 20, dl: 5, dayBuyNum: 0 })),
  })
})

test('its goods stand in one shop, also after an activity has changed the tabs', async () => {
  await JinlanBaokuPanel.show()
  await pass(300)
  const [treasury] = openBoxes() as unknown as JinlanBaokuPanel[]
  // Gives one number for each page in the container, so a page left over from before would show up
  // as a second entry.
  const shown = () => treasury!.container.children.map(({ list_1 }: any) => list_1.numElements)
  expect([shown(), told]).toEqual([[4], ['shop.md {"type":"brotherContract"}']])
  put('Activity_Over')
  await pass(300)
  expect(shown()).toEqual([4])
})
