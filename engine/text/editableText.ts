/*
 * Lets a label be typed into by laying a page input over it while it has the focus. A tap or
 * setFocus creates the input if needed, places it and focuses it; the input reports back through
 * typed, focusChanged and entered, which update the label and dispatch its events. While focused,
 * a tick recomputes the input's place and look from the label's current state. The label stops
 * drawing its letters during that time, so its text and the input's value have to be kept equal.
 */
import { Matrix, Point } from '../display/geometry'
import { TouchEvent } from '../display/touch'
import { Event } from '../events/event'
import { addTick, removeTick } from '../time/frame'
import { cssFont } from './fonts'
import { Label } from './label'
import { pageBaseline } from './measure'
import { PageInput, type PageInputOwner } from './pageInput'
import type { TextElement } from './textElement'
import { baseline, cssColour } from './textPicture'

/** Phones send the mouse events of a tap after it: they would take the focus from the field that it opened. */
const keepFocus = (event: MouseEvent) => event.preventDefault()

/** A text that can be typed into: a real page input lies over it while it has the focus. FOCUS_IN, FOCUS_OUT, CHANGE, ENTER_KEY. */
export class EditableText extends Label implements PageInputOwner {
  maxLength = 0
  editable = true
  private _hint = ''
  private _hintColour = 0x9a9a9a
  /**
   * Tested against one character at a time; `_allowedSource` keeps the value as it was assigned,
   * for the getter.
   */
  private _allowed: RegExp | null = null
  private _allowedSource: RegExp | string | null = null
  private _hidden = false
  private _fillIn = 'off'
  private _input: PageInput | null = null
  private _hasFocus = false

  constructor(text?: string) {
    super(text)
    this.multiline = false
    this.addEventListener(TouchEvent.TAP, this.tapped, this)
  }

  override get text(): string {
    return super.text
  }
  override set text(value: string) {
    super.text = value
    // The base constructor can come here before this class's fields exist; `_input` is then
    // undefined and skipped. The value is read back from the base, which turns null into an empty
    // string.
    if (this._input) this._input.value = super.text
  }

  get prompt(): string {
    return this._hint
  }
  set prompt(value: string) {
    this._hint = value ?? ''
    this.invalidateText()
  }
  get promptColor(): number {
    return this._hintColour
  }
  set promptColor(value: number) {
    this._hintColour = +value
    this.invalidateText()
  }

  /** Characters that may be typed, such as /[0-9]/. Also settable as the text "0-9". */
  get accepts(): RegExp | string | null {
    return this._allowedSource
  }
  set accepts(value: RegExp | string | null) {
    this._allowedSource = value
    // A string becomes the inside of a character class: "0-9" gives [0-9]. Backslash and "]" are
    // escaped, while "-" and a leading "^" keep their meaning there. From a RegExp the flags g and
    // y are dropped, since with them test() remembers its last position and would give changing
    // answers for the same character.
    if (!value) this._allowed = null
    else if (typeof value === 'string')
      this._allowed = new RegExp(`[${value.replace(/[\\\]]/g, '\\$&')}]`, 'u')
    else this._allowed = new RegExp(value.source, value.flags.replace(/[gy]/g, ''))
  }

  get masked(): boolean {
    return this._hidden
  }
  set masked(value: boolean) {
    this._hidden = !!value
    this.invalidateText()
    this.describeInput()
  }

  /** Hint for the browser's own help: "username", "current-password", "new-password", "off". */
  get autocomplete(): string {
    return this._fillIn
  }
  set autocomplete(value: string) {
    this._fillIn = value || 'off'
    this.describeInput()
    // On stage a field that can be filled in gets its input at once, not only at the first tap.
    if (this.stage) this.prepareInput()
  }

  get focused(): boolean {
    return this._hasFocus
  }

  /** Typing replaces what stands there; a tap sets the caret instead. */
  setFocus(): void {
    this.focusInput()
  }

  /** @internal */
  typed(value: string): void {
    const text = this.accept(value)
    // Written back even when the label's text stays the same: the input still holds the refused
    // character and has to lose it. In that case no CHANGE follows.
    this._input!.value = text
    if (text === this.text) return
    this.text = text
    this.dispatch(Event.CHANGE)
  }

  /** @internal */
  focusChanged(focused: boolean): void {
    // Repeated reports are ignored, so the tick and the listeners are added and removed in pairs
    // and each event comes once.
    if (focused === this._hasFocus) return
    this._hasFocus = focused
    this.invalidateText()
    if (focused) {
      addTick(this.followPlace, this)
      // A touch that begins elsewhere on the stage ends the typing through leave.
      this.stage?.addEventListener(TouchEvent.BEGIN, this.leave, this, true)
      this.stage?.canvas.addEventListener('mousedown', keepFocus)
      this.dispatch(Event.FOCUS_IN)
    } else {
      removeTick(this.followPlace, this)
      this.stage?.removeEventListener(TouchEvent.BEGIN, this.leave, this, true)
      this.stage?.canvas.removeEventListener('mousedown', keepFocus)
      this._input?.look(null)
      this.dispatch(Event.FOCUS_OUT)
    }
  }

  /** @internal */
  entered(): void {
    this.dispatch(Event.ENTER_KEY)
  }

