/*
 * Plays the home of a sect in a panel against a mocked socket. Requests are answered from a table
 * that tests can change, and are noted in order, so that a test can check what was sent as well as
 * what shows. The player belongs to sect 2, which makes the same panel a home in some tests and a
 * strange place in others. Timers are moved by hand, so a slide or an answer is over only after
 * time was passed on.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { resources } from '../../../engine/resource/resourceManager'
import { getSocket } from '../../../framework/net/socket'
import { on, pull, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import type { FightPanel } from '../../battle/panel/fightPanel'
import { pass, playFights, testPlayer } from '../../battle/panel/testing'
import { TalkAction, type TalkOptions } from '../../core/flow/talks'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { OpenModule } from '../../core/openers/openModule'
import { testClock } from '../../core/testing'
import { serverNow } from '../../core/time/serverClock'
import { FightHeadType, type FightRole, type FightSnapshot } from '../../shared/fight'
import { allSects } from '../../shared/world/sects'
import { closeTalk, standingPage } from '../../ui/talk/talkPanel'
import { groupSceneDelegate as gd } from '../../world/delegates/groupSceneDelegate'
import { getEventInfo } from '../../world/events/eventSchedule'
import { GroupPanel } from './groupPanel'

// Group 2 is what makes enter() without arguments a visit at home and enter(3) one among
// strangers.
playFights(
  () => ({ lv: 60, group: 2, pos: 3, guide: 2047, mainTask: { id: 60, do: 0 }, nextDayTime: 9e9 }) as any,
  ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'],
)

/**
 * Route and map or sect of each request, as in "m.a 100202" or "gp.s 3", in the order in which
 * they were answered.
 */
const asked: string[] = []
let answers: Record<string, (p: any) => unknown>
/**
 * Thrown inside the async mock, it reaches the caller as a rejected request.
 */
const refusal = () => {
  throw Object.assign(new Error('refused'), { status: 1 })
}

/** Three people behind the gate, and as many defenders before it. */
function sceneOf(cId: number): FightSnapshot {
  // For 100202 the division gives 2, so the row is allSects[1]; the last two digits are the level,
  // 02 inside and 01 outside.
  const { people, defender } = allSects[Math.floor((cId - 100_000) / 100) - 1]!
  const base = { hp: 100, maxHp: 100 }
  // The order fixes the ids that tests tap: 1 is position 0, 2 is position 102, and 3 is position
  // 101, the first disciple.
  const inside = ([0, 102, 101] as const).map((pos, i) => ({
    ...base,
    id: i + 1,
    cId: people[pos],
    pos,
    type: FightHeadType.CommonNpc,
  }))
  const outside = [1, 2, 3].map((id) => ({
    ...base,
    id,
    cId: defender,
    type: FightHeadType.GroupDefMonster_Npc,
  }))
  const ms = (cId % 100 === 2 ? inside : outside) as unknown as FightRole[]
  return { scene: `main_${cId}`, ps: [5, 101, 102].map((id) => testPlayer(id)), ms }
}

beforeEach(async () => {
  testClock.set(1000)
  asked.length = 0
  // A fresh table for every test, so that an answer changed in one does not reach the next. The
  // empty i of gw.b means that no war is on.
  answers = {
    'm.a': ({ cId }) => sceneOf(cId),
    'm.b': () => ({ cd: serverNow() }),
    'gw.b': () => ({ i: {} }),
  }
  vi.spyOn(getSocket(), 'request').mockImplementation(async ({ route, p }: any) => {
    asked.push(`${route} ${p?.cId ?? p?.groupId ?? ''}`.trim())
    // The answer is spread after s, so it could replace the status too; a route without an answer
    // gives the bare s of 0.
    return { s: 0, ...(answers[route]?.(p) as object) } as any
  })
  FunUnlockManager.i.isOpen = () => true
  // The panel reads the row of its sect from this table without a check for a missing one.
  await resources.load('group_json')
  // A talk left open by the former test would still be the standing page, and one test expects
  // none.
  closeTalk()
})

const settle = () => vi.advanceTimersByTimeAsync(10)

async function enter(sect = 2, isInner = true): Promise<GroupPanel> {
  expect(await GroupPanel.enter1(sect, isInner)).toBe(true)
  pass(100)
  return UI.getUIComponent('FightPanel') as unknown as GroupPanel
}

