/*
 * Shows text, plain or as a flow of styled runs, as a picture drawn for the whole label. Setters
 * store values and invalidate; layouts are computed when first read and cached, so sizes can be
 * asked for right after an assignment. Measuring and drawing both start from these layouts, and
 * drawing passes them to takePicture, whose result the node shows. The picture is held only while
 * the label is on stage, or briefly for a snapshot, and is given back afterwards. Taps are looked
 * up in the same layout to find links.
 */
import { TouchEvent } from '../display/touch'
import { Event } from '../events/event'
import { callLater } from '../time/frame'
import { UIElement } from '../ui/uiElement'
import { fontDefaults, fontVersion, setDefaultFamily } from './fonts'
import { layoutText, type TextLayout } from './layout'
import { followScreen, leaveScreen, textResolution } from './shownLabels'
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
  /**
   * One object for the label's whole life, changed in place. hasOwnStyle relies on this: it
   * compares by reference.
   */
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
  private _content = ''
  private _flow: TextElement[] | null = null
  private _alignment: TextAlign = 'left'
  private _verticalAlignment: VerticalAlign = 'top'
  private _extraLineSpacing = 0
  private _extraLetterSpacing = 0
  private _wraps = true
  private _manyLines = true
  private _filled = false
  private _fillColour = 0xffffff
  private _hasLinks = false

  /** The text laid out as the label would have it, and as a narrower place given by its parent forces it. */
  private _own: { layout: TextLayout; limit: number; fonts: number } | null = null
  /**
   * The layout for the parent's width, valid for that `limit` only; dropped whenever the own
   * layout is made anew.
   */
  private _forced: { layout: TextLayout; limit: number } | null = null
  private _picture: TextPicture | null = null
  private _onStage = false

  constructor(text?: string) {
    super()
    if (text !== undefined) this.text = text
  }

  static get defaultFontFamily(): string {
    return fontDefaults.family
  }
  static set defaultFontFamily(family: string) {
    // Raises the font version unless the family is the same, which makes cached layouts out of
    // date.
    setDefaultFamily(family)
  }

  get text(): string {
    return this._content
  }
  set text(value: string) {
    const text = value == null ? '' : String(value)
    // With a flow set, even an equal text goes on, since it has to take away the flow's styles.
    if (text === this._content && !this._flow) return
    this._content = text
    this._flow = null
    this.followLinks(false)
    this.invalidateText()
  }

  get textFlow(): TextElement[] | null {
    return this._flow
  }
  set textFlow(value: TextElement[] | null) {
    // A flow without runs has no style to measure by.
    if (!value?.length) value = null
    // Clearing a flow that is not there must not wipe the plain text. The same array assigned
    // again is not skipped, so a flow changed in place can be set once more to show.
    if (!value && !this._flow) return
    this._flow = value
    this._content = value ? value.map((element) => element.text).join('') : ''
    // The label listens for taps only while some run has a link.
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
    // These are the cached lines themselves, which drawing uses too, so callers should only read
    // them.
    return this.layout.lines
  }

  get size(): number {
    return this.textStyle.size!
  }
  set size(value: number) {
    // What is not a number becomes 0.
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
    return this._alignment
  }
  set textAlign(value: TextAlign) {
    if (value === this._alignment) return
    this._alignment = value
    this.invalidateDisplayList()
  }
  get verticalAlign(): VerticalAlign {
    return this._verticalAlignment
  }
  set verticalAlign(value: VerticalAlign) {
    if (value === this._verticalAlignment) return
    this._verticalAlignment = value
    this.invalidateDisplayList()
  }
  get lineSpacing(): number {
    return this._extraLineSpacing
  }
  set lineSpacing(value: number) {
    if (value === this._extraLineSpacing) return
    this._extraLineSpacing = +value || 0
    this.invalidateText()
  }
  get letterSpacing(): number {
    return this._extraLetterSpacing
  }
  set letterSpacing(value: number) {
    if (value === this._extraLetterSpacing) return
    this._extraLetterSpacing = +value || 0
    this.invalidateText()
  }
  get wordWrap(): boolean {
    return this._wraps
  }
  set wordWrap(value: boolean) {
    if (value === this._wraps) return
    this._wraps = !!value
    this.invalidateText()
  }
  /** False sets everything in one line, line ends included. */
  get multiline(): boolean {
    return this._manyLines
  }
  set multiline(value: boolean) {
    if (value === this._manyLines) return
    this._manyLines = !!value
    this.invalidateText()
  }
  get background(): boolean {
    return this._filled
  }
  set background(value: boolean) {
    this._filled = !!value
    this.invalidateDisplayList()
  }
  get backgroundColor(): number {
    return this._fillColour
  }
  set backgroundColor(value: number) {
    this._fillColour = +value
    this.invalidateDisplayList()
  }

  /** What is laid out and drawn; editable texts show other things than they hold. */
  protected get shownElements(): readonly TextElement[] {
    const elements = this._flow ?? [{ text: this._content }]
    if (this._manyLines) return elements
    // Works on copies, so the caller's flow keeps its line ends. "\r\n" becomes one blank, not
    // two.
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
    // Both go together, as both are made from the same text and styles.
    this._own = this._forced = null
    this.invalidateSize()
    this.invalidateDisplayList()
  }

  /** After fonts or the screen have changed. */
  redraw(): void {
    this.invalidateText()
  }

  override setLayoutSize(width: number, height: number): void {
    // Taken before the base class stores the new size. The comparison below uses Object.is, for
    // which NaN equals itself, so an unset width is not taken for a change.
    const before = this.layoutWidth
    super.setLayoutSize(width, height)
    // A narrower place makes more lines, and so another height.
    if (!Object.is(before, this.layoutWidth) && this.wrapping) this.invalidateSize()
  }

  protected override measure(): void {
    // The width is what the label would like, the height what it gets at the width in force. A
    // text 300 wide in a place of 200 still measures 300, with the height of its wrapped lines;
    // its wish does not shrink with the place.
    this.setMeasuredSize(this.ownLayout.width, this.layout.height)
  }

  protected override updateDisplayList(width: number, height: number): void {
    // Found from the real layout even when the letters are hidden.
    const { x, y } = this.textPlace(width, height)
    const layout = this.lettersHidden ? noText : this.layout
    // A background needs a picture even without letters. The previous picture is handed to
    // takePicture along with the new drawing.
    if (layout.width || this._filled)
      this._picture = takePicture(this.drawing(layout, x, y, width, height), this._picture)
    else this.dropPicture(false)
    this.showPicture(x, y)
    // Drawn for a snapshot only: nobody would tell when to let the picture go.
    if (!this._onStage) callLater(this.releaseUnseen, this)
  }

  protected override createNode(): TextNode {
    return new TextNode()
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    this._onStage = true
    followScreen(this)
    // A font may have arrived while the label was off stage; the version kept with the layout
    // shows it.
    if (this._own && this._own.fonts !== fontVersion()) this.invalidateText()
    // The picture was given back on leaving the stage, so it has to be drawn again.
    if (!this._picture) this.invalidateDisplayList()
  }

  protected override onRemoveFromStage(): void {
    super.onRemoveFromStage()
    // Has to be false before releaseUnseen, which otherwise keeps the picture.
    this._onStage = false
    leaveScreen(this)
    this.releaseUnseen()
  }

  private drawing(layout: TextLayout, x: number, y: number, width: number, height: number): TextDrawing {
    const { _filled: filled, clipped } = this
    // The area is given relative to the text block, hence the negative offsets: in a label 100
    // high, a block of 40 set to "middle" starts at y 30, and the area at -30.
    return {
      layout,
      align: this._alignment,
      lineSpacing: this._extraLineSpacing,
      letterSpacing: this._extraLetterSpacing,
      resolution: textResolution,
      area:
        filled || clipped
          ? { x: -x, y: -y, width, height, fill: filled ? this._fillColour : null, clip: clipped }
          : undefined,
    }
  }

  private releaseUnseen(): void {
    // Also runs later, after a drawing off stage; by then the label may have been added, or the
    // picture may be gone already.
    if (this._onStage || !this._picture) return
    this.dropPicture(true)
    this.showPicture(0, 0)
    // Without this the label would count as drawn and stay empty the next time it is wanted.
    this.invalidateDisplayList()
  }

  private dropPicture(mayReturn: boolean): void {
    // `mayReturn` is true when the label has merely left the stage, false when it has nothing left
    // to show.
    if (this._picture) releasePicture(this._picture, mayReturn)
    this._picture = null
  }

  private showPicture(x: number, y: number): void {
    const { _picture: picture } = this
    // The picture has `resolution` pixels for each unit of the label, so at 2 it is shown at half
    // its size.
    if (picture) this.stretch(1 / picture.resolution, 1 / picture.resolution)
    ;(this.node as TextNode).show(picture, x, y)
  }

  /** Left top of the block of lines. */
  private textPlace(width: number, height: number): { x: number; y: number } {
    const { layout, _verticalAlignment: verticalAlignment } = this
    // Negative when the lines are taller than the label: at height 20 a block of 50 set to
    // "middle" starts at -15, set to "bottom" at -30.
    const room = height - layout.height
    const y = verticalAlignment === 'middle' ? room / 2 : verticalAlignment === 'bottom' ? room : 0
    return { x: alignOffset(this._alignment, width - layout.width), y }
  }

  private get wrapping(): boolean {
    return this._wraps && this._manyLines
  }

  private get layout(): TextLayout {
    // Comes first, because it also drops a forced layout that is out of date.
    const own = this.ownLayout
    const { layoutWidth } = this
    // The own layout serves when lines do not wrap, the parent gave no width, an explicit width
    // rules, or the text fits. Otherwise a text 300 wide in a place of 200 is laid out again at
    // 200, and kept until that width changes.
    if (!this.wrapping || !(layoutWidth >= 0) || this.explicitWidth >= 0 || own.width <= layoutWidth)
      return own
    if (this._forced?.limit !== layoutWidth)
      this._forced = { layout: this.layOut(layoutWidth), limit: layoutWidth }
    return this._forced.layout
  }

  private get ownLayout(): TextLayout {
    // An explicit width wins over `maxWidth`; without wrapping nothing limits the line.
    const limit = !this.wrapping ? Infinity : this.explicitWidth >= 0 ? this.explicitWidth : this.maxWidth
    // Checked at each read, so a new limit or font is noticed even if nobody invalidated the
    // label.
    if (this._own?.limit !== limit || this._own.fonts !== fontVersion()) {
      this._own = { layout: this.layOut(limit), limit, fonts: fontVersion() }
      this._forced = null
    }
    return this._own.layout
  }

  private layOut(width: number): TextLayout {
    return layoutText(this.shownElements, this.textStyle, {
      width,
      lineSpacing: this._extraLineSpacing,
      letterSpacing: this._extraLetterSpacing,
    })
  }

  private setStyle<K extends keyof TextStyle>(name: K, value: TextStyle[K]): void {
    if (this.textStyle[name] === value) return
    this.textStyle[name] = value
    // Colours do not move letters, so a redraw is enough as long as the lines refer to `textStyle`
    // itself. Otherwise they may carry the old colour in a style of their own, and the text is
    // laid out again.
    if (colours.has(name) && this.hasOwnStyle) this.invalidateDisplayList()
    else this.invalidateText()
  }

  /** Laid out with no other style than its own, which its lines refer to: another colour moves nothing. */
  private get hasOwnStyle(): boolean {
    // The first run is enough, as without a flow there is only one element. Without a cached
    // layout this is false.
    return !this._flow && this._own?.layout.lines[0].elements[0]?.style === this.textStyle
  }

  private linkAt(x: number, y: number): string | undefined {
    const { layout } = this
    const place = this.textPlace(this.width, this.height)
    let bottom = place.y
    for (const line of layout.lines) {
      // The spacing below a line belongs to it: with lines of 30, spacing 10 and the block at 0, y
      // 35 is still in the first line and 45 in the second.
      bottom += line.height + this._extraLineSpacing
      // The first line whose bottom lies below the point decides, so a point above the block
      // counts for the first line. `x` is made relative to the line's own start, since each line
      // is aligned within the block.
      if (y < bottom)
        return findRun(line, x - place.x - alignOffset(this._alignment, layout.width - line.width))?.style
          ?.href
    }
    return undefined
  }

  private followLinks(links: boolean): void {
    // Keeps the listener from being added or removed twice.
    if (links === this._hasLinks) return
    this._hasLinks = links
    if (links) this.addEventListener(TouchEvent.TAP, this.onLinkTap, this)
    else this.removeEventListener(TouchEvent.TAP, this.onLinkTap, this)
  }

  private onLinkTap(event: TouchEvent): void {
    const href = this.linkAt(event.localX, event.localY)
    // Taps beside the links send nothing.
    if (!href) return
    const link = new LinkEvent(LinkEvent.LINK)
    link.text = href.startsWith('event:') ? href.slice(6) : href
    this.dispatchEvent(link)
  }
}

/**
 * Style fields that change how letters look but not where they stand; size or stroke always lead
 * to a new layout.
 */
const colours: ReadonlySet<keyof TextStyle> = new Set(['textColor', 'strokeColor'] as const)
/**
 * Stands in while a page input shows the letters. Its width of 0 lets the picture go unless there
 * is a background.
 */
const noText: TextLayout = { lines: [], width: 0, height: 0 }
