/*
 * Plays whole fights against a test clock: players enter maps, choose targets, and time passes
 * until something has happened. The checks then compare the players' records, the live fighters in
 * the scene, and the numbered pushes that each player heard. Every test gets its own game, and
 * many empty the list of pushes midway so that only what follows is looked at. The order of steps
 * within a test matters, because later parts build on who has hit, fallen or left before.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  ChaseKind,
  EntryRefusal,
  type FightAward,
  FightHeadType,
  type FightLog,
  type FightLogPush,
  type FightRole,
  type FightSnapshot,
} from '../../game/shared/fight'
import { groupTask } from '../../game/shared/growth/rows/groupTask'
import { item } from '../../game/shared/growth/rows/item'
import { pillId } from '../../game/shared/growth/rows/pill'
import { ItemType } from '../../game/shared/itemKinds'
import { PropId } from '../../game/shared/propIds'
import { remember } from '../features/feuds'
import { grow } from '../features/grow'
import { guildOf, joinGuild } from '../features/guilds'
import { enrol, expel } from '../features/sects'
import { residentsOf } from '../world/areas'
import { owned } from '../world/holdings'
import { addItem, type Player } from '../world/player'
import { duel } from './duel'
import { copyOf, isBoss, isCommon, isHuman } from './fighters'
import { mapOf, stageOf } from './maps'
import { sendAway } from './residents'
import { TestFights } from './testing'

let game: TestFights
beforeEach(() => {
  game = new TestFights()
})

const enter = (player: Player, mission: number) => game.fights.enter(player, mapOf(mission, 1))
const select = (player: Player, target: { id: unknown }) => game.fights.select(player, target.id as number)
/**
 * Takes the first role of that type, and reads nothing but `ms`; that is why some tests pass it a
 * makeshift snapshot.
 */
const one = (snapshot: FightSnapshot, type: FightHeadType): FightRole =>
  snapshot.ms.find((role) => role.type === type)!
const scene = (mission: number) => game.fights.find(`1 main_${mission}`)!
const fighter = (player: Player, mission: number) => scene(mission).get(player.i.uId)!
const logs = (player: Player): FightLog[] =>
  game.heard(player, '2002').flatMap(({ logs }: FightLogPush) => logs)
/**
 * Gives 0 when the act goes through and the status of the refusal otherwise. An error without a
 * status gives undefined, which matches no expected number and so fails the test.
 */
const status = (act: () => unknown): number => {
  try {
    act()
  } catch (error) {
    return (error as { status: number }).status
  }
  return 0
}

test('a monster falls in a few blows, pays only its killer, and stands there again', () => {
  const [killer, other] = [game.player(), game.player()]
  const monster = one(enter(killer, 201), FightHeadType.Monster)
  enter(other, 201)
  select(killer, monster)
  game.until(() => logs(killer).some(({ hp, tId }) => tId === monster.id && !hp))
  const blows = logs(killer).filter(({ fId }) => fId === killer.i.uId)
  expect(blows.length).toBeLessThanOrEqual(5)
  // The last blow is logged in full even where it takes more than was left, so the sum may exceed
  // the monster's health.
  expect(blows.reduce((sum, { ht }) => sum + ht!, 0)).toBeGreaterThanOrEqual(monster.maxHp!)
  expect(blows.at(-1)!.awds).toContainEqual({ propId: 101, num: 6 })
  expect(killer.i.exp).toBeGreaterThan(0)
  // The bystander hears of the same blow, but without what it paid.
  expect(logs(other).at(-1)).not.toHaveProperty('awds')
  // The blow first, then what it pays: else the client would show the award before the fall.
  expect(game.told.at(-1)!.type).toBe('changes')

  game.told = []
  game.pass(1)
  // An exact list: within a second there is one push, and the monster is back at full health with
  // no target.
  expect(game.heard(other, '2006')).toEqual([
    { sceneId: 'main_201', id: monster.id, hp: monster.maxHp, nextTime: 0, target: 0 },
  ])
})