/**
 * Goes through selectTarget with what the head itself knows; the head must exist, as nothing here
 * checks for it.
 */
const tap = (panel: GroupPanel, id: number) => {
  const head = panel.getFighter(id)!
  return panel.selectTarget(id, gd.sceneId(), head.getUserInfo, head)
}

test('each level has its own place, people and ways', async () => {
  const panel = await enter()
  expect(pull('in_group_scene')).toBe(true)
  expect([panel.moveContainer.y, panel.comp_innerMap.visible, panel.comp_outMap.visible]).toEqual([
    gd.getMapY(true),
    true,
    false,
  ])
  const places = [0, 101, 102].map((position) => panel.getHeadByPosition(position)!.x)
  expect(places).toEqual([-290, 290, 0])
  expect([panel.btn_switch_out.visible, panel.btn_map.visible]).toEqual([true, true])
  await panel.switchScene()
  pass(400)
  // The old level is left with m.b before the new one is asked for with m.a.
  expect(asked.filter((each) => each.startsWith('m.'))).toEqual(['m.a 100202', 'm.b 100202', 'm.a 100201'])
  expect([gd.isOut(), gd.cId, panel.moveContainer.y]).toEqual([true, 100_201, gd.getMapY(false)])
  expect([panel.comp_innerMap.visible, panel.comp_outMap.btn_switch.visible]).toEqual([false, true])
  // Equal places would fall together in the set, so a size of 3 proves that no two defenders stand
  // on each other.
  expect(new Set(panel.monsterList.map(({ x, y }) => `${x} ${y}`)).size).toBe(3)
})

test('who is not let in on the other level is back on the former one', async () => {
  const panel = await enter()
  // Leaving still succeeds here; the refusal comes when the player already stands on neither
  // level.
  answers['m.a'] = ({ cId }) => (cId === 100_201 ? refusal() : sceneOf(cId))
  await panel.switchScene()
  pass(400)
  expect([gd.isIn(), gd.cId, panel.isEnter, panel._levelMove]).toEqual([true, 100_202, true, null])
  // The former level has to be asked for again, because m.b had already given it up.
  expect([asked.at(-1), panel.btn_switch_out.visible]).toEqual(['m.a 100202', true])
})

test('a line cut in the middle of a switch leaves one level, the same here and there', async () => {
  const panel = await enter()
  let answer = () => {}
  answers['m.b'] = () => ({})
  const request = vi.mocked(getSocket().request)
  const usual = request.getMockImplementation()!
  request.mockImplementation(async (call: any) => {
    // The request is held until the test calls answer, and is noted in asked only after that.
    if (call.route === 'm.b') await new Promise<void>((done) => (answer = done))
    return usual(call)
  })
  const switching = panel.switchScene()
  // A second call while the first waits. If it sent an m.b of its own, answer would be replaced
  // and the first switch would never end.
  void panel.switchScene()
  panel.socketClose()
  await panel.socketReconnect()
  answer()
  await switching
  await settle()
  pass(400)
  // The late m.b is noted after the reconnect, so an m.a as the last entry shows that the level
  // was asked for once more after it.
  expect([gd.cId, asked.at(-1), panel._levelMove]).toEqual([100_202, 'm.a 100202', null])
  expect([panel.moveContainer.y, panel.monsterList.length]).toEqual([gd.getMapY(true), 3])
})

test('whoever has left meanwhile is not taken back in', async () => {
  const panel = await enter()
  const switching = panel.switchScene()
  // The panel goes while the request to leave is still under way.
  UI.remove(panel)
  await switching
  // The single m.a is the one from enter.
  expect(asked.filter((each) => each.startsWith('m.a'))).toHaveLength(1)
})

