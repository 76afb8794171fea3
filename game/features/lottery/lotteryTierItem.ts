import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import type { Component } from '../../../framework/ui/component'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { getItemIcon } from '../../core/items/itemIcons'
import { getUserField } from '../../core/player/userField'
import { Countdown } from '../../core/time/countdown'
import { isOver } from '../../core/time/gameDay'
import { TimeUtil } from '../../core/time/timeUtil'
import { qualityHtml } from '../../core/view/format'
import { isVisibleOnStage, setShownInLayout } from '../../core/view/layout'
import { setHtmlText } from '../../core/view/richText'
import { getGradeName } from '../../core/view/wording'
import type { DrawSize } from '../../shared/draws'
import { CARD_GIFT } from '../../shared/growth/cardDraws'
import { PropId } from '../../shared/propIds'
import { propItemClick } from '../../ui/items/propItemClick'
import { type RoleFigureView, setRoleFigure } from '../../ui/people/roleFigure'
import { LotteryTier, LotteryTimes } from './lotteryEvents'
import { LotteryService } from './lotteryService'

const THROTTLE = 2000
const guideName = 'guide_btn_chouka'

/** What shows how one draw, or ten, can be had. */
interface DrawParts {
  times: DrawSize
  button: Button
  icon: Image
  cost: Label
  free: DisplayObject
  wait: Group
  time: Label
  counter: Group
  count: Label
  text: string
}

/** A tier of the library: whose books they are, what may be found, and what that takes. */
export class LotteryTierItem extends Item {
  declare mengban: Group
  declare lbl_open: Label
  declare g_draws: Group
  declare card_danchou: Button
  declare img_one_prop: Image
  declare card_danchouyb: Label
  declare img_icon_1: Image
  declare grp_free1: Group
  declare lbl_time1: Label
  declare grp_one: Group
  declare lbl_counter_1: Label
  declare card_shilian: Button
  declare img_ten_prop: Image
  declare card_shilianchouyb: Label
  declare img_icon_2: Image
  declare grp_free_2: Group
  declare lbl_time_2: Label
  declare grp_ten: Group
  declare lbl_counter_2: Label
  declare bg_jiaoliu: Image
  declare img_box: Image
  declare img_jiaoliu: Image
  declare lbl_des_1: Label
  declare lbl_des_2: Label
  declare comp_roll: Component & RoleFigureView
  declare g_gift: Group
  declare lbl_num: Label
  declare icon_gift: Image

  private parts!: DrawParts[]
  private clocks: Disposable[] = []
  private look = ''

  private get tier(): LotteryTier {
    return this.data
  }

  override onReady(): void {
    this.parts = [
      {
        times: LotteryTimes.ONE,
        button: this.card_danchou,
        icon: this.img_one_prop,
        cost: this.card_danchouyb,
        free: this.img_icon_1,
        wait: this.grp_free1,
        time: this.lbl_time1,
        counter: this.grp_one,
        count: this.lbl_counter_1,
        text: 'main@draw1',
      },
      {
        times: LotteryTimes.TEN,
        button: this.card_shilian,
        icon: this.img_ten_prop,
        cost: this.card_shilianchouyb,
        free: this.img_icon_2,
        wait: this.grp_free_2,
        time: this.lbl_time_2,
        counter: this.grp_ten,
        count: this.lbl_counter_2,
        text: 'main@draw10',
      },
    ]
    for (const { button, times } of this.parts) {
      button.throttle = THROTTLE
      this.tap(button, () => this.draw(times))
    }
    this.tap(this.icon_gift, () => propItemClick({ propId: CARD_GIFT }))
    this.on('get_comp_by_name', this.getComp, this)
  }

  override onExit(): void {
    this.clocks = dispose(this.clocks)
    this.look = ''
  }

  override onDataUpdate(tier: LotteryTier | null): void {
    // A panel that is closed at once may fill its list when it has gone: nothing would stop the clocks.
    if (!tier || !this.isEnter) return
    this.bg_jiaoliu.source = `bg_card_${tier + 3}_png`
    this.img_box.source = `box_card_${tier + 3}_1_png`
    this.img_jiaoliu.source = `icon_card_jiaoliu_${tier}_png`
    this.showRange()
    this.look = ''
    this.refresh()
  }

