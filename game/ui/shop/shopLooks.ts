import { PropId } from '../../core/const/items'

/** How the panel shows a shop. */
export interface ShopLook {
  /** Who stands behind the counter. */
  keeper: 1 | 2 | 3 | 4
  coin: number
  /** The coin can be bought. Of all others the player is only told the name. */
  hasPlus?: boolean
  canRestock?: boolean
  /** Says when other goods come; `renews` follows that moment without showing it. */
  showsClock?: boolean
  renews?: boolean
  /** How the coin is earned, and where that is written. */
  info?: { text: string; top: number }
}

export const shopLooks: Record<string, ShopLook | undefined> = {
  normal: { keeper: 1, coin: PropId.gc, hasPlus: true, canRestock: true, showsClock: true, renews: true },
  boss: { keeper: 2, coin: PropId.bc },
  pvp: { keeper: 3, coin: PropId.anc, info: { text: 'main@pvp', top: 368 } },
  brotherContract: { keeper: 4, coin: PropId.jinlanbi, renews: true },
  rewardBar: { keeper: 2, coin: PropId.jibuScore, showsClock: true, renews: true },
  npc: { keeper: 2, coin: PropId.fateCoin },
  booty: { keeper: 3, coin: PropId.btc, info: { text: 'main@booty', top: 368 } },
  furnace: { keeper: 3, coin: PropId.rlc, info: { text: 'main@furnace', top: 300 } },
}
