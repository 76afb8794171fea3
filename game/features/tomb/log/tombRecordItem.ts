/*
 * Draws one find of the log and acts on its button. Each update looks up the row of the event,
 * sets what boxes and bosses share, and leaves the rest to showBoss or showBox; for an open find
 * these also show the price through showWay. A tap goes either to the box of the boss or, for a
 * key, to the opening of the chest, whose rewards are shown and after which the log is told to
 * refresh.
 */
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { funOpen } from '../../../core/gates/funOpen'
import { getItemIcon } from '../../../core/items/itemIcons'
import { PropModel } from '../../../core/items/propModel'
import { singly } from '../../../core/net/requests'
import { getGuildRoleName } from '../../../core/player/players'
import { getMonsterPower } from '../../../core/scenes/monsterPower'
import { timeStamp } from '../../../core/time/timeTexts'
import { setStatusColor } from '../../../core/view/format'
import { getRoleImage } from '../../../core/view/heads'
import { PropId } from '../../../shared/propIds'
import { type TombEvent, TombFind, type TombRow, TombStatus } from '../../../shared/tomb'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { setGrey } from '../../../ui/widgets/greyed'
import { setListData } from '../../../ui/widgets/listData'
import type { ProgressBar } from '../../../ui/widgets/progressBar'
import { openTombBox, TombData } from '../data/tombData'
import { TombBossInfoPanel } from '../fight/tombBossInfoPanel'
import { awardsOf, monsterOf, TombBossPropItem } from './tombAwards'

/** The paper of each kind of find. */
const papers = [4, 4, 4, 1, 4, 2, 5, 3, 6]

/** Something that was found, by whom, and what has become of it. */
export class TombRecordItem extends Item {
  declare img_bg: Image
  declare lbl_order: Label
  declare lbl_name: Label
  declare list_reward: List
  declare btn_goto: Button & { img_icon: Image }
  declare img_icon: Image
  declare lbl_num: Label
  declare lbl_des_1: Label
  declare lbl_des_2: Label
  declare img_npc_half_1: Image
  declare pro_hp: ProgressBar
  declare lbl_zhanli: Label
  declare bg_box: Image
  declare img_box_icon: Image

  override onReady(): void {
    this.list_reward.itemRenderer = TombBossPropItem
    this.tap(
      this.btn_goto,
      singly(() => this.go()),
    )
  }

  override onDataUpdate(event: TombEvent | null): void {
    const row = event && TombData.i.rowOf(event)
    if (!row) return
    const isOpen = event.status === TombStatus.open
    const isBoss = event.type === TombFind.boss
    this.currentState = `state_${isBoss ? 'boss' : 'box'}_${isOpen ? 1 : 2}`
    this.img_bg.source = `box_tomb_list_${papers[row.sort - 1]}_png`
    this.lbl_order.text = String(this.itemIndex + 1)
    setListData(this.list_reward, awardsOf(row), { resetScrollerHV: true })
    const finder = { role: getGuildRoleName(event.findRole), name: event.findUser }
    this.lbl_des_1.text = tr('tomb@log3', finder)
    const end = { user: event.endUserName, time: timeStamp(event.endTime ?? 0, 'MINUTES') }
    if (!isOpen) this.lbl_des_2.text = tr(isBoss ? 'tomb@log2' : 'tomb@log5', end)
    if (isBoss) this.showBoss(event, row, isOpen)
    else this.showBox(row, isOpen)
  }

  private showBoss({ hp = 0 }: TombEvent, row: TombRow, isOpen: boolean): void {
    const monster = monsterOf(row)
    this.lbl_name.text = tr(row.name) + tr('main@lv1', { lv: monster?.lv ?? 1 })
    this.img_npc_half_1.source = getRoleImage(monster?.icon ?? 0, 'half')!
    setGrey(this.img_npc_half_1, isOpen)
    this.pro_hp.maximum = monster?.hp ?? 1
    this.pro_hp.value = hp
    this.lbl_zhanli.text = String(getMonsterPower(row.bossId!))
    if (isOpen) this.showWay('btn_challenge_png', PropId.tili, row.costSpirit ?? 0)
  }

  private showBox({ name, chestCost = 0 }: TombRow, isOpen: boolean): void {
    this.lbl_name.text = tr(name)
    this.bg_box.source = `box_tomb_box_title_${chestCost}_png`
    this.img_box_icon.source = `icon_tomb_box_big_${isOpen ? 'closed' : 'open'}_${chestCost}_png`
    setGrey(this.img_box_icon, isOpen)
    if (isOpen) this.showWay('btn_challenge_3_png', chestCost, 1)
  }

  private showWay(words: string, itemId: number, cost: number): void {
    this.btn_goto.img_icon.source = words
    this.img_icon.source = getItemIcon(itemId)
    this.lbl_num.text = `${PropModel.getShowNum(itemId)}/${cost}`
    setStatusColor(this.lbl_num, PropModel.hasEnough(itemId, cost), true)
  }

  private async go(): Promise<void> {
    const event: TombEvent = this.data
    if (!funOpen.isOpen(TombData.i.actType)) tooltipTR('main@actIsEnd')
    else if (event.status === TombStatus.finished) return
    else if (event.type === TombFind.boss) await TombBossInfoPanel.show(event)
    else if (PropModel.hasEnough(TombData.i.rowOf(event)!.chestCost!, 1, true)) {
      CommonRewardPanel.show(await openTombBox(event))
      put('tomb_log_refresh')
    }
  }
}
