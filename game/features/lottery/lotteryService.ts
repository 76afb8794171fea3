import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { PropModel } from '../../core/items/propModel'
import { getBlock } from '../../core/net/getBlock'
import { paidRequest } from '../../core/net/payments'
import { isReply, singly } from '../../core/net/requests'
import { getGameSetValue, setGameSetValue } from '../../core/player/gameSet'
import { inSession } from '../../core/session/onSessionEnd'
import { serverNow } from '../../core/time/serverClock'
import type { RewardEntry } from '../../core/types/records'
import { type DrawSize, paymentOf } from '../../shared/draws'
import { type CardDraws, cardPrice, cardTicket } from '../../shared/growth/cardDraws'
import type { CardDrawRow } from '../../shared/growth/rows/cardDraw'
import { PropId } from '../../shared/propIds'
import type { AwardRow } from '../../shared/tables'
import type { NpcRow } from '../../shared/world/rows'
import { FlyPropItem } from '../../ui/items/flyPropItem'
import { UIOpen } from '../../ui/views/uiOpen'
import { CardConfirmBox } from './cardConfirmBox'
import { CardShowPanel } from './cardShowPanel'
import type { LotteryTier } from './lotteryEvents'

interface DrawReply {
  award?: RewardEntry[]
  award1?: RewardEntry[]
  gainExp?: RewardEntry[]
  shopChange?: boolean
}

const ASKED = 'lottery_tip'

/** Draws cards of martial arts from the library of the player's sect. */
export class LotteryService {
  static get Inst(): LotteryService {
    return singleton(LotteryService)
  }

  readonly moddo = 'Card.getDrawInfo'
  /** What the last draw has brought, and what came with it. */
  awds: RewardEntry[] = []
  extraAwds: RewardEntry[] = []

  /** For buttons: a tap while another draw is under way is dropped. */
  readonly drawSingly = singly((times: DrawSize, tier: LotteryTier) => this.draw(times, tier))

  getProxy(tier: LotteryTier): CardDraws {
    const none = { freeTimes: 0, freeCd: 0, tenFreeCd: -1, tlNum: 0 }
    return (getBlock(this.moddo)?.l ?? [])[tier - 1] ?? none
  }

  getConf(tier: LotteryTier): CardDrawRow {
    return getConfig('card_draw_json', tier)!
  }

  getTicket(tier: LotteryTier): PropModel {
    return PropModel.get(cardTicket(tier))!
  }

  maxFree(tier: LotteryTier): number {
    return this.getConf(tier).freeTimes
  }

  hasFreeten(tier: LotteryTier): boolean {
    return !!this.getConf(tier).tenfreeCd
  }

  getQualityRange(tier: LotteryTier): { start: number; end?: number } {
    const { card } = this.getConf(tier)
    const start = card[0]!.quality
    return card.length > 1 ? { start, end: card.at(-1)!.quality } : { start }
  }

  /** Who keeps the books of a tier: the better they are, the higher his place in the sect. */
  getNpcInfo(tier: LotteryTier, sect: number): NpcRow | null {
    const person = getConfig('group_json', sect)?.npc.toReversed()[tier - 1]
    return person ? getConfig('npc_json', person.npcId) : null
  }

  /** What the next draw takes, as the server reckons it too. */
  payment(times: DrawSize, tier: LotteryTier): 'free' | AwardRow {
    const price = cardPrice(this.getConf(tier), this.getProxy(tier))
    return paymentOf(price, times, (item) => PropModel.getNum(item), serverNow())
  }

  /** Whether it can be had: at once, for diamonds, or not at all, and then the player hears why. */
  enough(times: DrawSize, tier: LotteryTier): boolean | 'gc' {
    if (!FunUnlockManager.i.isOpen(this.getConf(tier).openId, true)) return false
    const payment = this.payment(times, tier)
    if (payment === 'free' || payment.propId !== PropId.gc) return true
    return PropModel.hasEnoughGc(payment.num, true) && 'gc'
  }

  /** Answers nothing when nothing was drawn. */
  async draw(times: DrawSize, tier: LotteryTier): Promise<DrawReply | undefined> {
    const enough = this.enough(times, tier)
    if (!enough || (enough === 'gc' && !(await this.isAgreed(times, tier)))) return undefined
    const reply = await paidRequest('cdn.c', { times, qlty: tier })
    if (!isReply(reply)) return undefined
    if (reply.shopChange) put('wuxue_shop_change')
    if (!reply.award) return undefined
    put('SAVE_LOTTERY_PARAMS', tier, times)
    this.awds = reply.award
    this.extraAwds = reply.award1 ?? []
    UIOpen.openBox(new CardShowPanel(this)).exit(inSession(() => put('chouka_awd_remove')))
    if (reply.gainExp) FlyPropItem.show(reply.gainExp)
    return reply
  }

  /** Asked until the player has said yes once. */
  private async isAgreed(times: DrawSize, tier: LotteryTier): Promise<boolean> {
    if (getGameSetValue(ASKED) === 1) return true
    const { gcCost, tenCost } = this.getConf(tier)
    const isAgreed = (await CardConfirmBox.ask({ gc: times === 1 ? gcCost : tenCost, times })) === 'yes'
    if (isAgreed) setGameSetValue(ASKED, 1)
    return isAgreed
  }
}
