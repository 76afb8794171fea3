import type { Stage } from '../display/stage'
import { TouchEvent } from '../display/touch'
import { Event } from '../events/event'
import { callLater } from '../time/frame'
import { UIElement } from '../ui/uiElement'
import { fontDefaults, fontVersion, onFont } from './fonts'
import { layoutText, type TextLayout } from './layout'
import type { TextElement, TextLine, TextStyle } from './textElement'
import { TextNode } from './textNode'
import {
  alignOffset,
  findRun,
  releasePicture,
  type TextAlign,
  type TextDrawing,
  type TextPicture,
  takePicture,
} from './textPicture'

export { mapFont } from './fonts'
export { measureText } from './measure'

/** `text` is what follows "event:" in the tapped link, or the whole link. */
export class LinkEvent extends Event {
  static readonly LINK = 'link'
  text = ''
}

type VerticalAlign = 'top' | 'middle' | 'bottom'

/**
 * Sizes are right at once after an assignment. Setting the text clears the flow and the reverse. null shows as empty.
 * With an explicit width or `maxWidth`, lines wrap (`wordWrap` false keeps them); else the label is as wide as its text.
 */
export class Label extends UIElement {
  protected readonly textStyle: TextStyle = {
    size: fontDefaults.size,
    textColor: 0xffffff,
    fontFamily: '',
    bold: false,
    italic: false,
    underline: false,
    stroke: 0,
    strokeColor: 0,
  }
  private content = ''
  private flow: TextElement[] | null = null
  private alignment: TextAlign = 'left'
  private verticalAlignment: VerticalAlign = 'top'
  private extraLineSpacing = 0
  private extraLetterSpacing = 0
  private wraps = true
  private manyLines = true
  private filled = false
  private fillColour = 0xffffff
  private hasLinks = false

  /** The text laid out as the label would have it, and as a narrower place given by its parent forces it. */
  private own: { layout: TextLayout; limit: number; fonts: number } | null = null
  private forced: { layout: TextLayout; limit: number } | null = null
  private picture: TextPicture | null = null
  private onStage = false

  constructor(text?: string) {
    super()
    if (text !== undefined) this.text = text
  }

  static get defaultFontFamily(): string {
    return fontDefaults.family
  }
  static set defaultFontFamily(family: string) {
    fontDefaults.family = family
  }

  get text(): string {
    return this.content
  }
  set text(value: string) {
    const text = value == null ? '' : String(value)
    if (text === this.content && !this.flow) return
    this.content = text
    this.flow = null
    this.followLinks(false)
    this.invalidateText()
  }

  get textFlow(): TextElement[] | null {
    return this.flow
  }
  set textFlow(value: TextElement[] | null) {
    if (!value && !this.flow) return
    this.flow = value
    this.content = value ? value.map((element) => element.text).join('') : ''
    this.followLinks(!!value?.some((element) => element.style?.href))
    this.invalidateText()
  }

  get textWidth(): number {
    return this.layout.width
  }
  get textHeight(): number {
    return this.layout.height
  }
  get numLines(): number {
    return this.layout.lines.length
  }
  getLines(): TextLine[] {
    return this.layout.lines
  }

  get size(): number {
    return this.textStyle.size!
  }
  set size(value: number) {
    this.setStyle('size', +value || 0)
  }
  get textColor(): number {
    return this.textStyle.textColor!
  }
  set textColor(value: number) {
    this.setStyle('textColor', +value)
  }
  get fontFamily(): string {
    return this.textStyle.fontFamily!
  }
  set fontFamily(value: string) {
    this.setStyle('fontFamily', value ?? '')
  }
  get bold(): boolean {
    return this.textStyle.bold!
  }
  set bold(value: boolean) {
    this.setStyle('bold', !!value)
  }
  get italic(): boolean {
    return this.textStyle.italic!
  }
  set italic(value: boolean) {
    this.setStyle('italic', !!value)
  }
  get underline(): boolean {
    return this.textStyle.underline!
  }
  set underline(value: boolean) {
    this.setStyle('underline', !!value)
  }
  get stroke(): number {
    return this.textStyle.stroke!
  }
  set stroke(value: number) {
    this.setStyle('stroke', +value || 0)
  }
  get strokeColor(): number {
    return this.textStyle.strokeColor!
  }
  set strokeColor(value: number) {
    this.setStyle('strokeColor', +value)
  }