test('a boss belongs to who hit him first, then to who hurt him most, and pays everybody who helped', () => {
  const [weak, strong, idle] = [game.player(1), game.player(8), game.player()]
  const boss = one(enter(weak, 201), FightHeadType.Boss)
  enter(strong, 201)
  enter(idle, 201)
  select(weak, boss)
  // The weak player gets two seconds' lead, which makes the boss his.
  game.pass(2)
  select(strong, boss)
  game.pass(5)
  // The stronger player has struck for five seconds by now, and still the boss stays with the
  // first.
  expect(scene(201).get(boss.id as number)!.target).toBe(weak.i.uId)
  // Only when its owner leaves does the boss turn to the other one. Coming back does not win it
  // back: the result below names the strong player as owner.
  game.fights.leave(weak)
  expect(game.heard(idle, '2006').at(-1)).toMatchObject({ id: boss.id, target: strong.i.uId })
  enter(weak, 201)
  select(weak, boss)
  // One point below the 10 that the boss costs, so the owner himself goes away empty-handed, while
  // the weak one pays and drops to 90.
  strong.i.phyInfo.phy = 9
  const coins = weak.i.sc

  game.until(() => game.heard(weak, '2003').length)
  const [won] = game.heard(weak, '2003')
  expect(won).toMatchObject({ id: boss.id, owner: strong.i.uId, phy: 10, sceneId: 'main_201' })
  expect(won.awds).toEqual(expect.arrayContaining([{ propId: 101, num: 120 }]))
  expect(weak.i.sc).toBe(coins + 120)
  expect(weak.i.phyInfo.phy).toBe(90)
  // Too tired to take anything.
  expect(game.heard(strong, '2003')).toMatchObject([{ awds: [], phyFail: 1 }])
  const [piece] = won.ownerAwds
  expect([won.ownerAwds.length, item[piece.propId]?.type]).toEqual([1, ItemType.equip])
  // The owner's piece is shown to the helper, but is not among the helper's own awards.
  expect(won.awds).not.toContainEqual(expect.objectContaining({ propId: piece.propId }))
  expect(game.heard(idle, '2003')).toEqual([])
  // Pushes to everybody have no addressee and count as heard by the weak player too. The last blow
  // has to come before the result, and the changes to his record after both.
  const types = game.told.filter(({ to }) => !to || to === weak.i.uId).map(({ type }) => type)
  expect(types.lastIndexOf('2002')).toBeLessThan(types.indexOf('2003'))
  expect(types.at(-1)).toBe('changes')

  const { nextTime } = scene(201).get(boss.id as number)!
  // The boss returns after 60 seconds; until then choosing it is refused.
  expect(nextTime).toBe(scene(201).now + 60)
  expect(status(() => select(weak, boss))).toBe(20006)
  game.pass(61)
  expect(game.heard(idle, '2006').at(-1)).toMatchObject({ id: boss.id, hp: boss.maxHp, nextTime: 0 })
})

test('the first own boss of a day leaves a chest, and what was doubled is marked; who is too tired keeps both', () => {
  const player = game.player(30)
  player.awardBuff.exp = 2
  const slay = (phy: number) => {
    game.told = []
    player.i.phyInfo.phy = phy
    const boss = one(enter(player, 201), FightHeadType.Boss)
    select(player, boss)
    game.until(() => game.heard(player, '2003').length)
    game.fights.leave(player)
    // The boss needs 60 seconds to return, so 61 are enough for the next round to find it
    // standing.
    game.clock.advance(61_000)
    const [{ awds, boxAwds = [] }] = game.heard(player, '2003')
    const doubled = awds.filter(({ double }: FightAward) => double).map(({ propId }: FightAward) => propId)
    return [doubled, boxAwds.length, player.awardBuff.exp]
  }
  // Each row holds what was doubled, the size of the chest, and the doublings left. With no
  // strength at all he uses up neither; the second round brings the chest and spends one doubling,
  // the third spends the last, and the fourth is an ordinary win.
  expect([0, 100, 100, 100].map(slay)).toEqual([
    [[], 0, 2],
    [[105], 1, 1],
    [[105], 0, 0],
    [[], 0, 0],
  ])
})

