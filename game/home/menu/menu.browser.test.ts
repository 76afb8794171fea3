/*
 * Plays the menu through in a browser stage: a real MenuView is logged in, its buttons are tapped,
 * fights are put over it, and its state is read back. Timers are faked and frames are driven by
 * hand, so waiting means calling pass. enter builds a fresh menu and empties the record of events,
 * tap and fight act on it, and current asks the bus where the player is. Server answers, openers
 * and the player's replies are stood in for by spies and by the functions on screens.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { resources } from '../../../engine/resource/resourceManager'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { errorHandler } from '../../../framework/net/errorHandler'
import { getSocket } from '../../../framework/net/socket'
import { on, pull, put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { FightModule } from '../../core/fight/fightKinds'
import { ServerErrorHandler } from '../../core/net/serverErrorHandler'
import { openFeature } from '../../core/openers/bundles'
import { openerPorts } from '../../core/openers/openerPorts'
import { OpenModule } from '../../core/openers/openModule'
import { EquipOpenType } from '../../core/openers/viewTypes'
import { type Answer, screens } from '../../core/session/screens'
import { getSessionValue, resetSessionValues, setSessionValue } from '../../core/session/sessionValues'
import { changePlayer, playAs } from '../../core/testing'
import { serverNow, setServerTime } from '../../core/time/serverClock'
import { JinLanRoom } from '../../models/guild/guildRoom'
import { FightType } from '../../shared/fight'
import type { UserRecord } from '../../shared/userRecord'
import '../../ui/registerViews'
import { openGameStage } from '../../ui/testing'
import '../../ui/widgets/registerWidgets'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { attachModule, ModuleBehavior } from '../../ui/views/moduleBehavior'
import { chaseTarget } from '../../world/router/chaseTarget'
import { Journey } from '../../world/router/journey'
import { MenuView } from './menuView'

// With spy the module keeps its exports but wraps them, so that chaseTarget can be given an answer
// and its calls can be counted. Vitest lifts this call above the imports.
vi.mock('../../world/router/chaseTarget', { spy: true })
vi.mocked(chaseTarget).mockResolvedValue('refused')

let finger: TestFinger
let menu: MenuView
/** What the player is told, and what others hear. */
const events: string[] = []
/**
 * The confirm stub reads this when it is asked, not when it is set up. A test that depends on the
 * reply sets it before the tap.
 */
let answer: Answer = 'yes'

beforeAll(async () => {
  errorHandler(ServerErrorHandler)
  const tables = ['open_level', 'main_task', 'map', 'mission', 'mission_region', 'group', 'npc']
  ;({ finger } = await openGameStage(['main', 'common', 'base', 'ui'], tables))
  // Each event is noted as its name, a blank and its argument. Without an argument the blank
  // stays, which is why enter looks for 'game_menu_enter ' with a blank at its end.
  for (const event of ['selectMenuequip', 'enter_game_evt', 'world_enter', 'game_menu_enter'] as string[])
    on(event, (args: unknown = '') => events.push(`${event} ${args}`))
})

beforeEach(() => {
  // Other clocks stay real. performance has to be faked along with the timers, because FightExit
  // measures the time between two exits by it.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  // Whatever is requested gets an empty list, in which showGameNotice finds nothing to show.
  vi.spyOn(getSocket(), 'request').mockResolvedValue({ l: [] })
  screens.tooltip = (text) => void events.push(text)
  screens.isOpen = UI.hasUIComponent
  screens.lockTouchBriefly = () => {}
  screens.confirm = async ({ text }) => {
    events.push(text)
    return answer
  }
  setServerTime(1_800_000_000)
})

afterEach(() => {
  // Boxes and fights go here, while the menu itself stays until the next enter removes it.
  UI.clearBox()
  UI.remove('FightPanel')
  changePlayer()
  resetSessionValues()
  vi.useRealTimers()
  vi.restoreAllMocks()
})

/** Lets promises, frames and that much time pass. */
async function pass(ms = 100): Promise<void> {
  // Small steps let a timer's work reach the frames before the next timer is due. pass(300) makes
  // 6 steps with 18 frames, and pass(120) rounds up to 3 steps.
  for (let at = 0; at < ms; at += 50) {
    await vi.advanceTimersByTimeAsync(50)
    finger.frames(3)
  }
}

/**
 * Logs a player in and returns when the world stands. The record overrides single fields of a
 * player of level 60 without a sect, whose guide field keeps him from being led to the city.
 */
