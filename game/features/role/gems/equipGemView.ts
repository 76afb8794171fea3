/*
 * Draws the equipment places with their gem holes, and leads from a tapped hole to the box that
 * fits its state. `chosen` decides whose sockets and attributes are shown; the power number and
 * the badge of the insertion button cover the whole equipment. Events about the bag and the
 * equipment ask for a later refresh, while choosing a place refreshes at once. `drawn` carries the
 * gems from one drawing to the next, so that newly set ones can flash.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Group } from '../../../../engine/ui/group'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { watchEffectType } from '../../../core/items/watchItems'
import { singly } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { isGuideStepPending, showFunGuideOnce } from '../../../core/player/guides'
import { EquipSlot } from '../../../models/role/equipSlot'
import {
  getGemHole,
  hasEmptyGemHole,
  isGemHoleOpen,
  redGemInsert,
  sumGemQuality,
} from '../../../models/role/gems'
import { tableRows } from '../../../models/tableRows'
import { FunKey } from '../../../shared/funKey'
import { ItemEffectType } from '../../../shared/itemKinds'
import type { BadgeButton } from '../../../ui/details/badgeButton'
import { GemDetailPanel } from '../../../ui/details/gemDetailPanel'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { LivePage } from '../../../ui/views/livePage'
import { setListData } from '../../../ui/widgets/listData'
import { playMovie } from '../../../ui/widgets/playMovie'
import { explainPower, type FigureTip, figure } from '../../../ui/widgets/powerFigures'
import { tapTip } from '../../../ui/widgets/powerTip'
import { addPressScale } from '../../../ui/widgets/pressScale'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'
import { type EquipCell, showSlots, slotCells } from '../equipCells'
import { masteryFigures } from '../figures'
import { EquipGemChangeView } from './equipGemChangeView'
import { EquipGemExchangeView } from './equipGemExchangeView'
import { GemMasterPreviewBox } from './gemMasterPreviewBox'
import { GemMasterPromotionView } from './gemMasterPromotionView'
import { ANY_GEM } from './gemPower'
import { setGem } from './gemRequests'
import { type GemSocket, showSocket } from './gemSocket'

/**
 * Numbers from 1 up to GemNum. Holes and places count from 1 but arrays from 0, hence the `at + 1`
 * further down.
 */
const holes = Array.from({ length: EquipSlot.GemNum }, (_, at) => at + 1)

/** The third page: every place for equipment has holes for gems. */
export class EquipGemView extends LivePage {
  declare gem_rect: DisplayObject
  declare list_now: List
  declare lbl_tip: DisplayObject
  declare btn_zhanli: Button & { lbl_num: Label }
  declare g_tip: FigureTip
  declare img_tip: DisplayObject
  declare gp_tip: DisplayObject
  declare btn_yijianxiangqian: BadgeButton
  declare btn_duihuan: Button
  declare g_master: Group
  declare lbl_jindu: Label

  private cells: EquipCell[] = []
  private sockets: GemSocket[] = []
  private chosen = 1
  /** The gems of the chosen place as they were last drawn; a new one flashes. */
  private drawn: number[] | null = null

  constructor() {
    super()
    this.skinName = 'FullGemMainSkin'
  }

  override onReady(): void {
    // Cells and sockets are collected first, as the taps below and the first refresh both go
    // through these arrays.
    this.cells = slotCells(this, 'zb_')
    this.sockets = holes.map((hole) => this.getView(`gem_${hole}`))
    for (const part of [...this.cells, ...this.sockets]) addPressScale(part, this)
    for (const [at, cell] of this.cells.entries()) this.tap(cell, () => this.choose(at + 1))
    for (const [at, socket] of this.sockets.entries()) this.tap(socket, () => this.openHole(at + 1))
    this.list_now.itemRenderer = PropertyRowItem
    explainPower(this, this.btn_zhanli, this.g_tip, powerFigures)
    this.disposeArr.push(tapTip(this, this.img_tip, this.gp_tip, { onStage: true }))
    this.tap(
      this.btn_yijianxiangqian,
      singly(() => this.insertBest()),
    )
    this.tap(this.btn_duihuan, () => EquipGemExchangeView.show())
    this.tap(this.g_master, () => GemMasterPreviewBox.show())
    for (const event of ['Reset.Bag.getList', 'user_equip_change', 'equip_strength_up'] as const)
      this.on(event, this.refreshLater, this)
    this.on('user_gem_master_change', () => GemMasterPromotionView.show())
    this.on('get_comp_by_name', this.getComp, this)
    this.disposeArr.push(watchEffectType(ItemEffectType.gem, this.refreshLater, this))
    this.refresh()
    // The guide comes after the first refresh, when the parts it may point at have been collected
    // and drawn.
    if (isGuideStepPending(FunKey.gem)) showFunGuideOnce(FunKey.gem)
  }