test('an empty place stands still, and is as it must be when the next one comes', () => {
  const player = game.player(5)
  const boss = one(enter(player, 201), FightHeadType.Boss)
  select(player, boss)
  game.pass(3)
  const { hp } = scene(201).get(boss.id as number)!
  expect(hp).toBeLessThan(boss.maxHp!)
  game.fights.leave(player)
  // The clock moves on while nobody is there, and the boss must have neither recovered nor lost
  // anything.
  game.clock.advance(3000)
  const again = one(enter(player, 201), FightHeadType.Boss)
  expect(again.hp).toBe(hp)

  select(player, boss)
  game.until(() => !scene(201).get(boss.id as number)!.hp)
  game.fights.leave(player)
  // Half of the boss's 60 seconds: it must still lie there. After another ten minutes it must be
  // whole.
  game.clock.advance(30_000)
  expect(one(enter(player, 201), FightHeadType.Boss)).toMatchObject({ hp: 0, nextTime: expect.any(Number) })
  game.fights.leave(player)
  game.clock.advance(600_000)
  expect(one(enter(player, 201), FightHeadType.Boss)).toMatchObject({ hp: boss.maxHp, nextTime: 0 })
})

// Three maps with three rules: in 201 the guild mates may not fight, in 301 it depends on the
// attacker's own setting, and in 401 the target has to be in a fight already. Status 1 is the
// refusal, 0 means allowed, and an unknown id gives 20004.
test('who may hit whom', () => {
  const [a, b] = [game.player(10, { guildId: 3 }), game.player(10, { guildId: 3 })]
  const mates = (atkRange: number) => Object.assign(a.i.pvpSets, { atkRange })
  enter(a, 201)
  enter(b, 201)
  expect(status(() => select(a, { id: b.i.uId }))).toBe(1)
  for (const player of [a, b]) enter(player, 301)
  expect(status(() => select(a, { id: b.i.uId }))).toBe(1)
  mates(1)
  expect(status(() => select(a, { id: b.i.uId }))).toBe(0)
  expect(status(() => select(a, { id: 9999 }))).toBe(20004)

  // Here only those who fight already.
  const { ms } = enter(a, 401)
  enter(b, 401)
  expect(status(() => select(a, { id: b.i.uId }))).toBe(1)
  // The boss comes from the other player's snapshot, as both stand in the same scene. The mate
  // setting is still on, so only this fight makes the difference for the last check.
  select(b, one({ ps: [], ms }, FightHeadType.Boss))
  game.pass(1)
  expect(status(() => select(a, { id: b.i.uId }))).toBe(0)
})

