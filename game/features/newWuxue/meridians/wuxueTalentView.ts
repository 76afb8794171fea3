/*
 * Lets the player hand out points over six meridians, by tap or by holding a button, before
 * anything is sent. Placed points live in _addMap alone; the page's buttons, the texts and the
 * number left derive from it, so placing, cancelling and saving each end in refreshView(). Saving
 * sends the map and then empties it, cancelling just empties it. Taps on the chart arrive through
 * checkClick(), holds through the repeater, and wasHeld keeps one touch from counting both ways.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { TouchEvent } from '../../../../engine/display/touch'
import { removeTweens, tween } from '../../../../engine/time/tween'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { RedPointManager } from '../../../../framework/data/redPoint/redPointManager'
import { put } from '../../../../framework/runtime/events'
import { singleton } from '../../../../framework/runtime/singleton'
import { Component } from '../../../../framework/ui/component'
import { tooltip, tooltipTR } from '../../../../framework/ui/tooltip'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { PropModel } from '../../../core/items/propModel'
import { singly } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { SpotStatEvent } from '../../../core/report/statEvents'
import { spotStat } from '../../../core/report/statReport'
import { screens } from '../../../core/session/screens'
import { addDisposableListener } from '../../../core/util/disposables'
import { getQualityColor, ItemQuality } from '../../../core/view/format'
import { setHtmlText } from '../../../core/view/richText'
import { NewWuxueModel } from '../../../models/newWuxue/newWuxueModel'
import { getEquipTalentAdd } from '../../../models/role/equipLists'
import { FunKey } from '../../../shared/funKey'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { setGrey } from '../../../ui/widgets/greyed'
import { LongPressRepeater } from '../../../ui/widgets/longPress'
import { isNewcomer } from '../newcomer'
import { SideRows } from '../sideRows'
import { WuxueEvents } from '../wuxueEvents'
import { WuxueService } from '../wuxueService'

/**
 * Used both in the question and in the check before the reset, so the price shown is the one
 * demanded.
 */
const RESET_PRICE = 500
const BADGE = '武学天赋'
const pulseMs = 1000

/** The lines of the chart end here. */
const anchors = [
  { x: 433, y: 238 },
  { x: 398, y: 356 },
  { x: 433, y: 473 },
  { x: 398, y: 591 },
  { x: 431, y: 708 },
  { x: 400, y: 825 },
]

type TalentRow = Component & {
  grp_icon: Group
  img: Image
  btn_add: Group & { img_light?: Image }
  img_light: Image
  lbl_desc_1: Label
  lbl_add: Label
  lbl_desc_2: Label
  g_tip: DisplayObject
  lbl_num1: Label
  lbl_num2: Label
}

/** On the page around this view. */
interface Buttons {
  btn_save: Button
  btn_cancel: Button
  btn_reset: Button
  lbl_num: Label
}

/** Points for the meridians, one for each book. They are placed first and sent when the player keeps them. */
export class WuxueTalentView extends Component {
  readonly anchors = anchors
  private items: TalentRow[] = []
  private rows: SideRows | null = null
  /** Points placed and not yet sent, by position. */
  private _addMap: Record<number, number> = {}
  /**
   * Rows whose light already pulses; refreshView() runs often and must not start a second tween on
   * them.
   */
  private readonly pulsing = new Set<TalentRow>()
  /** A held button has added by itself; the tap that ends it adds nothing. */
  private wasHeld = false

  constructor(private readonly buttons: Buttons) {
    super()
    this.skinName = 'ViewStateSkin'
  }