async function enter(record: Partial<UserRecord> = {}): Promise<void> {
  UI.remove('MenuView')
  changePlayer()
  playAs({ uId: 1, lv: 60, mlv: 60, group: 0, guide: 2047, mainTask: { id: 40, do: 0 }, ...record })
  // This has to be 1 before the menu is made: enterWorld ends the login, and puts enter_game_evt,
  // only while it is.
  setSessionValue('wait_enter_game_evt', 1)
  menu = UI.setMenu(new MenuView())
  // Each try lets 100 ms of faked time pass, until the menu has announced itself and the login is
  // over.
  await vi.waitFor(async () => {
    await pass()
    expect(events).toContain('game_menu_enter ')
    expect(getSessionValue('wait_enter_game_evt')).toBe(0)
  })
  await pass(300)
  // What the login itself has put is forgotten, so that a test sees nothing but its own events.
  events.length = 0
}

async function tap(button: DisplayObject): Promise<void> {
  // The middle of the button, in stage coordinates: one of 100 by 40 is tapped at its own point
  // (50, 20).
  const { x, y } = button.toGlobal(button.width / 2, button.height / 2)
  finger.tap(x, y)
  await pass(300)
}

/** A fight that the player stands in. */
async function fight(type: FightType, module: FightModule): Promise<UIComponent> {
  const scene = { fightType: () => type, name: () => '黑风寨', cId: 3, isIn: () => false, isOut: () => false }
  setSessionValue('in_fight', { ...scene, sceneId: () => '' })
  const panel = Object.assign(new UIComponent().setName('FightPanel'), { fighterDie() {} })
  panel.addBehavior(new FullViewBehavior('panel'))
  attachModule(panel, module)
  UI.showPanel(panel)
  // The menu has to stand at the fight's own key, as FightExit compares it with the module behind
  // the fight when it closes the panel.
  put('goto_module', module, true)
  await pass()
  return panel
}

/**
 * Pulling asks the menu's listener for an answer, so this is the menu's own module and not the one
 * that the views report.
 */
const current = () => pull('cur_module_select', '')

// Nothing that the buttons lead to can be opened here, so route falls back to the world for each
// of them. The sect's button takes the way of groupMap, since the player has no sect.
test('every button opens its part of the game, or says why not and leaves the player where he is', async () => {
  await enter()
  const buttons = [menu.btn_role, menu.btn_skill, menu.btn_arm, menu.btn_group, menu.btn_dailyboss]
  for (const button of buttons) {
    await tap(button)
  }
  expect(events).toEqual(buttons.map(() => '该功能尚未开放'))
  expect([current(), getSessionValue('now_module'), menu.btn_world.selected]).toEqual([
    'world',
    'world',
    true,
  ])

  // At level 1 the lock of the equipment holds. selectChange stops before the router and puts the
  // selection back, so the tip about the level is the one text, and the greyed button carries one
  // filter.
  await enter({ lv: 1, mlv: 1, mainTask: { id: 1, do: 0 } })
  await tap(menu.btn_role)
  expect([events, menu.btn_world.selected, menu.btn_role.filters?.length]).toEqual([
    [expect.stringMatching(/^等级达到\d+开启装备强化$/)],
    true,
    1,
  ])
})

test('a panel that comes late does not cover the fight that the player has gone on to', async () => {
  await enter()
  // The test keeps the bundle's promise open and resolves it by calling arrive, once the fight has
  // begun.
  let arrive!: (bundle: never) => void
  const bundle = new Promise<never>((done) => {
    arrive = done
  })
  vi.spyOn(openerPorts, 'findBundle').mockReturnValue(() => bundle)
  const show = vi.fn()
  // show stands for the panel and runs after openFeature has handed the bundle over, so its count
  // tells whether the panel would have appeared.
  vi.spyOn(OpenModule, 'openEquip').mockImplementation(async () =>
    show(await openFeature({ bundle: 'role' })),
  )
  put('goto_module', 'equip', true)
  await fight(FightType.worldboss, 'wb')
  arrive({} as never)
  await pass(300)
  expect([show.mock.calls.length, current()]).toEqual([0, 'wb'])
  // The same key opens normally when nothing comes between, which proves that the earlier silence
  // was due to the fight.
  put('goto_module', 'equip', true)
  await pass(300)
  expect(show).toHaveBeenCalledOnce()
})

// The first put opens the module. The second finds it there and puts selectMenuequip with the list
// of its arguments, [5], which prints as 5. The third lacks doIt and so puts nothing.
test('a module that is there already only hears that it was asked for', async () => {
  const open = vi.spyOn(OpenModule, 'openEquip').mockResolvedValue()
  await enter()
  put('goto_module', 'equip', true, EquipOpenType.break)
  put('goto_module', 'equip', true, EquipOpenType.equipExchange)
  put('goto_module', 'equip')
  expect([open.mock.calls, events]).toEqual([[[EquipOpenType.break]], ['selectMenuequip 5']])
  expect(menu.btn_role.selected).toBe(true)
})

