/*
 * Lets the player turn one of three cards and shows what he won beside two prizes he might have
 * won. The box starts with blank cards; a tap asks the server, and the answer is dealt into the
 * tapped place and handed to the cards, which turn by themselves. Once cards are dealt they are
 * never dealt again, and after the turning the box may be closed by a tap on its backdrop.
 */
import type { Image } from '../../../engine/ui/image'
import type { ItemTapEvent } from '../../../engine/ui/lists'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { setTimeout } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { paidRequest } from '../../core/net/payments'
import { isReply, singly } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { stretchFullWidth } from '../../core/util/backgrounds'
import { addItemTapListener } from '../../core/util/disposables'
import { randomItem } from '../../core/util/lists'
import { isThrottled } from '../../core/view/delays'
import type { GroupTaskAwardsRow } from '../../shared/growth/rows/groupTask'
import { closeTalk } from '../../ui/talk/talkPanel'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { type DealtCard, GroupTaskLotteryCard } from './groupTaskLotteryCard'
import { GroupTaskLotteryRewardView } from './groupTaskLotteryRewardView'

type Award = GroupTaskAwardsRow['awards'][number]

const CARDS = 3
/** The one that everybody hopes for. */
const headline = 2
const turnedMs = 2000

/**
 * An empty choice gives a blank card, which has no propId and therefore stays face down.
 */
const anyOf = (awards: readonly Award[]): DealtCard => randomItem(awards) ?? {}

/** At the end of the day's work the master holds out three cards, of which the player turns one. */
export class GroupTaskLottery extends UIComponent {
  declare btn_reward: Button
  declare rectSp: Image
  declare list: List
  declare lbl_prop: Label
  declare lbl_close: Label
  private cards: readonly DealtCard[] = []

  static show(): GroupTaskLottery {
    return UIOpen.openBox(new GroupTaskLottery())
  }

  constructor() {
    super()
    this.skinName = 'MenpaipaohuanChooseSkin'
  }

  override onReady(): void {
    closeTalk()
    stretchFullWidth(this.rectSp)
    // The backdrop closes the box when tapped, so it stays hidden until the cards have turned.
    this.rectSp.visible = false
    this.tap(this.rectSp, () => UI.remove(this))
    this.tap(
      this.btn_reward,
      () => isThrottled(5000, 'groupTaskLottery') || GroupTaskLotteryRewardView.show(),
    )
    this.list.itemRenderer = GroupTaskLotteryCard
    this.disposeArr.push(addItemTapListener(this.list, ({ itemIndex }: ItemTapEvent) => this.pick(itemIndex)))
    this.refresh()
  }

  /**
   * A position without a row yields an empty list: no headline prize is named, and the two other
   * cards are blank.
   */
  private get awards(): readonly Award[] {
    return getConfig('group_task_awards_json', getUserField('pos'))?.awards ?? []
  }

  private refresh(): void {
    const blank = Array.from({ length: CARDS }, (): DealtCard => ({}))
    setListData(this.list, this.cards.length ? this.cards : blank)
    // The line about the best prize is written only while the cards are blank; the deal leaves it
    // as it is.
    if (this.cards.length) return
    // If several awards have isGood 2, the last one in the row is named.
    const best = this.awards.findLast(({ isGood }) => isGood === headline)
    const name = best ? getConfig('item_json', best.propId)!.name : ''
    this.lbl_prop.text = tr('groupTaskLottery@many') + name
  }

  /**
   * Being wrapped in singly keeps a quick second tap from sending another request; the check on
   * the cards stops taps after the deal.
   */
  private readonly pick = singly(async (at: number) => {
    if (this.cards.length) return
    const reply = await paidRequest('gp.td')
    // The box may have been closed while the answer was on its way, and then there is nothing left
    // to deal into.
    if (!this.isEnter) return
    if (!isReply(reply)) {
      UI.remove(this)
      return
    }
    this.cards = this.deal(at, reply.awds)
    this.refresh()
    setTimeout(
      () => {
        this.rectSp.visible = this.lbl_close.visible = true
      },
      null,
      turnedMs,
      this.disposeArr,
    )
  })

  /** The others show what might have been won: something good and something ordinary. */
  private deal(at: number, won: Award): DealtCard[] {
    // The prize is taken out by its uid, so it cannot turn up again on another card.
    const rest = this.awards.filter(({ uid }) => uid !== won.uid)
    const others = [anyOf(rest.filter(({ isGood }) => isGood)), anyOf(rest.filter(({ isGood }) => !isGood))]
    // Half of the time the ordinary prize comes before the good one, so their order gives nothing
    // away.
    if (Math.random() < 1 / 2) others.reverse()
    // The prize is put in at the tapped place and the others move aside: with at 1, good and
    // ordinary become good, prize, ordinary. It is copied into a new object, so the reply itself
    // gets no isMy.
    others.splice(at, 0, Object.assign({ isMy: true }, won))
    return others
  }
}
