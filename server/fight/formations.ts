import { formationBonus } from '../../game/shared/guild/formations'
import type { Scene } from './scene'

const CAUSE = 'formation'

/**
 * Members of a guild who stand together are stronger, as long as they live. It holds where everybody may meet; heads show
 * it there.
 */
export function formUp(scene: Scene): void {
  const { missionId, cross } = scene.place
  if (!missionId && !cross) return
  const players = scene.players()
  const mates = new Map<number, number>()
  for (const { guild } of players) if (guild) mates.set(guild, (mates.get(guild) ?? 0) + 1)
  for (const fighter of players) {
    const { guild = 0, tacticType = 0, tacticLv = 0 } = fighter
    const bonus = formationBonus(tacticType, tacticLv, mates.get(guild) ?? 0)
    const held = fighter.own.changes.get(CAUSE)
    if (bonus?.atk !== held?.atk || bonus?.hp !== held?.hp) scene.strengthen(fighter, CAUSE, bonus)
  }
}
