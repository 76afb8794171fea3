import { anyOf, oneOf } from '../../../game/shared/chance'
import { FightHeadType } from '../../../game/shared/fight'
import type { Change, LevelScene, SceneScript } from '../place'
import { bossOf, standing } from './common'

/** Those beside a boss, and what their fall does to him. It lasts until he is back, if no time is given. */

const { SpecialMonster, ZhenfaMonster } = FightHeadType

export const lossWeakens = (change: Change, seconds?: number): SceneScript => ({
  wake: (scene, back) => {
    if (back) for (const { cId } of scene.place.spawns) scene.strengthen(back, `loss of ${cId}`)
  },
  fell(scene, dead) {
    const boss = bossOf(scene)
    if (boss && dead.type === SpecialMonster) scene.strengthen(boss, `loss of ${dead.cId}`, change, seconds)
  },
})

/** They make him stronger while they stand. */
const whileStanding = (type: FightHeadType, changeFor: (count: number) => Change): SceneScript => {
  const reckon = (scene: LevelScene) => {
    const boss = bossOf(scene)
    if (boss) scene.strengthen(boss, 'helpers', changeFor(standing(scene, type).length))
  }
  return { wake: reckon, fell: reckon }
}

export const formation = whileStanding(ZhenfaMonster, (count) => ({ atk: count * 0.25, def: count * 0.25 }))
export const youngSword = whileStanding(SpecialMonster, (count) => (count ? { taken: -2 / 3 } : {}))

const CALM = 60
const memories = [7, 8]

/** She rages at her rivals; with the last of them a memory comes over her. */
export const lostLove: SceneScript = {
  ...whileStanding(SpecialMonster, (count) => (count ? { atk: 0.3 } : {})),
  fell(scene, { type }) {
    const boss = bossOf(scene)
    if (!boss || type !== SpecialMonster || standing(scene, SpecialMonster).length) return
    scene.strengthen(boss, 'helpers')
    scene.strengthen(boss, 'memory', { def: -0.2 }, CALM)
    scene.change(boss, { isBuff: oneOf(memories, scene.random) })
    scene.after(CALM, 'forget')
  },
  steps: {
    forget(scene) {
      const boss = bossOf(scene)
      if (boss) scene.change(boss, { isBuff: 0 })
    },
  },
}

const BESIDE = 135
const CURIOUS = 0.1
const COOL = 12

/** Whoever cuts down the gardeners may have one of the two masters of the garden against him. */
export const garden: SceneScript = {
  struck(scene, { by, on }) {
    if (on.cId !== BESIDE || !by?.player || scene.random() >= CURIOUS) return
    const idle = standing(scene, FightHeadType.Boss).filter(({ target }) => !target)
    const boss = anyOf(idle, scene.random)
    if (!boss) return
    scene.turn(boss, by)
    scene.after(COOL, 'cool')
  },
  steps: {
    // Nobody has struck back: he goes home.
    cool(scene) {
      for (const boss of standing(scene, FightHeadType.Boss)) if (!boss.own.hurt.size) scene.turn(boss, null)
    },
  },
}

const ROOF = 342
const MASTER = 337
const BACK = 30

/** Snow from the roof makes it hard to hit the master below. */
export const snow: SceneScript = {
  struck(scene, blow) {
    const above = scene.find(ROOF)
    if (blow.on.cId === MASTER && above?.hp && scene.random() < 0.2) blow.miss = true
  },
  fell(scene, dead) {
    if (dead.cId !== ROOF) return
    scene.change(dead, { hp: 0, nextTime: scene.now + BACK })
    scene.after(BACK, 'climb')
  },
  steps: {
    climb(scene) {
      const fallen = scene.find(ROOF)
      if (fallen && !fallen.hp) scene.revive(fallen)
    },
  },
}
