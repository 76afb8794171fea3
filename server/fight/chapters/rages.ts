import type { Blow, Fighter, LevelScene, SceneScript } from '../place'
import { bossOf, hasBuff, livingBoss, refuse } from './common'

/** Bosses who change during a fight. Buffs are told by their rows. */
const DODGE = 43
const SURE = 45
const RAGE = 46

/** What is left of a fighter's health after this blow, as a share. */
const shareAfter = ({ on, damage, miss }: Blow): number => (on.hp - (miss ? 0 : damage)) / on.maxHp

/** Steps aside now and then: half of the blows miss him then. */
export const dancer: SceneScript = {
  wake: (scene) => scene.after(25, 'dance'),
  struck(scene, blow) {
    if (hasBuff(scene, blow.on, DODGE) && scene.random() < 0.5) blow.miss = true
  },
  steps: {
    dance(scene) {
      const boss = bossOf(scene)
      if (boss?.hp) scene.change(boss, { buffs: [{ id: DODGE, duration: scene.now + 8 }] })
      scene.after(25, 'dance')
    },
  },
}

function rage(scene: LevelScene, boss: Fighter, seconds?: number): void {
  scene.strengthen(boss, 'rage', { atk: 0.3 }, seconds)
  scene.change(boss, { buffs: [{ id: RAGE, duration: seconds ? scene.now + seconds : 0 }] })
}

function calm(scene: LevelScene, boss: Fighter): void {
  scene.strengthen(boss, 'rage')
  scene.change(boss, { buffs: [] })
}

/** From half of his health on he rages until he falls. */
export const rageAtHalf: SceneScript = {
  wake: (scene, back) => back && calm(scene, back),
  struck(scene, blow) {
    const { on } = blow
    if (on === bossOf(scene) && !on.buffs?.length && shareAfter(blow) < 0.5) rage(scene, on)
  },
}

const ROUND = 60
const HALF = 30

/** Rages every other half minute; whoever takes up what lies there strikes surely then. */
export const rageByTurns: SceneScript = {
  wake: (scene) => scene.after(HALF, 'rage'),
  action(scene, who) {
    if (!hasBuff(scene, livingBoss(scene), RAGE) || hasBuff(scene, who, SURE)) refuse('现在用不上')
    scene.change(who, { buffs: [{ id: SURE, duration: scene.now + HALF }] })
    return { success: 1 }
  },
  struck(scene, blow) {
    const { by, on } = blow
    if (!by || !hasBuff(scene, by, SURE)) return
    for (let n = 0; blow.miss && n < 9; n++) Object.assign(blow, { miss: false }, scene.aim(by, on))
  },
  steps: {
    rage(scene) {
      const boss = bossOf(scene)
      if (boss?.hp) rage(scene, boss, HALF)
      scene.after(ROUND, 'rage')
    },
  },
}

/** Opens the fight anew at two and at one third of her health. */
export const threeForms: SceneScript = {
  wake: (scene, back) => back && scene.change(back, { firstAtk: 0 }),
  struck(scene, blow) {
    const { on } = blow
    if (on !== bossOf(scene)) return
    const share = shareAfter(blow)
    const form = share < 0.33 ? 3 : share < 0.66 ? 2 : 0
    if (form > (on.firstAtk ?? 0)) scene.change(on, { firstAtk: form })
  },
}

const SWORD = 30

/** At half of her health an old sword sides with everybody there. */
export const moonSword: SceneScript = {
  came(scene, who) {
    const left = Number(scene.state.swordEnd ?? 0) - scene.now
    if (left > 0) scene.strengthen(who, 'sword', { atk: 0.3 }, left)
  },
  struck(scene, blow) {
    if (blow.on !== bossOf(scene) || scene.state.swordEnd || shareAfter(blow) > 0.5) return
    const end = scene.now + SWORD
    scene.state.swordEnd = end
    scene.timer(end)
    for (const player of scene.players()) scene.strengthen(player, 'sword', { atk: 0.3 }, SWORD)
  },
  fell(scene, dead) {
    if (dead !== bossOf(scene)) return
    scene.state.swordEnd = 0
    scene.timer(0)
  },
}

const SPELL = 20

/** A spell is woven from the first blow on, and takes a tenth of the boss's health when it is done. */
export const spell: SceneScript = {
  wake(scene, back) {
    if (!back) return
    scene.state.isWoven = false
    scene.timer(0)
  },
  struck(scene, { on, by }) {
    if (!by || scene.state.isWoven || on !== bossOf(scene)) return
    scene.state.isWoven = true
    scene.timer(scene.now + SPELL)
    scene.after(SPELL, 'strike')
  },
  steps: {
    strike(scene) {
      const boss = bossOf(scene)
      if (boss?.hp) scene.blow({ by: null, on: boss, damage: Math.ceil(boss.maxHp / 10) })
    },
  },
}