  protected override refresh(): void {
    this.showPlaces()
    const attributes = EquipSlot.get(this.chosen).getGemDisplayProperties()
    setListData(this.list_now, attributes, { maxNum: 2 })
    this.lbl_tip.visible = !attributes.length
    this.btn_zhanli.lbl_num.text = String(EquipSlot.getGemDisplayFp()[0])
    // Lit as soon as one hole of one place reports a better or missing gem through redGemInsert.
    // insertBest reads this flag again to decide what a tap does.
    this.btn_yijianxiangqian.tip.visible = EquipSlot.getList().some(({ pos }) =>
      holes.some((hole) => redGemInsert(pos, hole)),
    )
    // Progress is measured against row 1 of gem_master; without that row the label is hidden.
    const next = tableRows.row('gem_master', 1)
    this.lbl_jindu.visible = !!next
    this.lbl_jindu.text = `${sumGemQuality()}/${next?.totalLv}`
  }

  private showPlaces(): void {
    showSlots(this.cells, this.chosen)
    // Cell and slot are matched by their index, so there must be a cell for each slot in the list,
    // in the same order.
    for (const [at, slot] of EquipSlot.getList().entries()) {
      const cell = this.cells[at]!
      cell.g_level.visible = false
      cell.redPoint!.visible = slot.redGem
    }
    this.showSockets()
  }

  /**
   * The former gems are taken out of `drawn` before it is overwritten, as the comparison needs
   * both. Going from [0, 0] to [0, 7] flashes the second socket; going back flashes none, since an
   * emptied hole holds 0.
   */
  private showSockets(): void {
    const { chosen, drawn } = this
    const slot = EquipSlot.get(chosen)
    this.drawn = holes.map((hole) => slot.getGem(hole))
    for (const [at, socket] of this.sockets.entries()) {
      showSocket(socket, chosen, at + 1)
      const gem = this.drawn[at]
      if (drawn && gem && gem !== drawn[at]) this.flash(socket)
    }
  }

  private flash({ g_container: parent }: GemSocket): void {
    playMovie({
      movie: 'gem_1_ske_json',
      parent,
      x: 52,
      y: 52,
      pool: false,
      onceAutoDispose: true,
      context: this,
    })
  }

  private choose(position: number): void {
    this.chosen = position
    // Forgets the gems of the former place. Otherwise those of the new place would differ from
    // them and flash although nobody has set them.
    this.drawn = null
    this.refresh()
  }

  /**
   * The lock is checked first, so a closed hole just tells the level it needs. An open one shows
   * the details of its gem, or the list of fitting gems if it is empty.
   */
  private openHole(grid: number): void {
    const { chosen: pos } = this
    const gem = EquipSlot.get(pos).getGem(grid)
    if (!isGemHoleOpen(pos, grid)) tooltipTR('main@gemUnlockLv', { v: getGemHole(pos, grid)?.lv })
    else if (gem) GemDetailPanel.show(gem, { pos, grid, operable: true })
    else EquipGemChangeView.show(pos, grid)
  }

  /**
   * The badge decides: when it is lit, setGem with three zeros asks for the whole equipment at
   * once instead of one hole. When it is not, a message says so, and if a hole is still empty the
   * bag also opens at the ways to get gems.
   */
  private async insertBest(): Promise<void> {
    if (!this.btn_yijianxiangqian.tip.visible) {
      if (hasEmptyGemHole()) void OpenModule.openBag('getway', ANY_GEM)
      tooltipTR('main@equipGemTip')
    } else if (await setGem(0, 0, 0)) tellSuccess('main@equipGemWearSucc')
  }

  /**
   * Gives the guide the part it asks for by name. An unknown name is returned unchanged, so that
   * it is not mistaken for a part of this page.
   */
  private getComp(name: unknown): unknown {
    if (name === 'guide_gem_hole_all') return this.gem_rect
    if (name === 'guide_gem_hole_1') return this.sockets[0]
    return name === 'guide_gem_hole_4' ? this.sockets[3] : name
  }
}

/**
 * The last figure is a difference: values of 1200, 1000 and 1100 show 1000 as the base and 1200 -
 * 1100 = 100 for the gem mastery.
 */
function powerFigures() {
  const [total, own, withGemMaster] = EquipSlot.getGemDisplayFp()
  return [
    figure('main@gemFpBase', own),
    ...masteryFigures(),
    figure('main@gemFpMaster', total - withGemMaster),
  ]
}
