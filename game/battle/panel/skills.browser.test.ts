/*
 * Plays ultimates and manuals in an open fight panel and checks what is asked of the server, what
 * is shown and when a skill is free again. A test place stands in for the server: it notes each
 * request and answers with whatever the test has set. Every test gets a new place and panel, with
 * the clock at 5000 and a second player in the scene, while the finger is shared by them all.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { screens } from '../../core/session/screens'
import { changePlayer, playAs, testClock } from '../../core/testing'
import { FightHeadType, SkillKind } from '../../shared/fight'
import type { FightPanel } from './fightPanel'
import { openFight, pass, snapshot, startFights, TestPlace } from './testing'

let finger: TestFinger
let place: TestPlace
let panel: FightPanel
let tips: string[]
const [ME, OTHER] = [5, 9]

beforeAll(async () => {
  finger = await startFights()
})
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  vi.spyOn(console, 'log').mockImplementation(() => {})
  changePlayer()
  testClock.set(5000)
  playAs({ uId: ME, lv: 30, mlv: 30, group: 2, cardSkill: { atk: 4, def: 1 }, cardSkVal: 0 } as any)
  tips = []
  screens.tooltip = (text) => void tips.push(text)
  place = new TestPlace()
  // The answer is looked up at the time of the call, so a test may replace place.answer after the
  // panel has opened. Attack is noted as "skill 1", the manual as "skill 2" and defence as "skill
  // 3".
  const asked = (skill: number) => async () => {
    place.asked.push(`skill ${skill}`)
    return place.answer(`skill ${skill}`)
  }
  place.actSkill = (skill) => asked(skill)()
  place.actMiji = asked(2)
  const scene = snapshot(ME)
  scene.ps.push({ id: OTHER, uId: OTHER, type: FightHeadType.Player, hp: 100, maxHp: 100, group: 1 })
  panel = openFight(place, scene)
})
afterEach(() => {
  // Closed while the timers are still faked, so that timeouts it clears are the faked ones it was
  // given.
  UI.remove(panel)
  vi.useRealTimers()
  vi.restoreAllMocks()
})
afterAll(() => finger.dispose())

const release = (side: 'atk' | 'def', sceneId = 'main_201') =>
  panel.act_skill(side, ME, sceneId, panel._meInfo!, panel.my!)

test('an attack needs somebody to strike, a defence nobody; each is asked for once', async () => {
  // Nobody is chosen yet, so this ends in a tip and no request.
  await release('atk')
  expect([place.asked, tips.length]).toEqual([[], 1])
  place.answer = () => ({ ts: 5007 })
  // Three calls at once leave a single request: the second defence finds the first under way, and
  // the attack names another scene.
  await Promise.all([release('def'), release('def'), release('atk', 'main_999')])
  expect([place.asked, panel._skillTypeMap.def]).toEqual([['skill 3'], 1])
  // The answer's ts of 5007 lies 7 seconds after the clock. The skill is still taken after 7.4
  // seconds and free after 7.6.
  vi.advanceTimersByTime(7400)
  expect(panel._skillTypeMap.def).toBe(1)
  vi.advanceTimersByTime(200)
  expect(panel._skillTypeMap.def).toBe(0)
})

test('a refused skill can be tried again', async () => {
  // The attack needs a target, or it would never get as far as being refused.
  panel.setMyTarget(1)
  place.answer = () => false
  await release('atk')
  await release('atk')
  expect([place.asked, panel._envMovie]).toEqual([['skill 1', 'skill 1'], null])
})

test('the light of an ultimate goes with the scene, when it is covered and when it closes', () => {
  put('fight_juexue_start', 'atk', 5010)
  const former = panel._envMovie!
  // A second start replaces the light of the first, which must leave the stage rather than lie
  // beneath the new one.
  put('fight_juexue_start', 'atk', 5012)
  const light = panel._envMovie!
  expect([former.stage, !!light.stage, !!panel._juexueMovie?.stage]).toEqual([null, true, true])
  panel.visible = false
  expect(light.visible).toBe(false)
  panel.visible = true
  expect(light.visible).toBe(true)
  UI.remove(panel)
  expect(light.stage).toBeNull()
})

test('power and skills of everybody follow the server', () => {
  const head = panel.getPlayer(OTHER)!
  const shout = vi.spyOn(head, 'juexueShout')
  // Entries are keyed by fighter, but pushTime sits among them and is none, and 77 is nobody in
  // this scene; both must pass without harm. The values have to arrive in the panel's data as well
  // as in the heads.
  put('fight_anger_set', {
    [OTHER]: { id: SkillKind.JueXueDef, v: 20, ts: 5008 },
    [ME]: { id: SkillKind.JueXue, v: 30, ts: 5009, isBeat: 1 },
    77: { id: 0, v: 3 },
    pushTime: 5_000_000,
  })
  expect(shout).toHaveBeenCalledWith('def')
  expect([head.getUserInfo?.cardSkillVal, panel.getFighterInfo(OTHER)?.skill?.[3]?.ts]).toEqual([20, 5008])
  expect([panel._meInfo?.cardSkillVal, panel.my?.getUserInfo?.skill?.[1]?.ts, !!panel._envMovie]).toEqual([
    30,
    5009,
    true,
  ])
})

test('the button of an ultimate comes with the power for it', () => {
  const own = panel.my!
  own.setUserInfo({ cardSkill: { atk: 4, def: 0 }, cardSkillOneCon: 50, cardSkillVal: 0, _canJuexue: true })
  // One push for each power: 49 falls short of the 50 needed, 50 is just enough, and 3 hides the
  // button again.
  const shown = (power: number) => {
    put('fight_anger_set', { [ME]: { id: 0, v: power }, pushTime: 5_000_000 })
    pass(200)
    return own.btn_juexue_atk?.visible
  }
  expect([shown(49), shown(50), shown(3)]).toEqual([false, true, false])
})

test('a manual that is still cooling says for how long', async () => {
  // 5012 against a clock of 5000 leaves the 12 seconds named in the tip, and no request goes out.
  panel.setSkillProperty(panel._meInfo, SkillKind.MiJi, 'cd', 5012)
  await panel.act_miJi('atk', ME, 'main_201', panel._meInfo!, panel.my!)
  expect([place.asked, tips[0]]).toEqual([[], '秘籍冷却中，剩余12秒'])
})
