import type { TombForm } from '../../game/shared/tomb'
import { tombIn } from '../features/tombs'
import type { World } from '../world/world'

type Round = Parameters<typeof tombIn>[3]

/** Bosses are all that a round has to be found. */
export function hideBossesOnly(world: World, form: TombForm, round: Round): void {
  for (const { i } of world.players.values()) tombIn(world, i.sId, form, round).boxNum = 0
}
