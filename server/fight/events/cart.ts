import {
  PalaceDeed,
  type PalaceKind,
  PalaceStage,
  RIDE,
  SEATS,
  stageId,
} from '../../../game/shared/events/palace'
import { goOn } from '../../features/palace'
import { refuse } from '../chapters/common'
import { isHuman } from '../fighters'
import type { Fighter, LevelScene, SceneScript } from '../place'
import { seatOf, seats } from './seats'

/** After a departure the next cart comes into the yard so many seconds later. */
const AWAY = 4
/** Whoever has lost his seat catches his breath. */
const BREATH = 5
/** Neighbours ride off with the cart; players have so long to follow it. */
const [GONE, LATE] = [3, 15]
/** Who sits inside is hard to hit. */
const COVER = { taken: -0.5 }

/** Carts leave at whole multiples of their time, so that nobody has to be told of them. */
const nextRide = (now: number): number => RIDE * (1 + Math.floor(now / RIDE))

/** A cart comes, waits and leaves, and takes those along who have won a seat in it. */
export function cartRules(kind: PalaceKind): SceneScript {
  const { action, fell, stand, strive } = seats(SEATS, (scene, who, seat) => {
    scene.strengthen(who, 'cart', seat ? COVER : undefined)
    return { timeSpot: seat ? 0 : scene.now + BREATH }
  })
  const isAway = ({ timerEnd, now }: LevelScene) => timerEnd - now > RIDE - AWAY
  const planRide = (scene: LevelScene) => {
    const next = nextRide(scene.now)
    scene.timer(next)
    scene.after(next - scene.ms / 1000, 'depart')
  }
  /** By now: also those who sat down while it was gone. */
  const riders = (scene: LevelScene) => scene.players().filter(seatOf)

  return {
    wake(scene) {
      planRide(scene)
      scene.after(1, 'strive')
    },
    // Nothing happened while nobody was there.
    came(scene) {
      if (scene.timerEnd <= scene.now) planRide(scene)
    },
    action(scene, who, id) {
      if (id === PalaceDeed.leaveCart) {
        stand(scene, who)
        return {}
      }
      if (isAway(scene)) refuse('马车尚未到来')
      if ((who.timeSpot ?? 0) > scene.now) refuse('稍后才能再次抢座')
      scene.turn(who, null)
      return action(scene, who, id)
    },
    chosen(_scene, who, target) {
      return seatOf(who) && seatOf(target) ? refuse('马车内无法攻击') : undefined
    },
    fell,
    steps: {
      strive(scene) {
        if (isAway(scene)) scene.after(AWAY, 'strive')
        else strive(scene)
      },
      /** Where he belongs is said first: then it does not matter whether he hears of the departure. */
      depart(scene) {
        for (const { player, own } of riders(scene)) if (own.isHuman) goOn(player!, kind, PalaceStage.guards)
        planRide(scene)
        scene.after(GONE, 'gone')
        scene.after(LATE, 'late')
      },
      gone(scene) {
        for (const rider of riders(scene)) if (!isHuman(rider)) scene.remove(rider)
      },
      late(scene) {
        // Neighbours who sit there by now wait for the next one.
        for (const rider of riders(scene)) if (isHuman(rider) && hasLeft(rider, kind)) stand(scene, rider)
      },
    },
  }
}

const hasLeft = ({ player }: Fighter, kind: PalaceKind): boolean =>
  player![kind].progress !== stageId(kind, PalaceStage.cart)