  /** Only what has changed is drawn anew: in a fight the bag changes every other second. */
  refresh(): void {
    const { Inst: service } = LotteryService
    const { tier } = this
    const sect = getUserField('group')
    const { openId } = service.getConf(tier)
    const isOpen = FunUnlockManager.i.isOpen(openId)
    const payments = this.parts.map(({ times }) => service.payment(times, tier))
    const proxy = service.getProxy(tier)
    const look = JSON.stringify([
      tier,
      sect,
      isOpen,
      proxy,
      // Nothing but the time tells that a wait is over, until the server has sent the new day.
      isOver(proxy.freeCd),
      isOver(proxy.tenFreeCd),
      service.getTicket(tier).num,
      payments,
    ])
    if (look === this.look) return
    this.look = look
    this.mengban.visible = !isOpen
    this.g_draws.visible = isOpen
    if (!isOpen) this.lbl_open.text = FunUnlockManager.i.openCondition(openId) || ''
    this.showPerson(sect)
    this.showGift()
    this.clocks = dispose(this.clocks)
    for (const part of this.parts) this.showDraw(part)
  }

  private showDraw({ times, button, icon, cost, free, wait, time, counter, count, text }: DrawParts): void {
    const { Inst: service } = LotteryService
    const { tier } = this
    const { freeTimes, freeCd, tenFreeCd } = service.getProxy(tier)
    const isOne = times === LotteryTimes.ONE
    const until = isOne ? freeCd : tenFreeCd
    const isWaiting = !isOver(until)
    const hasFree = isOne ? service.maxFree(tier) > 0 : service.hasFreeten(tier)
    if (isWaiting)
      this.clocks.push(
        new Countdown({
          component: time,
          endTime: until,
          trKey: (left) => TimeUtil.lotteryTime(left),
          complete: () => put('ON_LOTTERY_TIMES_UP'),
        }),
      )
    setShownInLayout(wait, isWaiting)
    counter.visible = !isWaiting && hasFree
    count.text = isOne ? `${freeTimes}/${service.maxFree(tier)}` : `${isWaiting ? 0 : 1}/1`

    const payment = service.payment(times, tier)
    const isFree = payment === 'free'
    // It would call players to a tier that is still locked.
    free.visible = isFree && !this.mengban.visible
    button.label = tr(isFree ? 'main@thisTimeFree' : text)
    const { gcCost, tenCost } = service.getConf(tier)
    const ticket = service.getTicket(tier)
    const isTicket = ticket.num >= times
    icon.source = getItemIcon(isTicket ? ticket.propId : PropId.gc)
    cost.text = isTicket ? `${ticket.num}/${times}` : String(isOne ? gcCost : tenCost)
  }

  private showRange(): void {
    const { start, end } = LotteryService.Inst.getQualityRange(this.tier)
    const grade = (quality: number) => qualityHtml(getGradeName(quality) + tr('main@module2'), quality)
    setHtmlText(this.lbl_des_1, `${tr('main@canGet')}${grade(start)}${end ? '～' : ''}`)
    this.lbl_des_2.visible = !!end
    if (end) setHtmlText(this.lbl_des_2, grade(end))
  }

  private showGift(): void {
    this.g_gift.visible = this.tier === LotteryTier.HIGH
    this.lbl_num.text = String(LotteryService.Inst.getProxy(this.tier).tlNum)
  }

  /** Whoever has left his sect meets nobody. */
  private showPerson(sect: number): void {
    const person = LotteryService.Inst.getNpcInfo(this.tier, sect)
    this.comp_roll.visible = !!person
    if (person) setRoleFigure(this.comp_roll, { icon: person.icon }, 'full', 'adjust3')
  }

  private draw(times: DrawSize): void {
    LotteryService.Inst.drawSingly(times, this.tier)
    if (times === LotteryTimes.ONE) put('btn_click', { name: guideName })
  }

  private getComp(name: unknown): unknown {
    const isFirst = this.tier === LotteryTier.PRIMARY && isVisibleOnStage(this)
    return name === guideName && isFirst ? this.card_danchou : name
  }
}
