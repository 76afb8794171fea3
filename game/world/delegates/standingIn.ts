import { openScene } from '../../core/fight/fightScene'
import type { FightDelegate } from './fightDelegate'

/** The scene the player stands in, whatever covers it. */
export function standingIn(): FightDelegate | null {
  return openScene() as FightDelegate | null
}