test('players kill each other: lock, striking back, death, feud and return', () => {
  const [strong, weak] = [game.player(12), game.player(8)]
  enter(strong, 302)
  enter(weak, 302)
  // With this set, he turns on his attacker without choosing him; the check on his target relies
  // on it.
  weak.i.pvpSets.beatBack = 1
  const spirit = (player: Player) => owned(player, PropId.ArmIntensify)
  const before = spirit(strong)
  select(strong, { id: weak.i.uId })
  game.pass(1)
  // The lock is reckoned from the attack, one second ago, and lasts ten seconds from then.
  expect(game.heard(strong, '2103')).toEqual([{ sceneId: 'main_302', cd: scene(302).now - 1 + 10 }])
  expect(fighter(weak, 302).target).toBe(strong.i.uId)
  expect(game.heard(weak, '2002')[0].atkIds).toBe(String(strong.i.uId))

  game.until(() => !fighter(weak, 302).hp, 60)
  expect([strong.i.kill, strong.i.gasKill, spirit(strong) - before]).toEqual([1, 9, 5])
  expect(weak.enemies).toMatchObject([{ uId: strong.i.uId, attempts: 1 }])
  // Entering again does not bring the fallen one back to life: he is told when he may rise, and
  // pays 10 diamonds to do so at once.
  expect(enter(weak, 302)).toMatchObject({ rebornTime: expect.any(Number) })
  const diamonds = weak.i.gc
  game.fights.reborn(weak)
  expect(weak.i.gc).toBe(diamonds - 10)
  expect(game.heard(strong, '2001').at(-1).role).toEqual({ id: weak.i.uId, hp: fighter(weak, 302).maxHp })

  select(strong, { id: weak.i.uId })
  game.until(() => !fighter(weak, 302).hp, 60)
  // This time he waits too long. After 13 seconds he has been put out of the place, so rising is
  // refused and he is nowhere.
  game.pass(13)
  expect(status(() => game.fights.reborn(weak))).toBe(1)
  expect(game.fights.where(weak.i.uId)).toBe('')
})

test('a broken connection finds its fighter again for half a minute', () => {
  const player = game.player(20)
  const other = game.player()
  const monster = one(enter(player, 201), FightHeadType.Monster)
  enter(other, 201)
  select(player, monster)
  player.i.pvpSets.auto = 1
  game.fights.lost(player.i.uId)
  game.pass(10)
  // Ten seconds without a connection, and his fighter still has a target.
  expect(fighter(player, 201).target).toBeGreaterThan(0)
  const { ps } = enter(player, 201)
  // He must take over the old fighter and not stand there twice.
  expect(ps.filter(({ uId }) => uId === player.i.uId)).toHaveLength(1)
  expect(player.i.pvpSets.auto).toBe(1)
  // Longer than the half minute, to show that his return has stopped the countdown.
  game.pass(40)
  expect(game.fights.where(player.i.uId)).toBe('main_201')

  game.fights.lost(player.i.uId)
  game.pass(31)
  expect(game.fights.where(player.i.uId)).toBe('')
  // The others are told that he is gone.
  expect(game.heard(other, '2001').at(-1)).toMatchObject({ action: 2, role: { uId: player.i.uId } })
})

test('who was cut off when a boss fell hears what he won as soon as he is back', () => {
  const player = game.player(8)
  const boss = one(enter(player, 201), FightHeadType.Boss)
  select(player, boss)
  game.pass(1)
  game.fights.lost(player.i.uId)
  // The limit of 25 seconds keeps the fall within the half minute in which his fighter stays.
  game.until(() => !scene(201).get(boss.id as number)!.hp, 25)
  game.told = []
  enter(player, 201)
  // Nothing comes with the entry itself; the result follows within the next five seconds.
  expect(game.heard(player, '2003')).toEqual([])
  game.pass(5)
  expect(game.heard(player, '2003')).toMatchObject([{ id: boss.id, owner: player.i.uId, phy: 10 }])
})

test('quests count what falls in their place, and bring a monster for their player alone', () => {
  const [player, other] = [game.player(10), game.player(10)]
  Object.assign(player.i.mainTask, { id: 1, do: 0 })
  const { ms } = enter(player, 201)
  enter(other, 201)
  const wanted = ms.filter(({ cId }) => cId === 5021)
  player.i.pvpSets.auto = 1
  select(player, wanted[0]!)
  game.until(() => player.i.mainTask.do === 3)
  // He goes on fighting by himself, and the count must stay at three although more may fall.
  game.pass(20)
  expect(player.i.mainTask).toMatchObject({ id: 1, do: 3 })

  game.fights.leave(player)
  player.coolings = {}
  Object.assign(player.i.mainTask, { id: 3, do: 0 })
  const own = enter(player, 201).ms.find(({ belongId }) => belongId === player.i.uId)!
  expect(own).toMatchObject({ cId: 5026, isTask: 1 })
  expect(game.heard(other, '2007').at(-1).ms).toMatchObject([{ id: own.id, belongId: player.i.uId }])
  // The others are told of the monster, but may not choose it.
  expect(status(() => select(other, own))).toBe(1)
  select(player, own)
  expect(game.heard(other, '2005').at(-1)).toMatchObject({ id: player.i.uId, belongId: player.i.uId })
  game.until(() => player.i.mainTask.do === 1)
  // While he fights it, his fighter carries the mark of its owner. The mark has to go when the
  // quest is done, and the next entry must bring no such monster.
  expect(fighter(player, 201).belongId).toBe(0)
  expect(enter(player, 201).ms.some(({ isTask }) => isTask)).toBe(false)
})

