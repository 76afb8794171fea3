import { Event } from '../../../engine/events/event'
import type { Disposable } from '../../../framework/runtime/disposable'
import type { TextInput } from '../../../framework/ui/widgets/textInput'

/**
 * The keys of a dialog with fields: Enter goes on to the next one and after the last does what the dialog is for, Tab goes
 * round.
 */
export class FieldKeys implements Disposable {
  constructor(
    private readonly fields: TextInput[],
    private readonly finish: () => unknown,
  ) {
    for (const field of fields) field.addEventListener(Event.ENTER_KEY, this.goOn, this)
    window.addEventListener('keydown', this.pressed, true)
  }

  dispose(): void {
    for (const field of this.fields) field.removeEventListener(Event.ENTER_KEY, this.goOn, this)
    window.removeEventListener('keydown', this.pressed, true)
  }

  private goOn({ currentTarget }: Event): void {
    const next = this.fields[this.fields.indexOf(currentTarget as TextInput) + 1]
    if (next) next.setFocus()
    else this.finish()
  }

  /** The page's own order would lead into dialogs that lie under this one. */
  private readonly pressed = (event: KeyboardEvent): void => {
    if (event.key !== 'Tab' || event.ctrlKey || event.altKey || event.metaKey) return
    event.preventDefault()
    const { fields } = this
    if (event.isComposing || isCovered(fields[0])) return
    const from = fields.findIndex(({ focused }) => focused)
    const to = event.shiftKey ? Math.max(from, 0) - 1 : from + 1
    fields.at(to % fields.length)!.setFocus()
  }
}

function isCovered(field: TextInput): boolean {
  const { x, y } = field.toGlobal(field.width / 2, field.height / 2)
  return !field.stage?.hit(x, y)?.isInside(field)
}