  get textAlign(): TextAlign {
    return this.alignment
  }
  set textAlign(value: TextAlign) {
    if (value === this.alignment) return
    this.alignment = value
    this.invalidateDisplayList()
  }
  get verticalAlign(): VerticalAlign {
    return this.verticalAlignment
  }
  set verticalAlign(value: VerticalAlign) {
    if (value === this.verticalAlignment) return
    this.verticalAlignment = value
    this.invalidateDisplayList()
  }
  get lineSpacing(): number {
    return this.extraLineSpacing
  }
  set lineSpacing(value: number) {
    if (value === this.extraLineSpacing) return
    this.extraLineSpacing = +value || 0
    this.invalidateText()
  }
  get letterSpacing(): number {
    return this.extraLetterSpacing
  }
  set letterSpacing(value: number) {
    if (value === this.extraLetterSpacing) return
    this.extraLetterSpacing = +value || 0
    this.invalidateText()
  }
  get wordWrap(): boolean {
    return this.wraps
  }
  set wordWrap(value: boolean) {
    if (value === this.wraps) return
    this.wraps = !!value
    this.invalidateText()
  }
  /** False sets everything in one line, line ends included. */
  get multiline(): boolean {
    return this.manyLines
  }
  set multiline(value: boolean) {
    if (value === this.manyLines) return
    this.manyLines = !!value
    this.invalidateText()
  }
  get background(): boolean {
    return this.filled
  }
  set background(value: boolean) {
    this.filled = !!value
    this.invalidateDisplayList()
  }
  get backgroundColor(): number {
    return this.fillColour
  }
  set backgroundColor(value: number) {
    this.fillColour = +value
    this.invalidateDisplayList()
  }

  /** What is laid out and drawn; editable texts show other things than they hold. */
  protected get shownElements(): readonly TextElement[] {
    const elements = this.flow ?? [{ text: this.content }]
    if (this.manyLines) return elements
    return elements.map((element) => ({ ...element, text: element.text.replace(/\r?\n/g, ' ') }))
  }

  /** Cut off at the edges of the label. */
  protected get clipped(): boolean {
    return false
  }

  /** A page input shows the letters at the moment. */
  protected get lettersHidden(): boolean {
    return false
  }

  protected invalidateText(): void {
    this.own = this.forced = null
    this.invalidateSize()
    this.invalidateDisplayList()
  }

  /** After fonts or the screen have changed. */
  redraw(): void {
    this.invalidateText()
  }

  override setLayoutSize(width: number, height: number): void {
    const before = this.layoutWidth
    super.setLayoutSize(width, height)
    // A narrower place makes more lines, and so another height.
    if (!Object.is(before, this.layoutWidth) && this.wraps) this.invalidateSize()
  }

  protected override measure(): void {
    this.setMeasuredSize(this.ownLayout.width, this.layout.height)
  }

  protected override updateDisplayList(width: number, height: number): void {
    const { x, y } = this.textPlace(width, height)
    const layout = this.lettersHidden ? noText : this.layout
    if (layout.width || this.filled)
      this.picture = takePicture(this.drawing(layout, x, y, width, height), this.picture)
    else this.dropPicture(false)
    this.showPicture(x, y)
    // Drawn for a snapshot only: nobody would tell when to let the picture go.
    if (!this.onStage) callLater(this.releaseUnseen, this)
  }

  protected override createNode(): TextNode {
    return new TextNode()
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    this.onStage = true
    labelsOnStage.add(this)
    watchResolution(this.stage!)
    if (this.own && this.own.fonts !== fontVersion()) this.invalidateText()
    if (!this.picture) this.invalidateDisplayList()
  }

  protected override onRemoveFromStage(): void {
    super.onRemoveFromStage()
    this.onStage = false
    labelsOnStage.delete(this)
    this.releaseUnseen()
  }

  private drawing(layout: TextLayout, x: number, y: number, width: number, height: number): TextDrawing {
    const { filled, clipped } = this
    return {
      layout,
      align: this.alignment,
      lineSpacing: this.extraLineSpacing,
      letterSpacing: this.extraLetterSpacing,
      resolution: textResolution,
      area:
        filled || clipped
          ? { x: -x, y: -y, width, height, fill: filled ? this.fillColour : null, clip: clipped }
          : undefined,
    }
  }

