import { type Quest, TaskType } from '../../game/shared/world/quests'
import type { GrowthTest } from './growth'

/** Open to men and women alike. */
const SECT = 2

/** Such quests lead to people, not into fights. */
export const isVisit = ({ type }: Quest): boolean =>
  type === TaskType.TalkToNpc1 || type === TaskType.Achievement3

/** Hears what they have to say, and joins where that is asked for. */
export async function visit(game: GrowthTest, { id, type }: Quest): Promise<void> {
  const isTalk = type === TaskType.TalkToNpc1
  if (!isTalk && game.player.i.group) return
  const { s } = await (isTalk ? game.ask('tk.e', { cId: id }) : game.ask('gp.a', { gId: SECT }))
  if (s) throw new Error(`quest ${id} cannot be done: ${s}`)
}