test('strangers are stopped at the gate, and may sneak past, once in five seconds', async () => {
  const panel = await enter(3, false)
  await tap(panel, 1)
  const page = standingPage() as TalkOptions
  const offered = [TalkAction.qing_gong_duo_bi, TalkAction.zheng_mian_ying_zhan, TalkAction.su_su_li_kai]
  expect(page.greenBtns?.map(({ type }) => type)).toEqual(offered)
  // Calls the page back as its first button would, with the action and then the page's own
  // arguments.
  const sneak = () => page.callBk!.call(page.callBackContext, offered[0], ...page.callBkArg!)
  answers['gp.s'] = () => ({ passRlt: 0 })
  sneak()
  // The second attempt comes before the first is answered, the third after a failed answer but
  // only 10 ms later, so the five seconds hold back both.
  sneak()
  await settle()
  sneak()
  expect(asked.filter((each) => each === 'gp.s 3')).toHaveLength(1)
  expect([gd.isOut(), standingPage()]).toEqual([true, page])
})

test('members leave their own defenders alone, and reach the war only when it has begun', async () => {
  const panel = await enter(2, false)
  await tap(panel, 1)
  // The defender is of the player's own sect, so the tap opens no talk and sends no m.d request.
  expect([standingPage(), asked.some((each) => each.startsWith('m.d'))]).toEqual([null, false])
  const begin = serverNow() + 600
  // Has to be set before getEventInfo(true), since the usual answer tells of no war.
  answers['gw.b'] = () => ({
    i: { groupWar: { st: begin, et: begin + 1800, msInfo: { 2: { status: 1, ms: 61 } } } },
  })
  const war = vi.spyOn(OpenModule, 'openGroupWar').mockResolvedValue()
  await getEventInfo(true)
  pass(200)
  const herald = panel.getFighter('groupEvent')!
  // The herald has a word for an id, which tap does not take, so the target is selected by hand.
  await panel.selectTarget('groupEvent', gd.sceneId(), herald.getUserInfo, herald)
  expect(war).toHaveBeenCalledWith('detail', 2)
})

test('people speak for themselves, and the first disciple may be a player', async () => {
  answers['m.a'] = ({ cId }) => {
    const scene = sceneOf(cId)
    const brother = scene.ms[2]!
    // A player comes without a cId of the tables; the panel has to know the title by position and
    // uId.
    delete brother.cId
    Object.assign(brother, { uId: 200_077, name: '令狐' })
    return scene
  }
  const panel = await enter()
  const { x } = panel.getHeadByPosition(101)!
  // The same place as that of the disciple from the tables in the first test, although the id is
  // now a player's.
  expect(x).toBe(290)
  await tap(panel, 3)
  expect(standingPage()?.info).toMatchObject({ uId: 200_077 })
  closeTalk()
  await tap(panel, 2)
  expect(standingPage()?.info).toMatchObject({ id: allSects[1]!.people[102] })
})

test('who cannot get in is told so, and stands at home', async () => {
  answers['m.a'] = ({ cId }) => (cId === 100_302 ? refusal() : sceneOf(cId))
  const went: unknown[] = []
  const listener = on('goto_module', (module) => void went.push(module))
  // Entering still resolves to true: the refusal for 100302 ends with the player on the inner
  // level of sect 2.
  expect(await GroupPanel.enter1(3)).toBe(true)
  await settle()
  expect([UI.hasUIComponent('FightPanel'), went.includes('world')]).toEqual([false, true])
  expect(asked.at(-1)).toBe('m.a 100202')
  listener.dispose()
})

test('whoever fled from one gate is let in at none', async () => {
  put('map_cd_change', 100_501, serverNow() + 9)
  expect(await GroupPanel.enter1(5, false)).toBe(false)
  // The cooldown is checked before anything is sent, so the server hears of no attempt.
  expect(asked.filter((each) => each.startsWith('m.a'))).toEqual([])
  // The cooldown is not among the things that beforeEach resets, so it is taken back here.
  put('map_cd_change', 100_501, 0)
})

test('the houses of the own sect open, those of others only tell why not', async () => {
  const draw = vi.spyOn(OpenModule, 'openLottery').mockResolvedValue()
  const houses = (panel: FightPanel) => (panel as GroupPanel).comp_innerMap.container.children[0] as any
  const own = await enter()
  houses(own).openLibrary()
  expect(draw).toHaveBeenCalledWith(2)
  UI.remove(own)
  houses(await enter(3)).openLibrary()
  // The count runs over both visits: still one means that the house of sect 3 opened nothing.
  expect(draw).toHaveBeenCalledTimes(1)
})
