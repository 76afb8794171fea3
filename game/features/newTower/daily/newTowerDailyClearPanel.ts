/*
 * Shows the daily reward of the player's floor and lets him claim it. refresh() derives the
 * buttons, cost and list from TowerModel, once at opening and again after a successful claim.
 * claim() goes through a day check, a question and a request, and any of them may end it early.
 * Only a good reply stores the time, shows the reward and puts the two events to which the tower
 * panel listens.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getItemIcon } from '../../../core/items/itemIcons'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { checkDayChange } from '../../../core/player/dayChange'
import { getGameSetValue, setGameSetValue } from '../../../core/player/gameSet'
import { screens } from '../../../core/session/screens'
import { isToday } from '../../../core/time/gameDay'
import { serverNow } from '../../../core/time/serverClock'
import { floorName } from '../../../core/view/floorName'
import { FightType } from '../../../shared/fight'
import { PropId } from '../../../shared/propIds'
import { SWEEP_PRICE } from '../../../shared/tower'
import { PaperPropItem } from '../../../ui/items/propItem'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { confirmWithCost } from '../../../ui/views/confirms'
import { setEnabled } from '../../../ui/widgets/greyed'
import { setListData } from '../../../ui/widgets/listData'
import { floorRow, TowerModel } from '../towerModel'

/** When the player claimed last, on this device. */
const claimed = 'tower_clear'

/**
 * One tower item if the player has it, otherwise SWEEP_PRICE of `gc`. Worked out anew at each
 * call, so the label, the question and the last check each go by what he holds at that moment.
 */
const price = (): [item: number, num: number] =>
  PropModel.hasEnough(PropId.towerItem, 1) ? [PropId.towerItem, 1] : [PropId.gc, SWEEP_PRICE]

/** What the highest floor brings each day: once for nothing, and once more for a price. */
export class NewTowerDailyClearPanel extends UIComponent {
  declare rect: UIElement
  declare lbl_title: Label
  declare lbl_floorTit: Label
  declare lbl_floor: Label
  declare lbl_time: Label
  declare g_reward_num: Group
  declare grp_no: Group
  declare g_cost: Group
  declare img_cost: Image
  declare lbl_cost: Label
  declare list: List
  declare btn_end: Button & { tip: UIElement }

  static show(highest: number): NewTowerDailyClearPanel {
    return UI.openBox(new NewTowerDailyClearPanel(highest))
  }

  constructor(private readonly highest: number) {
    super()
    this.skinName = 'PanelTowerDailyClearSkin'
  }

  override onReady(): void {
    const { highest } = this
    this.tap(this.rect, () => UI.remove(this))
    this.tap(this.btn_end, this.claim, this)
    this.lbl_floorTit.visible = highest > 0
    // 0 means that no floor is beaten yet: the caption is hidden and a text for "none" stands in
    // place of the floor name.
    this.lbl_floor.text = highest ? floorName(highest) : tr('main@towerNone')
    this.list.itemRenderer = PaperPropItem
    this.refresh()
  }

  private refresh(): void {
    const { isUnlocked, red, times, p } = TowerModel
    this.lbl_title.text = tr(times ? 'main@towerTit2' : 'main@towerTit1')
    this.btn_end.tip.visible = red
    this.lbl_time.text = tr('main@times', { num: times })
    this.grp_no.visible = !isUnlocked
    this.g_reward_num.visible = isUnlocked
    // The cost appears only once the free reward is gone and another is left. With t = 0 `red` is
    // true and hides it; with t = 1 it shows as long as SWEEPS is above 1.
    this.g_cost.visible = isUnlocked && !red && times > 0
    const [item, num] = price()
    this.img_cost.source = getItemIcon(item)
    this.lbl_cost.text = `x${num}`
    // The order matters: while the free reward is there `times` is above 0 too, so `red` has to be
    // asked first.
    this.btn_end.label = red ? 'main@btnFree' : times ? 'main@awd' : 'main@awded'
    setEnabled(this.btn_end, isUnlocked && times > 0)
    // The reason is given only for a tower still locked; a button disabled because nothing is left
    // has an empty one.
    this.btn_end.whyNot = isUnlocked ? '' : 'main@towerSweepLock'
    // The rewards follow the current `p.f`, while the floor label keeps the `highest` given at
    // opening.
    setListData(this.list, isUnlocked ? floorRow(p.f).dailyAwards : [])
  }

  private readonly claim = singly(async () => {
    if (checkDayChange()) return
    if (!TowerModel.times) {
      UI.remove(this)
      return
    }
    // The stored time of the last claim picks the question. With nothing stored the default 0 is a
    // day long past, so the question without a cost is asked.
    const isPaid = isToday(getGameSetValue(claimed, 0))
    const answer = isPaid
      ? await confirmWithCost('main@towerClear', ...price())
      : await screens.confirm({ text: 'main@towerClear' })
    // What the player holds may have changed while the question stood open, so the price is worked
    // out and checked once more. A claim without a price skips that check.
    if (answer !== 'yes' || (isPaid && !PropModel.hasEnough(...price(), true))) return
    const reply = await paidRequest('dy.b')
    if (!isReply(reply)) return
    // Stored only after a good reply: a failed request must not make the next attempt count as a
    // paid one.
    setGameSetValue(claimed, serverNow())
    CommonRewardPanel.show(reply.awds)
    // The first event makes the tower panel run its afterFight, the second makes it renew its
    // badge.
    put('tower_sweep_success', FightType.tower)
    put('tower_clear')
    // The panel may have been closed while the request was under way.
    if (this.isEnter) this.refresh()
  })
}