test("what falls counts for the sect's quest as well, as long as that is taken", () => {
  const player = game.player(30)
  const { bossId, missionId, value } = groupTask[11]!
  // Index 0 means that the quest is not taken yet. The same hunt must count nothing now, and
  // everything once the index is 1.
  const sectTask = Object.assign(player.i.groupTask, { index: 0, num: 0, cId: 11 })
  const wanted = enter(player, missionId!).ms.find(({ cId }) => cId === Number(bossId))!
  const hunt = (): number => {
    // While it lies there it cannot be chosen.
    if (!fighter(player, missionId!).target) status(() => select(player, wanted))
    return sectTask.num
  }
  // Ends after some pushes of blows, or at once if the count moves, which the next line would then
  // report.
  game.until(() => hunt() || game.heard(player, '2002').length > 3)
  expect(sectTask.num).toBe(0)
  sectTask.index = 1
  game.until(() => hunt() === Number(value))
})

test('residents are there already, fight, and strike back', () => {
  game.world.residents = 8
  const player = game.player(5)
  const { ps } = enter(player, 301)
  const residents = ps.filter(({ uId }) => uId !== player.i.uId)
  expect(residents.length).toBeGreaterThan(0)
  // First he has to hit something other than the player, unprovoked; only after the player has
  // chosen him must he hit the player.
  game.until(() => logs(player).some(({ fId, tId }) => fId === residents[0]!.id && tId !== player.i.uId), 20)
  select(player, residents[0]!)
  game.until(() => logs(player).some(({ fId, tId }) => fId === residents[0]!.id && tId === player.i.uId), 20)
  game.fights.leave(player)
  // The residents go with the last human, so the place is empty.
  expect(scene(301).players()).toEqual([])
})

test('residents leave a newcomer in peace, with the monster he fights and with every boss', () => {
  game.world.residents = 8
  const first = game.player(40)
  enter(first, 202)
  const { id: bossId } = scene(202).all().find(isBoss)!
  const residents = () =>
    scene(202)
      .players()
      .filter((one) => !isHuman(one))
  const crowd = () =>
    residents()
      .flatMap(({ target }) => scene(202).get(target) ?? [])
      .filter(isCommon)
  // Residents have to be at the boss and at common monsters first, or it would prove nothing that
  // they keep away later.
  game.until(() => residents().some(({ target }) => target === bossId) && crowd().length)
  const [monster] = crowd()

  const newcomer = game.player(1)
  enter(newcomer, 202)
  // On purpose a monster that a resident is already fighting: he has to give it up.
  select(newcomer, monster!)
  game.told = []
  for (let second = 0; second < 60; second++) {
    game.pass(1)
    // A target of 0 means none. It is dropped from the list, as otherwise every idle resident
    // would count as fighting the newcomer's target.
    const here = [bossId, newcomer.i.uId, fighter(newcomer, 202).target].filter(Boolean)
    expect(residents().filter(({ target }) => here.includes(target))).toEqual([])
  }
  expect(newcomer.i.exp).toBeGreaterThan(0)
  // The boss is whole again and has no target, although residents struck it before.
  expect(scene(202).get(bossId)).toMatchObject({ target: 0, hp: scene(202).get(bossId)!.maxHp })
})

