import { spoils } from '../../game/shared/growth/spoils'
import { PropId } from '../../game/shared/propIds'
import type { AwardRow } from '../../game/shared/tables'
import { findLevel } from '../../game/shared/world/chapters'
import { monsters } from '../../game/shared/world/monsters'
import type { Player } from '../world/player'
import { isBoss } from './fighters'
import type { Fighter, LevelScene } from './place'

/** Each player beside oneself raises the experience by so many percent, up to a limit. */
export const CROWD = { each: 2, most: 8 }
const CARD = 10

/** Items that come twice while a count of doubles lasts, and where it stands. */
const doubles = new Map<number, string>([
  [PropId.exp, 'exp'],
  [PropId.bc, 'bc'],
  [PropId.ArmIntensify, 'killGas'],
  [PropId.qianghuashi, 'stone'],
])

/** What the fallen one is worth to this player. */
export function worth(scene: LevelScene, { player }: Fighter, fallen: Fighter): AwardRow[] {
  const row = monsters[fallen.cId ?? 0]
  if (!row || !player) return []
  const chapter = findLevel(scene.place.missionId ?? 0)
  const awards = spoils({ lv: row.lv, isBoss: isBoss(fallen), drop: chapter?.drop }, scene.random)
  const exp = { propId: PropId.exp, num: row.exp ?? 0 }
  return [exp, ...awards].map((award) => raised(scene, player, award)).filter(({ num }) => num > 0)
}

/** The same sum that the bar over the scene shows. */
function raised(scene: LevelScene, player: Player, { propId, num }: AwardRow): AwardRow {
  const { awardBuff, i } = player
  const key = doubles.get(propId)
  const doubled = key && awardBuff[key]! > 0
  if (doubled) awardBuff[key]!--
  let percent = doubled ? 200 : 100
  if (propId === PropId.exp) {
    percent += Math.min(CROWD.most, CROWD.each * (scene.players().length - 1))
    if (i.tq1.time > scene.now) percent += CARD
  }
  return { propId, num: Math.round((num * percent) / 100) }
}
