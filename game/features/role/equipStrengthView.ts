/*
 * Shows the slot that EquipSlot.strengthModel names, with its present and next properties, and
 * spends stones to raise it by a step. Each refresh reads the target, the total power and the
 * stock anew, so the events that trigger it need to carry no data. A successful request plays the
 * movies and tells the gain in power, while a failed one only schedules a refresh. Power has to be
 * read before the request, as the gain is the difference to the value afterwards.
 */
import { now } from '../../../engine/time/clock'
import type { Group } from '../../../engine/ui/group'
import type { UIElement } from '../../../engine/ui/uiElement'
import { MovieEvent } from '../../../framework/movie/movieEvent'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { put } from '../../../framework/runtime/events'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { tryOpenFundTip } from '../../core/activity/recharge'
import { playSound } from '../../core/audio/sounds'
import { PropModel } from '../../core/items/propModel'
import { watchNum } from '../../core/items/watchItems'
import { paidRequest } from '../../core/net/payments'
import { isReply, singly } from '../../core/net/requests'
import { formatBigNumber } from '../../core/util/bigNumber'
import { BROWN, DEEP_GREEN } from '../../core/view/colours'
import { setStatusColor } from '../../core/view/format'
import { EquipSlot, getSlotPropKeys, getStrengthSpecList } from '../../models/role/equipSlot'
import type { EquipLvRow } from '../../shared/growth/rows/equipLv'
import { PropId } from '../../shared/propIds'
import type { BadgeButton } from '../../ui/details/badgeButton'
import { PropertyRowItem } from '../../ui/items/propertyRowItem'
import { LivePage } from '../../ui/views/livePage'
import { setListData } from '../../ui/widgets/listData'
import { addMovieTo } from '../../ui/widgets/movies'
import type { MovieView } from '../../ui/widgets/movieView'
import { explainPower, type FigureTip } from '../../ui/widgets/powerFigures'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import { type EquipCell, showSlots, slotCells } from './equipCells'
import { equipFigures } from './figures'
import { EquipBreakPanel } from './smelting/equipBreakPanel'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    equip_strength_up: true
  }
}

const SMITH = 'blacksmith_1_ske_json'
const rows = [1, 2, 3]
/** Few rows stand in the middle of their area. */
const firstRow = 966
/**
 * Each row that is missing moves the group down by half of this: three rows start at 966, two at
 * 991 and one at 1016.
 */
const rowPitch = 50
const presentColour = BROWN
const gainColour = DEEP_GREEN
/** The hammer comes down. */
const blowMs = 500
/**
 * Counted from the latest blow, so a steady run of blows keeps one streak open for as long as it
 * lasts.
 */
const streakMs = 2300

/** The second page: places for equipment are strengthened, always the one that has fallen behind. */
export class EquipStrengthView extends LivePage {
  declare mv: MovieView
  declare btn_zhanli: Button & { lbl_num: Label }
  declare g_tip: FigureTip
  declare g_rows: Group
  declare list_now: List
  declare list_next: List
  declare lbl_num_item: Label
  declare btn_qh: Button
  declare btn_ronglian: BadgeButton

  private cells: EquipCell[] = []
  /**
   * Set by the first refresh, which onReady runs last, and replaced by each later one.
   */
  private target!: EquipSlot
  /**
   * One movie serves all cells: it is made at the first success, moved to the cell that was
   * strengthened and disposed of on exit.
   */
  private flash: MoviePlayer | null = null
  /** The power before the first of the last blows, and until when another one belongs to them. */
  private readonly streak = { power: 0, end: 0 }

  constructor() {
    super()
    this.skinName = 'NewFullEquipMainSkin'
  }

  override onReady(): void {
    this.cells = slotCells(this, 'zb_')
    this.list_now.itemRenderer = this.list_next.itemRenderer = PropertyRowItem
    this.btn_ronglian.tip.funName = '装备熔炼'
    explainPower(this, this.btn_zhanli, this.g_tip, equipFigures)
    this.tap(
      this.btn_qh,
      singly(() => this.strengthen()),
    )
    this.tap(this.btn_ronglian, () => EquipBreakPanel.show())
    for (const event of ['user_sc_add', 'Reset.Bag.getList', 'user_equip_change'] as const)
      this.on(event, this.refreshLater, this)
    this.disposeArr.push(watchNum(PropId.qianghuashi, this.refreshLater, this))
    this.mv.changeMv(SMITH, '1', 0, null, true)
    this.refresh()
  }

