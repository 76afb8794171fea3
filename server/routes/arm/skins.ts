/*
 * Unpacks, wears and mends weapon skins. The table row tells what a skin is, while the player's
 * armSkins entry holds its remaining durability in `du`; both lookups refuse the request when they
 * find nothing. The skin being worn is kept apart from these, as an id in armSkin.
 */
import { skinWear } from '../../../game/shared/growth/kinds'
import { shenbingSkin, type WeaponSkinRow } from '../../../game/shared/growth/rows/shenbingSkin'
import { ItemEffectType } from '../../../game/shared/itemKinds'
import { checkWearable, mend, unpack } from '../../features/wearables'
import { Refusal, Status } from '../../refusal'
import type { Player } from '../../world/player'
import type { Routes } from '../route'

export const skinRoutes = {
  'arm.a': ({ player, params }) => {
    const row = rowOf(params.int('id'))
    const find = () => player.armSkins.find(({ id }) => id === row.id)
    // Ownership is looked up before the push below, because unpack has to know whether this is a
    // first skin or a repeated one. What it returns is added to `du` in either case.
    const toNum = unpack(player, row, !!find())
    if (!find()) player.armSkins.push({ id: row.id, du: row.count })
    find()!.du += toNum
    return { toNum }
  },

  /** Puts a skin on the weapon; 0 takes it off. */
  'arm.b': ({ player, params }) => {
    const id = params.int('id')
    const { group } = player.i
    // Zero skips the checks, since there is no skin to look up. For other ids they run before
    // armSkin changes, so a refusal leaves the old skin on.
    if (id) checkWearable(rowOf(id), skinOf(player, id).du, skinWear[group])
    player.i.armSkin = id
    return {}
  },

  'arm.c': ({ player, params }) => {
    const row = rowOf(params.int('id'))
    const skin = skinOf(player, row.id)
    // The row supplies the fixed properties, but durability has to come from the player's own
    // skin; mend returns the value that replaces it.
    const worn = { ...row, durability: skin.du, effect: ItemEffectType.naijiu, kind: row.type }
    skin.du = mend(player, worn, params.int('pId'))
    return {}
  },
} satisfies Routes

function rowOf(id: number): WeaponSkinRow & { propId: number } {
  const row = shenbingSkin[id]
  if (!row) throw new Refusal(Status.failed, '神兵皮肤不存在')
  return { ...row, propId: id }
}

function skinOf({ armSkins }: Player, id: number) {
  const skin = armSkins.find((owned) => owned.id === id)
  if (!skin) throw new Refusal(Status.failed, '神兵皮肤未激活')
  return skin
}
