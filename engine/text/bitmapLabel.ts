/*
 * Lays out one text in a picture font and shows it as quads, one for each glyph that has a
 * picture. Setters store their value and either drop the cached lines or only ask for a redraw;
 * the lines are built again at the next read and shared by measuring and drawing. A font given by
 * name comes from the resource manager, at once or after loading, and until then the lines are
 * empty. A font whose picture has lost its bitmap counts as released and is fetched again by name
 * when the label comes on stage.
 */
import type { Node } from '../render/node'
import { Quad, QuadsNode } from '../render/quadsNode'
import { resources } from '../resource/resourceManager'
import '../resource/pictureTypes'
import { UIElement } from '../ui/uiElement'
import { BitmapFont, type BitmapGlyph } from './bitmapFont'
import { alignOffset, type TextAlign } from './textPicture'

export { BitmapFont, type BitmapFontData } from './bitmapFont'

/**
 * `x` counts from the start of the line, before alignment and the glyph's own offset are added.
 */
interface PlacedGlyph {
  char: string
  x: number
  glyph: BitmapGlyph
}

interface BitmapLine {
  width: number
  glyphs: PlacedGlyph[]
}

/** A text in a font drawn as a picture. A font given by name is loaded when missing, and again after its release. */
export class BitmapLabel extends UIElement {
  /**
   * Kept while the font is still loading, so the getter gives back what was assigned and a late
   * answer can be checked against it.
   */
  private _fontName: string | null = null
  private _current: BitmapFont | null = null
  private _content = ''
  private _spacing = 0
  private _extraLineSpacing = 0
  private _alignment: TextAlign = 'left'
  private _verticalAlignment: 'top' | 'middle' | 'bottom' = 'top'
  private _lines: BitmapLine[] | null = null

  get font(): string | BitmapFont | null {
    return this._fontName ?? this._current
  }
  set font(value: string | BitmapFont | null) {
    // The same value does nothing unless the font was released: then assigning the name again
    // starts a new load.
    if (value === this.font && !this.isReleased) return
    this._fontName = typeof value === 'string' ? value || null : null
    // A name first clears the font in use, so no text in the old font stays while the new one
    // loads.
    this.useFont(typeof value === 'string' ? null : value)
    this.takeFont()
  }

  /** The font in use, also when it was given by name; null until it is loaded. */
  get bitmapFont(): BitmapFont | null {
    return this._current
  }

  get text(): string {
    return this._content
  }
  set text(value: string) {
    const text = value == null ? '' : String(value)
    if (text === this._content) return
    this._content = text
    this.invalidateText()
  }

  get textWidth(): number {
    return Math.max(0, ...this.layout.map((line) => line.width))
  }
  get textHeight(): number {
    const count = this._content ? this.layout.length : 0
    // Spacing lies between lines only: 3 lines of 20 with spacing 5 make 3 * 25 - 5 = 70. Empty
    // text is 0 high, although its layout holds one line.
    return count && count * (this.lineHeight + this._extraLineSpacing) - this._extraLineSpacing
  }

  get letterSpacing(): number {
    return this._spacing
  }
  set letterSpacing(value: number) {
    this._spacing = +value || 0
    this.invalidateText()
  }
  get lineSpacing(): number {
    return this._extraLineSpacing
  }
  set lineSpacing(value: number) {
    this._extraLineSpacing = +value || 0
    this.invalidateText()
  }
  get textAlign(): TextAlign {
    return this._alignment
  }
  set textAlign(value: TextAlign) {
    this._alignment = value
    this.invalidateDisplayList()
  }
  get verticalAlign(): 'top' | 'middle' | 'bottom' {
    return this._verticalAlignment
  }
  set verticalAlign(value: 'top' | 'middle' | 'bottom') {
    this._verticalAlignment = value
    this.invalidateDisplayList()
  }

  protected override measure(): void {
    this.setMeasuredSize(this.textWidth, this.textHeight)
  }

  protected override createNode(): Node {
    return new QuadsNode()
  }

  protected override updateDisplayList(width: number, height: number): void {
    const node = this.node as QuadsNode
    const { quads: known } = node
    // Read before the loop, which may add quads to this same array.
    const { length } = known
    const { _current: font } = this
    // Negative when the text is taller than the label; "middle" then lets it stand out equally
    // above and below.
    const room = height - this.textHeight
    let top =
      this._verticalAlignment === 'middle' ? room / 2 : this._verticalAlignment === 'bottom' ? room : 0
    let used = 0
    if (font?.texture.bitmap)
      for (const line of this.layout) {
        const left = alignOffset(this._alignment, width - line.width)
        for (const { char, x, glyph } of line.glyphs) {
          const texture = font.glyph(char)
          if (!texture) continue
          known[used] ??= new Quad()
          known[used++].show(texture.drawn, left + x + glyph.offX, top + glyph.offY, 1 / font.density)
        }
        top += this.lineHeight + this._extraLineSpacing
      }
    // Quads kept from the last drawing were changed in place, so the list is set anew only when
    // their number differs. Without a font picture `used` stays 0 and old quads go.
    if (used !== length) node.setQuads(known.slice(0, used))
    node.poseChanged()
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    if (this.isReleased) this.takeFont()
  }

  private get isReleased(): boolean {
    return !!this._current && !this._current.texture.bitmap
  }

  private takeFont(): void {
    const name = this._fontName
    if (!name) return
    const ready = resources.get(name)
    if (ready) {
      this.useFont(ready)
      return
    }
    resources.load(name).then(
      (font) => {
        // Another font may have been assigned during the load; its label must not be overwritten
        // by the late one.
        if (this._fontName === name) this.useFont(font)
      },
      (error) => console.warn(`bitmap font ${name}: ${error.message}`),
    )
  }

  private useFont(font: unknown): void {
    // A resource of another type under that name counts as no font.
    this._current = font instanceof BitmapFont ? font : null
    this.invalidateText()
  }

  protected invalidateText(): void {
    this._lines = null
    this.invalidateSize()
    this.invalidateDisplayList()
  }

  private get lineHeight(): number {
    const data = this._current?.data
    // A description without a line height falls back to the font's size.
    return data ? data.lineHeight || data.size : 0
  }

  private get layout(): BitmapLine[] {
    this._lines ??= this._content.split(/\r?\n/).map((line) => this.layOutLine(line))
    return this._lines
  }

  private layOutLine(text: string): BitmapLine {
    const line: BitmapLine = { width: 0, glyphs: [] }
    const { _current: font } = this
    if (!font) return line
    let x = 0
    // Goes by code points, as the keys of a parsed description do, so a character outside the
    // basic plane is looked up whole.
    for (const char of text) {
      const glyph = font.place(char)
      if (glyph) line.glyphs.push({ char, x, glyph })
      // Fonts drawn by hand often leave out the blank.
      const advance = glyph?.advance ?? (char === ' ' ? font.data.size / 3 : 0)
      // Unknown characters take neither room nor spacing.
      if (advance) x += advance + this._spacing
    }
    // Takes off the spacing after the last glyph: three advances of 10 with spacing 2 reach 36,
    // the line is 34 wide. An empty line would come to -2 and is held at 0.
    line.width = Math.max(0, x - this._spacing)
    return line
  }
}
