import { Event } from '../../../engine/events/event'
import { TextInput as EngineTextInput } from '../../../engine/ui/controls'
import { tr } from '../../data/locale'
import { is } from '../../runtime/is'

export class TextInput extends EngineTextInput {
  override get prompt(): string {
    return super.prompt
  }
  override set prompt(value: string) {
    super.prompt = tr(value)
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    if (is.web()) this.addEventListener(Event.FOCUS_OUT, scrollPageBack, this)
  }

  protected override onRemoveFromStage(): void {
    this.removeEventListener(Event.FOCUS_OUT, scrollPageBack, this)
    super.onRemoveFromStage()
  }
}

/** On-screen keyboards push the page up and leave it there. */
function scrollPageBack(): void {
  try {
    document.body.scrollTo(0, 0)
    if (window.parent !== window) window.parent.document.body.scrollTo(0, 0)
  } catch (error) {
    // The page around the game may be somebody else's.
    console.error(error)
  }
}
