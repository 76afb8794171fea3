import { BitmapLabel as EngineBitmapLabel } from '../../../engine/text/bitmapLabel'
import { Label as EngineLabel } from '../../../engine/text/label'
import type { TextElement } from '../../../engine/text/textElement'
import { getLocaleType, tr } from '../../data/locale'

interface FittedLabel {
  readonly text: string
  readonly textWidth: number
  scaleX: number
  scaleY: number
}

/** Shrinks a label whose text is wider than it may be, from the scale that others have given it. */
class WidthLimit {
  width: number | null = null
  private own = { scaleX: 1, scaleY: 1 }
  private shown = { scaleX: 1, scaleY: 1 }

  constructor(private readonly label: FittedLabel) {}

  setTo(width: number | null): void {
    this.width = width
    this.apply()
  }

  apply(): void {
    const { label, width, shown } = this
    if (!width || !label.text) return
    const { textWidth, scaleX, scaleY } = label
    if (scaleX !== shown.scaleX || scaleY !== shown.scaleY) this.own = { scaleX, scaleY }
    const { own } = this
    const share = Math.min(1, width / (textWidth * Math.abs(own.scaleX)) || 1)
    label.scaleX = shown.scaleX = own.scaleX * share
    label.scaleY = shown.scaleY = own.scaleY * share
  }
}

const PAIR = /^(\p{Script=Han})\s*(\p{Script=Han})$/u

/** Every text it is given may be a locale key. */
export class Label extends EngineLabel {
  /** The family of all framework labels, once the game's font is there. */
  static label_fontFamily = ''
  /** Languages whose labels take their `bigSize`. */
  static bigSizeLocate = ['zh_cn', 'zh_hant']
  /** Runs before every text assignment; the start-up puts its own here. */
  static beforeText = (_label: Label): void => {}
  /** How a colour of markup shows in this label: the game knows what grounds there are. */
  static toneOf = (_label: Label, colour: number): number => colour

  /** Read by the start-up's step. */
  noBold = false
  /** Two signs alone stand a little apart, as on wide buttons. */
  spread = false
  private _limit: WidthLimit | null = null
  private _bigSize: number | null = null

  override get text(): string {
    return super.text
  }
  override set text(value: string) {
    Label.beforeText(this)
    const family = Label.label_fontFamily
    if (family && family !== this.fontFamily) this.fontFamily = family
    const words = tr(value)
    super.text = this.spread ? `${words ?? ''}`.replace(PAIR, '$1 $2') : words
  }

  override get textFlow(): TextElement[] | null {
    return super.textFlow
  }
  override set textFlow(value: TextElement[] | null) {
    super.textFlow = value?.map((run) => this.toned(run)) ?? null
  }

  private toned(run: TextElement): TextElement {
    const colour = run.style?.textColor
    if (colour === undefined) return run
    const textColor = Label.toneOf(this, colour)
    return textColor === colour ? run : { ...run, style: { ...run.style, textColor } }
  }

  get scaleWidth(): number | null {
    return this._limit?.width ?? null
  }
  set scaleWidth(value: number | null) {
    this._limit ??= new WidthLimit(this)
    this._limit.setTo(value)
  }

  protected override invalidateText(): void {
    super.invalidateText()
    this._limit?.apply()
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
  private _limit: WidthLimit | null = null

  override get text(): string {
    return super.text
  }
  override set text(value: string) {
    super.text = tr(value)
  }

  get scaleWidth(): number | null {
    return this._limit?.width ?? null
  }
  set scaleWidth(value: number | null) {
    this._limit ??= new WidthLimit(this)
    this._limit.setTo(value)
  }

  protected override invalidateText(): void {
    super.invalidateText()
    this._limit?.apply()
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
