/*
 * Opens fight panels on a scripted place and checks how a target is chosen, refused, marked and
 * shown. Each test sets what the place answers, picks fighters or sends property events, and then
 * compares the requests the place noted, the tips shown and the state of panel and heads.
 * playFights prepares the stage once and starts each test as player 5 in second 1000. The tips
 * list is one shared array that is emptied between tests.
 */
import { expect, test, vi } from 'vitest'
import { put } from '../../../framework/runtime/events'
import { type FightRole, FightType, FightHeadType as Kind } from '../../shared/fight'
import type { BloodProgress } from '../../ui/widgets/bloodProgress'
import type { FightPanel } from './fightPanel'
import { openFightWith as openWith, testPlayer as player, playFights, TestPlace } from './testing'

/**
 * The refusal cases below rest on these values: atkRange 0 spares the guild, which playFights sets
 * to 7, and crossAtkRange 2 spares players whose sId is 26 too.
 */
const game = playFights(() => ({
  sId: 26,
  lv: 90,
  mlv: 90,
  group: 2,
  mainTask: { id: 300, do: 0 },
  pvpSets: { atkRange: 0, crossAtkRange: 2 } as any,
}))
const { tips } = game

const BOSS = 100

/** As a tap on the head does. */
async function choose(panel: FightPanel, id: number): Promise<void> {
  // The scene is fixed to the one a TestPlace starts in, so once its cId has changed this is a tap
  // for a level already left.
  await panel.selectTarget(id, 'main_201', panel.getFighterInfo(id), panel.getFighter(id))
}

test('a target counts once the server grants it, and is marked then', async () => {
  const place = new TestPlace()
  const panel = openWith([], place)
  const monster = panel.getFighter(1)!
  const before: unknown[] = []
  // Runs while the request is still open, so it catches the target before the grant, which must be
  // 0.
  place.answer = () => {
    before.push(panel._myTarget)
    return {}
  }
  await choose(panel, 1)
  expect([...before, panel._myTarget, monster.getUserInfo?.isChoose, panel.my!.target]).toEqual([
    0,
    1,
    true,
    1,
  ])
  // Neither a second tap on the chosen one nor a choice for main_202 reaches the server; id 0 in
  // the right scene does, and takes the mark away.
  await choose(panel, 1)
  await panel.selectTarget(0, 'main_202')
  await panel.selectTarget(0, 'main_201')
  expect([place.asked, panel._myTarget, monster.getUserInfo?.isChoose]).toEqual([
    ['select 1', 'select 0'],
    0,
    false,
  ])
})

test('an answer that comes after the player has gone to another level changes nothing there', async () => {
  const place = new TestPlace()
  const panel = openWith([], place)
  // The level changes before the reply is handed back, so the scene no longer fits when
  // selectTarget compares it after its await.
  place.answer = () => {
    place.cId = 202
    return {}
  }
  await choose(panel, 1)
  expect(panel._myTarget).toBe(0)
})

test('a target that is gone falls before the eyes of whoever chose it', async () => {
  const place = new TestPlace()
  const panel = openWith([], place)
  // With the fall replaced by a stub the monster stays listed, and all three statuses can be tried
  // on it.
  const dies = vi.spyOn(panel, 'fighterDie').mockImplementation(() => {})
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // 500 is an ordinary failure; the other two say that the target is gone, hence two falls out of
  // three errors.
  for (const status of [500, 20004, 20006]) {
    place.answer = () => Promise.reject({ status })
    await choose(panel, 1)
  }
  expect(dies).toHaveBeenCalledTimes(2)
  expect(panel._myTarget).toBe(0)
})

/**
 * Rule 0 protects all players, 1 nobody, 2 those who are no target yet. Without a type the place
 * stays a worldboss one, which rule 2 needs to refuse anybody.
 */
class Rules extends TestPlace {
  constructor(
    readonly rule: 0 | 1 | 2,
    readonly cross = false,
    type?: FightType,
  ) {
    super(type)
  }
  override canFightUser = () => this.rule
  override isCross = () => this.cross
}

// A row holds the name, the fields of fighter 10, the expected tip and, if rule 1 does not suit, a
// place. Times are measured against second 1000: a timeSpot of 1005 is still running.
test.each<[string, Partial<FightRole>, string, Rules?]>([
  ['anybody in a peaceful map', {}, '当前地图为和平地图', new Rules(0)],
  ['who is nobody’s target where only those may be attacked', {}, '当前地图只能攻击归属', new Rules(2)],
  ['a mate of the guild', { guild: 7 }, '当前模式无法攻击同帮会成员'],
  ['somebody of the own server', { sId: 26 }, '当前模式无法攻击本服玩家', new Rules(1, true)],
  ['who fights for a quest', { belongId: 10 }, '无法攻击处于任务剧情中的玩家'],
  ['the own cart', { type: Kind.Biaoche, cId: 5 }, '不能攻击自己的镖车'],
  [
    'a seat that is worn out',
    { type: Kind.PickCrossThread, hp: 0, nextTime: 2000 },
    '宝座耐久度不足，请稍后再试',
  ],
  [
    'a seat that somebody takes',
    { type: Kind.PickCrossThread, owner: 11, timeSpot: 1005 },
    '侠11正在抢占宝座',
  ],
  ['the own seat', { type: Kind.PickCrossThread, holder: 5 }, '大侠已占领该宝座'],
])('the player is told why he cannot attack %s', async (_, fields, tip, place = new Rules(1)) => {
  // Fighter 11 is there to lend his name to the tip about the seat being taken.
  const panel = openWith([player(10, fields), player(11)], place)
  await choose(panel, 10)
  expect([tips.at(-1), place.asked]).toEqual([tip, []])
})