  private releaseUnseen(): void {
    if (this.onStage || !this.picture) return
    this.dropPicture(true)
    this.showPicture(0, 0)
    this.invalidateDisplayList()
  }

  private dropPicture(mayReturn: boolean): void {
    if (this.picture) releasePicture(this.picture, mayReturn)
    this.picture = null
  }

  private showPicture(x: number, y: number): void {
    const { picture } = this
    if (picture) this.stretch(1 / picture.resolution, 1 / picture.resolution)
    ;(this.node as TextNode).show(picture, x, y)
  }

  /** Left top of the block of lines. */
  private textPlace(width: number, height: number): { x: number; y: number } {
    const { layout, verticalAlignment } = this
    const room = height - layout.height
    const y = verticalAlignment === 'middle' ? room / 2 : verticalAlignment === 'bottom' ? room : 0
    return { x: alignOffset(this.alignment, width - layout.width), y }
  }

  private get layout(): TextLayout {
    const own = this.ownLayout
    const { layoutWidth } = this
    if (!this.wraps || !(layoutWidth >= 0) || this.explicitWidth >= 0 || own.width <= layoutWidth) return own
    if (this.forced?.limit !== layoutWidth)
      this.forced = { layout: this.layOut(layoutWidth), limit: layoutWidth }
    return this.forced.layout
  }

  private get ownLayout(): TextLayout {
    const limit = !this.wraps ? Infinity : this.explicitWidth >= 0 ? this.explicitWidth : this.maxWidth
    if (this.own?.limit !== limit || this.own.fonts !== fontVersion()) {
      this.own = { layout: this.layOut(limit), limit, fonts: fontVersion() }
      this.forced = null
    }
    return this.own.layout
  }

  private layOut(width: number): TextLayout {
    return layoutText(this.shownElements, this.textStyle, {
      width,
      lineSpacing: this.extraLineSpacing,
      letterSpacing: this.extraLetterSpacing,
    })
  }

  private setStyle<K extends keyof TextStyle>(name: K, value: TextStyle[K]): void {
    if (this.textStyle[name] === value) return
    this.textStyle[name] = value
    this.invalidateText()
  }

  private linkAt(x: number, y: number): string | undefined {
    const { layout } = this
    const place = this.textPlace(this.width, this.height)
    let bottom = place.y
    for (const line of layout.lines) {
      bottom += line.height + this.extraLineSpacing
      if (y < bottom)
        return findRun(line, x - place.x - alignOffset(this.alignment, layout.width - line.width))?.style
          ?.href
    }
    return undefined
  }

  private followLinks(links: boolean): void {
    if (links === this.hasLinks) return
    this.hasLinks = links
    if (links) this.addEventListener(TouchEvent.TAP, this.onLinkTap, this)
    else this.removeEventListener(TouchEvent.TAP, this.onLinkTap, this)
  }

  private onLinkTap(event: TouchEvent): void {
    const href = this.linkAt(event.localX, event.localY)
    if (!href) return
    const link = new LinkEvent(LinkEvent.LINK)
    link.text = href.startsWith('event:') ? href.slice(6) : href
    this.dispatchEvent(link)
  }
}

const noText: TextLayout = { lines: [], width: 0, height: 0 }

const labelsOnStage = new Set<Label>()

onFont(() => {
  for (const label of labelsOnStage) label.redraw()
})

/** Picture pixels for each stage pixel, as many as the screen draws: letters stay sharp when the two agree. */
let textResolution = 1
let stageSeen: Stage | null = null

function fitResolution(): void {
  const next = Math.min(2, (globalThis.devicePixelRatio || 1) / (stageSeen?.pageScale || 1))
  if (next === textResolution) return
  textResolution = next
  for (const label of labelsOnStage) label.redraw()
}

function watchResolution(stage: Stage): void {
  if (stage === stageSeen) return
  // The stage fits itself to the window after the window's own event.
  if (!stageSeen) addEventListener('resize', () => callLater(fitResolution))
  stageSeen = stage
  fitResolution()
}
