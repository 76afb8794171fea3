/*
 * Plays through the kitchen in a browser, with a set clock, prepared caches and answers given by
 * the tests. Each test opens the panel through openKitchen, lets time pass, and then reads what
 * the page shows: the states of its places, labels, movies and sound. Requests that went out are
 * read from told, and what the server would say is put into answers or straight into the cache.
 */
import { expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { on, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { getFunRow } from '../../core/gates/funRules'
import { OpenModule } from '../../core/openers/openModule'
import { ECookMainType } from '../../core/openers/viewTypes'
import { playAs, testClock } from '../../core/testing'
import { isFoodBagRed } from '../../models/food'
import { FunKey } from '../../shared/funKey'
import { boxNames, openBoxes, tapOn } from '../../ui/featureTest'
import { CookMainPanel } from './cookMainPanel'
import { CookingSpeedUpPanel } from './kitchen/cookingSpeedUpPanel'
import { testCook } from './testing'

const { answers, told, pass } = testCook()
const NOW = 1_800_000_000
const CHARCOAL = 940

type Cooking = [id: number, pos: number, left: number]
/**
 * Makes the record of a dish with so many seconds left. With 600 it ends at NOW + 600 and has no
 * fId yet; with 0 or less the finished values are spread in, while spreading false adds nothing.
 */
const cooking = ([id, pos, left]: Cooking) => {
  const isDone = left <= 0 && { fId: 2, hp: 40, favour: 90 }
  return { id, pos, nId: 1001, time: 7200, finishTime: NOW + left, ...isDone }
}

/**
 * Clock, player and caches must stand before the panel opens, because the page draws from them.
 * Opening the bag is replaced by a call that does nothing. The result is the kitchen page itself,
 * the first child of the panel's container.
 */
async function openKitchen(dishes: Cooking[], more = {}): Promise<any> {
  vi.spyOn(OpenModule, 'openBag').mockResolvedValue(undefined)
  testClock.set(NOW)
  const mainTask = { id: 60, do: 0, pg: 0 }
  playAs({ uId: 5, uNa: '沈青崖', lv: 60, mlv: 60, pos: 0, gc: 500, cookNum: 2, mainTask, ...more })
  cache.set('Partner.getList', { l: [{ cId: 1001, af: 100, lv: 3 }] })
  cache.set('Food.getList', { l: dishes.map(cooking) })
  cache.set('Food.getCookedList', { l: [] })
  cache.set('Bag.getList', { l: [{ cId: CHARCOAL, num: 5 }] })
  CookMainPanel.show(ECookMainType.COOKING_MAIN)
  await pass(300)
  return (UI.getUIComponent('CookMainPanel') as any).grp_container.children[0]
}
const states = (page: any) => page.list.children.map(({ currentState }: any) => currentState)

test('there is a place more than the player has; he pays for it, or stays where he was', async () => {
  const page = await openKitchen([[1, 0, 600]])
  // Two places are owned, one of them with a dish on it, and one locked place follows.
  expect(states(page)).toEqual(['normal', 'free', 'unlock'])
  tapOn(page.list.children[2])
  await pass(300)
  // Closing the box without paying must leave the second place chosen and send no request.
  UI.remove(openBoxes().at(-1)!)
  await pass(200)
  expect([page.chosen, told]).toEqual([1, []])
  // Two more places come on top of the first two, so four are open and a locked one follows again.
  cache.update({ 'User.getInfo': { i: { cookNum: 2 } } })
  put('user_cookNum_change')
  await pass(100)
  expect(states(page)).toEqual(['normal', 'free', 'free', 'free', 'unlock'])
})

test('a dish gets done while one watches, comes off the fire and goes into the bag', async () => {
  // The dish has 2 seconds left, so the 2500 ms that pass below take it just over its end.
  const page = await openKitchen([[7, 0, 2]])
  expect([page.btn_wear.label, page.img_show.visible, page.mv_fire.file]).toEqual([
    '加速',
    false,
    'cook_4_ske_json',
  ])
  await pass(2500)
  expect([page.list.children[0].img_dish.visible, page.btn_wear.label, page.img_show.visible]).toEqual([
    true,
    '出锅',
    true,
  ])
  answers['food.c'] = () => {
    // The record goes before anybody has seen what it was.
    cache.set('Food.getList', { l: [] })
    // The dish had no fId while it cooked, so the name in the box that opens has to come from this
    // record.
    cache.set('Food.getCookedList', { l: [{ id: 7, fId: 3, hp: 50, status: 0 }] })
    return {}
  }
  tapOn(page.btn_wear)
  await pass(200)
  const served = openBoxes().at(-1) as any
  expect([served.name, served.lbl_foodNa.text]).toEqual(['CookFinishView', '松\n鼠\n鳜\n鱼'])
  expect([isFoodBagRed(), states(page), page.currentState]).toEqual([
    true,
    ['free', 'free', 'unlock'],
    'free',
  ])
})

test('a fire that is fed flares up under its own pot only', async () => {
  const page = await openKitchen([
    [1, 0, 5000],
    [2, 1, 3700],
  ])
  const [first, second] = cache.get<any[]>('Food.getList', 'l')!
  const box = CookingSpeedUpPanel.show(second, CHARCOAL) as any
  await pass(100)
  tapOn(box.btn_max)
  // The dish with 3700 seconds left takes at most 3 of the 5 pieces of charcoal.
  expect([box.lbl_num.text, box.lbl_item.text]).toEqual(['3', '5/3'])
  await pass(110_000)
  // After 110 seconds 3590 are left, for which 2 pieces are enough, so the number chosen falls
  // while the box stays open.
  expect(box.lbl_num.text).toBe('2')
  answers['food.b'] = () => ({})
  tapOn(box.btn_use)
  await pass(200)
  expect(told.at(-1)).toBe(`food.b {"id":2,"propId":${CHARCOAL},"num":2}`)
  expect(boxNames()).toEqual(['CookMainPanel'])
  // The large pot comes first, then the pots of the first two places.
  const plays = () => [page.mv_pot.play, ...page.list.children.slice(0, 2).map(({ mv }: any) => mv.play)]
  // The first dish is the one in view, so the large pot stays at '2' and only the second place
  // flares with '1'.
  expect([first.id, plays()]).toEqual([1, ['2', '2', '1']])
  tapOn(page.list.children[1])
  await pass(200)
  // Once the fed dish is chosen the large pot flares too, under a name of its own; after 5 seconds
  // all three are calm again.
  expect(plays()).toEqual(['1_2', '2', '1'])
  await pass(5000)
  expect(plays()).toEqual(['2', '2', '2'])
})

test('what changes while the player is in the hall is seen back in the kitchen, and so is what comes after', async () => {
  const page = await openKitchen([[1, 0, 600]])
  const { tab } = UI.getUIComponent('CookMainPanel') as any
  Object.assign(answers, {
    'f.a': () => ({ l: [] }),
    'food.g': () => ({ l: [] }),
    'food.e': () => ({ l: [] }),
  })
  tapOn(tab.children[1])
  await pass(300)
  expect(page.visible).toBe(false)
  // The first change comes while the kitchen is hidden, the second after it is back. Together they
  // show that the page catches up and goes on listening.
  cache.set('Food.getList', { l: [] })
  await pass(100)
  tapOn(tab.children[0])
  await pass(300)
  expect(states(page)).toEqual(['free', 'free', 'unlock'])
  cache.set('Food.getList', { l: [cooking([2, 1, 600])] })
  await pass(100)
  expect(states(page)).toEqual(['free', 'normal', 'unlock'])
})

test('no fire is heard from behind another screen, also when its dish has begun there', async () => {
  const page = await openKitchen([])
  const panel = UI.getUIComponent('CookMainPanel') as CookMainPanel
  // Sets the visibility and calls onVisible by hand, through which the panel passes the news on to
  // the kitchen.
  const cover = (isCovered: boolean) => {
    panel.visible = !isCovered
    panel.onVisible(!isCovered)
  }
  cover(true)
  cache.set('Food.getList', { l: [cooking([1, 0, 600])] })
  await pass(100)
  // The state follows the new dish even under cover; only the sound waits until the panel can be
  // seen.
  expect([page.currentState, page.sound.name]).toEqual(['cooking', null])
  cover(false)
  await pass(100)
  expect(page.sound.name).toBe('cook_fire_1_mp3')
})

test('who comes when the dish is done is shown where it is; who waits for it hears when the guide goes on', async () => {
  const skipped: number[] = []
  const handle = on('guide_skip_fight', () => skipped.push(testClock.ms))
  // The player's task is the one right after that which the cooking function names.
  const mainTask = { id: getFunRow(FunKey.cooking)!.taskId! + 1, do: 0, pg: 0 }
  const done = await openKitchen([[1, 0, 0]], { mainTask })
  // A dish done on arrival makes the list known to the guide at once, and no event is sent. The
  // second kitchen below has 2 seconds to go and sends it once, when they are over.
  expect([UI.getComponent('guide_rect_cplist'), skipped]).toEqual([done.list, []])
  UI.remove('CookMainPanel')
  const waiting = await openKitchen([[2, 0, 2]], { mainTask })
  await pass(2500)
  expect([UI.getComponent('guide_rect_cplist') === waiting.list, skipped.length]).toEqual([true, 1])
  // The listener would otherwise outlive this test.
  handle.dispose()
})
