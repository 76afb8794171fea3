import { FightHeadType, FightType } from '../../game/shared/fight'
import { GuideBit } from '../../game/shared/guideBits'
import { villager } from '../../game/shared/world/places'
import { rowFighter } from './fighters'
import type { Place, SceneScript } from './place'

export const CITY = 200_003

/** The constable, the teller of ranks and the chief escort. */
const people = [29, 30, 234]

/** New players learn on him how to fight; each has his own. */
const ruffian = 30_004

const guide: SceneScript = {
  // Whoever comes back finds the former one gone, as with all that belongs to one player.
  came(scene, { player, uId }) {
    if (!(player!.i.guide & GuideBit.fight1))
      scene.add(Object.assign(rowFighter(0, FightHeadType.Monster, ruffian), { belongId: uId }))
  },
  fell(scene, { cId, belongId }) {
    const owner = cId === ruffian && scene.all().find(({ uId }) => uId === belongId)?.player
    if (owner) owner.i.guide |= GuideBit.fight1
  },
  left(scene, { uId }) {
    for (const own of scene.all()) if (own.cId === ruffian && own.belongId === uId) scene.remove(own)
  },
}

/** Where players of an area stand when nothing else holds them: they meet, and nobody fights. */
export function cityOf(sId: number): Place {
  const sceneId = `main_${CITY}`
  return {
    key: `${sId} ${sceneId}`,
    sceneId,
    sId,
    cId: CITY,
    type: FightType.city,
    residents: 5,
    lv: 1,
    pk: () => 0,
    reborns: 0,
    spawns: people.map((cId) => villager(cId)),
    shares: () => [],
    script: guide,
  }
}
