import { anyOf } from '../../../game/shared/chance'
import { FightHeadType } from '../../../game/shared/fight'
import type { LevelScene, SceneScript } from '../place'
import { isRunning, refuse, spawnsOf, standing } from './common'

const { Boss, PickMonster } = FightHeadType
const PRINCE = 209
const LOOKING = 3
/** Clients send who was looked at away by themselves; the prince must be there before, or he would be taken for another. */
const AHEAD = 500

/** One of the disciples is the prince. Each is looked at for a moment; the wrong ones go. */
export const prince: SceneScript = {
  wake(scene, back) {
    if (back) {
      scene.remove(back)
      scene.add(...spawnsOf(scene, PickMonster))
    }
    const disciples = standing(scene, PickMonster)
    scene.state.prince = anyOf(disciples, scene.random)?.id
  },
  chosen(scene, _who, target) {
    if (target.type !== PickMonster) return undefined
    if (isRunning(scene, target)) refuse('正在辨认')
    scene.change(target, { timeSpot: scene.now + LOOKING })
    lookOn(scene)
    return {}
  },
  steps: { look },
}

function look(scene: LevelScene): void {
  for (const disciple of standing(scene, PickMonster)) {
    const { id, timeSpot } = disciple
    if (!timeSpot || timeSpot * 1000 - AHEAD > scene.ms) continue
    if (id === scene.state.prince) {
      scene.add({ cId: PRINCE, kind: Boss })
      for (const other of standing(scene, PickMonster)) scene.remove(other, true)
      return
    }
    scene.remove(disciple, true)
  }
  lookOn(scene)
}

/** Until the next one has been looked at. */
function lookOn(scene: LevelScene): void {
  const ends = standing(scene, PickMonster).flatMap(({ timeSpot }) => timeSpot || [])
  if (ends.length) scene.after(Math.max(0, Math.min(...ends) * 1000 - AHEAD - scene.ms) / 1000, 'look')
}
