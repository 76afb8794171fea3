import type { Deed } from '../../game/shared/deeds'
import { booty } from '../../game/shared/growth/rows/booty'
import { shenbingSkin } from '../../game/shared/growth/rows/shenbingSkin'
import { typical } from '../../game/shared/growth/typical'
import { MAX_LEVEL } from '../../game/shared/levels'
import { questAt } from '../../game/shared/world/quests'
import { JOIN_LEVEL } from '../../game/shared/world/sects'
import { type Player, withUnmet } from '../world/player'
import { nextPiece } from './pieces'
import { enrol, expel } from './sects'
import { ownSkin } from './wearables'

/** Open to men and women alike. */
const SECT = 2

/** Puts a player where somebody who plays with sense usually is at a level, so that what comes there can be tried. */
export function grow(player: Player, level: number): void {
  const lv = Math.max(1, Math.min(MAX_LEVEL, level))
  const { i, equipList, ...lists } = typical(lv, lv, player.i.sex)
  const pieces = equipList.map((piece) => ({ ...piece, cId: nextPiece(player) }))
  for (const [at, { cId }] of pieces.entries()) i.equip[at + 1]!.cId = cId
  const group = lv < JOIN_LEVEL ? 0 : player.i.group || SECT
  for (const card of Object.values(i.cards)) card.group = group
  Object.assign(player, lists, { equipList: pieces, partner: withUnmet(lists.partner) })
  const skin = shenbingSkin[i.armSkin]
  if (skin) ownSkin(player, skin)
  for (const { id, special } of player.bootyList) haveDone(player, booty[id]!.skillType, special)
  Object.assign(player.i, i, { mlv: lv, exp: 0, mainTask: { id: questAt(lv), do: 0, pg: 0 } })
  if (group) enrol(player, group)
  else expel(player)
}

/** What treasures have grown by was done at some time. */
function haveDone({ counts }: Player, kind: string | undefined, times: number): void {
  if (kind) counts[kind as Deed] = Math.max(counts[kind as Deed] ?? 0, times)
}
