import { tr } from '../../../framework/data/locale'
import { paidRequest } from '../../core/net/payments'
import { isReply } from '../../core/net/requests'
import { screens } from '../../core/session/screens'
import type { RewardEntry } from '../../core/types/records'
import { ItemQuality, qualityHtml } from '../../core/view/format'
import { getQualityGradeName } from '../../core/view/wording'

/** Nobody melts something precious by mistake. */
export async function mayMelt(quality: number): Promise<boolean> {
  if (quality < ItemQuality.GOLD) return true
  const v = qualityHtml(getQualityGradeName(quality), quality, true)
  return (await screens.confirm({ text: tr('main@equipBreakTip', { v }) })) === 'yes'
}

/** Melts pieces of equipment down. Nothing comes back from a refusal, which the player has heard of. */
export async function smeltPieces(cIds: readonly number[]): Promise<RewardEntry[] | undefined> {
  const reply = await paidRequest('e.b', { cIds })
  return isReply(reply) ? (reply.awds ?? []) : undefined
}

/** Makes a set gem into the next better one, with others of its kind from the bag. */
export async function mergeGem(pos: number, grid: number, recipeId: number): Promise<boolean> {
  return isReply(await paidRequest('e.g', { pos, grid, cId: recipeId }))
}
