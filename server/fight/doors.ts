import { findLevel, type Level } from '../../game/shared/world/chapters'
import { ConditionKind, opensFor } from '../../game/shared/world/conditions'
import { firstQuestOf, quests } from '../../game/shared/world/quests'
import { Refusal, Status } from '../refusal'
import { type Player, playerHas } from '../world/player'

declare module '../world/player' {
  interface Player {
    /** When the player may come back to levels that he left in the middle of a fight. */
    coolings: Record<string, number>
    /** Until when the doors of levels stand open for the player, whatever they ask. */
    passes: Record<string, number>
    /** Monsters killed outside, by the level whose door they open. */
    doorKills: Record<string, number>
  }
}
playerHas(() => ({ coolings: {}, passes: {}, doorKills: {} }))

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

/** Refuses who may not enter a level yet. `isBossDead`: the one outside. */
export function checkEntry(player: Player, missionId: number, now: number, isBossDead: () => boolean): void {
  const { i, coolings, passes } = player
  const chapter = findLevel(missionId)
  if (!chapter) throw new Refusal(Status.failed, '没有这个地方')
  const wanted = i.bounty.expire > now && i.bounty.map === `main_${missionId}`
  if (i.mainTask.id < firstQuestOf(chapter.g)) throw new Refusal(Status.levelLack, '尚未开启')
  if (wanted) return
  const left = (coolings[missionId] ?? 0) - now
  if (left > 0) throw new Refusal(Status.cooling, '冷却中，剩余{time}秒', { time: left })
  const free = trusting.includes(chapter.g) || (passes[missionId] ?? 0) > now
  if (!free && !isOpen(player, chapter.level, isBossDead))
    throw new Refusal(Status.failed, '尚未满足进入条件')
}

/** The player leaves a level, in the middle of a fight or in peace; answers when he may be back. */
export function leaveLevel(player: Player, missionId: number, now: number, isFighting: boolean): number {
  openDoor(player, missionId, now + BEEN)
  return (player.coolings[missionId] = isFighting ? now + COOLING : 0)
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
