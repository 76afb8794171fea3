/*
 * Runs a place where the boss has to be found before he can be fought. Waking hides a thief in one
 * of the cabinets; choosing one notes who opened it, and the step a second later shows whether it
 * held a dart or him. Progress is kept in `scene.state`, which the timed steps and the players'
 * action share, and is reset when the thief comes out.
 */
import { FightHeadType } from '../../../game/shared/fight'
import type { Fighter, LevelScene, SceneScript } from '../place'
import { refuse, spawnsOf, standing } from './common'

const { Alien_Monster: Cabinet, Boss } = FightHeadType
const THIEF = 157
const ANGRY = 156
/** Every so many rounds an angry one hides there as well. */
const ROUND = 5
/** Seconds until a cabinet opens, until an empty one is gone, and until the thief has come out of his. */
const OPENING = 1
const FADING = 1
const LEAVING = 3
const DART = 0.05

/** Thieves hide in cabinets. Each that is opened is either empty, with a dart in it, or the right one. */
export const cabinets: SceneScript = {
  wake(scene, back) {
    // With a boss to bring back, he and the old cabinets go first, so that hiding starts among
    // closed ones.
    if (back) {
      scene.remove(back)
      for (const old of cabinetsOf(scene)) scene.remove(old)
      scene.add(...spawnsOf(scene, Cabinet))
    }
    hide(scene)
  },
  chosen(scene, who, target) {
    if (target.type !== Cabinet) return undefined
    if (target.isBuff || target.own.guarded || scene.state.found) refuse('已经有人打开了')
    // Nobody opens two at once, and each only once.
    target.own.guarded = true
    scene.state.opened = [...openedOf(scene), { id: target.id, by: who.id }]
    scene.after(OPENING, 'open')
    return {}
  },
  action(scene, who) {
    // Only the one who found the thief gets this far, and by acting he becomes the one the thief
    // turns on.
    if (scene.state.found === who.id) {
      scene.state.finder = who.id
      return { success: 1 }
    }
    if (!Number(scene.state.darts)) refuse('此处无事可做')
    scene.state.darts = Number(scene.state.darts) - 1
    // Rounded up: of 1230 health a dart takes 62.
    scene.blow({ by: null, on: who, damage: Math.ceil(who.maxHp * DART) })
    return { success: 0 }
  },
  steps: {
    open(scene) {
      for (const { id, by } of openedOf(scene)) {
        const cabinet = scene.get(id)
        // Skips a cabinet that is gone or already open.
        if (!cabinet || cabinet.isBuff) continue
        scene.change(cabinet, { isBuff: 1 })
        if (cabinet.connect) {
          scene.state.found = by
          const finder = scene.get(by)
          const isHidden = (finder?.player?.hideTs ?? 0) > scene.now
          if (finder && !isHidden) scene.notice('box', { name: finder.name })
          scene.state.thief = Number(cabinet.connect)
          scene.after(LEAVING, 'comeOut')
        } else {
          scene.state.darts = Number(scene.state.darts ?? 0) + 1
          scene.after(FADING, 'fade')
        }
      }
      scene.state.opened = []
    },
    fade(scene) {
      // The thief's own cabinet stays until he has come out.
      for (const cabinet of cabinetsOf(scene)) if (cabinet.isBuff && !cabinet.connect) scene.remove(cabinet)
    },
    comeOut(scene) {
      const [thief] = scene.add({ cId: Number(scene.state.thief), kind: Boss })
      for (const cabinet of cabinetsOf(scene)) scene.remove(cabinet)
      const finder = scene.get(Number(scene.state.finder ?? 0))
      if (finder?.hp) scene.turn(thief!, finder)
      Object.assign(scene.state, { found: 0, finder: 0, darts: 0 })
    },
  },
}

const cabinetsOf = (scene: LevelScene): Fighter[] => standing(scene, Cabinet)

const openedOf = ({ state }: LevelScene) => (state.opened ?? []) as { id: number; by: number }[]

function hide(scene: LevelScene): void {
  const round = Number(scene.state.round ?? 0) + 1
  scene.state.round = round
  const free = cabinetsOf(scene)
  // Rounds 1 to 4 hide one thief, round 5 both.
  for (const thief of round % ROUND ? [THIEF] : [THIEF, ANGRY]) {
    // Taking the cabinet out of the list keeps the second thief from the same one; an empty list
    // gives none, and nobody is hidden.
    const [cabinet] = free.splice(Math.floor(scene.random() * free.length), 1)
    if (cabinet) scene.change(cabinet, { connect: String(thief) })
  }
}
