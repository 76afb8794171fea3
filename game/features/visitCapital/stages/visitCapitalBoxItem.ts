import { TouchEvent } from '../../../../engine/display/touch'
import { removeTweens, tween } from '../../../../engine/time/tween'
import type { ProgressBar } from '../../../../engine/ui/controls/progressBar'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { type Disposable, dispose } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import { setTimeout } from '../../../../framework/runtime/timers'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getItemIcon } from '../../../core/items/itemIcons'
import { addDisposableListener } from '../../../core/util/disposables'
import { callLaterTwice } from '../../../core/view/delays'
import { VisitCapitalData } from '../visit/visitCapitalData'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** A box of the treasure is open. */
    onVCSceneBoxOpen: true
  }
}

const FULL = 300
const OPENING_MS = 3000
/** Whichever it is, the server knows one box only. */
const BOX = 5

/** A box that opens for who has the patience. */
export class VisitCapitalBoxItem extends Item {
  declare img_box: Image
  declare pto_time: ProgressBar & { lbl_info: Label }

  private opening: Disposable[] = []

  override onDataUpdate(): void {
    this.img_box.source = getItemIcon(VisitCapitalData.Instance.boxIcon)
  }

  override onReady(): void {
    this.pto_time.slideDuration = 0
    this.pto_time.maximum = FULL
    this.close()
    this.tap(this, this.open, this)
  }

  override onExit(): void {
    this.close()
  }

  private open(): void {
    // This very tap is on its way to the stage.
    if (this.opening.length) return
    this.pto_time.lbl_info.text = tr('main@opening')
    tween(this.pto_time).to({ value: FULL }, OPENING_MS)
    const listen = () =>
      this.opening.push(addDisposableListener(this.stage!, TouchEvent.TAP, this.close, this))
    this.opening = [setTimeout(this.finish, this, OPENING_MS), callLaterTwice(listen)]
  }

  private finish(): void {
    this.opening = dispose(this.opening)
    put('onVCSceneBoxOpen', BOX)
  }

  /** Whoever taps elsewhere has given up, and so has who was refused. */
  close(): void {
    this.opening = dispose(this.opening)
    removeTweens(this.pto_time)
    this.pto_time.value = 0
    this.pto_time.lbl_info.text = tr('visitCapital@djkq')
  }
}
