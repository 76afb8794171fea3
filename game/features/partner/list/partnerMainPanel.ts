/*
 * Lists the partners on two tabs, met and not yet met, beside the player's total power, the
 * invitation and its points. Choosing a tab fills the list; on the tab of the met it also lets
 * those join who can, and only then considers the guide. News of partners and bag arrives in
 * refresh, which redraws the cards only where their state differs from the one drawn. While the
 * guide runs, getComp answers requests for named parts with the display objects themselves.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Group } from '../../../../engine/ui/group'
import type { Scroller } from '../../../../engine/ui/scroller'
import { tr } from '../../../../framework/data/locale'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List, TabBar } from '../../../../framework/ui/widgets/lists'
import type { CheckBox } from '../../../../framework/ui/widgets/toggles'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { singly } from '../../../core/net/requests'
import { isGuideStepPending, showFunGuideOnce } from '../../../core/player/guides'
import { getPositionRow } from '../../../core/player/sectPosition'
import { getUserField } from '../../../core/player/userField'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { isVisibleOnStage } from '../../../core/view/layout'
import { getFoodList } from '../../../models/food'
import { PartnerModel } from '../../../models/partner/partnerModel'
import { FunKey } from '../../../shared/funKey'
import { percentOf } from '../../../shared/power'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { followPossessions } from '../../../ui/views/followPossessions'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { ViewState } from '../../../ui/views/tabHost'
import { lockTouchBriefly } from '../../../ui/views/touchLock'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { bindOneKey } from '../../../ui/widgets/oneKeyBox'
import { refillPoints, showPoints } from '../../../ui/widgets/pointCounter'
import { tapTip } from '../../../ui/widgets/powerTip'
import { TextTabItem } from '../../../ui/widgets/textTabItem'
import { inviteAnybody } from '../outing/invite'
import { PartnerInviteRoulette } from '../outing/partnerInviteRoulette'
import { activate } from './activation'
import { GUIDED, guidedCard, PartnerListItem } from './partnerListItem'

const columns = 3
const rowHeight = 395
/**
 * Rows seen without scrolling; bringCard scrolls only for a row beyond them.
 */
const rowsInSight = 2

/** What was only shown on the way goes with the panel. */
const pictures = ['tip_partner_cooking_png', 'img_partner_invite_1_png']
const giftPictures = ['bg_partner_gift_png', 'box_partner_gift_1_png']
const movies = ['partner_tip', 'partner_quality']

/** All partners: whom the player has met, and who is still to be found. */
export class PartnerMainPanel extends UIComponent {
  declare tab_partner: TabBar
  declare scr: Scroller
  declare list_partner: List
  declare btn_zhanli: Button & { lbl_zhanli: Label }
  declare g_tip: Group
  declare lbl_base: Label
  declare lbl_per_atk: Label
  declare lbl_per_def: Label
  declare lbl_per_hp: Label
  declare lbl_bonus: Label
  declare g_bottom: Group
  declare g_icon: Group
  declare lbl_times: Label
  declare btn_buy: Button
  declare btn_yijian: CheckBox
  declare lbl_cook_tip: Label
  declare btn_date: Button
  declare grp_no: Group
  declare lbl_des: Label
  declare rect_guide: DisplayObject

  private tabs: ViewState | null = null
  private isGuided = false
  /** Whom the cards show, and how far they are. */
  private drawn = ''

  static show(): PartnerMainPanel {
    return UIOpen.openBox(new PartnerMainPanel())
  }

  constructor() {
    super()
    this.name = 'PartnerMain'
    this.skinName = 'FullListPartnerAllSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    this.tab_partner.itemRenderer = TextTabItem
    this.list_partner.itemRenderer = PartnerListItem
    // What goes into disposeArr is meant to end with the panel, as the tabs below do.
    this.disposeArr.push(tapTip(this, this.btn_zhanli, this.g_tip))
    this.tap(this.btn_buy, () => refillPoints('invitePoint'))
    this.tap(this.btn_date, () => this.invite())
    this.on('get_comp_by_name', this.getComp, this)
    showPoints(this, 'invitePoint', this.lbl_times, this.g_icon)
    bindOneKey(this, this.btn_yijian, 'partner_invite_batch', () => this.showCooking())
    followPossessions(this, this.refresh, ['Partner.getList', 'Bag.getList'])
    followPossessions(this, this.showCooking, ['Food.getList'], 'user_cookNum_change')
    this.showPower()
    this.showCooking()
    this.tabs = new ViewState({
      tab: this.tab_partner,
      array: [
        { name: 'got', text: tr('main@fateFindGet1') },
        { name: 'noGot', text: tr('main@fateFindNoGet') },
      ],
      onSelect: () => this.choose(),
    })
    this.disposeArr.push(this.tabs)
  }

  override onExit(): void {
    // The pool of roulette cards belongs to its module and outlives each single roulette, so it is
    // emptied here, where the outings end.
    PartnerInviteRoulette.resetPool()
    releaseFeatureRes('partner', [...pictures, ...giftPictures], movies)
  }

  /**
   * Index 0 is 'got' in the array given to ViewState, so the order of the tabs there and this test
   * must change together.
   */
  private get showsMet(): boolean {
    return this.tab_partner.selectedIndex === 0
  }