test('where not everybody may be attacked, a boss’s owner may, and whom the server names', async () => {
  const place = new Rules(2)
  const panel = openWith([player(10), player(11), { id: BOSS, type: Kind.Boss, hp: 9, target: 10 }], place)
  // The server names them as strings, while the ids of fighters are numbers.
  panel._data.allAtkIds = ['11']
  await choose(panel, 10)
  await choose(panel, 11)
  expect([place.asked, tips]).toEqual([['select 10', 'select 11'], []])
})

test('whoever sits on the seat has to be fought for it', async () => {
  const place = new Rules(1)
  const panel = openWith([player(10), { id: 50, type: Kind.PickCrossThread, hp: 9, holder: 10 }], place)
  await choose(panel, 50)
  // The seat passes the choice on to its holder without waiting for it, so the target may come
  // later than choose returns.
  await vi.waitFor(() => expect(panel._myTarget).toBe(10))
  expect(place.asked).toEqual(['select 10'])
  // He stands for it; once he has got up, it is there again.
  expect(panel.getMonster(50)).toBeFalsy()
  put('monster_property_change_2', { sceneId: 'main_201', change: { role: [{ id: 50, holder: 0 }] } })
  await vi.waitFor(() => expect(panel.getMonster(50)).toBeTruthy())
})

test('the button leads to the boss, then to its owner, and knows the player and his guild', async () => {
  const place = new Rules(1, false, FightType.dailyBoss)
  const panel = openWith(
    [player(10), player(11, { guild: 7 }), { id: BOSS, type: Kind.Boss, hp: 9, maxHp: 9, target: 0 }],
    place,
  )
  const { btn_ownerAtk: button } = panel
  // The snapshot gives the player no guild; this makes him a mate of fighter 11.
  put('player_property_change', { id: 5, guild: 7 })
  // The tick after the change lets the panel take the new owner in before the next click.
  const own = (target: number) => {
    put('monster_property_change', { id: BOSS, target })
    panel.onTick(true)
  }
  expect(button!.visible).toBe(true)
  panel.ownerClick()
  own(10)
  panel.ownerClick()
  await vi.waitFor(() => expect(panel._myTarget).toBe(10))
  panel.ownerClick()
  own(11)
  panel.ownerClick()
  own(5)
  panel.ownerClick()
  // Five clicks, two requests: the boss while nobody owns him, then owner 10. The other three end
  // in tips: 10 is already the target, 11 shares the guild, and 5 is the player himself.
  expect(place.asked).toEqual([`select ${BOSS}`, 'select 10'])
  expect(tips).toEqual(['正在攻击归属者', '少侠的帮会已是归属', '少侠已是归属者'])
  expect([panel.my!.getUserInfo?.isBossOwner, panel.getFighter(11)!.getUserInfo?.isBossGuildOwner]).toEqual([
    true,
    true,
  ])
  put('monster_property_change', { id: BOSS, hp: 0, nextTime: 2000 })
  panel.statusChange()
  expect(button!.visible).toBe(false)
})

test('a blow that is still in the air shows on the head only when it lands', () => {
  const panel = openWith([{ id: BOSS, cId: 137, type: Kind.Boss, hp: 90, maxHp: 90 }])
  const head = panel.getFighter(BOSS)!
  // Lowered in the data alone; the next event speaks of the target only and must not carry the 30
  // over to the head.
  panel.getFighterInfo(BOSS)!.hp = 30
  put('monster_property_change', { id: BOSS, target: 5 })
  expect([head.hp, head.target]).toEqual([90, 5])
  // Belongs to another scene, so the 80 is ignored; the 20 for main_201 arrives.
  put('monster_property_change', { id: BOSS, hp: 80, sceneId: 'main_202' })
  put('monster_property_change_2', { sceneId: 'main_201', change: { role: [{ id: BOSS, hp: 20 }] } })
  expect(head.hp).toBe(20)
})

test('the bar of the chosen one drops what comes late, and goes when it has run empty', async () => {
  const maxHp = 2_500_000
  const panel = openWith([{ id: BOSS, cId: 137, type: Kind.Boss, hp: maxHp, maxHp }])
  const { pro_hp: bar, pro_hp_boss: small, g_name: group } = panel
  expect([small!.visible, group!.visible]).toEqual([true, false])
  panel.setMyTarget(BOSS)
  const { comp_times: lines, comp_percent: percent } = bar as unknown as BloodProgress
  expect([small!.visible, group!.visible, lines.value, percent.value]).toEqual([false, true, 3, 100])
  const head = panel.getFighter(BOSS)!
  panel.setHp(maxHp, 500_000, 5000, head)
  // The third argument orders the blows: 4990 is older than 5000, so its 750,000 is dropped and
  // 500,000 of 2,500,000 stays at 20.
  panel.setHp(maxHp, 750_000, 4990, head)
  expect(percent.value).toBe(20)
  // A new series of blows begins after a broken connection.
  panel.setHp(maxHp, 0, 1000, head)
  expect(percent.value).toBe(0)
  // The bar runs empty over many frames, which the test has to drive itself; the group goes only
  // after that.
  await vi.waitFor(() => {
    game.finger.frames(10)
    expect([group!.visible, lines.value]).toEqual([false, 0])
  }, 10_000)
})