test('who beats a boss alone is paid once, and gets the piece that the boss wore', () => {
  const player = game.player(8, { group: 2 })
  const [coins, pieces] = [player.i.sc, player.equipList.length]
  select(player, one(enter(player, 201), FightHeadType.Boss))
  game.until(() => game.heard(player, '2003').length)
  const [won] = game.heard(player, '2003')
  // He is owner and helper at once, and still gets the 120 coins a single time.
  expect(player.i.sc - coins).toBe(120)
  expect(player.equipList.length - pieces).toBe(1)
  expect(won.ownerAwds).toMatchObject([{ propId: player.equipList.at(-1)!.eId }])
})

test('of a long jump of the clock only the end is played', () => {
  const player = game.player(1)
  const boss = one(enter(player, 201), FightHeadType.Boss)
  select(player, boss)
  game.pass(1)
  game.clock.advance(3_600_000)
  // One step after an hour's jump. Played in full, that hour would have cost the boss far more
  // than 30 percent, or the player his life.
  game.fights.step()
  const { hp, maxHp } = scene(201).get(boss.id as number)!
  expect(hp).toBeGreaterThan(maxHp * 0.7)
  expect(fighter(player, 201).hp).toBeGreaterThan(0)

  // Now the clock goes back by an hour. Blows have to fall again within three seconds, not only
  // when the old time is reached.
  game.clock.advance(-3_600_000)
  game.told = []
  game.pass(3)
  expect(logs(player).length).toBeGreaterThan(0)
})

// Replays the record from the starting health of both, as a later viewer would, and checks that it
// ends where the duel itself ended.
test('a duel adds up, for whoever watches it later', () => {
  const [a, b] = [game.player(30, { group: 2 }), game.player(30, { group: 4 })].map(copyOf)
  const { fightResult: record } = duel(a!, b!, () => game.random())
  expect(record.ms.map(({ hp, maxHp }) => hp === maxHp)).toEqual([true, true])
  expect(record.logs).toHaveLength(record.logsTime!.length)
  // Copies, because the replay changes health and the record has to stay as it was.
  const [first, second] = record.ms.map((role) => ({ ...role }))
  let dealt = 0
  for (const log of record.logs!.flat()) {
    const target = [first!, second!].find(({ id }) => id === log.tId)!
    // A blow of 15 at 10 health leaves 0, not a negative number.
    expect(log.hp).toBe(Math.max(0, target.hp! - log.ht!))
    target.hp = log.hp
    // Some blows also change the health of who struck them; the log gives the new value, not the
    // difference.
    const gain = log.ahp ?? log.rhp
    if (gain) [first!, second!].find(({ id }) => id === log.fId)!.hp = gain.hp
    dealt += log.rht ?? 0
  }
  expect(dealt).toBe(record.trht)
  expect([a!.hp, b!.hp]).toEqual([first!.hp, second!.hp])
  expect(record.isWin).toBe(a!.hp > 0)
  // Somebody has to have fallen, and it is decided between 14 and 30 seconds.
  expect(Math.min(a!.hp, b!.hp)).toBe(0)
  expect(record.logsTime!.at(-1)).toBeGreaterThan(14_000)
  expect(record.logsTime!.at(-1)).toBeLessThan(30_000)
})