test('the login goes when the world stands, and is asked about when that cannot be loaded', async () => {
  // The first load fails and later ones succeed: enterWorld forgets the map, has the player asked,
  // and begins again after his yes.
  const load = vi.spyOn(resources, 'loadGroup').mockRejectedValueOnce(new Error('offline'))
  load.mockResolvedValue()
  const asked = vi.fn(async () => 'yes' as const)
  screens.platformConfirm = asked
  await enter()
  expect([asked.mock.calls.length, current()]).toEqual([1, 'world'])
})

test('who is hunted wakes where the hunt is, or at once at the world when he cannot get there', async () => {
  vi.mocked(chaseTarget).mockResolvedValue('refused')
  // performance is faked, so the difference is the time that enter has let pass. The 8000 ms of
  // patience in firstPlace would go beyond the 5000, hence the way to the world must have come
  // from the refusal.
  const before = performance.now()
  // firstPlace looks at the bounty before the guides, so guide 0 does not send this player to the
  // city.
  await enter({ bounty: { expire: serverNow() + 600, map: 'main_301' }, guide: 0 })
  expect(performance.now() - before).toBeLessThan(5000)
  expect(chaseTarget).toHaveBeenCalledWith('main_301')
  expect(current()).toBe('world')
})

test('a boss fight leads back to its list, or to the world where there is none', async () => {
  let shown = () => {}
  // The list appears when the test calls shown, which leaves a gap to look at the fight that still
  // covers the screen.
  const list = vi.spyOn(OpenModule, 'openDailyBoss').mockImplementation(async (_, done) => {
    shown = done as () => void
  })
  await enter()
  await fight(FightType.dailyBoss, 'dailyBoss')
  put('exit_wb_fight', true)
  // No time has passed since the first exit, so this one falls under the 800 ms for the same exit
  // of the same fight and is dropped. The list is opened once.
  put('exit_wb_fight', true)
  await pass()
  expect([list.mock.calls.length, UI.hasUIComponent('FightPanel')]).toEqual([1, true])
  shown()
  expect([UI.hasUIComponent('FightPanel'), current()]).toEqual([false, 'dailyBossList'])

  // Now the list fails to open: route reports false, and toList goes to the world, which closes
  // the fight and gives touches back.
  list.mockRejectedValue(new Error('offline'))
  await fight(FightType.dailyBoss, 'dailyBoss')
  // 900 ms lie beyond the 800 within which an equal exit counts as a repetition.
  await pass(900)
  put('exit_wb_fight', true)
  await pass()
  expect([UI.hasUIComponent('FightPanel'), current()]).toEqual([false, 'world'])
  // Nothing keeps the player's taps away any more.
  await tap(menu.btn_skill)
  expect(events.at(-1)).toBe('该功能尚未开放')
})

test('whoever falls in the city looks at the map again, and its button says so', async () => {
  await enter()
  // The fight's key selects the button of the city, so the world's button has to lose its mark
  // first and get it back on leaving.
  await fight(FightType.city, 'city')
  expect(menu.btn_world.selected).toBe(false)
  put('exit_wb_fight', true)
  await pass()
  expect([UI.hasUIComponent('FightPanel'), current(), menu.btn_world.selected]).toEqual([
    false,
    'world',
    true,
  ])
})

// Both exits have the same module and direction and lie about 100 ms apart, well within 800. What
// sets them apart is the hashCode of the new FightPanel.
test('a fight that is left just after another one is left as well', async () => {
  await enter()
  for (const opened of ['first', 'second']) {
    await fight(FightType.worldboss, 'wb')
    put('exit_wb_fight', false)
    // The name of the round is compared with itself, so that a failure shows which of the two
    // fights stayed.
    expect([opened, UI.hasUIComponent('FightPanel')]).toEqual([opened, false])
  }
})

