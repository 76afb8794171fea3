import { PropId } from '../../shared/propIds'

/** How the panel shows a shop. */
interface ShopLook {
  /** Who stands behind the counter. */
  keeper: 1 | 2 | 3 | 4
  coin: number
  /** The coin can be bought. Of all others the player is only told the name. */
  hasPlus?: boolean
  canRestock?: boolean
  /** Says when other goods come; `renews` follows that moment without showing it. */
  showsClock?: boolean
  renews?: boolean
  /** What the keeper says, mostly how the coin is earned, and the line above which it stands. */
  says: { text: string; top: number }
}

const says = (text: string, top = 368) => ({ says: { text: `main@${text}`, top } })

export const shopLooks: Record<string, ShopLook | undefined> = {
  normal: {
    keeper: 1,
    coin: PropId.gc,
    hasPlus: true,
    canRestock: true,
    showsClock: true,
    renews: true,
    ...says('shopFresh'),
  },
  boss: { keeper: 2, coin: PropId.bc, ...says('shopCards') },
  pvp: { keeper: 3, coin: PropId.anc, ...says('pvp') },
  brotherContract: { keeper: 4, coin: PropId.jinlanbi, renews: true, ...says('shopBrothers') },
  rewardBar: { keeper: 2, coin: PropId.jibuScore, showsClock: true, renews: true, ...says('shopArrests') },
  npc: { keeper: 2, coin: PropId.fateCoin, ...says('shopFate') },
  booty: { keeper: 3, coin: PropId.btc, ...says('booty') },
  // The bands of levels lie below it.
  furnace: { keeper: 3, coin: PropId.rlc, ...says('furnace', 300) },
}
