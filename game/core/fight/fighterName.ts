import { getConfig } from '../../../framework/data/tables'
import { type FightRole, FightHeadType as Kind } from '../../shared/fight'

const tables: { readonly [Type in Kind]?: string } = {
  [Kind.Boss]: 'monster_json',
  [Kind.GroupDefMonster_Npc]: 'monster_json',
  [Kind.Monster]: 'monster_json',
  [Kind.EliteMonster]: 'monster_json',
  [Kind.Monster_Npc]: 'monster_json',
  [Kind.ROLE_TOWER]: 'monster_json',
  [Kind.ROLE_BOSS_TOWER]: 'monster_json',
  [Kind.SpecialMonster]: 'monster_json',
  [Kind.ZhenfaMonster]: 'monster_json',
  [Kind.PickMonster]: 'monster_json',
  [Kind.PickCrossThread]: 'monster_json',
  [Kind.No_Attack_Monster]: 'monster_json',
  [Kind.Top_Monster]: 'monster_json',
  [Kind.Npc]: 'npc_json',
  [Kind.HELP_NPC]: 'npc_json',
  [Kind.CommonNpc]: 'npc_json',
  [Kind.ROLE_PATROL_NPC]: 'npc_json',
  [Kind.PickItem]: 'item_json',
  [Kind.TaskItem]: 'item_json',
}

/** Whose rows say what fighters of a kind are. Copies of players have a table of their own where the arena is there. */
export function fighterTable(type: Kind | undefined): string | undefined {
  if (type === Kind.Copy) return getConfig('robot_arena_json') ? 'robot_arena_json' : 'npc_json'
  return type && tables[type]
}

/** The name in the table of its kind, else the one it brought along. */
export function getFighterName({
  type,
  cId,
  name,
}: Partial<Pick<FightRole, 'type' | 'cId' | 'name'>>): string {
  const table = cId ? fighterTable(type) : undefined
  return (table && getConfig<{ name?: string }>(table, cId)?.name) || name || ''
}
