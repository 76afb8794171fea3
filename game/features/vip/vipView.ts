/*
 * Shows one level of patrons at a time, with its lines, its reward and arrows to the neighbours.
 * `page` holds the level in view; the arrows and the events for a changed level or award all lead
 * to `refresh`, which redraws from config and user fields. A claim only sends the request and
 * shows what was won; the button changes once `user_vipAward_change` arrives. Which rewards are
 * taken is read from the bits of `vipAward`.
 */
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { getOption } from '../../../framework/runtime/options'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { funOpen } from '../../core/gates/funOpen'
import { paidRequest } from '../../core/net/payments'
import { isReply, singly } from '../../core/net/requests'
import { OpenModule } from '../../core/openers/openModule'
import { WelfareType } from '../../core/openers/viewTypes'
import { getUserField } from '../../core/player/userField'
import { setSessionValue } from '../../core/session/sessionValues'
import { setShownInLayout } from '../../core/view/layout'
import { FlyPropItem } from '../../ui/items/flyPropItem'
import { PaperPropItem } from '../../ui/items/propItem'
import { UIOpen } from '../../ui/views/uiOpen'
import { setEnabled } from '../../ui/widgets/greyed'
import { setListData } from '../../ui/widgets/listData'
import { VipDescItem } from './vipDescItem'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** Asks whether the player has reached the level that shows. */
    VIP_PAGE: true
  }
}

type Arrow = Button & { tip: RedPointView }

/** Levels of patrons one by one: what each may do, and its reward. */
export class VipView extends UIComponent {
  declare img_level: Image
  declare lbl_level: Label
  declare btn_left: Arrow
  declare btn_right: Arrow
  declare list_desc: List
  declare list_reward: List
  declare btn_get: Button
  declare btn_service: Button
  /**
   * Opens at the player's own level; whoever has level 0 sees level 1, since row 0 is not a page.
   */
  private page = Math.max(1, getUserField('vip'))
  /** There is a row for those without a level too. */
  private readonly highest = Object.keys(getConfig('vip_json') ?? {}).length - 1

  static show(): VipView {
    return UIOpen.openBox(new VipView())
  }

  constructor() {
    super()
    this.skinName = 'PanelVIPSkin'
  }

  override onReady(): void {
    this.currentState = hasNoReds() ? 'nuvahk' : 'normal'
    this.list_reward.itemRenderer = PaperPropItem
    this.list_desc.itemRenderer = VipDescItem
    this.tap(this.btn_left, () => this.leaf(-1))
    this.tap(this.btn_right, () => this.leaf(1))
    this.tap(
      this.btn_get,
      singly(() => this.claim()),
    )
    this.tap(this.btn_service, () => this.toService())
    setShownInLayout(this.btn_service, !!funOpen.isOpen('vipServer'))
    this.on('user_vipAward_change', this.refresh, this)
    this.on('user_vip_change', this.refresh, this)
    this.on('VIP_PAGE', () => this.page <= getUserField('vip'))
    this.refresh()
  }

  private leaf(by: 1 | -1): void {
    // Held between 1 and `highest`, so a step past either end only redraws the same page.
    this.page = Math.min(this.highest, Math.max(1, this.page + by))
    this.refresh()
  }

  private refresh(): void {
    const { page, highest } = this
    const row = getConfig('vip_json', page)
    // Without a row the former page stays in view, texts and buttons included.
    if (!row) return
    this.img_level.source = `tip_rechange_vip_${page}_png`
    this.lbl_level.text = String(page)
    setListData(this.list_reward, row.awards)
    setListData(this.list_desc, tr(row.desc).split('\n').filter(Boolean))
    this.btn_left.visible = page > 1
    this.btn_right.visible = page < highest
    const isReached = page <= getUserField('vip')
    setShownInLayout(this.btn_get, row.awards.length > 0)
    setEnabled(this.btn_get, isReached && !isTaken(page))
    // Only a level not yet reached gives a reason; a taken reward is told by the label below.
    this.btn_get.whyNot = isReached ? '' : 'main@awdEarly'
    this.btn_get.label = tr(isReached && isTaken(page) ? 'main@awded' : 'main@awd')
    this.showReds()
  }

  private showReds(): void {
    // At level 3 with `vipAward` 4 only bit 2 is set, so levels 1 and 3 wait, and on page 2 both
    // arrows get a dot.
    const waiting = hasNoReds() ? [] : levelsUpTo(getUserField('vip')).filter((level) => !isTaken(level))
    this.btn_left.tip.visible = waiting.some((level) => level < this.page)
    this.btn_right.tip.visible = waiting.some((level) => level > this.page)
  }

  private async claim(): Promise<void> {
    const reply = await paidRequest('u.va', { vip: this.page })
    if (isReply(reply)) FlyPropItem.show(reply.awds)
  }

  private toService(): void {
    UI.remove(this)
    UI.remove('RechargePanel')
    // If the welfare panel is already there, closing the other two is all that happens.
    if (UI.hasUIComponent('WelfareMainPanel')) return
    // Set before the opening call, which itself names only `subView1`; the page within is told
    // through the session.
    setSessionValue('welfateSub1', WelfareType.vipServer)
    void OpenModule.openWelfare(WelfareType.subView1)
  }
}

const hasNoReds = () => getOption('pf') === 'nuvahk'
/**
 * Level n owns bit n: 6 means that levels 1 and 2 are taken. Shift counts wrap at 32, so this
 * holds for levels up to 31.
 */
const isTaken = (level: number) => !!(getUserField('vipAward') & (1 << level))
const levelsUpTo = (last: number) => Array.from({ length: last }, (_, at) => at + 1)
