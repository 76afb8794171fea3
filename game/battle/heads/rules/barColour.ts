import { FightHeadType as Kind } from '../../../shared/fight'
import type { Fighter } from '../../fighter'

export type BarColour = 'frend_green' | 'enemy_red' | 'enemy_blue'

const enemies: readonly Kind[] = [
  Kind.Boss,
  Kind.Monster,
  Kind.EliteMonster,
  Kind.ZhenfaMonster,
  Kind.SpecialMonster,
  Kind.Top_Monster,
  Kind.Copy,
]
/** Peaceful until they strike. */
const neutral: readonly Kind[] = [
  Kind.CommonNpc,
  Kind.ROLE_TOWER,
  Kind.ROLE_BOSS_TOWER,
  Kind.Monster_Npc,
  Kind.HELP_NPC,
  Kind.PickMonster,
  Kind.GroupDefMonster_Npc,
]

/** How the fighter stands to the player, and whom the player has chosen to spare. */
export interface Relation {
  isMe: boolean
  isMyGuild: boolean
  isMyServer: boolean
  /** The scene belongs to several servers. */
  isCross: boolean
  /** The player's settings: 1 strikes the own guild as well. */
  atkRange?: number
  /** Between servers 2 spares the own one, 0 the own guild. */
  crossAtkRange?: number
}

/** Friend, enemy, or somebody who may be attacked. */
export function barColour({ type, isAtk, forceFriend }: Fighter, relation: Relation): BarColour {
  if (forceFriend) return 'frend_green'
  if (enemies.includes(type) || (isAtk && (neutral.includes(type) || type === Kind.Player)))
    return 'enemy_red'
  if (type === Kind.Player) return isSpared(relation) ? 'frend_green' : 'enemy_blue'
  return type === Kind.Biaoche && !relation.isMe ? 'enemy_blue' : 'frend_green'
}

function isSpared({ isMe, isMyGuild, isMyServer, isCross, atkRange, crossAtkRange }: Relation): boolean {
  if (isMe) return true
  if (!isCross) return isMyGuild && atkRange !== 1
  return (crossAtkRange === 2 && isMyServer) || (crossAtkRange === 0 && isMyGuild)
}
