import type { UIComponent } from '../../../framework/ui/uiComponent'
import { inSession } from '../../core/session/onSessionEnd'

/** For boxes that follow boxes. Never settles when the box went because its player did: the chain ends there. */
export function closed(box: UIComponent): Promise<void> {
  return new Promise((resolve) => {
    box.exit(inSession(resolve))
  })
}
