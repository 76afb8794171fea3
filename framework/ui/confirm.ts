import type { DisplayObject } from '../../engine/display/displayObject'
import { HtmlTextParser } from '../../engine/text/htmlTextParser'
import type { Label } from '../../engine/text/label'
import type { SkinClass } from '../../engine/ui/skin'
import { tr } from '../data/locale'
import { put } from '../runtime/events'
import { style } from './style'
import { UI } from './ui'
import { type ShowAnimation, UIComponent } from './uiComponent'

export type ConfirmAnswer = 'yes' | 'no' | 'close'

/** What a dialog asks. What is left out comes from the style; an empty button text hides the button. */
export interface ConfirmOptions {
  /** A locale key or text, with markup. */
  text?: string
  title?: string
  yes?: string | null
  no?: string | null
  showClose?: boolean
  showYes?: boolean
  showNo?: boolean
  /** Set by the dialog. */
  showButtonGroup?: boolean
  skinName?: string | SkinClass
  animation?: ShowAnimation
}

type Transform = (options: ConfirmOptions, dialog: ConfirmDialog) => ConfirmOptions

const markup = new HtmlTextParser()

export class ConfirmDialog extends UIComponent {
  declare yesBtn?: DisplayObject | null
  declare noBtn?: DisplayObject | null
  declare closeBtn?: DisplayObject | null
  declare textLabel?: Label | null
  options: ConfirmOptions | null = null
  private callback: ((answer: ConfirmAnswer) => unknown) | null = null

  constructor() {
    super()
    this.skinName = style.confirm.skinName
  }

  /** Resolves with the answer, which also removes the dialog. */
  promise(removeOnAnswer = true): Promise<ConfirmAnswer> {
    return new Promise((resolve) => {
      this.setCallback((answer) => {
        resolve(answer)
        if (removeOnAnswer) UI.remove(this)
      })
    })
  }

  /** The caller removes the dialog itself. */
  setCallback(callback: (answer: ConfirmAnswer) => unknown): void {
    this.callback = callback
  }

  override onReady(given: ConfirmOptions, transform?: Transform | null): void {
    const skin = given.skinName || style.confirm.skinName
    if (skin !== this.skinName) {
      // The other skin makes it ready once more.
      this.skinName = skin
      return
    }
    fillDefaults(given)
    this.setName('ConfirmSkin')
    const options = transform ? transform(given, this) : given
    this.options = options
    if (options.animation) this.setAnimation(options.animation)
    this.answerOn(this.noBtn, 'no')
    this.answerOn(this.yesBtn, 'yes')
    this.answerOn(this.closeBtn, 'close')
    this.setData(options)
    if (this.textLabel && options.text) this.textLabel.textFlow = markup.parser(tr(options.text))
  }

  override onExit(): void {
    this.callback = null
    put('remove_confirm')
  }

  private answerOn(part: DisplayObject | null | undefined, answer: ConfirmAnswer): void {
    if (part) this.tap(part, () => this.callback?.(answer))
  }
}

function fillDefaults(options: ConfirmOptions): void {
  const { yes, no, title, defaultShowClose } = style.confirm
  if (options.yes === undefined) options.yes = yes
  if (options.no === undefined) options.no = no
  options.title ??= title
  options.showClose ??= defaultShowClose
  options.showYes ??= !!options.yes
  options.showNo ??= !!options.no
  options.showButtonGroup = options.showNo || options.showYes
}

/** Asks the player and gives the answer. A dialog removed without one never settles. */
export function confirm(options: ConfirmOptions | string): Promise<ConfirmAnswer> {
  return getConfirm(options).promise()
}

/** Opens the dialog for callers who want to follow it themselves. */
export function getConfirm(options: ConfirmOptions | string, transform?: Transform | null): ConfirmDialog {
  return UI.openTopBox(ConfirmDialog, typeof options === 'string' ? { text: options } : options, transform)
}