  override onReady(): void {
    const { btn_save, btn_cancel, btn_reset } = this.buttons
    // Skin parts and positions count from 1, this array and the model's list from 0: comp_1 is
    // items[0].
    this.items = anchors.map((_, at) => this.getView(`comp_${at + 1}`))
    this.rows = new SideRows(this.items, { away: 32, arrive: 200 })
    this.disposeArr.push(this.rows)
    for (const [at, item] of this.items.entries()) {
      item.g_tip.visible = false
      item.img.source = `icon_tianfu_${at + 1}_png`
      // The flag goes up with the first repeat, before the finger is lifted, so checkClick() can
      // tell a hold from a tap.
      const add = () => {
        this.wasHeld = true
        this.add(at + 1)
      }
      const begin = () => {
        this.wasHeld = false
      }
      this.disposeArr.push(
        addDisposableListener(item.btn_add, TouchEvent.BEGIN, begin),
        new LongPressRepeater(item.btn_add, add),
      )
    }
    this.tap(btn_save, this.save)
    this.tap(btn_cancel, this.abandon, this)
    this.tap(btn_reset, this.reset)
    this.on(WuxueEvents.wuxue_tab_select_start, (comes: boolean) =>
      comes ? this.rows?.hide() : this.rows?.leave(),
    )
    this.on(WuxueEvents.wuxue_tab_select, (isLeft: boolean) => isLeft && this.rows?.arrive())
    this.on('get_comp_by_name', this.getComp, this)
    for (const event of [WuxueEvents.property_change, 'socket_connected'] as const)
      this.on(event, this.refreshView, this)
    const rule = RedPointManager.getRule(BADGE)
    rule?.addCallback(this.refreshView, this)
    // The rule belongs to the manager, not to this view, so the callback has to be taken off with
    // the same function and context.
    this.disposeArr.push({ dispose: () => rule?.removeCallback(this.refreshView, this) })
    this.refreshView()
  }

  /**
   * Points that were not sent are lost here; the looping tweens have no end of their own and are
   * stopped by hand.
   */
  override onExit(): void {
    for (const { img_light } of this.pulsing) removeTweens(img_light)
    this.pulsing.clear()
    this._addMap = {}
  }

  /** What a tap of the chart meets here. */
  checkClick(stageX: number, stageY: number): void {
    const { wasHeld } = this
    for (const [at, item] of this.items.entries()) {
      const position = at + 1
      if (!wasHeld && item.btn_add.visible && item.btn_add.hitTest(stageX, stageY)) {
        if (position === 1) put('btn_click', { name: 'guide_btn_talent_1_add' })
        this.add(position)
      }
      // A second tap on an icon closes its tip, and so does a tap elsewhere on the chart; a tip
      // opens just when it was closed and its icon is hit.
      item.g_tip.visible = !item.g_tip.visible && item.grp_icon.hitTest(stageX, stageY)
      if (!item.g_tip.visible) continue
      const entries = getEquipTalentAdd(position)
      // The points from worn equipment are part of val: 12 with 4 from equipment reads as 8 own
      // and 4 added.
      const { val } = NewWuxueModel.getList()[at]!.talentP()
      item.lbl_num1.text = tr('wuxue@talentOwn', { v: val - entries })
      item.lbl_num2.text = tr('wuxue@talentEquip', { v: entries })
    }
  }

  refreshView(): void {
    const { btn_save, btn_cancel, btn_reset, lbl_num } = this.buttons
    const isAdding = this._state === 'add'
    btn_save.visible = btn_cancel.visible = isAdding
    btn_reset.visible = !isAdding && FunUnlockManager.i.isOpen(FunKey.talentReset)
    setGrey(btn_reset, ownPoints() > 0)
    const held = PropModel.getNum(this.pointId)
    // The add buttons depend on the points held, not on those left: with 3 held and 3 placed they
    // stay, and add() answers with a message.
    for (const [at, item] of this.items.entries()) this.showRow(item, at, held > 0)
    lbl_num.text = `x${this._leftNum}`
  }

