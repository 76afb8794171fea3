/** Fields that hold ids of another table's rows: table → path → table. Lists on the way are gone through. */
export const references: Record<string, Record<string, string>> = {
  level: { 'awards.propId': 'item' },
  mission: { bossId: 'monster', groupId: 'mission_region' },
  mission_region: { 'missionId.missionId': 'mission' },
  mission_daily: { bossId: 'monster' },
  equip: { 'quality.pieceId': 'item' },
  pill: {},
}

/**
 * The locale module that a table's texts go to. It must be loaded before the table is first read: the error texts are
 * needed before the login, all others after it.
 */
export const textModules: Record<string, string> = {
  default: 'base',
  server_error_code: 'other',
  item: 'item',
  equip: 'equip',
  npc: 'npc',
  monster: 'moster',
  mission: 'mission',
  mission_region: 'mission',
  mission_daily: 'mission',
  main_task: 'maintask',
  group: 'gp',
  group_position: 'gp',
  shenbing: 'shenbing',
}
