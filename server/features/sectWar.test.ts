/*
 * Drives the wars of the sects through whole days on a clock that the test sets, and checks what
 * players are told, who comes before the gate and who is first disciple afterwards. The helper
 * class joins world, clock, fights and pushes into one game, so agenda handlers and assertions
 * share the same state. Members have to be enrolled before the war begins, because the attacker's
 * row is chosen then and kept until the next war.
 */
import { expect, test } from 'vitest'
import { FightHeadType } from '../../game/shared/fight'
import { PropId } from '../../game/shared/propIds'
import { HOUR } from '../../game/shared/time'
import { monsters } from '../../game/shared/world/monsters'
import { allSects, sectLevels } from '../../game/shared/world/sects'
import { sectOf } from '../fight/sects'
import { TestFights } from '../fight/testing'
import type { Game } from '../routes/route'
import { areaOf, playersOf } from '../world/areas'
import { scheduleOf } from '../world/schedule'
import { grow } from './grow'
import { brotherOf, enrol } from './sects'

const SECT = 3
const [gate] = sectLevels(SECT)
/** Midnight where the server stands. */
const day = Date.UTC(2027, 0, 4, -8)

/** An area in which time passes as the test wants it, with its agenda. */
class WarTest extends TestFights {
  /**
   * The push is bound because functions such as `tellPlayers` take it out of the game and call it
   * without its object.
   */
  readonly game = {
    world: this.world,
    clock: this.clock,
    fights: this.fights,
    push: this.push.bind(this),
  } satisfies Game

  /**
   * The number of residents has to be set before the area is first asked for: they are invited
   * when it is peopled, and with 0 nobody comes.
   */
  constructor(residents = 0) {
    super()
    Object.assign(this.world, { residents, followsCalendar: true })
    // Somebody has looked around in the area.
    playersOf(this.world, 1)
    this.goTo(0)
  }

  /** Seconds of the day. */
  goTo(seconds: number): void {
    this.clock.set({ now: day + seconds * 1000 })
    this.goOn()
  }

  /**
   * Goes second by second, so that whatever a fight plans for the agenda runs in between; `goTo`
   * jumps and runs it on arrival only.
   */
  override pass(seconds: number): void {
    for (let left = seconds; left > 0; left--) {
      super.pass(1)
      this.goOn()
    }
  }

  /** What is due now plans what comes next. */
  private goOn(): void {
    // The agenda goes first: gates hear of a war that begins or ends before the fights step.
    this.world.agenda.run(this.game)
    this.fights.step()
  }

  member(lv: number, group = SECT) {
    const player = this.player(lv)
    enrol(player, group)
    return player
  }

  enter(player: ReturnType<TestFights['player']>) {
    const { ms } = this.fights.enter(player, sectOf(gate, 1)!)
    return ms.find(({ type }) => type === FightHeadType.Boss)
  }

  /**
   * `own` is the row of `SECT` even when the player belongs to another sect.
   */
  warOf(player: ReturnType<TestFights['player']>) {
    const { groupWar } = scheduleOf(this.world, player) as any
    return { ...groupWar, own: groupWar.msInfo[SECT] }
  }
}

test('players are told of the next war, and again whenever it has come nearer', () => {
  const game = new WarTest()
  const player = game.member(57)
  const told = () => game.heard(player, 'mp').length
  const at = (seconds: number) => {
    game.goTo(seconds)
    const { st, et, own } = game.warOf(player)
    return [st - day / 1000, et - st, own.status, own.ms, told()]
  }
  const [first, second] = [13 * HOUR, 21 * HOUR]
  // The strongest member is between two rows.
  expect(at(60)).toEqual([first, 1800, 0, 72, 0])
  expect(at(first - 17_880)).toEqual([first, 1800, 1, 72, 1])
  expect(at(first)).toEqual([first, 1800, 1, 72, 2])
  expect(at(first + 1799)).toEqual([first, 1800, 1, 72, 2])
  // The ended war gives way to the one at 21, whose notice is still far off: `toldAt` falls back
  // to 0, and that change is told too.
  expect(at(first + 1800)).toEqual([second, 1800, 0, 72, 3])
  expect(at(second)[4]).toBe(4)
  expect(at(second + 1800)).toEqual([first + 24 * HOUR, 1800, 0, 72, 5])
})

