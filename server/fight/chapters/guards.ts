import { FightHeadStatus } from '../../../game/shared/fight'
import type { LevelScene, SceneScript } from '../place'
import { hasBuff, livingBoss, refuse } from './common'

const HEALING = 0.01
/** The guard is seen falling before he is gone. */
const FALL = 1
const AWAY = 40
/** Long enough for one player to beat the master of a place meanwhile. */
export const AWAY_FROM_MASTER = 70

/** Nobody reaches the healer, who grows whole again, before his guard has fallen; he is back after `away` seconds. */
export const guarded = (healer: number, guard: number, away = AWAY): SceneScript => {
  const stand = (scene: LevelScene) => {
    const [patient, keeper] = [scene.find(healer), scene.find(guard)]
    if (!patient || !keeper) return
    if (!keeper.hp) scene.revive(keeper)
    if (keeper.status) scene.change(keeper, { status: FightHeadStatus.common })
    for (const player of scene.players()) if (player.target === patient.id) scene.turn(player, keeper)
    scene.guard(patient, true)
    scene.after(1, 'heal')
  }
  return {
    wake: stand,
    fell(scene, dead) {
      if (dead.cId !== guard) return
      // With a time of return clients keep him.
      scene.change(dead, { nextTime: scene.now + away })
      scene.after(FALL, 'open')
      scene.after(away, 'close')
    },
    steps: {
      heal(scene) {
        const patient = scene.find(healer)
        if (!patient?.own.guarded) return
        if (patient.hp && patient.hp < patient.maxHp) scene.heal(patient, patient, HEALING)
        scene.after(1, 'heal')
      },
      open(scene) {
        const [patient, keeper] = [scene.find(healer), scene.find(guard)]
        if (patient) scene.guard(patient, false)
        if (keeper) scene.change(keeper, { status: FightHeadStatus.yinShen })
      },
      close: stand,
    },
  }
}

const SHADOW = 44
const OPENING = 10
const LIGHT = 20

/** A window opens slowly. The light that falls in sets the master's own shadow against him. */
export const window: SceneScript = {
  action(scene) {
    const master = livingBoss(scene)
    const { timerEnd } = scene
    if (timerEnd > scene.now || hasBuff(scene, master, SHADOW)) refuse('窗子正在打开')
    if (!timerEnd) scene.timer(scene.now + OPENING)
    else {
      scene.change(master, { buffs: [{ id: SHADOW, duration: scene.now + LIGHT }] })
      scene.strengthen(master, 'shadow', { def: -0.3, dealt: -0.3 }, LIGHT)
      scene.after(LIGHT, 'shut')
    }
    return { success: 1 }
  },
  steps: { shut: (scene) => scene.timer(0) },
}
