import { anyOf } from '../../../game/shared/chance'
import { FightHeadType } from '../../../game/shared/fight'
import type { LevelScene, SceneScript } from '../place'
import { bossOf, livingBoss, refuse, standing } from './common'

const { No_Attack_Monster, SpecialMonster } = FightHeadType
const INSIDE = 15
const OUTSIDE = 20

/** In a fight the boss slips into one of those around him. Whoever fells that one has him out for a while. */
export const decoys: SceneScript = {
  wake: (scene) => {
    comeOut(scene)
    scene.after(INSIDE, 'slip')
  },
  fell(scene, dead) {
    if (dead.id !== bossOf(scene)?.isBuff) return
    comeOut(scene)
    scene.after(OUTSIDE, 'slip')
  },
  steps: {
    slip(scene) {
      const boss = bossOf(scene)
      const others = standing(scene, SpecialMonster).filter(({ id }) => id !== boss?.isBuff)
      const next = anyOf(others, scene.random)
      const isFighting = !!boss?.hp && !!boss.target
      if (isFighting && next) {
        scene.change(boss, { isBuff: next.id })
        scene.guard(boss, true)
      } else if (!isFighting) comeOut(scene)
      scene.after(INSIDE, 'slip')
    },
  },
}

function comeOut(scene: LevelScene): void {
  const boss = bossOf(scene)
  if (!boss) return
  scene.guard(boss, false)
  if (boss.isBuff) scene.change(boss, { isBuff: 0 })
}

const SACK = 325
const CAUGHT = 60

/** A sack lies there: while it holds the monk's tricks he is easier to hit. */
export const sack: SceneScript = {
  action(scene) {
    const boss = livingBoss(scene)
    if (standing(scene, No_Attack_Monster).length) refuse('布袋已经打开了')
    const [open] = scene.add({ cId: SACK, kind: No_Attack_Monster })
    scene.change(open!, { cId: SACK })
    scene.strengthen(boss, 'sack', { def: -0.15 }, CAUGHT)
    scene.after(CAUGHT, 'tie')
    return { success: 1 }
  },
  steps: {
    tie(scene) {
      const open = scene.find(SACK)
      if (!open) return
      scene.change(open, { cId: SACK, hp: 0 })
      scene.remove(open)
    },
  },
}