test('whom members have to beat is their match, however strong those are who live there or stay away', () => {
  const game = new WarTest(8)
  const [weak, strong] = [game.member(52), game.member(150)]
  game.world.online.add(weak.i.uId)
  const levelAt = (seconds: number) => {
    game.goTo(seconds)
    return monsters[game.warOf(weak).own.ms]!.lv
  }
  expect(levelAt(13 * HOUR)).toBe(45)
  game.world.online.add(strong.i.uId)
  // Who has come stays who he is.
  expect([13 * HOUR + 60, 21 * HOUR].map(levelAt)).toEqual([45, 150])
})

const start = 13 * HOUR
/** Strong enough to fell him in a moment. */
const HERO = 120

test('a member who beats the attacker is first disciple until the next war', () => {
  const game = new WarTest()
  const [hero, stranger] = [game.member(50), game.member(50, 2)]
  game.goTo(start)
  const boss = game.enter(hero)!
  // The attacker was matched to level 50 when the war began, so growing now brings no stronger
  // one.
  grow(hero, HERO)
  enrol(hero, SECT)
  expect(boss).toMatchObject({ cId: 71 })
  const strike = () => game.fights.select(hero, boss.id as number)
  game.pass(118)
  expect(strike).toThrow('现在无法攻击')
  game.pass(3)
  strike()
  game.enter(stranger)
  game.fights.select(stranger, boss.id as number)
  game.until(() => game.heard(hero, '2003').length)
  const [won] = game.heard(hero, '2003')
  expect(won).toMatchObject({ owner: hero.i.uId })
  expect(won.awds.map(({ propId }: { propId: number }) => propId)).toContain(PropId.respect)
  expect(won.ownerAwds.length).toBeGreaterThan(0)
  // The fall only notes the winner and plans `gateWon`; the title passes when the agenda runs
  // next.
  game.pass(1)
  expect(brotherOf(game.world, 1, SECT)).toBe(hero)
  expect(game.warOf(stranger).own).toMatchObject({ status: 0, owner: hero.i.uNa })
  game.goTo(start + 1800)
  expect(brotherOf(game.world, 1, SECT)).toBe(hero)
  expect(game.enter(stranger)).toBeUndefined()
})

test('whoever falls finds the attacker as he has left him', () => {
  const game = new WarTest()
  const member = game.member(HERO)
  game.goTo(start + 120)
  const boss = game.enter(member)!
  game.fights.select(member, boss.id as number)
  game.pass(1)
  game.fights.leave(member)
  const { hp } = game.enter(member)!
  expect(hp).toBeLessThan(boss.hp!)
  game.fights.leave(member)
  game.pass(60)
  // Nobody else fights here, so more health than before would mean that he had recovered.
  expect(game.enter(member)!.hp).toBeLessThanOrEqual(hp!)
})

test('strangers can rob a sect of its victory, and win nothing by it', () => {
  const game = new WarTest()
  const stranger = game.member(HERO, 2)
  game.goTo(start + 120)
  const boss = game.enter(stranger)!
  game.fights.select(stranger, boss.id as number)
  game.until(() => game.heard(stranger, '2003').length)
  expect(game.heard(stranger, '2003')).toMatchObject([{ owner: 0, awds: [], phyFail: 1 }])
  game.pass(1)
  // A winner of 0 still counts as decided, which ends the status, but `gateWon` names nobody for
  // it.
  expect(game.warOf(stranger).own).toMatchObject({ status: 0, owner: '' })
})

test('those who live there help a member, and leave the victory to him', () => {
  const game = new WarTest(8)
  const player = game.member(45)
  // Residents come and grow before the war: for level 45 there are three later stages, and the
  // last four are raised to levels 43 to 46.
  game.goTo(start - 60)
  const boss = () =>
    game.fights
      .find(`1 main_${gate}`)!
      .all()
      .find(({ type }) => type === FightHeadType.Boss)!
  game.goTo(start + 120)
  game.enter(player)
  game.pass(60)
  // Helpers wait for the member's first strike: a minute beside him has cost the attacker nothing.
  expect(boss().hp).toBe(boss().maxHp)
  game.fights.select(player, boss().id)
  game.until(() => game.heard(player, '2003').length, 600)
  const { damage, winner } = areaOf(game.world, 1).war.attackers[SECT]!
  expect(winner).toBe(player.i.uId)
  expect(Object.keys(damage).length).toBeGreaterThan(1)
  expect(Math.max(...Object.values(damage))).toBe(damage[player.i.uId])
  // At the other gates it is decided without a fight.
  game.goTo(start + 1800)
  const holders = allSects.map(({ id }) => brotherOf(game.world, 1, id))
  // Only players and residents have `i`, a sect's own person has not; the count includes the
  // member who has just won.
  expect(holders.filter((holder) => 'i' in holder).length).toBeGreaterThan(3)
})
