import { BitmapLabel as EngineBitmapLabel } from '../../../engine/text/bitmapLabel'
import { Label as EngineLabel } from '../../../engine/text/label'
import { getLocaleType, tr } from '../../data/locale'

interface FittedLabel {
  readonly text: string
  readonly textWidth: number
  scaleX: number
  scaleY: number
}

/** Shrinks a label whose text is wider than it may be. */
function shrink(label: FittedLabel, width: number | null | undefined): void {
  if (!width || !label.text) return
  const { textWidth } = label
  label.scaleX = label.scaleY = textWidth > width ? width / textWidth : 1
}

/** Every text it is given may be a locale key. */
export class Label extends EngineLabel {
  /** The family of all framework labels, once the game's font is there. */
  static label_fontFamily = ''
  /** Languages whose labels take their `bigSize`. */
  static bigSizeLocate = ['zh_cn', 'zh_hant']
  /** Runs before every text assignment; the start-up puts its own here. */
  static beforeText = (_label: Label): void => {}

  /** Read by the start-up's step. */
  noBold = false
  private _widest: number | null = null
  private _bigSize: number | null = null

  override get text(): string {
    return super.text
  }
  override set text(value: string) {
    Label.beforeText(this)
    const family = Label.label_fontFamily
    if (family && family !== this.fontFamily) this.fontFamily = family
    super.text = tr(value)
  }

  get scaleWidth(): number | null {
    return this._widest
  }
  set scaleWidth(value: number | null) {
    this._widest = value
    shrink(this, value)
  }

  protected override invalidateText(): void {
    super.invalidateText()
    shrink(this, this._widest)
  }

  override get size(): number {
    return super.size
  }
  override set size(value: number) {
    super.size = this._bigSize ?? value
  }

  /** Chinese letters need more room to be read: where they are used, no other size counts. */
  get bigSize(): number | null {
    return this._bigSize
  }
  set bigSize(value: number | null) {
    if (!value || !Label.bigSizeLocate.includes(getLocaleType())) return
    this._bigSize = value
    this.size = value
  }
}

export class BitmapLabel extends EngineBitmapLabel {
  private _widest: number | null = null

  override get text(): string {
    return super.text
  }
  override set text(value: string) {
    super.text = tr(value)
  }

  get scaleWidth(): number | null {
    return this._widest
  }
  set scaleWidth(value: number | null) {
    this._widest = value
    shrink(this, value)
  }

  protected override invalidateText(): void {
    super.invalidateText()
    shrink(this, this._widest)
  }
}

/** Plain labels that do nothing but translate. */
export class LabelTR extends EngineLabel {
  override get text(): string {
    return super.text
  }
  override set text(value: string) {
    super.text = tr(value)
  }
}

export class BitmapLabelTR extends EngineBitmapLabel {
  override get text(): string {
    return super.text
  }
  override set text(value: string) {
    super.text = tr(value)
  }
}
