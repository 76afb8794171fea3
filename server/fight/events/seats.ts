import { anyOf } from '../../../game/shared/chance'
import type { FightRole } from '../../../game/shared/fight'
import { Refusal, Status } from '../../refusal'
import { isAlive, isHuman } from '../fighters'
import type { Fighter, LevelScene, SceneScript } from '../place'
import type { Scene } from '../scene'
import { whyNot } from '../targets'

/** Those who live there look around every two to four seconds. */
const LOOK = 2
/** How often they would rather fight for a seat than wait. */
const DARING = 0.7

export interface Seats extends Required<Pick<SceneScript, 'action' | 'fell'>> {
  /** Leaves the own seat. */
  stand(scene: LevelScene, who: Fighter): void
  /** A step of the script by this name lets residents play for the seats; `wake` runs it first. */
  strive(scene: LevelScene): void
}

export const seatOf = ({ status = 0 }: Fighter): number => status
export const holderOf = (scene: LevelScene, seat: number): Fighter | undefined =>
  scene.players().find((one) => seatOf(one) === seat)

/**
 * Seats for one player each, from 1 on: `status` says who sits where, and an action of the same number below 0 takes a free
 * one. A seat belongs to who sits on it, so nobody who has gone or fallen keeps one. `moved` says what else changes with it in
 * his record; the seat is 0 when he has lost his.
 */
export function seats(
  count: number,
  moved: (scene: LevelScene, who: Fighter, seat: number) => Partial<FightRole>,
): Seats {
  const move = (scene: LevelScene, who: Fighter, status: number) =>
    scene.change(who, { status, ...moved(scene, who, status) })
  const free = (scene: LevelScene) =>
    Array.from({ length: count }, (_, at) => at + 1).filter((seat) => !holderOf(scene, seat))

  const strive = (scene: LevelScene) => {
    for (const one of scene.players()) {
      if (isHuman(one) || seatOf(one) || scene.random() > DARING) continue
      const [seat] = free(scene)
      if (seat) move(scene, one, seat)
      else if (!scene.get(one.target)) attackSomebody(scene, one)
    }
    scene.after(LOOK * (1 + scene.random()), 'strive')
  }

  return {
    action(scene, who, id) {
      const seat = -id
      if (seat > count) throw new Refusal(Status.failed, '此处无事可做')
      if (seatOf(who)) throw new Refusal(Status.failed, '已有座位')
      if (holderOf(scene, seat)) throw new Refusal(Status.failed, '座位已被占')
      move(scene, who, seat)
      return {}
    },
    fell(scene, dead) {
      if (seatOf(dead)) move(scene, dead, 0)
    },
    stand(scene, who) {
      if (seatOf(who)) move(scene, who, 0)
    },
    strive,
  }
}

function attackSomebody(scene: LevelScene, one: Fighter): void {
  const holders = scene
    .players()
    .filter((other) => seatOf(other) && isAlive(other) && !whyNot(scene as Scene, one, other))
  const holder = anyOf(holders, scene.random)
  if (holder) scene.turn(one, holder)
}