  protected override get shownElements(): readonly TextElement[] {
    const { text } = this
    // An empty field shows the prompt in its own colour, unmasked even in a masked field. Masked
    // text gets one dot for each UTF-16 unit, so a character outside the basic plane shows two.
    if (!text) return [{ text: this._hint ?? '', style: { textColor: this._hintColour } }]
    return this._hidden ? [{ text: '•'.repeat(text.length) }] : super.shownElements
  }

  /** Long texts end at the field's edge. */
  protected override get clipped(): boolean {
    return true
  }

  protected override get lettersHidden(): boolean {
    // With the focus but no text the label goes on drawing the prompt.
    return this._hasFocus && !!this.text
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    this.prepareInput()
  }

  protected override onRemoveFromStage(): void {
    this._input?.dispose()
    // Comes before the base class's part, because the listeners are removed through `this.stage`,
    // and before `_input` is cleared, which it still uses. FOCUS_OUT is thus sent also when a
    // focused field is taken away.
    this.focusChanged(false)
    this._input = null
    super.onRemoveFromStage()
  }

  /** Fields that the browser may fill in have to be on the page before anyone types. */
  private prepareInput(): void {
    if (this._fillIn !== 'off') this.needInput()
  }

  private needInput(): void {
    // The kind of input is fixed when it is created, so after a change of `multiline` it is
    // replaced and filled with the current text.
    if (this._input && this._input.multiline !== this.multiline) {
      this._input.dispose()
      this._input = null
    }
    if (this._input) return
    this._input = new PageInput(this, this.multiline)
    this._input.value = this.text
    this.describeInput()
  }

  private describeInput(): void {
    const { _allowed: allowed } = this
    // Whether only digits are accepted is tried with samples: "0" has to pass, a Latin and a
    // Chinese letter have to fail. Without a filter it is false.
    this._input?.describe({
      masked: this._hidden,
      autocomplete: this._fillIn,
      numeric: !!allowed && allowed.test('0') && !allowed.test('a') && !allowed.test('中'),
      name: this._hint,
    })
  }

  private tapped({ stageX, stageY }: TouchEvent): void {
    const { canvas, pageScale } = this.stage!
    const { left, top } = canvas.getBoundingClientRect()
    // Stage units become page pixels: with the canvas at left 10 and a pageScale of 2, stageX 300
    // gives 160.
    this.focusInput(new Point(left + stageX / pageScale, top + stageY / pageScale))
  }

  private focusInput(tap?: Point): void {
    if (!this.editable || !this.stage) return
    this.needInput()
    // Places the input before it takes the focus; the tick that follows the label starts only in
    // focusChanged.
    this.followPlace()
    this._input!.focus(tap)
  }

  private leave(): void {
    this._input?.blur()
  }

  /** The field moves with its panel, the window and the keyboard. */
  private followPlace(): void {
    const { stage, _input: input } = this
    if (!stage || !input) return
    const { width, height, size } = this
    const lineHeight = this.multiline ? size + this.lineSpacing : size * 1.5
    const room = height - (this.textHeight || size)
    const share = this.verticalAlign === 'middle' ? 0.5 : this.verticalAlign === 'bottom' ? 1 : 0
    const font = cssFont(this.textStyle)
    // The line is laid so that its letters stand where they are drawn without the focus.
    const letters = (this.multiline ? 0 : room * share) + size * baseline - pageBaseline(font, lineHeight)
    // The input covers both the field and its line. Height 60, letters 7 and a line of 45 give a
    // box from 0 to 60 with 7 above and 8 below; height 36 and letters -5 give a box from -5 to 40
    // with none.
    const top = Math.min(0, letters)
    const bottom = Math.max(height, letters + lineHeight)
    input.look({
      font,
      colour: cssColour(this.textColor),
      align: this.textAlign,
      letterSpacing: this.letterSpacing,
      lineHeight,
      width,
      height: bottom - top,
      above: letters - top,
      below: this.multiline ? 0 : bottom - letters - lineHeight,
      matrix: this.pageMatrix(top),
    })
  }

  private pageMatrix(top: number): Matrix {
    const { left, top: pageTop } = this.stage!.canvas.getBoundingClientRect()
    const scale = 1 / this.stage!.pageScale
    // Three points one unit apart give the label's axes on the stage, so scaling and rotation by
    // its parents reach the input too. The origin lies at `top`, where the input's box begins.
    const origin = this.toGlobal(0, top)
    const right = this.toGlobal(1, top)
    const down = this.toGlobal(0, top + 1)
    return new Matrix(
      (right.x - origin.x) * scale,
      (right.y - origin.y) * scale,
      (down.x - origin.x) * scale,
      (down.y - origin.y) * scale,
      left + window.scrollX + origin.x * scale,
      pageTop + window.scrollY + origin.y * scale,
    )
  }

  private accept(value: string): string {
    const { _allowed: allowed, maxLength } = this
    let text = ''
    for (const char of value) {
      // The limit counts UTF-16 units but never splits a character: with maxLength 3, "ab"
      // followed by an emoji of two units stays "ab". 0 means no limit.
      if (maxLength > 0 && text.length + char.length > maxLength) break
      // Line ends pass whatever the filter says.
      if (!allowed || allowed.test(char) || char === '\n') text += char
    }
    return text
  }
}
