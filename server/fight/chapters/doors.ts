import { openDoor } from '../doors'
import type { Deed, Fighter, LevelScene, SceneScript } from '../place'
import { livingBoss } from './common'

/** Whoever tries a door that is closed to him has the boss on his neck. */
function callBoss(scene: LevelScene, who: Fighter): Deed {
  const boss = livingBoss(scene)
  scene.turn(boss, who)
  scene.blow(scene.aim(boss, who))
  return { success: 0 }
}

export const alarm: SceneScript = { action: callBoss }

/** Seconds for who slipped in, and those in which a house is on its guard. */
const PASS = 30
const GUARD = 10

/** Luck decides who slips in. */
export const luckyDoor: SceneScript = {
  action(scene, who) {
    const { state, now, place } = scene
    if (now >= Number(state.guardedTo ?? 0) && scene.random() < 0.5) {
      if (who.player) openDoor(who.player, place.missionId! + 1, now + PASS)
      return { success: 1 }
    }
    state.guardedTo = now + GUARD
    return callBoss(scene, who)
  },
}
