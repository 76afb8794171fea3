/*
 * Shows one partner out of a list fixed at construction, and turns to her neighbours by swiping.
 * The index `at` decides who she is: the model getter looks her up through it, so buttons and tip
 * act on whoever is on screen. Turning runs meet(), which sets her voice, picture and plate and
 * then calls refresh() for the figures that can change. Changes in possessions or in the partner
 * at home call refresh() alone, so she doesn't speak again.
 */
import { TouchEvent } from '../../../../engine/display/touch'
import type { ProgressBar } from '../../../../engine/ui/controls/progressBar'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import type { CheckBox } from '../../../../framework/ui/widgets/toggles'
import { setPropertyOpts } from '../../../core/attributes/propertyRows'
import { PropertySet } from '../../../core/attributes/propertySet'
import { playNpcVoice } from '../../../core/audio/sounds'
import { getItemIcon } from '../../../core/items/itemIcons'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply, serverRequest, singly } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { addDisposableListener } from '../../../core/util/disposables'
import { qualityHtml } from '../../../core/view/format'
import { PartnerModel } from '../../../models/partner/partnerModel'
import { FlyPropItem } from '../../../ui/items/flyPropItem'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import type { CommonRoleComp } from '../../../ui/people/commonRoleComp'
import { fillPartnerPlate, type PartnerPlate } from '../../../ui/people/partnerPlate'
import { followPossessions } from '../../../ui/views/followPossessions'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { lockTouchBriefly } from '../../../ui/views/touchLock'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'
import { PartnerInviteChoose } from '../outing/partnerInviteChoose'
import { LevelTip, type LevelTipParts } from './levelTip'
import { PartnerExchangeBox } from './partnerExchangeBox'
import { PartnerGiftBox } from './partnerGiftBox'

/** A finger that moves farther than this means to turn to the next one. */
const swipe = 30

/** One partner: how she grows, what she likes, and whether she shows at home. */
export class PartnerLvup extends UIComponent implements LevelTipParts {
  declare cop_boss1: CommonRoleComp
  declare plate: PartnerPlate
  declare g_met: Group
  declare list_pro: List
  declare lbl_lv: Label
  declare lbl_pg: Label
  declare lbl_fp: Label
  declare pro_num: ProgressBar
  declare img_exp: Image
  declare btn_exchange: Button
  declare btn_level_up: Button & { tip: Group }
  declare btn_gift: Button
  declare btn_invite: Button
  declare btn_tip: Button
  declare btn_show: CheckBox
  declare lbl_getway: Label
  declare g_tip: Group
  declare list_tip: List

  /** Those whom a swipe leads to, by their numbers. */
  private readonly people: number[]
  /**
   * Must stay a valid index into people, because the model getter takes the result for granted;
   * pageBy checks a new value before storing it.
   */
  private at: number

  static show(model: PartnerModel): PartnerLvup {
    return UIOpen.openBox(new PartnerLvup(model))
  }

  constructor({ cId, isActive }: PartnerModel) {
    super()
    this.name = 'PartnerLvup'
    this.skinName = 'FullPartnerDetailSkin'
    this.addBehavior(new FullViewBehavior('box'))
    // Asked for with her own isActive and kept as numbers, so the order under the finger stays put
    // even when levels change while the view is open.
    this.people = PartnerModel.getSortList(isActive).map((each) => each.cId)
    this.at = this.people.indexOf(cId)
  }

  private get model(): PartnerModel {
    return PartnerModel.get(this.people[this.at]!)!
  }

  override onReady(): void {
    this.list_pro.itemRenderer = PropertyRowItem
    // Passed as a function because a swipe changes the partner after the tip has been made.
    this.disposeArr.push(new LevelTip(this, () => this.model))
    this.tap(this.btn_level_up, () => this.levelUp())
    this.tap(this.btn_exchange, () => PartnerExchangeBox.show(this.model.cId))
    this.tap(this.btn_gift, () => PartnerGiftBox.show(this.model.cId))
    this.tap(this.btn_invite, () => PartnerInviteChoose.show(this.model.cId))
    this.tap(this.btn_show, () => this.choose())
    this.followFinger()
    // This is also how the figures get redrawn after a level-up, a gift or an exchange, as the
    // code behind those buttons doesn't call refresh() itself.
    followPossessions(this, this.refresh, ['Partner.getList', 'Bag.getList'], 'user_npcWife_change')
    this.meet()
  }

