import { item } from '../../game/shared/growth/rows/item'
import type { WeaponSkinRow } from '../../game/shared/growth/rows/shenbingSkin'
import { Refusal, Status } from '../refusal'
import { owned, take } from '../world/holdings'
import type { Player } from '../world/player'

/** Something that lies in the bag until it is put to use, and then wears out: a costume, a skin or a manual. */
interface Wearable {
  /** The item that it is. */
  propId: number
  /** Durability of a new one. */
  count: number
  limitScene?: string
}

/** Takes all of it from the bag. The first is there to be worn, every other mends it: the answer is by how much. */
export function unpack(player: Player, { propId, count }: Wearable, isThere: boolean): number {
  const num = Math.max(1, owned(player, propId))
  take(player, propId, num)
  return count * (isThere ? num : num - 1)
}

export function checkWearable({ limitScene }: Wearable, durability: number, least = 1): void {
  // Where these belong they are worn by themselves.
  if (limitScene) throw new Refusal(Status.failed, '只能在活动场景中使用')
  if (durability < least) throw new Refusal(Status.failed, '耐久度不足，无法穿戴')
}

/** What is meant to be mended: `effect` and `kind` tell which things serve for it. */
interface Worn extends Wearable {
  durability: number
  effect: number
  kind: number
}

/** Uses one thing up, or another of the same, and answers the durability after it. */
export function mend(player: Player, worn: Worn, itemId = worn.propId): number {
  const { durability, count, effect, kind, propId } = worn
  const row = item[itemId]
  const [serves, value] = String(row?.value ?? '')
    .split('~')
    .map(Number)
  const amount = itemId === propId ? count : row?.effectType === effect && serves === kind ? value : undefined
  if (!amount) throw new Refusal(Status.failed, '该物品无法补充此处的耐久')
  if (durability >= count) throw new Refusal(Status.failed, '耐久已满')
  take(player, itemId, 1)
  return Math.min(count, durability + amount)
}

/** A skin of the divine weapon, at hand and new, where the player has none like it. */
export function ownSkin({ armSkins }: Player, { id, count: du }: WeaponSkinRow): void {
  if (!armSkins.some((skin) => skin.id === id)) armSkins.push({ id, du })
}
