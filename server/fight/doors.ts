import { EntryRefusal } from '../../game/shared/fight'
import { findLevel, type Level } from '../../game/shared/world/chapters'
import { ConditionKind, opensFor } from '../../game/shared/world/conditions'
import { firstQuestOf, quests } from '../../game/shared/world/quests'
import { Refusal } from '../refusal'
import { type Player, playerHas } from '../world/player'
import { coolDown } from './coolings'
import type { Place } from './place'

declare module '../world/player' {
  interface Player {
    /** Until when the doors of levels stand open for the player, whatever they ask. */
    passes: Record<string, number>
    /** Monsters killed outside, by the level whose door they open. */
    doorKills: Record<string, number>
  }
}
playerHas(() => ({ passes: {}, doorKills: {} }))

/** Behind a door one has been a moment ago, it has not closed yet. */
const BEEN = 30
/** Who leaves in the middle of a fight may not come back at once. */
const COOLING = 15
/** In these places the door looks at what only the client knows: who is dressed as a woman, who struck a pose. */
const trusting = [12, 17, 18, 21]

/** The door lets this player in for a while. */
export function openDoor({ passes }: Player, missionId: number, until: number): void {
  passes[missionId] = until
}

/** He was there a moment ago, or somebody has opened the door for him. */
export const hasPass = ({ passes }: Player, missionId: number | undefined, now: number): boolean =>
  (passes[missionId ?? 0] ?? 0) > now

/** How a level receives players: by their quests, and by what its door asks for. `isBossDead`: the one outside. */
export function doorOf(missionId: number, isBossDead: () => boolean): Place['admits'] {
  return (player, _now, isLed) => {
    const { g, level } = findLevel(missionId)!
    if (player.i.mainTask.id < firstQuestOf(g)) throw new Refusal(EntryRefusal.notYet, '尚未开启')
    if (!isLed && !trusting.includes(g) && !isOpen(player, level, isBossDead))
      throw new Refusal(EntryRefusal.closed, '尚未满足进入条件')
  }
}

/** The player leaves a level, in the middle of a fight or in peace. */
export function leaveLevel(
  player: Player,
  { missionId = 0, sceneId }: Place,
  now: number,
  isFighting: boolean,
): void {
  openDoor(player, missionId, now + BEEN)
  coolDown(player, sceneId, isFighting ? now + COOLING : 0)
}

/** Some doors open for whoever has killed enough before them. */
export function countForDoor({ doorKills }: Player, missionId: number): void {
  const behind = findLevel(missionId + 1)?.level
  const needed = behind?.condition?.[ConditionKind.kill_monster]
  if (!behind || !needed) return
  doorKills[behind.id] = Math.min(needed, (doorKills[behind.id] ?? 0) + 1)
}

function isOpen(player: Player, { id, condition }: Level, isBossDead: () => boolean): boolean {
  const { i, showList, doorKills } = player
  // The weapon's check opens with the quest that leads inside.
  const hasArmPass = () => i.mainTask.id >= quests.find(({ missionId }) => missionId === id)!.id
  return opensFor({ i, showList, hasArmPass, isBossDead, kills: () => doorKills[id] ?? 0 }, condition)
}
