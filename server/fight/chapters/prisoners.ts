/*
 * Both scripts change who stands in the place as a captive fares. In `chains` his defence follows
 * from how many chains are left; in `rescue` a blow plans a swap of two bosses, which the friend's
 * return undoes.
 */
import { FightHeadType } from '../../../game/shared/fight'
import type { Fighter, LevelScene, SceneScript } from '../place'
import { bossOf, livingBoss, refuse, spawnsOf, standing } from './common'

const { Alien_Monster: Chain, Boss } = FightHeadType
const ANCHOR = 269

/**
 * The anchor shares the chains' type, but is neither offered as the next one nor counted.
 */
const chainsOf = (scene: LevelScene): Fighter[] => standing(scene, Chain).filter(({ cId }) => cId !== ANCHOR)

/** Each chain that is struck off makes the prisoner easier to hit. */
export const chains: SceneScript = {
  wake: (scene, back) => {
    if (!back) return
    scene.strengthen(back, 'chains')
    const missing = spawnsOf(scene, Chain).filter(({ cId }) => !scene.find(cId)?.hp)
    if (missing.length) scene.add(...missing)
  },
  action(scene, who) {
    livingBoss(scene)
    const [next] = chainsOf(scene)
    if (!next) refuse('铁链都断了')
    scene.turn(who, next)
    return { success: 1 }
  },
  fell(scene, dead) {
    const boss = bossOf(scene)
    if (!boss || dead.type !== Chain) return
    // Clients count the dead as well.
    scene.remove(dead)
    // One less for the anchor: of four spawns three count, and with one left he has -0.1 * 2 =
    // -0.2.
    const all = spawnsOf(scene, Chain).length - 1
    scene.strengthen(boss, 'chains', { def: -0.1 * (all - chainsOf(scene).length) })
    scene.notice('bossTalk', { cId: boss.cId, value: 1 })
  },
}

const CAPTIVE = 290
const FRIEND = 289

/** At half of the captive's health a friend breaks in and takes his place. */
export const rescue: SceneScript = {
  struck(scene, { on, damage, miss }) {
    // The damage is not yet taken off: at 60 of 100 health a blow of 10 is enough.
    if (on.cId !== CAPTIVE || miss || on.hp - damage > on.maxHp / 2 || scene.state.isComing) return
    scene.state.isComing = true
    scene.after(1, 'breakIn')
  },
  wake(scene, back) {
    if (back?.cId !== FRIEND) return
    scene.remove(back)
    scene.add({ cId: CAPTIVE, kind: Boss })
  },
  steps: {
    breakIn(scene) {
      scene.state.isComing = false
      const captive = scene.find(CAPTIVE)
      // He may have fallen within that second; then no friend comes.
      if (!captive?.hp) return
      scene.add({ cId: FRIEND, kind: Boss })
      scene.remove(captive)
    },
  },
}
