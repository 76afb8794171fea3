import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { getOption } from '../../../framework/runtime/options'
import { PropModel } from '../../core/items/propModel'
import type { Payment } from '../../core/net/payments'
import { isReply, singly } from '../../core/net/requests'
import type { RewardEntry } from '../../core/types/records'
import { type GiftPack, limitOf } from '../../models/rushTop/gifts'
import { CommonRewardPanel } from '../rewards/commonRewardPanel'
import { type AdSpots, AdvertOffer } from './adverts'

/** How a pack is had: for nothing, for ingots, for money or for an advert. */
type PackWay = 'free' | 'ingots' | 'money' | 'advert'

export function wayOf({ type, price }: GiftPack): PackWay {
  if (String(type) === '3') return 'advert'
  // Without a price nobody can be asked for money.
  if (price <= 0 && String(type) !== '1') return 'free'
  return String(type) === '1' ? 'money' : 'ingots'
}

/** How many more of it the player can have. */
export const packsLeft = (pack: GiftPack, bought = 0): number => Math.max(0, limitOf(pack) - bought)

/** Features hand it over: shared views lie below the till. */
export interface Till {
  /** Whether it was paid. */
  buy(good: number, pack: number): Promise<boolean>
  getPriceText(good: number): string
}

/** What stands on the button of a pack. */
export interface PackFace {
  /** Nothing for adverts: they show a picture. */
  label: string
  way: PackWay | 'soldOut'
  /** Experience of a patron that comes with it; 0 where nothing is paid. */
  vipExp: number
}

/** Where `free` and ingots are told otherwise, the view says how, and which packs testers know by number. */
export function packFace(
  pack: GiftPack,
  left: number,
  { getPriceText }: Pick<Till, 'getPriceText'>,
  { free = 'main@btnFree', ingots = (price: number) => `x${price}`, isNumbered = true } = {},
): PackFace {
  const way = wayOf(pack)
  const good = pack.recharge_id ?? 0
  const labels = {
    free: () => tr(free),
    ingots: () => ingots(pack.price),
    money: () => getPriceText(good),
    advert: () => '',
  }
  // Testers of the maker's own edition tell packs apart by it.
  const id = isNumbered && way !== 'advert' && getOption('pf') === 'zorbit' ? ` ID:${pack.id}` : ''
  const label = left > 0 ? labels[way]() : tr('main@soldout')
  const vipExp = way === 'money' ? (getConfig('recharge_json', good)?.vipExp ?? 0) : 0
  return { label: label + id, way: left > 0 ? way : 'soldOut', vipExp }
}

interface Counter {
  till: Till
  /** Asks the server for a pack that takes no money. */
  claim(pack: GiftPack): Promise<Payment<{ awards?: RewardEntry[] }>>
  /** For adverts; without them the publisher counts nothing. */
  spots?(): AdSpots | undefined
  /** Who need not watch adverts. */
  isSpared?(): boolean
  /** It is his; `isSpared` when an advert was left out. What changed in his data comes by itself. */
  done?(pack: GiftPack, isSpared: boolean): void
}

/** Hands out packs, one at a time: two quick taps are one purchase. */
export class PackCounter {
  readonly adverts = new AdvertOffer(() => this.counter.spots?.())
  readonly take = singly((pack: GiftPack) => this.hand(pack))

  constructor(private readonly counter: Counter) {}

  private async hand(pack: GiftPack): Promise<void> {
    const { till, claim, isSpared, done } = this.counter
    const way = wayOf(pack)
    if (way === 'money') {
      if (await till.buy(pack.recharge_id ?? 0, pack.id)) done?.(pack, false)
      return
    }
    if (way === 'ingots' && !PropModel.hasEnoughGc(pack.price, true)) return
    const isLeftOut = way === 'advert' && !!isSpared?.()
    if (way === 'advert' && !isLeftOut && !(await this.adverts.watch())) return
    const reply = await claim(pack)
    if (!isReply(reply)) return
    CommonRewardPanel.show(reply.awards)
    done?.(pack, isLeftOut)
  }
}
