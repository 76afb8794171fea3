/*
 * Choosing the npc starts a round that the timed steps carry on: the monster is held, then the npc
 * is left without health, then a fresh one replaces him. `isHeld` spans the whole round, so
 * choosing him again meanwhile is refused.
 */
import { FightHeadType } from '../../../game/shared/fight'
import type { SceneScript } from '../place'
import { refuse } from './common'

const SECONDS = 15
const NEXT = 30

/** One of the people keeps a monster from fighting for a while. Another one like him comes later. */
export const holdOut = (npc: number, monster: number): SceneScript => ({
  chosen(scene, _who, target) {
    // Undefined leaves every other target to the usual aiming.
    if (target.cId !== npc) return undefined
    if (scene.state.isHeld || !target.hp) refuse('已经有人抢先了')
    scene.state.isHeld = true
    scene.timer(scene.now)
    const held = scene.find(monster)
    if (held) scene.strengthen(held, 'held', { dealt: -1 }, SECONDS)
    scene.after(SECONDS, 'giveUp')
    return {}
  },
  steps: {
    giveUp(scene) {
      const tired = scene.find(npc)
      if (tired) scene.change(tired, { hp: 0 })
      scene.timer(0)
      scene.after(NEXT, 'nextOne')
    },
    nextOne(scene) {
      const tired = scene.find(npc)
      if (tired) scene.remove(tired)
      scene.state.isHeld = false
      scene.add({ cId: npc, kind: FightHeadType.CommonNpc })
    },
  },
})
