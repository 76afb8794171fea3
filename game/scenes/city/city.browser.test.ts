import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { getConfig } from '../../../framework/data/tables'
import { getSocket } from '../../../framework/net/socket'
import { on, pull, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { pass, playFights, testPlayer } from '../../battle/panel/testing'
import { funOpen } from '../../core/gates/funOpen'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { OpenModule } from '../../core/openers/openModule'
import { getSessionValue } from '../../core/session/sessionValues'
import { MainTaskModel } from '../../models/quests/mainTaskModel'
import { FightHeadType, type FightSnapshot } from '../../shared/fight'
import { TaskType } from '../../shared/world/taskType'
import { TalkPanel } from '../../ui/talk/talkPanel'
import { CityPanel } from './cityPanel'

playFights(
  () => ({ lv: 60, guide: 2047, mainTask: { id: 60, do: 0 }, pvpSets: { atkRange: 1 } as any }),
  ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'],
)

const sceneId = 'main_200003'
const asked: string[] = []
let answers: Record<string, unknown>

const city = (): FightSnapshot => ({
  scene: sceneId,
  ps: Array.from({ length: 7 }, (_, i) => testPlayer(i ? 100 + i : 5)),
  ms: [29, 30, 234].map((cId, i) => ({ id: i + 1, cId, type: FightHeadType.CommonNpc, hp: 1, maxHp: 1 })),
})

beforeEach(() => {
  asked.length = 0
  answers = {
    'm.a': city(),
    'r.a': { l: [{ type: 1, rank: 3, name: '<b>慕容秋' }] },
  }
  vi.spyOn(getSocket(), 'request').mockImplementation(async ({ route }: any) => {
    asked.push(route)
    const answer = answers[route]
    if (answer instanceof Error) throw answer
    return { s: 0, ...(answer as object) } as any
  })
  FunUnlockManager.i.isOpen = () => true
})

async function enter(): Promise<CityPanel> {
  const done = vi.fn()
  await CityPanel.enter(done)
  pass(100)
  expect(done).toHaveBeenCalledTimes(1)
  return UI.getUIComponent('FightPanel') as unknown as CityPanel
}

/** What the teller of ranks calls out, one after the other. */
function hearTeller(panel: CityPanel): string[] {
  const said: string[] = []
  vi.spyOn(panel.getFighterByCId(30, 'npc')!, 'oneTalk').mockImplementation((text: any) => {
    said.push(text.foreign ?? text)
    return { dispose() {} }
  })
  return said
}

test('its people stand at their places, and players in rows of their own', async () => {
  const panel = await enter()
  expect(pull('in_city')).toBe(true)
  const at = (cId: number) => panel.getFighterByCId(cId, 'npc')!
  expect([at(30).x, at(30).y, at(30).grp_head.scaleX]).toEqual([0, 390, -1])
  expect(panel.playerList.map(({ x, y }) => [x, y])[5]).toEqual([-455, 1044])
  expect(panel.getNPCPos(0)).toEqual({ x: 465, y: 1248, normal: true })
})

test('news of bosses come one after the other, and then what else was to be told', async () => {
  const panel = await enter()
  const said = hearTeller(panel)
  put('scene_boss_revive', 137)
  put('scene_boss_revive', 290)
  pass(100)
  expect(said).toHaveLength(1)
  // The strongest are due now, but news go first.
  await vi.advanceTimersByTimeAsync(2800)
  pass(300)
  expect(said).toHaveLength(2)
  const [, twin] = said
  pass(3100)
  expect(said[2]).toContain('三')
  expect(said[2]).toContain('<b>慕容秋')
  put('scene_boss_revive', 289)
  expect(said[3]).toBe(twin)
  UI.remove(panel)
  pass(100)
  expect([getSessionValue('boss_sp'), getSessionValue('rank_tip')]).toEqual([0, 0])
})

test('a quest has the first word when somebody is tapped', async () => {
  const panel = await enter()
  const said = vi.spyOn(TalkPanel.prototype, 'talk')
  const tap = (cId: number) => {
    const head = panel.getFighterByCId(cId, 'npc')!
    return panel.selectTarget(head.id, sceneId, head.getUserInfo, head)
  }
  await tap(30)
  expect(said.mock.calls.map(([page]) => page.greenBtns)).toEqual([[{ type: 38 }, { type: 37 }]])
  Object.assign(getConfig('main_task_json'), {
    9000: { id: 9000, type: TaskType.TalkToNpc1, npc: 30, missionId: 200_003 },
  })
  cache.update({ 'User.getInfo': { i: { mainTask: { '@s.id': 9000 } } } })
  const talk = vi.spyOn(MainTaskModel.i, 'talkTo').mockImplementation(() => {})
  await tap(30)
  expect([talk.mock.calls.length, said.mock.calls.length]).toEqual([1, 1])
  const police = vi.spyOn(OpenModule, 'openPolice').mockResolvedValue()
  await tap(29)
  expect(police).toHaveBeenCalledWith(false)
})

test('whatever lights the city on the map is marked in it', async () => {
  const { btn_lunjian, btn_dayanta, btn_dicedraw } = await enter()
  const marks = [btn_lunjian, btn_dayanta, btn_dicedraw].map(({ red }) => red.funName)
  expect(marks).toEqual(['华山论剑', '大雁塔', '天运'])
})

test('its buttons open once for two quick taps, and the dice show while both their switches are open', async () => {
  const open: Record<string, boolean> = { dice: true, dice1: true }
  vi.spyOn(funOpen, 'isOpen').mockImplementation((name) => open[name] ?? false)
  const panel = await enter()
  const arena = vi.spyOn(OpenModule, 'openArena').mockResolvedValue()
  panel.openLunJian()
  panel.openLunJian()
  expect(arena).toHaveBeenCalledTimes(1)
  const shown = [panel.btn_dicedraw.visible]
  open.dice1 = false
  put('module_unlock')
  shown.push(panel.btn_dicedraw.visible)
  expect(shown).toEqual([true, false])
})

test('who cannot get in stands there unseen, and sees the map of the world', async () => {
  const went: unknown[] = []
  const listener = on('goto_module', (module) => void went.push(module))
  answers['m.a'] = Object.assign(new Error('closed'), { status: 1 })
  const done = vi.fn()
  await CityPanel.enter(done)
  expect([went, done.mock.calls.length, UI.hasUIComponent('FightPanel')]).toEqual([['world'], 1, false])
  expect(asked.filter((route) => route === 'm.a')).toHaveLength(2)
  listener.dispose()
})

test('the back way leaves the city on the server first', async () => {
  const panel = await enter()
  const left: string[] = []
  const listener = on('exit_wb_fight', () => void left.push(asked.at(-1)!))
  panel.onBack()
  await vi.advanceTimersByTimeAsync(10)
  expect(left).toEqual(['m.b'])
  listener.dispose()
})
