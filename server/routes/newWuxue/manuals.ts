/*
 * Keeps the player's manuals: activation puts an entry with its durability into `cardEsos`,
 * `i.cardEso` names the one that is ready, and mending writes a new durability. The last two
 * refuse a manual that has no entry yet.
 */
import { type ManualRow, uniqueSkinSkill } from '../../../game/shared/growth/rows/uniqueSkinSkill'
import { ItemEffectType } from '../../../game/shared/itemKinds'
import { checkWearable, mend, unpack } from '../../features/wearables'
import { Refusal, Status } from '../../refusal'
import type { Player } from '../../world/player'
import type { Routes } from '../route'

export const manualRoutes = {
  'cde.a': ({ player, params }) => {
    const row = rowOf(params.int('cId'))
    const find = () => player.cardEsos.find(({ id }) => id === row.id)
    // This comes before the push, because `unpack` is told whether the manual was already there.
    // `find` is a function for the same reason: its answer changes in between.
    const toNum = unpack(player, row, !!find())
    if (!find()) player.cardEsos.push({ id: row.id, durability: row.count })
    find()!.durability += toNum
    return { toNum }
  },

  /** One manual is ready for fights; with 0 there is none. */
  'cde.b': ({ player, params }) => {
    const cId = params.int('cId')
    // With 0 both checks are skipped, so a worn out manual can still be put away.
    if (cId) checkWearable(rowOf(cId), manualOf(player, cId).durability)
    player.i.cardEso = cId
    return {}
  },

  'cde.c': ({ player, params }) => {
    const row = rowOf(params.int('cId'))
    const manual = manualOf(player, row.id)
    const { durability } = manual
    const worn = { ...row, durability, effect: ItemEffectType.naijiu, kind: row.grade }
    // A request that names no `propId` mends with the manual's own item.
    manual.durability = mend(player, worn, params.int('propId', row.propId))
    return {}
  },
} satisfies Routes

function rowOf(id: number): ManualRow {
  const row = uniqueSkinSkill[id]
  if (!row) throw new Refusal(Status.failed, '秘籍不存在')
  return row
}

function manualOf({ cardEsos }: Player, cId: number) {
  const manual = cardEsos.find(({ id }) => id === cId)
  if (!manual) throw new Refusal(Status.failed, '秘籍未激活')
  return manual
}
