import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Label } from '../../../engine/text/label'
import { SkinComponent } from '../../../engine/ui/skinComponent'
import type { Disposable } from '../../../framework/runtime/disposable'
import { Component } from '../../../framework/ui/component'
import { Item } from '../../../framework/ui/widgets/item'
import { Countdown } from '../../core/time/countdown'
import { isOver } from '../../core/time/gameDay'
import { type HeadRecord, type HeadView, setHeadView } from '../../core/view/heads'
import { setForeignText } from '../../core/view/richText'
import { setEnabled } from '../widgets/greyed'

/** A small head, and what a list says about whose it is. */
export interface HeadData extends HeadRecord {
  name?: string
  isShowTip?: boolean
  /** When somebody who lies dead will be back, in server seconds. */
  nextTime?: number
}

type HeadItemView = HeadView & {
  disposeArr: Disposable[]
  tip?: DisplayObject
  grp_dead?: DisplayObject
  lbl_time?: Label
}

/** Cells are used for one head after the other. */
const clocks = new WeakMap<object, Disposable>()

function fillHeadItem(view: HeadItemView, record: HeadData | null | undefined): void {
  if (!record) return
  setHeadView(view, record)
  const { lbl_name: label, tip, grp_dead: mark } = view
  const name = record.name || record.uName
  if (label) {
    label.visible = !!name
    setForeignText(label, name)
  }
  if (tip) tip.visible = !!record.isShowTip
  clocks.get(view)?.dispose()
  const { nextTime = 0 } = record
  const isDead = !isOver(nextTime)
  const show = (dead: boolean) => {
    setEnabled(view, !dead)
    if (mark) mark.visible = dead
  }
  show(isDead)
  if (!isDead) return
  const clock = new Countdown({ component: view.lbl_time, endTime: nextTime, complete: () => show(false) })
  clocks.set(view, clock)
  view.disposeArr.push(clock)
}

export class HeadItem extends Item<HeadItemView> {
  override onDataUpdate(record: HeadData | null): void {
    fillHeadItem(this.view, record)
  }
}

/** A head as a part of a view, with its owner's name, a badge and a mark for the dead; layouts give it the skin "CommonPlayerHeadSkin". */
export class HeadItemComp extends Component {
  private record: HeadData | null = null
  private marks: SkinComponent | null = null

  setHeadData(record: HeadData): void {
    this.record = record
    if (this.isEnter && this.isSetSkin) this.onReady()
  }

  override onReady(): void {
    if (!this.marks) {
      this.marks = new SkinComponent()
      this.marks.skinName = 'HeadMarksSkin'
      for (const part of this.marks.skin!.partNames) (this as any)[part] = this.marks.skin![part]
    }
    this.addChild(this.marks)
    fillHeadItem(this as unknown as HeadItemView, this.record)
  }
}