  private followFinger(): void {
    // Null while no touch that began on her picture is under way.
    let from: number | null = null
    const hear = (type: string, act: (event: TouchEvent) => void) =>
      this.disposeArr.push(addDisposableListener(this.cop_boss1, type, act))
    const end = ({ stageX }: TouchEvent) => {
      // An end without a beginning is ignored, and clearing the start keeps one swipe from turning
      // twice.
      if (from !== null) this.pageBy(stageX - from)
      from = null
    }
    hear(TouchEvent.BEGIN, ({ stageX }) => {
      from = stageX
    })
    hear(TouchEvent.END, end)
    // A long swipe often ends off the picture, and would be lost without this.
    hear(TouchEvent.RELEASE_OUTSIDE, end)
  }

  private pageBy(way: number): void {
    // A move of 30 either way changes nothing; 31 turns.
    if (Math.abs(way) <= swipe) return
    // Moving right goes to the one before, moving left to the one after. From index 0 a move of 50
    // gives −1, where the list holds nothing, so the first partner stays.
    const at = this.at + (way > 0 ? -1 : 1)
    if (this.people[at] === undefined) return
    this.at = at
    this.meet()
  }

  /** She says something. */
  private meet(): void {
    const { c, cId } = this.model
    playNpcVoice(cId)
    this.cop_boss1.setRoleData({ icon: c!.icon })
    fillPartnerPlate(this.plate, c!)
    this.refresh()
  }

  private refresh(): void {
    const { model } = this
    this.setState(model.isActive ? 'normal' : 'lock')
    this.g_met.visible = model.isActive
    this.lbl_getway.visible = !model.isActive
    // The level figures are filled in only for an active partner; another gets the text from her
    // configuration, or a blank one.
    if (model.isActive) this.showMet(model)
    else this.lbl_getway.text = model.partnerConf?.getway ?? ''
  }

  private showMet(model: PartnerModel): void {
    const { lvConf, nextLvConf, exp } = model
    this.lbl_lv.text = String(model.lv)
    this.lbl_pg.text = String(model.pg)
    this.lbl_fp.text = formatBigNumber(model.fp)
    setListData(this.list_pro, setPropertyOpts(new PropertySet(model.addData).getPropertys()))
    this.img_exp.source = getItemIcon(model.expCostId)
    // Without a next level there is nothing to gather, even if the present row still names an
    // amount; 0 stands for that below.
    const need = nextLvConf && lvConf ? lvConf.exp : 0
    // The function keeps the exp and need of this call, so each refresh has to set a new one.
    this.pro_num.labelFunction = () => (need ? `${exp}/${need}` : tr('main@maxLv'))
    // At the top level 1 of 1 draws a full bar. Otherwise the value stops at need: with 120 of 100
    // the label says 120/100 and the bar is just full.
    this.pro_num.maximum = need || 1
    this.pro_num.value = need ? Math.min(exp, need) : 1
    this.btn_level_up.tip.visible = model.canLvup
    // Offered only when she lacks something and there is common experience to fill it with.
    this.btn_exchange.visible = !!need && exp < need && model.commonExp > 0
    this.btn_show.selected = getUserField('npcWife') === model.cId
    this.btn_show.label = tr(this.btn_show.selected ? 'ui@2ZJ2O6' : 'ui@1hHJlP')
  }

  private readonly levelUp = singly(async () => {
    lockTouchBriefly()
    // Taken before the request, since the model may already hold the new level when the reply
    // comes; the message counts on the old lv for lv + 1.
    const { cId, c, lv, lvConf, nextLvConf, expCostId, commonExp } = this.model
    if (!nextLvConf || !lvConf) {
      tooltipTR('main@xslMaxLv')
      return
    }
    if (!PropModel.hasEnough(expCostId, lvConf.exp, true)) {
      // A shortage leads on to the exchange box only if there is something to exchange.
      if (commonExp > 0) PartnerExchangeBox.show(cId)
      return
    }
    if (!isReply(await paidRequest('nfa.d', { cId }))) return
    const name = qualityHtml(`【${c!.name}】`, c!.quality ?? 0)
    FlyPropItem.show({ colorText: tr('main@partnerLvup', { name, lv: lv + 1 }) })
  })

  /** Shows her at home. Whatever came of it, the mark then says who is there. */
  private readonly choose = singly(async () => {
    const { cId } = this.model
    // She is there already, so no request is needed.
    if (getUserField('npcWife') === cId) tellSuccess('main@partnerShowSet1')
    else if (isReply(await serverRequest('nfa.m', { cId }))) tellSuccess('main@partnerShowSet')
    // The view may have been closed during the request. The refresh follows a failed one too,
    // because the tap has already switched the check box.
    if (this.isEnter) this.refresh()
  })
}