test('a running fight learns of growth by itself, and the share of health stays', () => {
  const [player, other] = [game.player(10), game.player()]
  enter(player, 201)
  enter(other, 201)
  game.pass(1)
  const { maxHp } = fighter(player, 201)
  game.fights.command({ uId: player.i.uId, set: { hp: maxHp / 2 } })
  game.told = []
  grow(player, 20)
  game.pass(0.25)
  const grown = fighter(player, 201)
  expect(grown.maxHp).toBeGreaterThan(maxHp)
  // Health is rounded up when the maximum changes: 50 of 100 becomes 151 of 301. The share is
  // therefore compared only roughly.
  expect(grown.hp / grown.maxHp).toBeCloseTo(0.5, 1)
  expect(game.heard(other, '2001')).toMatchObject([{ action: 3, role: { lv: 20, maxHp: grown.maxHp } }])
  game.told = []
  // Set directly in the record, without telling the fight; it must notice this by itself and send
  // a single push.
  player.i.fashion[2] = 210001
  game.pass(1)
  expect(game.told.filter(({ to }) => to === other.i.uId)).toMatchObject([
    { type: '2001', data: { role: { fashion: [0, 0, 210001] } } },
  ])
})

test('a resident stands in one place, and whoever is after him finds him there', () => {
  game.world.residents = 12
  const [guest, hunter] = [game.player(40), game.player(40)]
  addItem(hunter, PropId.zhuibuLing, 2)
  const { ps } = enter(guest, 202)
  const chase = (fUid: number, mission: number) =>
    game.fights.enter(hunter, mapOf(mission, 1), { fUid, btype: 1 })
  enter(hunter, 201)
  // A chase of kind 1 needs a remembered feud, so he remembers everybody in the place. What is
  // refused below is then refused for another reason.
  for (const { uId = 0 } of ps) remember(hunter, uId, game.clock.seconds)
  // He fits there as well, but is elsewhere now.
  const busy = ps.find(({ uId, lv = 0 }) => uId !== guest.i.uId && lv >= mapOf(302, 1).lv)!
  expect(status(() => chase(busy.uId!, 302))).toBe(EntryRefusal.noTarget)
  expect(game.fights.where(hunter.i.uId)).toBe('main_201')
  // The refused chase must not leave residents behind in a place that nobody entered.
  expect(scene(302).players()).toEqual([])

  // With the only guest gone, the residents of 202 are free, and the same chase now succeeds. When
  // the guest returns, the hunted one must be missing there.
  game.fights.leave(guest)
  expect(chase(busy.uId!, 302).ps.map(({ uId }) => uId)).toContain(busy.uId)
  expect(fighter(hunter, 302).target).toBe(busy.uId)
  enter(guest, 202)
  expect(scene(202).get(busy.uId!)).toBeUndefined()

  // Who may not be chased does not come for it either.
  sendAway(scene(302), busy.uId!)
  const arrest = { fUid: busy.uId!, btype: ChaseKind.arrest }
  expect(() => game.fights.chase(hunter, arrest)).toThrow('对方并非恶人')
  // The refusal has to come before he is fetched, or he would stand there for nothing.
  expect(scene(302).get(busy.uId!)).toBeUndefined()
})

test('killing a resident leaves its traces, and he can be found, hunted and paid back', () => {
  game.world.residents = 8
  const player = game.player(40)
  addItem(player, PropId.zhuibuLing, 9)
  const [mild, killer] = [residentsOf(game.world, 1)[5]!, residentsOf(game.world, 1)[7]!]
  const homeOf = (one: Player) => Number(stageOf(game.world, one).replace('main_', ''))
  const hunt = (one: Player, btype: ChaseKind) => {
    const map = homeOf(one)
    game.fights.enter(player, mapOf(map, 1), { fUid: one.i.uId, btype })
    // Ends when he has fallen, and also if he is no longer there.
    game.until(() => !fighter(one, map)?.hp)
    game.pass(40)
  }
  // Without a reason nobody is hunted.
  expect([status(() => hunt(mild, 1)), status(() => hunt(mild, 2))]).toEqual([1, 1])

  // The feud is the reason that was lacking above. Killing him settles it, so the hunter gets no
  // mark for the kill and a second hunt is refused again.
  remember(player, mild.i.uId, game.clock.seconds)
  hunt(mild, 1)
  expect([player.i.kill, player.enemies, owned(player, pillId(1, 'atk'))]).toEqual([0, [], 1])
  expect(mild.enemies).toMatchObject([{ uId: player.i.uId }])
  expect(status(() => hunt(mild, 1))).toBe(1)

  const [kill, reward] = [killer.i.kill, owned(player, PropId.jibuScore)]
  hunt(killer, 2)
  // The caught killer loses a fifth of his kills, for example 100 becomes 80.
  expect(killer.i.kill).toBe(kill * 0.8)
  expect(owned(player, PropId.jibuScore)).toBe(reward + 60)
  expect([player.counts.slain, player.counts.arrest, player.i.kill]).toEqual([2, 1, 0])
  // Nine tokens less two: the refused hunts cost none.
  expect(owned(player, PropId.zhuibuLing)).toBe(7)

  const home = homeOf(mild)
  enter(player, home)
  const isInnocent = ({ id, kill = 0 }: FightRole) => id !== player.i.uId && kill < 100
  // An ordinary attack on somebody with few kills, as the counterpart: this one does raise the
  // player's count.
  select(player, scene(home).players().find(isInnocent)!)
  game.until(() => player.i.kill === 1, 60)
})

