import { routes } from '../routes'
import { startBlocks } from '../world/blocks'
import { gainExp } from '../world/holdings'
import { addItem, type Player } from '../world/player'
import type { World } from '../world/world'
import { unordered } from './merge'

/** A die with as many sides as asked for, which falls the same way at each run. */
export type Dice = (sides: number) => number

export function seeded(seed: number): Dice {
  return (sides) => {
    seed = (seed * 48271) % 2147483647
    return seed % sides
  }
}

type Change = (player: Player, dice: Dice) => unknown

const changes: Change[] = [
  ({ i }, dice) => (i.sc += dice(100) - 50),
  // Values that return: what was told last may look like what was told first.
  ({ i }, dice) => (i.gc = dice(2) * 500),
  ({ i }, dice) => (i.fashion = [dice(2), 0, 0]),
  ({ i }, dice) => (i.equip[1 + dice(6)]!.cId = dice(3)),
  ({ tower }, dice) => (tower.f = dice(3)),
  (player, dice) => gainExp(player, dice(300)),
  (player, dice) => addItem(player, 1 + dice(8), dice(9) - 4),
  // Several pieces may share what the list's records are told apart by.
  ({ equipList }, dice) => equipList.push({ cId: dice(4), eId: 20111 + dice(3) }),
  ({ equipList }, dice) => equipList.splice(dice(3), 1),
]

/** Something happens to a player. */
export function live(player: Player, dice: Dice): void {
  changes[dice(changes.length)]!(player, dice)
}

/** Lets clients ask for it: "test.live" with a number that decides what it is. */
export function answerLife(): void {
  routes['test.live'] = ({ player, params }) => {
    live(player, seeded(params.int('n')))
    return {}
  }
}

/** What a client that is in step holds of its player, by cache key. */
export function blocksFor(world: World, player: Player): [key: string, block: unknown][] {
  return startBlocks(player, world).map(([key, read]) => [key, told(read())])
}

/** A block as both sides know it: what time it is and how the client is set up are not told. */
export function told(block: unknown): unknown {
  const hidden = /^(nowTime|gameData)$/
  return unordered(
    JSON.parse(JSON.stringify(block, (field, value) => (hidden.test(field) ? undefined : value))),
  )
}
