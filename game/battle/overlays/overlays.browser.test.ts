/*
 * Tests the banners, the boss's chest and the buying of courage in a fight that is opened anew
 * before each test. Time moves when a test calls pass, so the limits of a countdown or movie can
 * be checked from both sides. settle is needed wherever something is loaded or awaited first.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { Movie } from '../../../framework/movie/movie'
import { on, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../framework/ui/uiComponent'
import { UIEvents } from '../../core/const/events'
import { screens } from '../../core/session/screens'
import { setTable, testClock } from '../../core/testing'
import { FightHeadType as Kind } from '../../shared/fight'
import { cheer } from '../../shared/fightPrices'
import type { Fighter } from '../fighter'
import type { FightPanel } from '../panel/fightPanel'
import { openFightWith, pass, playFights, TestPlace, testPlayer } from '../panel/testing'
import { openBossChest } from './bossChest'
import { offerEntryTip } from './entryTips'
import { showKillTip } from './killTips'

const game = playFights(
  () => ({ lv: 30, group: 2, gc: 1000 }),
  [...(['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] as const)],
)
setTable('cheer', cheer)

const [ME, BOSS, OTHER] = [5, 2, 9]
let place: TestPlace
let panel: FightPanel

const settle = async () => {
  // Lets chained promises run on, a few turns deep, before time moves; a banner opens only after
  // its load has been awaited.
  for (let i = 0; i < 8; i++) await Promise.resolve()
  pass(60)
}

beforeEach(() => {
  testClock.set(5000)
  // Movies are over after a second.
  vi.spyOn(Movie, 'fakeDB').mockReturnValue(true)
  place = new TestPlace()
  place.inspireType = () => 1
  const boss = { id: BOSS, cId: 5011, type: Kind.Boss, hp: 500, maxHp: 500 }
  panel = openFightWith([boss, testPlayer(OTHER)], place)
  pass(100)
})
afterEach(() => {
  // The queue of kills outlives a test, and a banner left open would take the next test's news.
  UI.clearBox()
  pass(600)
  vi.restoreAllMocks()
})

/**
 * The view classes are not exported, so the tests know them by their skins.
 */
const boxes = (skin: string) =>
  UI.getUIComponentAll<UIComponent>(ComponentType.Box).filter(({ skinName }) => skinName === skin)
const fighter = (name: string) => testPlayer(OTHER, { name }) as Fighter

test('who fell to whom is told one after the other by one banner, also what came while it loaded', async () => {
  const banners = () => boxes('ViewMainFightInfoSkin') as (UIComponent & { kill: { uName: string } })[]
  // All three come before the first await: the first starts the loading, the other two join the
  // queue meanwhile.
  for (const name of ['甲', '乙', '丙']) showKillTip(fighter(name), fighter('丁'))
  await settle()
  const seen = []
  for (let i = 0; i < 3; i++) {
    expect(banners()).toHaveLength(1)
    seen.push(banners()[0]!.kill.uName)
    // Slightly more than the second a movie lasts, so each turn of the loop meets the next pair.
    pass(1020)
  }
  pass(600)
  expect([seen, banners()]).toEqual([['甲', '乙', '丙'], []])
})

test('a banner that plays goes as soon as the menus come back', async () => {
  let isMenuShown = false
  const answer = on('get_is_Menu_Show', () => isMenuShown)
  for (const name of ['甲', '乙']) showKillTip(fighter(name), fighter('丁'))
  await settle()
  expect(boxes('ViewMainFightInfoSkin')).toHaveLength(1)
  isMenuShown = true
  // The event makes the banner ask mayShow again: the first pair is cut short and the second is
  // dropped from the queue.
  put(UIEvents.show_hide_top_bottom, true)
  expect(boxes('ViewMainFightInfoSkin')).toEqual([])
  answer.dispose()
})

test('nobody without a sect is announced as its best', () => {
  const announced = new Map<number, number>()
  // Sect 0 is turned away before its time is noted, so the map holds sect 2 alone.
  for (const group of [0, 2]) offerEntryTip(announced, { ...fighter('甲'), group })
  expect([...announced.keys()]).toEqual([2])
})

test('a chest opens by itself after three seconds; a tap while it opens does nothing', () => {
  openBossChest([{ propId: 131, num: 1 }])
  pass(60)
  const [chest] = boxes('PanelBossRewardSkin') as any[]
  const tap = () => game.finger.tap(60, 1200)
  // With the 60 before, 2960 ms have gone: the last number still stands. The next 200 pass the
  // three seconds and the movie begins.
  pass(2900)
  expect([chest.img_num.visible, chest.cop_item.visible]).toEqual([true, false])
  pass(200)
  tap()
  expect([chest.img_num.visible, chest.isEnter]).toEqual([false, true])
  // The movie began at 3000 ms and lasts a second, so it is over by now and the next tap closes
  // the view.
  pass(1100)
  expect(chest.cop_item.visible).toBe(true)
  tap()
  pass(600)
  expect(boxes('PanelBossRewardSkin')).toEqual([])
})

test('courage is bought step by step while a boss lives, and ends with him', async () => {
  const bought: unknown[] = []
  // The first reply names the new level, the second does not; the fight must still arrive at 2.
  place.inspire = async (...by) => {
    bought.push(by)
    return bought.length > 1 ? {} : { inspire: 1 }
  }
  const buy = async () => {
    put('fight_inspore', 'gc')
    await settle()
  }
  await buy()
  await buy()
  expect([bought, panel._data.inspire, panel.my!.getAllBuffs().length]).toEqual([
    [
      [2, 0],
      [2, 1],
    ],
    2,
    1,
  ])
  // With no gc left the player is asked to confirm something, and his no leaves the purchases at
  // two.
  const offered = vi.fn(async () => 'no' as const)
  screens.confirm = offered
  cache.set('User.getInfo', { i: { ...cache.get('User.getInfo', 'i'), gc: 0 } })
  await buy()
  expect(bought).toHaveLength(2)
  expect(offered).toHaveBeenCalledOnce()
  // The blow of 500 takes all the boss's hp. With him go the level and the buff it gave.
  put('fight_push_fight', {
    sceneId: 'main_201',
    ua: 1,
    logs: [{ t: 1, fId: ME, tId: BOSS, hp: 0, ht: 500 }],
  })
  pass(900)
  expect([panel._data.inspire, panel.my!.getAllBuffs()]).toEqual([0, []])
  // Emptied so that the one tip counted below comes from the last attempt.
  game.tips.length = 0
  await buy()
  expect([bought.length, game.tips.length]).toEqual([2, 1])
})