test('only the hunter kills without blame, and his request may come twice', () => {
  const [hunter, other, wanted] = [game.player(40), game.player(40), game.player(5)]
  addItem(hunter, PropId.zhuibuLing, 2)
  remember(hunter, wanted.i.uId, game.clock.seconds)
  enter(wanted, 301)
  // Sent twice, as by a client that repeats itself. One token is spent, not two.
  for (let n = 0; n < 2; n++) game.fights.enter(hunter, mapOf(301, 1), { fUid: wanted.i.uId, btype: 1 })
  expect([owned(hunter, PropId.zhuibuLing), hunter.enemies[0]!.attempts]).toEqual([1, 0])
  // The hunter is turned to a monster, so that the kill belongs to the other player alone.
  select(hunter, one({ ps: [], ms: scene(301).all() } as never, FightHeadType.Monster))
  enter(other, 301)
  select(other, { id: wanted.i.uId })
  game.until(() => !fighter(wanted, 301).hp)
  // The other one gets the blame, and the hunter's feud stays open.
  expect([other.i.kill, hunter.enemies.length]).toEqual([1, 1])
  expect(wanted.deaths).toMatchObject([{ kill_uId: other.i.uId, kill: 1, lose: [] }])
})

test('who joins a guild in the middle of a fight is seen as its member, with its formation', () => {
  const [player, other] = [game.player(10), game.player()]
  enter(player, 201)
  enter(other, 201)
  // Nothing tells the fight of the new guild; a quarter of a second must be enough for it to
  // notice.
  joinGuild(game.world, player, '青竹帮')
  const guild = guildOf(game.world, player)!
  player.i.tactics = 2
  game.pass(0.25)
  const told = () => game.heard(other, '2005').at(-1)
  expect(told()).toMatchObject({ id: player.i.uId, guild: guild.id, guildName: '青竹帮', tacticType: 2 })
  guild.tactics[2] = 3
  game.pass(0.25)
  // An exact match: only the changed level is sent, not the whole role again. Whoever enters
  // afterwards finds everything in the snapshot.
  expect(told()).toEqual({ sceneId: 'main_201', id: player.i.uId, tacticLv: 3 })
  expect(enter(game.player(), 201).ps[0]).toMatchObject({ guildName: '青竹帮', tacticType: 2, tacticLv: 3 })
})

test('who leaves his sect in the middle of a fight is no longer the best of any', () => {
  const player = game.player(60)
  enrol(player, 3)
  // More than anybody else in the sect has, so he enters as its best.
  player.i.fp = 1e9
  expect(enter(player, 201).groupTop).toBe(1)
  expel(player)
  game.pass(0.25)
  // Group 0 is no sect, and the strongest of none must not be marked as best, however high his
  // number.
  expect([fighter(player, 201).group, enter(player, 201).groupTop]).toEqual([0, 0])
})
