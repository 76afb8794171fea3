import type { SceneScript } from '../place'

/** What the client alone remembers: who goes disguised. */
export const tricks: SceneScript = { action: () => ({ success: 1 }) }

const STONES = [2039, 2040, 2041]
const BLOWS = 3

/** Newcomers split each of the stones with a few blows. */
export const stones: SceneScript = {
  action(scene, who) {
    scene.turn(who, null)
    return {}
  },
  struck(_scene, blow) {
    if (STONES.includes(blow.on.cId ?? 0)) blow.damage = Math.ceil(blow.on.maxHp / BLOWS)
  },
}
