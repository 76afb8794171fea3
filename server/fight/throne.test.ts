/*
 * Follows a seat from being claimed to being lost, worn out and renewed. Two players enter the
 * same map before each test, and the helpers look up the scene and its seat at each call. A claim
 * first shows as `owner` and becomes `holder` only once the clock has passed `TAKING`.
 */
import { beforeEach, expect, test } from 'vitest'
import { throne } from '../../game/shared/world/monsters'
import type { Player } from '../world/player'
import { isCommon } from './fighters'
import { crossMapOf } from './hosting'
import type { Fighter } from './place'
import { TestFights } from './testing'

const TAKING = 5
let game: TestFights
let [first, second]: Player[] = []
beforeEach(() => {
  game = new TestFights()
  ;[first, second] = [game.player(60), game.player(60)]
  for (const player of [first!, second!]) game.fights.enter(player, crossMapOf(602, 1))
})

const sceneNow = () => game.fights.find('mission_602_1')!
const seat = (): Fighter => sceneNow().find(throne.id)!
const choose = (player: Player) => game.fights.select(player, seat().id)

test('the throne is held after a few seconds by who took it first, until he falls or leaves', () => {
  choose(first!)
  expect(() => choose(second!)).toThrow('宝座')
  expect(seat()).toMatchObject({ owner: first!.i.uId })
  game.pass(TAKING + 1)
  expect(seat()).toMatchObject({ holder: first!.i.uId, owner: 0, timeSpot: 0 })
  expect(choose(first!)).toEqual({})
  const [sitting, other] = [first!, second!].map(({ i }) => sceneNow().get(i.uId)!)
  sceneNow().blow({ by: other!, on: sitting!, damage: sitting!.hp })
  expect(seat().holder).toBe(0)
  choose(second!)
  game.pass(TAKING + 1)
  expect(seat().holder).toBe(second!.i.uId)
  game.fights.leave(second!)
  expect(seat().holder).toBe(0)
})

test('it adds to what its holder finds there, and wears out by that until the next day', () => {
  choose(first!)
  game.pass(TAKING + 1)
  const scene = sceneNow()
  const by = scene.get(first!.i.uId)!
  // Fells one living common monster with a single blow and returns how much `bc` the first player
  // gained by it.
  const find = (): number => {
    const prey = scene.all().find((one) => isCommon(one) && one.hp > 0)!
    const before = first!.i.bc
    scene.blow({ by, on: prey, damage: prey.hp })
    game.pass(1.25)
    return first!.i.bc - before
  }
  const more = find()
  expect(seat().hp).toBe(throne.hp - 1)
  // Rest does not mend it.
  game.pass(20)
  // 20 seconds are well past the 5 after which others recover, but `recover` skips seats.
  expect(seat().hp).toBe(throne.hp - 1)
  // With 1 left, the next kill uses up the seat and unseats its holder.
  scene.change(seat(), { hp: 1 })
  find()
  expect(seat()).toMatchObject({ hp: 0, holder: 0 })
  expect(find()).toBeLessThan(more)
  expect(() => choose(first!)).toThrow()
  // `nextTime` is in seconds, the clock advances in milliseconds, and the scene catches up only
  // when `pass` steps it.
  game.clock.advance((seat().nextTime! - scene.now) * 1000)
  game.pass(1)
  expect(seat()).toMatchObject({ hp: throne.hp, nextTime: 0 })
})
