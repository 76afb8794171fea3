/*
 * Ties a check box to a stored game setting: the box starts as saved, and a change is stored and
 * then reported through `changed`.
 */
import { Event } from '../../../engine/events/event'
import { tooltipTR } from '../../../framework/ui/tooltip'
import type { CheckBox } from '../../../framework/ui/widgets/toggles'
import { getGameSetValue, setGameSetValue } from '../../core/player/gameSet'
import { getUserField } from '../../core/player/userField'
import { addDisposableListener } from '../../core/util/disposables'
import { ONE_KEY_PATRON } from '../../shared/outings'
import type { PressOwner } from './pressScale'

/** A check box for doing all at once, which the player finds as he left it. */
export function bindOneKey(owner: PressOwner, box: CheckBox, setting: string, changed?: () => void): void {
  box.selected = !!getGameSetValue(setting)
  const follow = () => {
    // Only ticking needs the level; anybody may untick.
    if (box.selected && getUserField('vip') < ONE_KEY_PATRON) {
      tooltipTR('main@vip', { v: ONE_KEY_PATRON })
      box.selected = false
      // A refused tick is neither stored nor reported.
      return
    }
    // Kept as 0 or 1, which `!!` reads back above.
    setGameSetValue(setting, Number(box.selected))
    changed?.()
  }
  owner.disposeArr?.push(addDisposableListener(box, Event.CHANGE, follow))
}