  private showRow(item: TalentRow, at: number, canAdd: boolean): void {
    const { c: row, p } = NewWuxueModel.getList()[at]!.talent()
    const add = this._addMap[at + 1] ?? 0
    item.btn_add.visible = canAdd
    if (canAdd && !this.pulsing.has(item)) {
      this.pulsing.add(item)
      tween(item.img_light, { loop: true }).to({ alpha: 0 }, pulseMs).to({ alpha: 1 }, pulseMs)
    }
    item.lbl_add.visible = false
    const color = getQualityColor(add ? ItemQuality.GREEN : ItemQuality.WHITE)
    // With val 7 and 2 placed, the text says 9 in green; with none placed it says 7 in white.
    const text = { name: tr(row?.name ?? ''), now: p.val + add, color, add }
    item.lbl_desc_1.text = ''
    setHtmlText(item.lbl_desc_1, tr(add ? 'wuxue@talentTip3' : 'wuxue@talentTip2', text))
    // Properties above 0 are named: atk 5, def 0 and hp 3 leave atk and hp.
    const names = (['atk', 'def', 'hp'] as const).filter((key) => (row?.[key] ?? 0) > 0)
    const property = names.map((key) => tr(`main@${key}`)).join('、')
    item.lbl_desc_2.text = tr('wuxue@talentTip4', { property })
  }

  // Points

  private get _state(): 'normal' | 'add' {
    return this.placed > 0 ? 'add' : 'normal'
  }

  /**
   * Positions 1 and 3 with 2 points each give 4; an empty map gives 0, which is the 'normal'
   * state.
   */
  private get placed(): number {
    return Object.values(this._addMap).reduce((sum, num) => sum + num, 0)
  }

  get canAdd(): boolean {
    return this._leftNum > 0
  }

  /**
   * With 5 held and 2 placed, 3 are left. Placing takes nothing out of the bag, so the placed
   * points must be subtracted.
   */
  private get _leftNum(): number {
    return PropModel.getNum(this.pointId) - this.placed
  }

  /**
   * One point item is taken for all six, read from the first meridian; the id is 0 when that names
   * none.
   */
  private get pointId(): number {
    return NewWuxueModel.getList()[0]!.talentProps()[0] ?? 0
  }

  private add(position: number): void {
    if (this._leftNum <= 0) {
      tooltip(tr('main@itemLack', { name: PropModel.getName(this.pointId) }))
      return
    }
    this._addMap[position] = (this._addMap[position] ?? 0) + 1
    this.refreshView()
  }

  private readonly save = singly(async () => {
    await singleton(WuxueService).talentSave(this._addMap)
    // The view may have closed while the request ran; onExit() has emptied the map by then.
    if (!this.isEnter) return
    this.abandon()
    spotStat({ type: isNewcomer() ? SpotStatEvent.talentSave : SpotStatEvent.talentSave1 })
  })

  private abandon(): void {
    this._addMap = {}
    this.refreshView()
  }

  private readonly reset = singly(async () => {
    const num = ownPoints()
    if (num <= 0) {
      tooltipTR('wuxue@talentTip1')
      return
    }
    const question = tr('wuxue@talentTip5', { need: RESET_PRICE, num })
    // The player agrees first, and the price is checked after that; an answer other than 'yes'
    // ends it.
    if ((await screens.confirm({ text: question })) !== 'yes') return
    if (!PropModel.hasEnoughGc(RESET_PRICE, true)) return
    const reply = await singleton(WuxueService).talentReset()
    if (reply) CommonRewardPanel.show(reply.awds)
  })

  /**
   * Two guide names lead to the first row and its button; other names come back unchanged.
   */
  private getComp(name: unknown): unknown {
    if (name === 'guide_btn_talent_1') return this.items[0]
    return name === 'guide_btn_talent_1_add' ? this.items[0]?.btn_add : name
  }
}

/** Those of worn equipment were never spent, and do not come back. */
function ownPoints(): number {
  // A player with no talents yet gives 0, which makes the reset stop with a hint.
  return Object.values(getUserField('cardTalents') ?? {}).reduce((sum, { val }) => sum + val, 0)
}
