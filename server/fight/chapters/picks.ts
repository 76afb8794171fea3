import { FightHeadType } from '../../../game/shared/fight'
import { isHuman } from '../fighters'
import type { SceneScript } from '../place'
import { bossOf, isRunning, livingBoss, refuse } from './common'

const TAKING = 2
const WEAK = 20

/** Something beside the boss weakens him for a while when it is taken up. `buff` tells of it, if anything does. */
export const weakener = (buff?: number): SceneScript => ({
  chosen(scene, _who, target) {
    if (target.type !== FightHeadType.PickMonster) return undefined
    if (isRunning(scene, target) || isRunning(scene, livingBoss(scene))) refuse('已经有人动手了')
    scene.change(target, { timeSpot: scene.now + TAKING })
    scene.after(TAKING, 'weaken')
    return {}
  },
  wake(scene, back) {
    if (!back) return
    scene.strengthen(back, 'weakener')
    scene.change(back, { timeSpot: 0, buffs: [] })
  },
  steps: {
    weaken(scene) {
      const boss = bossOf(scene)
      if (!boss?.hp) return
      const timeSpot = scene.now + WEAK
      scene.strengthen(boss, 'weakener', { def: -0.2 }, WEAK)
      scene.change(boss, { timeSpot, ...(buff && { buffs: [{ id: buff, duration: timeSpot }] }) })
    },
  },
})

const SAGE = 373
const STROKE = 300
const REST = 30
const ESCAPE = 10

/** A book of swords lends three double blows. The sage strikes at everybody who has not read in it of late. */
export const swordBook: SceneScript = {
  wake(scene, back) {
    if (!back) scene.run('gather')
  },
  action(scene, who) {
    const boss = livingBoss(scene)
    if (isRunning(scene, who)) refuse('剑意未散')
    const ts = scene.now + REST
    scene.change(who, { timeSpot: ts })
    for (let n = 0; n < 3; n++) scene.blow(scene.aim(who, boss, 2))
    return { ts }
  },
  steps: {
    gather(scene) {
      const sage = scene.find(SAGE)
      if (!sage) return
      scene.change(sage, { timeSpot: scene.now + STROKE })
      scene.after(STROKE, 'stroke')
    },
    stroke(scene) {
      const sage = scene.find(SAGE)
      const isSafe = ({ timeSpot = 0 }: { timeSpot?: number }) => timeSpot - REST > scene.now - ESCAPE
      const struck = scene.players().filter((player) => isHuman(player) && !isSafe(player))
      scene.wave(struck.map((on) => ({ by: sage ?? null, on, damage: Math.ceil(on.maxHp * 0.6) })))
      scene.run('gather')
    },
  },
}