  override onExit(): void {
    // The smith's movie may still be running, and its end must not call back into a page that was
    // left.
    this.mv.completeFunc = null
    this.flash?.dispose()
    this.flash = null
  }

  protected override refresh(): void {
    this.target = EquipSlot.strengthModel
    showSlots(this.cells, this.target.pos)
    this.btn_zhanli.lbl_num.text = String(EquipSlot.getDisplayTotalFp())
    this.showStep()
  }

  /** What the target has, and what the next step makes of it. */
  private showStep(): void {
    const { pos, strengthC: reached, nextStrengthC: next } = this.target
    const present = reached ?? ({ per: 0, type_id: pos } as EquipLvRow)
    setListData(this.list_now, getStrengthSpecList(present, presentColour))
    this.currentState = next ? 'strengthen_1' : 'strengthen_2'
    const count = getSlotPropKeys(pos).length
    this.g_rows.y = firstRow + (rowPitch / 2) * (rows.length - count)
    // Backgrounds follow the number of properties; arrows also need a next step to point to. With
    // two properties and no next step, bg_1 and bg_2 show and no arrow does.
    for (const row of rows)
      for (const part of ['bg', 'arrow'])
        (this.getView(`${part}_${row}`) as UIElement).visible = row <= count && (part === 'bg' || !!next)
    // At the last step there is neither a next list nor a price to fill in.
    if (!next) return
    setListData(this.list_next, getStrengthSpecList(next, gainColour))
    const owned = PropModel.getNum(PropId.qianghuashi)
    this.lbl_num_item.text = `${formatBigNumber(owned)}/${next.need}`
    setStatusColor(this.lbl_num_item, owned >= next.need, true)
  }

  private async strengthen(): Promise<void> {
    // The target is held in a local, because a refresh during the request may put another slot in
    // this.target, and the movie belongs to the one that was paid for.
    const { target } = this
    const { pos, nextStrengthC: next } = target
    if (!next || !PropModel.hasEnough(PropId.qianghuashi, next.need, true)) return
    const before = EquipSlot.getDisplayTotalFp()
    const reply = await paidRequest('e.d', { pos })
    if (isReply(reply)) {
      tryOpenFundTip('equipFund')
      // The player may have left while the request ran; the movies are then skipped, but the event
      // still goes out.
      if (this.isEnter) this.celebrate(pos, before)
      put('equip_strength_up')
    } else this.refreshLater()
  }

  /** Blows that follow each other count together, on one bar. */
  private tellGain(before: number): void {
    const time = now()
    // Say power goes from 1000 to 1050, and a second later to 1100. The first blow stores 1000;
    // the second falls within the streak, leaves that value alone and tells 100, not 50.
    if (time > this.streak.end) this.streak.power = before
    this.streak.end = time + streakMs
    const num = EquipSlot.getDisplayTotalFp() - this.streak.power
    // Without a measurable gain the plain success message is used, so no zero or negative number
    // is shown.
    tellSuccess(num > 0 ? 'main@strengthGain' : 'main@strengthup', { num })
  }

  private celebrate(pos: number, before: number): void {
    this.tellGain(before)
    this.flash ??= addMovieTo('icon_lvup_ske_json', this.cells[pos - 1]!)
    const { flash } = this
    // The movie may still hang in the cell of an earlier blow, so it is added to the current one
    // each time. Positions count from 1 and cells from 0.
    this.cells[pos - 1]!.addChild(flash)
    Object.assign(flash, { x: 65, y: 80, atLast: true, visible: true })
    flash.once(MovieEvent.COMPLETE, () => {
      flash.visible = false
    })
    flash.play('1', 1)
    void this.delayFun(() => playSound('build_equip_mp3'), blowMs)
    // The blow hands over to the standing movie '1' when it ends, unless the page has been left by
    // then.
    this.mv.changeMv(SMITH, '2', 1, () => this.isEnter && this.mv.changeMv(SMITH, '1', 0), true)
  }
}
