/*
 * Lists the packs of one competition for the chosen tab and counts down to their renewal. Showing
 * the page, a change of the activity and the end of the countdown all lead to refresh, which loads
 * the packs, works out how many are left of each and starts a new countdown. A counter shared by
 * the rows does the taking. Answers that come late, after a newer refresh or after leaving, are
 * dropped.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Scroller } from '../../../../engine/ui/scroller'
import { put } from '../../../../framework/runtime/events'
import { Component } from '../../../../framework/ui/component'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { buy } from '../../../boot/platforms/buy'
import { getPriceText } from '../../../boot/platforms/prices'
import { ActivityManager } from '../../../core/activity/activityManager'
import { paidRequest } from '../../../core/net/payments'
import { setSessionValue } from '../../../core/session/sessionValues'
import { Countdown } from '../../../core/time/countdown'
import { dayEnd, isOver } from '../../../core/time/gameDay'
import { disposeNull } from '../../../core/view/delays'
import { advertsSeen } from '../../../models/rushTop/gifts'
import type { RushTopModel } from '../../../models/rushTop/rushTopModel'
import type { SoldPack } from '../../../ui/shop/packItem'
import { PackCounter, packsLeft, wayOf } from '../../../ui/shop/packOffer'
import type { LingLongGeComp } from '../../../ui/widgets/lingLongGeComp'
import { setListData } from '../../../ui/widgets/listData'
import { adSpotsOf } from './adSpots'
import { RushTopGiftPackItem } from './rushTopGiftPackItem'

/** Packs for money, adverts or nothing, and those for ingots. */
type PackKind = 'recharge' | 'yuanbao'

const ABOVE_STRIP = 187
const ABOVE_EDGE = 45

/** What a competition sells while it runs. Both of its tabs are this page. */
export class RushTopGiftPackView extends Component {
  declare anim: Group
  declare scrl: Scroller
  declare list: List
  declare lbl_time: Label
  declare com_cumurecharge: LingLongGeComp
  private model!: RushTopModel
  private tab = 0
  private countdown: Countdown | null = null
  /** Rises with every look at the packs: an older answer does not win. */
  private asked = 0
  private readonly counter = new PackCounter({
    till: { buy, getPriceText },
    // Pack 41 of expRank is sent as type expRank with gId 41.
    claim: ({ id, recharge_type: type }) => paidRequest('ac.n', { type, gId: id }),
    // Asked for at each use, because the counter is made before show has set a model.
    spots: () => adSpotsOf(this.model.id),
  })

  constructor() {
    super()
    this.skinName = 'CrossRushtopLibaoSkin'
  }

  override onReady(): void {
    this.left = this.right = this.top = this.bottom = 0
    this.list.itemRenderer = RushTopGiftPackItem
    this.com_cumurecharge.visChangeCb = (isShown) => {
      // The list ends higher while the strip is shown, 187 from the bottom instead of 45, so that
      // the two don't overlap.
      this.scrl.bottom = isShown ? ABOVE_STRIP : ABOVE_EDGE
    }
    this.on('activate_event', () => void this.showTab())
  }

  override onExit(): void {
    super.onExit()
    // Makes a refresh still waiting for its packs give up; otherwise it would start a countdown
    // nobody disposes.
    this.asked++
    this.countdown = disposeNull(this.countdown)
  }

  show(model: RushTopModel, kind: PackKind = 'recharge'): void {
    // show runs at each choice of a pack tab, so listening is not set up again while the model
    // stays the same; the comparison has to come before the field is set.
    if (this.model !== model)
      ActivityManager.onActivityModify(model.id, null, () => void this.refresh(), this, this.disposeArr)
    this.model = model
    this.tab = kind === 'recharge' ? 0 : 1
    if (kind === 'recharge') {
      // Opening this tab counts as having seen the adverts; the event lets the panel look at its
      // dots again.
      setSessionValue(advertsSeen(model.id), true)
      put(`rushtop_gift_ad_red_update${model.id}`)
    }
    void this.showTab()
  }

  private async showTab(): Promise<void> {
    if (await this.refresh()) this.counter.adverts.tell()
  }

  /** Answers whether packs for adverts are left. */
  private async refresh(): Promise<boolean> {
    const turn = ++this.asked
    const { model, tab } = this
    // A failed request counts as no packs, so the list is emptied and the countdown still runs.
    const tabs = await model.getGiftPacksData().catch(() => [])
    const record = model.p
    if (turn !== this.asked || !record) return false
    const rows = (tabs[tab] ?? []).map((pack): SoldPack => {
      return {
        pack,
        left: packsLeft(pack, record.gifts?.[pack.id]),
        take: () => void this.counter.take(pack),
      }
    })
    setListData(this.list, rows)
    // Whoever looks on after that sees the packs of the next day.
    if (isOver(record.giftsExpire ?? 0)) record.giftsExpire = dayEnd()
    this.countdown = disposeNull(this.countdown)
    this.countdown = new Countdown({
      component: this.lbl_time,
      endTime: record.giftsExpire,
      isAct: true,
      // This refresh moves an expired giftsExpire on to the end of the day and counts anew, so an
      // open page follows into the next day.
      complete: () => void this.refresh(),
    })
    return rows.some(({ pack, left }) => left > 0 && wayOf(pack) === 'advert')
  }
}
