import { Matrix } from '../display/geometry'
import { TouchEvent } from '../display/touch'
import { Event } from '../events/event'
import { addTick, removeTick } from '../time/frame'
import { cssFont } from './fonts'
import { Label } from './label'
import { PageInput, type PageInputOwner } from './pageInput'
import type { TextElement } from './textElement'
import { cssColour } from './textPicture'

/** A text that can be typed into: a real page input lies over it while it has the focus. FOCUS_IN, FOCUS_OUT, CHANGE. */
export class EditableText extends Label implements PageInputOwner {
  maxLength = 0
  editable = true
  private hint = ''
  private hintColour = 0x9a9a9a
  private allowed: RegExp | null = null
  private allowedSource: RegExp | string | null = null
  private hidden = false
  private fillIn = 'off'
  private input: PageInput | null = null
  private hasFocus = false

  constructor(text?: string) {
    super(text)
    this.multiline = false
    this.addEventListener(TouchEvent.TAP, this.setFocus, this)
  }

  override get text(): string {
    return super.text
  }
  override set text(value: string) {
    super.text = value
    if (this.input) this.input.value = super.text
  }

  get prompt(): string {
    return this.hint
  }
  set prompt(value: string) {
    this.hint = value ?? ''
    this.invalidateText()
  }
  get promptColor(): number {
    return this.hintColour
  }
  set promptColor(value: number) {
    this.hintColour = +value
    this.invalidateText()
  }

  /** Characters that may be typed, such as /[0-9]/. Also settable as the text "0-9". */
  get accepts(): RegExp | string | null {
    return this.allowedSource
  }
  set accepts(value: RegExp | string | null) {
    this.allowedSource = value
    if (!value) this.allowed = null
    else if (typeof value === 'string')
      this.allowed = new RegExp(`[${value.replace(/[\\\]]/g, '\\$&')}]`, 'u')
    else this.allowed = new RegExp(value.source, value.flags.replace(/[gy]/g, ''))
  }

  get masked(): boolean {
    return this.hidden
  }
  set masked(value: boolean) {
    this.hidden = !!value
    this.invalidateText()
    this.describeInput()
  }

  /** Hint for the browser's own help: "username", "current-password", "new-password", "off". */
  get autocomplete(): string {
    return this.fillIn
  }
  set autocomplete(value: string) {
    this.fillIn = value || 'off'
    this.describeInput()
    if (this.stage) this.prepareInput()
  }

  get focused(): boolean {
    return this.hasFocus
  }

  setFocus(): void {
    if (!this.editable || !this.stage) return
    this.needInput()
    this.followPlace()
    this.input!.focus()
  }

  /** @internal */
  typed(value: string): void {
    const text = this.accept(value)
    this.input!.value = text
    if (text === this.text) return
    this.text = text
    this.dispatch(Event.CHANGE)
  }

  /** @internal */
  focusChanged(focused: boolean): void {
    if (focused === this.hasFocus) return
    this.hasFocus = focused
    this.invalidateText()
    if (focused) {
      addTick(this.followPlace, this)
      this.stage?.addEventListener(TouchEvent.BEGIN, this.leave, this, true)
      this.dispatch(Event.FOCUS_IN)
    } else {
      removeTick(this.followPlace, this)
      this.stage?.removeEventListener(TouchEvent.BEGIN, this.leave, this, true)
      this.input?.look(null)
      this.dispatch(Event.FOCUS_OUT)
    }
  }

  protected override get shownElements(): readonly TextElement[] {
    const { text } = this
    if (!text) return [{ text: this.hint ?? '', style: { textColor: this.hintColour } }]
    return this.hidden ? [{ text: '●'.repeat(text.length) }] : super.shownElements
  }

  /** Long texts end at the field's edge. */
  protected override get clipped(): boolean {
    return true
  }

  protected override get lettersHidden(): boolean {
    return this.hasFocus && !!this.text
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    this.prepareInput()
  }

  protected override onRemoveFromStage(): void {
    this.input?.dispose()
    this.focusChanged(false)
    this.input = null
    super.onRemoveFromStage()
  }

  /** Fields that the browser may fill in have to be on the page before anyone types. */
  private prepareInput(): void {
    if (this.fillIn !== 'off') this.needInput()
  }

  private needInput(): void {
    if (this.input && this.input.multiline !== this.multiline) {
      this.input.dispose()
      this.input = null
    }
    if (this.input) return
    this.input = new PageInput(this, this.multiline)
    this.input.value = this.text
    this.describeInput()
  }

  private describeInput(): void {
    const { allowed } = this
    this.input?.describe({
      masked: this.hidden,
      autocomplete: this.fillIn,
      numeric: !!allowed && allowed.test('0') && !allowed.test('a') && !allowed.test('中'),
      name: this.hint,
    })
  }

  private leave(): void {
    this.input?.blur()
  }

  /** The field moves with its panel, the window and the keyboard. */
  private followPlace(): void {
    const { stage, input } = this
    if (!stage || !input) return
    const { width, height, size } = this
    const lineHeight = this.multiline ? size + this.lineSpacing : size * 1.5
    const room = height - (this.textHeight || size)
    const share = this.verticalAlign === 'middle' ? 0.5 : this.verticalAlign === 'bottom' ? 1 : 0
    // A page's line is higher than the letters' square, evenly above and below.
    const top = (this.multiline ? 0 : room * share) - (lineHeight - size) / 2
    input.look({
      font: cssFont(this.textStyle),
      colour: cssColour(this.textColor),
      align: this.textAlign,
      letterSpacing: this.letterSpacing,
      lineHeight,
      width,
      height: this.multiline ? height - top : lineHeight,
      matrix: this.pageMatrix(top),
    })
  }

  private pageMatrix(top: number): Matrix {
    const { left, top: pageTop } = this.stage!.canvas.getBoundingClientRect()
    const scale = 1 / this.stage!.pageScale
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
    const { allowed, maxLength } = this
    let text = ''
    for (const char of value) {
      if (maxLength > 0 && text.length + char.length > maxLength) break
      if (!allowed || allowed.test(char) || char === '\n') text += char
    }
    return text
  }
}
