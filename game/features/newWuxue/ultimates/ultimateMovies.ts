/*
 * Plays an ultimate's animation in a given container, by default after starting a light whose name
 * holds the player's group. Callers can leave the light out, and both movies get the same parent
 * and context.
 */
import type { DisplayContainer } from '../../../../engine/display/displayContainer'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { getUserField } from '../../../core/player/userField'
import type { UltimateKind } from '../../../models/newWuxue/jueXueRules'
import { playMovie } from '../../../ui/widgets/playMovie'
import { movieOf } from './ultimateTexts'

/** The sign of an ultimate before the light of its sect. */
export function showUltimate(
  kind: UltimateKind,
  parent: DisplayContainer,
  context: { disposeArr: Disposable[] },
  withLight = true,
): void {
  // Extras are spread last, so they win over the shared settings.
  const play = (movie: string, more = {}) =>
    playMovie({ movie, parent, context, playTimes: 0, pool: false, ...more })
  if (withLight) play(`unique_skill_light_${getUserField('group')}_ske_json`, { scale: 1.6, y: 105 })
  play(movieOf(kind))
}
