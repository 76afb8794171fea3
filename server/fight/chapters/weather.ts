import { isHuman } from '../fighters'
import type { Fighter, LevelScene, SceneScript } from '../place'
import { bossOf, refuse } from './common'

/** Places that strike by themselves. Whoever lives there knows what to do. */

const strikeAll = (scene: LevelScene, share: number, isSafe: (one: Fighter) => boolean) =>
  scene
    .players()
    .filter((one) => isHuman(one) && !isSafe(one))
    .map((on) => ({ by: null, on, damage: Math.ceil(on.maxHp * share) }))

const WAVE = 30
const BRACED = 10

/** Waves wash over the deck; whoever has braced himself in time stands them. */
export const waves: SceneScript = {
  wake: (scene, back) => back || scene.after(WAVE, 'wave'),
  action(scene, who) {
    if ((who.nextAoeTime ?? 0) > scene.now) refuse('真气未散')
    scene.change(who, { nextAoeTime: scene.now + BRACED })
    return { success: 1 }
  },
  steps: {
    wave(scene) {
      scene.wave(strikeAll(scene, 0.2, ({ nextAoeTime = 0 }) => nextAoeTime >= scene.now))
      scene.after(WAVE, 'wave')
    },
  },
}

const CHILL = 5

/** The cold bites whoever has no warm clothes on. They make clumsy, and stay here. */
export const cold: SceneScript = {
  wake: (scene, back) => back || scene.after(CHILL, 'chill'),
  came(scene, who) {
    if (who.status) scene.change(who, { status: 0 })
    scene.strengthen(who, 'clothes')
  },
  action(scene, who) {
    if (who.status) refuse('已经穿上了')
    scene.strengthen(who, 'clothes', { dealt: -0.1 })
    scene.change(who, { status: 1 })
    return { status: 1 }
  },
  steps: {
    chill(scene) {
      for (const blow of strikeAll(scene, 0.05, ({ status }) => status === 1)) scene.blow(blow)
      scene.after(CHILL, 'chill')
    },
  },
}

const SHIELD = 53
const CURTAIN = 306
const PHASE = 20
const POISON = 1
/** Each breath takes a share of all health that lets whoever fights there alone see the end of it. */
const BREATH = 0.01

/** In turns the boss lies behind a shield, poisons everybody, and a curtain of swords keeps the poison off. */
export const poison: SceneScript = {
  wake: (scene, back) => back || scene.run('shield'),
  steps: {
    shield(scene) {
      const boss = bossOf(scene)
      if (boss?.hp) {
        scene.strengthen(boss, 'shield', { def: 0.5 }, PHASE)
        scene.change(boss, { buffs: [{ id: SHIELD, duration: scene.now + PHASE }] })
      }
      scene.after(PHASE, 'bare')
    },
    bare(scene) {
      const boss = bossOf(scene)
      if (boss) scene.change(boss, { buffs: [] })
      scene.state.poisonEnd = scene.now + PHASE
      scene.after(POISON, 'poison')
      scene.after(PHASE, 'curtain')
    },
    poison(scene) {
      if (scene.now >= Number(scene.state.poisonEnd)) return
      // Whoever does not fight here breathes it in as little as the boss fights him.
      const isSafe = ({ target }: Fighter) => !target
      if (bossOf(scene)?.hp) for (const blow of strikeAll(scene, BREATH, isSafe)) scene.blow(blow)
      scene.after(POISON, 'poison')
    },
    curtain(scene) {
      const curtain = scene.find(CURTAIN)
      if (curtain) scene.change(curtain, { timeSpot: scene.now + PHASE })
      scene.after(PHASE, 'shield')
    },
  },
}
