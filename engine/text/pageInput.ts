import type { Matrix, Point } from '../display/geometry'

export interface PageInputLook {
  font: string
  colour: string
  align: string
  letterSpacing: number
  lineHeight: number
  /** In stage pixels; the room above and below the letters takes taps too. */
  width: number
  height: number
  above: number
  below: number
  /** From the field's own pixels to the page's. */
  matrix: Matrix
}

export interface PageInputOwner {
  typed(value: string): void
  focusChanged(focused: boolean): void
  entered(): void
}

/** One form for all fields of the page, so that browsers recognise a name and its password as a pair. */
let form: HTMLFormElement | null = null

/**
 * A real field of the page, laid over the canvas: phones open their keyboards and input methods only for one. It is
 * seen only while it has the focus.
 */
export class PageInput {
  private readonly field: HTMLInputElement | HTMLTextAreaElement
  private composing = false
  private lastCss = ''

  constructor(
    private readonly owner: PageInputOwner,
    readonly multiline: boolean,
  ) {
    this.field = document.createElement(multiline ? 'textarea' : 'input')
    this.field.spellcheck = false
    this.field.setAttribute('autocapitalize', 'off')
    this.look(null)
    this.listen()
    if (!form) {
      form = document.createElement('form')
      form.addEventListener('submit', (event) => event.preventDefault())
      document.body.append(form)
    }
    form.append(this.field)
  }

  get value(): string {
    return this.field.value
  }
  set value(text: string) {
    if (text === this.field.value) return
    const { selectionStart } = this.field
    this.field.value = text
    // Where a character was refused, the caret stays where the player was typing.
    if (this.focused && selectionStart !== null && selectionStart < text.length)
      this.field.setSelectionRange(selectionStart, selectionStart)
  }

  get focused(): boolean {
    return document.activeElement === this.field
  }

  describe(options: { masked: boolean; autocomplete: string; numeric: boolean; name: string }): void {
    this.field.setAttribute('autocomplete', options.autocomplete)
    this.field.name = options.autocomplete === 'off' ? '' : options.autocomplete
    this.field.inputMode = options.numeric ? 'numeric' : 'text'
    this.field.setAttribute('aria-label', options.name)
    if (!this.multiline) (this.field as HTMLInputElement).type = options.masked ? 'password' : 'text'
  }

  /** The caret goes where the window was tapped; without a tap the whole text is chosen, to be typed over. */
  focus(tap?: Point): void {
    const { field } = this
    field.focus()
    if (!tap) {
      field.select()
      return
    }
    const place = document.caretPositionFromPoint?.(tap.x, tap.y)
    const caret = place?.offsetNode === field ? place.offset : field.value.length
    field.setSelectionRange(caret, caret)
  }

  blur(): void {
    this.field.blur()
  }

  /** Null hides the field; browsers still fill it in. */
  look(look: PageInputLook | null): void {
    const css = look ? fieldCss(look) : `${plainCss}width:1px;height:1px;opacity:0;pointer-events:none;`
    if (css !== this.lastCss) this.field.style.cssText = this.lastCss = css
  }

  dispose(): void {
    this.blur()
    this.field.remove()
  }

  private listen(): void {
    const { field, owner } = this
    field.addEventListener('compositionstart', () => {
      this.composing = true
    })
    field.addEventListener('compositionend', () => {
      this.composing = false
      owner.typed(field.value)
    })
    field.addEventListener('input', () => {
      // Half-typed syllables of an input method are nobody's text yet.
      if (!this.composing) owner.typed(field.value)
    })
    field.addEventListener('keydown', (event) => {
      // Keys typed here are no shortcuts of the page.
      event.stopPropagation()
      const { key, keyCode, repeat, isComposing } = event as KeyboardEvent
      // Some browsers tell only by this code that the key still belongs to the input method.
      if (key !== 'Enter' || this.multiline || isComposing || keyCode === 229) return
      // Else the field that gets the focus next would take the key as well.
      event.preventDefault()
      // A key held down too long must not run through all fields.
      if (repeat) return
      field.blur()
      owner.entered()
    })
    field.addEventListener('focus', () => owner.focusChanged(true))
    field.addEventListener('blur', () => {
      this.composing = false
      owner.focusChanged(false)
      // Phones push the page up to make room for the keyboard and may leave it there.
      window.scrollTo(0, 0)
    })
  }
}

const plainCss =
  'position:absolute;left:0;top:0;margin:0;padding:0;border:0;outline:0;background:none;box-shadow:none;' +
  'resize:none;overflow:hidden;transform-origin:0 0;appearance:none;border-radius:0;box-sizing:border-box;'

/** Laid out at the stage's size and scaled as a whole: small letters would make phones zoom into the page. */
function fieldCss(look: PageInputLook): string {
  const { font, colour, align, letterSpacing, lineHeight, width, height, above, below, matrix } = look
  const { a, b, c, d, tx, ty } = matrix
  const place = [a, b, c, d, tx, ty].map((value) => +value.toFixed(4)).join(',')
  return (
    `${plainCss}font:${font};line-height:${lineHeight}px;letter-spacing:${letterSpacing}px;color:${colour};` +
    `caret-color:${colour};text-align:${align};width:${width}px;height:${height}px;transform:matrix(${place});` +
    `padding:${above}px 0 ${below}px;`
  )
}