  private choose(): void {
    this.g_bottom.visible = this.showsMet
    this.fill()
    // Comes after fill, so the cards already stand there while the request to join is under way.
    if (this.showsMet) this.welcome()
  }

  /**
   * With isSamePage an equal state ends the method early and a changed one asks the list not to
   * reset; a change of tab fills the list anew in any case.
   */
  private fill(isSamePage = false): void {
    const people = PartnerModel.getShowList(this.showsMet)
    // The text holds order as well as values: going from [[5,1,0,false,false]] to
    // [[5,2,0,false,false]] redraws, and so does a mere change of places.
    const state = JSON.stringify(people.map(({ cId, lv, pg, canAct, isRed }) => [cId, lv, pg, canAct, isRed]))
    // The bag changes several times a second in fights, the cards hardly ever.
    if (isSamePage && state === this.drawn) return
    // Kept after a change of tab too, so that the next refresh compares with the cards that stand
    // there now.
    this.drawn = state
    setListData(
      this.list_partner,
      people.map(({ cId }) => ({ cId })),
      { donotReset: isSamePage },
    )
    this.grp_no.visible = !people.length
    this.lbl_des.text = tr(this.showsMet ? 'main@partnerNullTip1' : 'main@partnerNullTip2')
  }

  private refresh(): void {
    // The power is renewed on either tab, the cards only on that of the met; the other tab is
    // filled when it is chosen.
    this.showPower()
    if (this.showsMet) this.fill(true)
  }

  /** Whoever only waits for her letter joins now. */
  private readonly welcome = singly(async () => {
    const waiting = PartnerModel.getList().filter(({ canAct }) => canAct)
    // The refresh runs once the reply is there and before the first introduction, so the panel
    // behind need not wait for the player's taps.
    if (waiting.length) await activate(waiting, () => this.refresh())
    // The introductions last as long as the player lets them, and the panel may have been left by
    // then; so this is asked after the wait, not before it.
    if (this.isEnter) this.guide()
  })

  /**
   * Only the met count, and the bonus is what fp has above baseFp: with fp 120 and 80 and baseFp
   * 100 and 70, the total is 200, the base 170 and the bonus 30. With nobody met all three are 0.
   */
  private showPower(): void {
    const met = PartnerModel.getList().filter(({ isActive }) => isActive)
    const total = met.reduce((sum, { fp }) => sum + fp, 0)
    const base = met.reduce((sum, { baseFp }) => sum + baseFp, 0)
    const position = getPositionRow()
    this.btn_zhanli.lbl_zhanli.text = formatBigNumber(total)
    this.lbl_base.text = String(base)
    this.lbl_bonus.text = String(total - base)
    // Each key completes the name of a label, 'atk' that of lbl_per_atk, so a further key needs a
    // label named the same way.
    for (const key of ['atk', 'def', 'hp'] as const)
      this[`lbl_per_${key}`].text = `${percentOf(key, position)}%`
  }

  /** Says why an outing would not end with a dish. */
  private showCooking(): void {
    // Full counts only where cooking is open; without that test an empty food list and a cookNum
    // of 0 would be equal and pass for full.
    const isFull =
      FunUnlockManager.i.isOpen(FunKey.cooking) && getFoodList().length === getUserField('cookNum')
    this.lbl_cook_tip.visible = this.btn_yijian.selected || isFull
    // When both reasons hold, the ticked box gives the text. When neither does, the text is
    // written all the same but stays hidden.
    this.lbl_cook_tip.text = tr(this.btn_yijian.selected ? 'main@oneKeyNoCook' : 'main@pitFullNoCook')
  }

  private readonly invite = singly(async () => {
    lockTouchBriefly()
    // The order matters: with an empty getSortList the tooltip ends it before points are looked
    // at, and the request goes out only with at least some point left.
    if (!PartnerModel.getSortList().length) tooltipTR('main@partnerInvite')
    else if (getUserField('invitePoint').point <= 0) refillPoints('invitePoint')
    else await inviteAnybody(this.btn_yijian.selected)
  })

  // Guides

  private guide(): void {
    if (!isGuideStepPending(FunKey.fate)) return
    showFunGuideOnce(FunKey.fate)
    this.isGuided = true
  }

  /**
   * The name itself goes back wherever the panel has nothing to offer: before the guide has begun,
   * off the stage, for a name it does not know, or when the guided card cannot be found.
   */
  private getComp(name: unknown): unknown {
    if (!this.isGuided || !isVisibleOnStage(this)) return name
    if (name === 'guide_list_hongyan') return this.rect_guide
    return (name === guidedCard && this.bringCard()) || name
  }

  /** Scrolls to whom the guide points at. */
  private bringCard(): DisplayObject | undefined {
    const index = PartnerModel.getShowList(this.showsMet).findIndex(({ cId }) => cId === GUIDED)
    if (index < 0) return undefined
    // Rows count from 1. Index 7 is the eighth card, so ceil(8 / 3) gives row 3; that is one
    // beyond the two in sight, and the list scrolls by 395 * (3 - 2) = 395, which leaves row 3 as
    // the lower one.
    const row = Math.ceil((index + 1) / columns)
    if (row > rowsInSight) this.list_partner.scrollV = rowHeight * (row - rowsInSight)
    // Asked for after scrolling, as the list may have no item for a row out of sight; without one
    // the result is empty and getComp falls back to the name.
    return (this.list_partner.getChildAt(index) as PartnerListItem | null)?.rect_tap
  }
}
