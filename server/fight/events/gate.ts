/*
 * Runs the gate stage: a fallen guard may yield a jewel or the key, the key passes to whoever
 * kills its holder, and its holder may open the gate. The key is kept twice, in the player's visit
 * record and on his fighter in the scene. Search counts and opening times are kept by fighter id.
 * Whether the opening succeeded is settled only when the fighter leaves, from the time noted at
 * its start.
 */
import { oneOf } from '../../../game/shared/chance'
import { GATE_TIME, PalaceDeed, type PalaceKind, PalaceStage } from '../../../game/shared/events/palace'
import { gemId, gemKinds } from '../../../game/shared/growth/ids'
import type { AwardRow } from '../../../game/shared/tables'
import { goOn } from '../../features/palace'
import type { Player } from '../../world/player'
import { refuse } from '../chapters/common'
import { isHuman } from '../fighters'
import type { Fighter, LevelScene, SceneScript } from '../place'

const GEM_CHANCE = 0.25

/** One jewel a night. */
export function searchGuard(player: Player, kind: PalaceKind, lv: number): AwardRow[] {
  const visit = player[kind]
  if (visit.gemNums || Math.random() >= GEM_CHANCE) return []
  // The second argument grows by one for every 60 levels: 59 gives 2, 60 gives 3, 120 gives 4.
  const propId = gemId(oneOf(gemKinds, Math.random), 2 + Math.floor(lv / 60))
  visit.gemNums = propId
  return [{ propId, num: 1 }]
}

/** One of these guards has the key, but seldom the first one who is asked. */
const [SOONEST, LATEST] = [3, 8]
/** The player's own clock says when the gate is open, and he may be gone before the server's does. */
const PATIENCE = 1000

/** Who has found the key opens the gate, if nobody disturbs him. */
export function gateRules(kind: PalaceKind): SceneScript {
  const searched = new Map<number, number>()
  const opening = new Map<number, number>()

  const setKeys = (scene: LevelScene, who: Fighter, boxKey: number) => {
    // A resident's key is shown in the scene but not written to a visit record.
    if (who.player && isHuman(who)) who.player[kind].boxKey = boxKey
    scene.change(who, { boxKey })
  }
  const stop = (scene: LevelScene, who: Fighter) => {
    if (opening.delete(who.id)) scene.change(who, { openDoor: 0 })
  }
  const search = (scene: LevelScene, who: Fighter) => {
    const guards = (searched.get(who.id) ?? 0) + 1
    searched.set(who.id, guards)
    // The third guard yields the key with a chance of 1 in 6, the fourth 1 in 5, and so on; at the
    // eighth the factor is 1, so the draw cannot fail. Each count from 3 to 8 is therefore equally
    // likely.
    if (guards < SOONEST || scene.random() * (LATEST + 1 - guards) >= 1) return
    searched.delete(who.id)
    setKeys(scene, who, 1)
  }

  return {
    action(scene, who, id) {
      if (id === PalaceDeed.leaveGate) stop(scene, who)
      else if (id !== PalaceDeed.openGate || !who.boxKey) refuse('没有钥匙')
      else {
        scene.turn(who, null)
        opening.set(who.id, scene.ms)
        scene.change(who, { openDoor: 1 })
      }
      return {}
    },
    chosen(scene, who) {
      stop(scene, who)
      return undefined
    },
    fell(scene, dead, by) {
      if (dead.player) {
        stop(scene, dead)
        if (!dead.boxKey) return
        // The fallen one loses the key before it is handed on. If his killer already has one, this
        // one is gone.
        setKeys(scene, dead, 0)
        if (by?.player && !by.boxKey) setKeys(scene, by, 1)
      } else if (by && isHuman(by) && !by.boxKey) search(scene, by)
    },
    left(scene, who) {
      // Without a noted start the difference is minus infinity, so leaving does not bring him on.
      const since = opening.get(who.id) ?? Number.POSITIVE_INFINITY
      if (scene.ms - since >= GATE_TIME * 1000 - PATIENCE) goOn(who.player!, kind, PalaceStage.treasure)
      opening.delete(who.id)
      searched.delete(who.id)
    },
  }
}