test('who would leave a fight for his sect is asked first', async () => {
  openerPorts.findBundle = () => undefined
  await enter({ group: 2 })
  const panel = await fight(FightType.worldboss, 'wb')
  // A fight of this kind fills the screen and hides the bar, yet its button is marked beneath.
  expect([menu.visible, menu.btn_wb.selected]).toEqual([false, true])
  // Going to the world hides the fight without ending it: the panel still exists and can be
  // brought back.
  put('goto_module', 'world', true)
  await pass()
  expect([panel.visible, menu.visible]).toEqual([false, true])
  answer = 'no'
  await tap(menu.btn_group)
  // The question names the fight, 黑风寨. After a no, resetSelect marks the world again, because the
  // module has not changed yet.
  expect([events.at(-1), menu.btn_world.selected]).toEqual([expect.stringContaining('黑风寨'), true])
  answer = 'yes'
  await tap(menu.btn_group)
  expect(events.at(-1)).toBe('该功能尚未开放')
  // The fight that still runs comes to the front, and the menu stands at its key again.
  put('unselect_menu_enter_fight', true)
  expect([panel.visible, current()]).toEqual([true, 'wb'])
})

test('a new player whose way into the city was lost is led there as soon as it answers', async () => {
  let answers = false
  // The way fails until answers is true. Then it marks the current journey as arrived, which is
  // what ends the retries.
  const enterCity = vi.fn(async () => {
    if (!answers) throw new Error('lost')
    Journey.current.hasArrived = true
  })
  openerPorts.findBundle = (name) =>
    name === 'scenes/city' ? async () => ({ CityPanel: { enter: enterCity } }) : undefined
  await enter({ guide: 0 })
  await vi.waitFor(async () => {
    await pass()
    expect(enterCity).toHaveBeenCalled()
  })
  // The first failure does not hold the login back: the player is at the world while the tries go
  // on.
  expect(current()).toBe('world')
  answers = true
  enterCity.mockClear()
  // Twenty seconds would leave room for six tries at 3000 ms. A single call shows that the loop
  // ends with the arrival, though the guide is still pending.
  await pass(20_000)
  expect(enterCity).toHaveBeenCalledOnce()
})

test('the map of the sects takes the place of the fight that it is opened from', async () => {
  const map = new UIComponent()
  // The opener puts a scene in place and lets the views uncover it, so its visibility shows
  // whether the fight above has given way.
  vi.spyOn(OpenModule, 'openGroupMap').mockImplementation(async () => {
    UI.runScene(map)
    FullViewBehavior.sceneVisible()
  })
  await enter()
  await fight(FightType.city, 'city')
  put('goto_module', 'groupMap', true)
  await pass()
  expect(map.visible).toBe(true)
})

test('nobody leaves a ceremony of his guild by a careless tap', async () => {
  await enter()
  vi.spyOn(OpenModule, 'openNewJinLan').mockResolvedValue()
  put('goto_module', 'guild', true)
  await pass()
  // The question comes when the menu stands at the guild, a room is set and in_taoyuan holds, so
  // the test sets up all three.
  const room = singleton(JinLanRoom)
  room.roomId = 7
  setSessionValue('in_taoyuan', true)
  answer = 'no'
  await tap(menu.btn_world)
  expect([current(), menu.btn_guild.selected, room.roomId]).toEqual(['guild', true, 7])
  // After a yes the room is given up first, so the handler that runs again finds roomId 0 and goes
  // on to the world.
  answer = 'yes'
  await tap(menu.btn_world)
  expect([current(), room.roomId]).toEqual(['world', 0])
})

test('the master of a sect greets a visitor who has none yet', async () => {
  // Removing answers whether a panel was there and clears it too, so the second visit starts
  // without a leftover.
  const isGreeted = () => UI.remove('TalkPanel')
  await enter()
  put('show_group', 3)
  await pass()
  expect([current(), isGreeted()]).toEqual(['group_3', true])
  await enter({ group: 3 })
  // Sect 3 is now the player's own, so the key is plain 'group' and no talk begins.
  put('show_group', 3)
  await pass()
  expect([current(), isGreeted()]).toEqual(['group', false])
})

test('the bar makes room for fights and full boxes', async () => {
  await enter()
  const seen = []
  // practice fills the screen and hides the bar, equip does not, and guildboss leaves it shown
  // while neither a scene switch nor a boss fight is on.
  for (const module of ['practice', 'equip', 'guildboss']) {
    const view = new UIComponent()
    attachModule(view, module)
    UI.showPanel(view)
    ModuleBehavior.getCurModule(true)
    await pass()
    seen.push(menu.visible)
    UI.remove(view)
  }
  await pass()
  // An open box with this behavior hides the bar whatever the module is, and removing it brings
  // the bar back.
  const box = UI.openBox(new UIComponent().addBehavior(new FullViewBehavior()))
  await pass()
  seen.push(menu.visible)
  UI.remove(box)
  await pass()
  expect([...seen, menu.visible]).toEqual([false, true, true, false, true])
})
