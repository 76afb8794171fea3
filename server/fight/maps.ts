import { FightType } from '../../game/shared/fight'
import { equip } from '../../game/shared/growth/rows/equip'
import { PropId } from '../../game/shared/propIds'
import { type Chapter, chapters, findLevel } from '../../game/shared/world/chapters'
import { Refusal, Status } from '../refusal'
import { isResident, sceneOf } from '../world/areas'
import type { Player } from '../world/player'
import type { World } from '../world/world'
import { mapScripts } from './chapters'
import { chestFor } from './chests'
import { CITY, cityOf } from './city'
import { doorOf } from './doors'
import { type BossKill, type Place, places, type Share } from './place'
import { suits } from './residents'
import { spendDoubles, worth } from './rewards'
import { patrolOf, sectOf } from './sects'

/** Stamina for a share of a boss. */
const STAMINA = 10
const RETURN = 180
/** In the first chapters newcomers stand before the bosses of their quests and wait. */
const LAST_OF_NEWCOMERS = 4
const EARLY_RETURN = 60
/** Outside players get up in the city, inside where they fell. */
const REBORNS = 3
const RESIDENTS = 3
/** There newcomers are to see at once that they are not alone in the world. */
const EARLY_RESIDENTS = 5

places[''] = ({ player: { i }, fights }, cId) => {
  const home = cId === CITY ? cityOf(i.sId) : sectOf(cId, i.sId)
  if (home) return home
  const map = mapOf(cId, i.sId)
  map.admits = doorOf(cId, () => fights.isBossDead(mapOf(cId - 1, i.sId)))
  return map
}

/** Behind the door they are three levels stronger. */
const strengthOf = ({ lv }: Chapter, at: number): number => lv + 3 * at

/** Where players may attack each other. */
const openLevels = chapters.flatMap((chapter) =>
  chapter.levels.flatMap(({ id, pk }, at) => (pk === 1 ? { id, lv: strengthOf(chapter, at) } : [])),
)

/** The scene in which somebody can be found, as clients name it. Residents whom nobody has called are at home. */
export function stageOf(world: World, player: Player): string {
  const scene = sceneOf(world, player.i.uId)
  if (scene || !isResident(player)) return scene
  const home = openLevels.find(({ lv }) => suits(lv, player))
  return home ? `main_${home.id}` : ''
}

/** A level of a chapter, in one area. */
export function mapOf(missionId: number, sId: number): Place {
  const chapter = findLevel(missionId)
  if (!chapter) throw new Refusal(Status.failed, '没有这个地方')
  const { level, levels } = chapter
  const at = levels.indexOf(level)
  const sceneId = `main_${missionId}`
  return {
    key: `${sId} ${sceneId}`,
    sceneId,
    sId,
    missionId,
    cId: missionId,
    type: FightType.worldboss,
    residents: chapter.g <= LAST_OF_NEWCOMERS ? EARLY_RESIDENTS : RESIDENTS,
    lv: strengthOf(chapter, at),
    pk: () => level.pk,
    reborns: at > 0 || levels.length === 1 ? REBORNS : 0,
    reminds: { type: 'main' },
    revive: chapter.g <= LAST_OF_NEWCOMERS ? EARLY_RETURN : RETURN,
    spawns: [...level.spawns, ...patrolOf(missionId)],
    shares: mapShares,
    script: mapScripts[missionId],
  }
}

/** Everybody who helped wins something; the piece of equipment that a boss always wears is his owner's. */
function mapShares({ scene, boss, owner, hurt }: BossKill): Share[] {
  return [...hurt.keys()].map((to) => {
    const player = to.player!
    const awards = worth(scene, to, boss)
    const worn = awards.findIndex(({ propId }) => equip[propId])
    const extra = worn < 0 ? [] : awards.splice(worn, 1)
    const chest = to === owner ? chestFor(player, scene.random) : []
    const won = () => {
      spendDoubles(player, awards)
      if (chest.length) player.chests--
    }
    return {
      to,
      awards,
      price: { propId: PropId.tili, num: STAMINA },
      won,
      ...(to === owner && { extra, chest }),
    }
  })
}
