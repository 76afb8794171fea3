/*
 * Drives the tower through its own panels with prepared replies. Before each test the player has
 * beaten floor 18, so 19 is the one to fight. The shared `tower` object is the progress that
 * `dy.a` answers; a test that moves the player replaces it and writes it to the cache as well. The
 * replay is faked by an empty box, which a test ends by calling endReplay().
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { FightReplayPanel } from '../../battle/replay/fightReplayPanel'
import { onBackPressed } from '../../boot/platforms/backKey'
import { UserInfoService } from '../../core/player/userInfoService'
import { screens } from '../../core/session/screens'
import { playAs } from '../../core/testing'
import { boxNames, tapOn, testFeature } from '../../ui/featureTest'
import { jumpTo } from '../../world/router/jumpTo'
import type { TowerBossDetailBox } from './climb/towerBossDetailBox'
import type { TowerResultPanel } from './climb/towerResultPanel'
import type { NewTowerDailyClearPanel } from './daily/newTowerDailyClearPanel'
import { NewTowerPanel } from './panel/newTowerPanel'

const jumps: string[] = []
// With `spy` the module stays whole and its functions are wrapped; the next statement then
// replaces jumpTo, so a jump is only noted in `jumps`.
vi.mock('../../world/router/jumpTo', { spy: true })
vi.mocked(jumpTo).mockImplementation(async (key: string) => {
  jumps.push(key)
  return 'arrived'
})

const tables = ['tower_new', 'monster', 'item', 'level', 'open_level', 'icon_adjust']
const { answers, told, pass } = testFeature('newTower', [], tables)

let tower: { f: number; mf: number; t: number }
/** A replay takes the whole fight panel: what matters here is how it ends. */
let endReplay: () => void

beforeEach(() => {
  playAs({ uId: 200_010, lv: 30, nextDayTime: 9e9 })
  tower = { f: 18, mf: 18, t: 0 }
  // Otherwise the progress left by the test before could be taken from the cache, and `dy.a` would
  // not be asked.
  cache.reset('Tower.getInfo')
  // A function, so that it reads `tower` when asked and not when set up.
  answers['dy.a'] = () => ({ i: tower, ext: 9e9 })
  // Keeps the callback that would run at the end of a replay. endReplay() calls it with a function
  // that removes the empty box, which is how climb.ts comes to open its result panel.
  vi.spyOn(FightReplayPanel, 'show').mockImplementation((_type, _reply, finish: any) => {
    const panel = UI.openBox(new UIComponent())
    endReplay = () => finish(() => UI.remove(panel))
    return panel as FightReplayPanel
  })
  screens.lockTouchBriefly = () => {}
  // Emptied in place, because the fake jumpTo holds on to this same array.
  jumps.length = 0
})

async function open(): Promise<NewTowerPanel> {
  const panel = await NewTowerPanel.show()
  await pass(2000)
  return panel
}

/**
 * Looks by class name. The `!` hides a miss, so a box that did not open shows up as an error where
 * its parts are first used.
 */
const box = <View extends UIComponent>(name: string): View =>
  UI.getUIComponentAll<View>(4).find(({ constructor: kind }) => kind.name === name)!
/**
 * `heads` and `row` are private, hence the casts. A floor outside the storey on show gives
 * undefined, which the first test relies on.
 */
const headOf = (panel: NewTowerPanel, id: number) =>
  (panel as any).heads.find(({ row }: any) => row.id === id)

/**
 * Works only for the next floor: a tap on any other head gives a tooltip and no box.
 */
async function climb(panel: NewTowerPanel, id: number): Promise<void> {
  tapOn(headOf(panel, id).gp_head)
  await pass(200)
  tapOn(box<TowerBossDetailBox>('TowerBossDetailBox').btn_go)
  await pass(200)
}

test('who wins may go on to the next floor, and after the tenth the next storey opens', async () => {
  // Winning moves the progress to the floor just fought. It goes to the cache too, since
  // TowerModel reads it from there.
  answers['dy.d'] = ({ cId }) => {
    tower = { f: cId, mf: cId, t: 0 }
    cache.set('Tower.getInfo', { i: tower, ext: 9e9 })
    return { fightResult: { ps: [], ms: [], logs: [], isWin: true }, awds: [{ propId: 101, num: 5 }] }
  }
  const panel = await open()
  // With 18 beaten, floor 20 is still locked, so its head must open no box.
  tapOn(headOf(panel, 20).gp_head)
  await pass(200)
  expect(boxNames()).toEqual(['NewTowerPanel'])
  await climb(panel, 19)
  endReplay()
  await pass(500)
  tapOn(box<TowerResultPanel>('TowerResultPanel').btn_go_on!)
  await pass(500)
  endReplay()
  await pass(500)
  // Floor 20 is the tenth of its storey. Going on from it sends no third request but puts
  // `leave_fight`, upon which the panel opens the change box.
  tapOn(box<TowerResultPanel>('TowerResultPanel').btn_go_on!)
  await pass(500)
  expect(told.filter((each) => each.startsWith('dy.d'))).toEqual(['dy.d {"cId":19}', 'dy.d {"cId":20}'])
  expect([boxNames().at(-1), singleton(UserInfoService).isLockChange]).toEqual(['TowerFloorChangeBox', false])
  UI.remove(box('TowerFloorChangeBox'))
  await pass(500)
  expect([panel.lbl_floor.text, !!headOf(panel, 21)]).toEqual(['第三层', true])
  // The fights have set `hasFought`, so going back leads to the city.
  onBackPressed()
  await pass(100)
  expect(jumps.at(-1)).toBe('city')
})

test('whoever is called away from a fight still hears what it has brought', async () => {
  answers['dy.d'] = () => ({ fightResult: { ps: [], ms: [], logs: [], isWin: true } })
  await climb(await open(), 19)
  const user = singleton(UserInfoService)
  expect(user.isLockChange).toBe(true)
  // Clears the replay away without calling its finish callback; the exit handler that `record` in
  // climb.ts adds to the panel has to release the lock.
  UI.clearBox()
  expect(user.isLockChange).toBe(false)
})

test('a fight that is refused leaves the player outside of his scene, and closing leads him back', async () => {
  const panel = await open()
  await climb(panel, 19)
  // The tower panel is told of the leaving before the request goes out. So even with no replay to
  // show, the player is out of his scene and closing must lead to the city.
  expect([jumps, boxNames()]).toEqual([['leaveBattle'], ['NewTowerPanel']])
  tapOn(panel.btn_close)
  await pass(100)
  expect(jumps.at(-1)).toBe('city')
})

test('the daily reward waits from the twentieth floor on', async () => {
  const panel = await open()
  tapOn(panel.btn_yijian)
  await pass(200)
  const daily = () => box<NewTowerDailyClearPanel>('NewTowerDailyClearPanel')
  expect([daily().grp_no.visible, daily().g_reward_num.visible]).toEqual([true, false])
  UI.remove(daily())
  // Floor 20 unlocks the reward, and t = 1 means that the free one is taken. Without a tower item
  // the price falls back to the amount in `gc`.
  tower = { f: 20, mf: 20, t: 1 }
  cache.set('Tower.getInfo', { i: tower, ext: 9e9 })
  tapOn(panel.btn_yijian)
  await pass(200)
  expect([daily().grp_no.visible, daily().lbl_cost.text]).toEqual([false, 'x300'])
})
