/*
 * Shows the pills of one grade and lets the player take or combine all of them with one request.
 * Unfolding sets the state and refreshes; changes of the taken pills or of the bag come in through
 * refreshLater, which gathers them into one refresh. The two actions work out their amounts from
 * TakePillModel and send them, and the display follows when the data changes.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Label } from '../../../../engine/text/label'
import type { Image } from '../../../../engine/ui/image'
import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { setTimeout } from '../../../../framework/runtime/timers'
import { Component } from '../../../../framework/ui/component'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { List } from '../../../../framework/ui/widgets/lists'
import { paidRequest } from '../../../core/net/payments'
import { singly } from '../../../core/net/requests'
import { screens } from '../../../core/session/screens'
import { setQualityColor } from '../../../core/view/format'
import { toChineseNumber } from '../../../core/view/wording'
import { PillRed, TakePillModel } from '../../../models/bag/takePillModel'
import type { AwardRow } from '../../../shared/tables'
import { setListData } from '../../../ui/widgets/listData'
import { PillIconItem } from './pillIconItem'

type RedButton = Button & { img: DisplayObject }

/** Several blocks change with one request. */
const settled = 50

/** All pills of a grade: folded up, only whether there is something to do. */
export class PillItem extends Component {
  declare gp_title: DisplayObject
  declare btn_click: Button & { img_bg: Image }
  declare img: DisplayObject
  declare lbl_title: Label
  declare list_detail: List
  declare list_pill: List
  declare btn_hecheng: RedButton
  declare btn_fuyong: RedButton
  /**
   * The refresh that is planned; null means that the next change has to plan one.
   */
  private later: Disposable | null = null

  constructor(private readonly grade: number) {
    super()
    this.skinName = 'ItemListFullBagPillSkin'
  }

  private get pills(): TakePillModel[] {
    return TakePillModel.pillList[this.grade] ?? []
  }

  override onReady(): void {
    const { grade, disposeArr } = this
    // Grades count from 0: grade 2 is shown as number 3 and gets the color of quality 6.
    this.lbl_title.text = tr('bag@bagPill_title', { num: toChineseNumber(grade + 1) })
    setQualityColor(this.lbl_title, 2 * (grade + 1), true)
    this.list_pill.itemRenderer = PillIconItem
    this.tap(this.gp_title, () => this.unfold(this.currentState !== 'down'))
    this.tap(
      this.btn_fuyong,
      singly(() => this.takeAll()),
    )
    this.tap(
      this.btn_hecheng,
      singly(() => this.makeAll()),
    )
    for (const block of ['TakePill.getList', 'Bag.getList'] as const)
      cache.onChange(block, this.refreshLater, this, disposeArr)
    // A block with something to do starts open. When no grade has anything to do, the first one
    // opens, so that the page is not folded up entirely.
    this.unfold(TakePillModel.getRedByIndex(grade) || (grade === 0 && !TakePillModel.getRed()))
  }

  private unfold(isOpen: boolean): void {
    this.currentState = isOpen ? 'down' : 'up'
    this.btn_click.img_bg.source = isOpen ? 'box_bag_pill_down_png' : 'box_bag_pill_up_png'
    this.refresh()
  }

  private refreshLater(): void {
    // Changes at 0, 10 and 30 ms give one refresh at 50 ms: the first sets the timer, and the
    // others neither add one nor put it off.
    this.later ??= setTimeout(this.refresh, this, settled, this.disposeArr)
  }

  private refresh(): void {
    // Without this the ??= above would find the old timer and plan nothing more.
    this.later = null
    const { grade } = this
    this.img.visible = TakePillModel.getRedByIndex(grade)
    // A folded block updates its mark alone. Its lists may be out of date until unfold, which
    // refreshes after setting the state.
    if (this.currentState !== 'down') return
    setListData(
      this.list_detail,
      this.pills.map(({ c, num, max }) => ({ name: c?.name ?? '', taken: `${num}/${max}` })),
    )
    setListData(this.list_pill, TakePillModel.pillPropList[grade] ?? [])
    const canTake = TakePillModel.getRedByIndex(grade, PillRed.take)
    // Taking comes before making: when both are possible, just the button for taking is marked.
    this.btn_fuyong.img.visible = canTake
    this.btn_hecheng.img.visible = !canTake && TakePillModel.getRedByIndex(grade, PillRed.compound)
  }

  private async takeAll(): Promise<void> {
    const owned = TakePillModel.pillPropList[this.grade]!.filter(({ num }) => num > 0)
    const props = owned.flatMap(({ propId, num }): AwardRow[] => {
      const pill = TakePillModel.get(propId)!
      // No more is sent than there is room for: with 8 owned and 7 of 10 taken it is 3. Pills that
      // are already at their maximum drop out.
      return pill.num < pill.max ? [{ propId, num: Math.min(num, pill.max - pill.num) }] : []
    })
    if (props.length) await paidRequest('b.i', { props })
    else tooltipTR(owned.length ? 'bag@bagPill_tip4' : 'bag@bagPill_tip1')
  }

  private async makeAll(): Promise<void> {
    if (!TakePillModel.getRedByIndex(this.grade, PillRed.compound)) {
      tooltipTR('bag@bagPill_tip2')
      return
    }
    // Every answer but 'yes' ends it here. The amounts are counted after the answer, since the bag
    // may change while the question is open.
    if ((await screens.confirm({ text: 'bag@bagPill_tip3' })) !== 'yes') return
    const props = TakePillModel.pillPropList[this.grade]!.flatMap(({ propId, num }): AwardRow[] => {
      const recipe = TakePillModel.formulaTarget[propId]
      // The request names what is to be made, not what is used up. With 7 pills and 3 needed for
      // one, 2 are made and 1 is left over; pills without a recipe are skipped.
      return recipe && num >= recipe.num ? [{ propId: recipe.id, num: Math.floor(num / recipe.num) }] : []
    })
    if (props.length) await paidRequest('b.h', { props })
  }
}
