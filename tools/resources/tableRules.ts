/** Fields that hold ids of another table's rows: table → path → table. Lists on the way are gone through. */
export const references: Record<string, Record<string, string>> = {
  level: { 'awards.propId': 'item' },
  main_task: { missionId: 'mission', bossId: 'monster', npc: 'npc', nextId: 'main_task' },
  map: { groupId: 'map', showTaskId: 'main_task', entTaskId: 'main_task' },
  mission: {
    bossId: 'monster',
    monsterId: 'monster',
    taskBossId: 'monster',
    taskMonsterId: 'monster',
    groupId: 'mission_region',
    next: 'mission',
    npc: 'npc',
  },
  mission_region: { 'missionId.missionId': 'mission', missionGroup: 'map' },
  mission_daily: { bossId: 'monster' },
  equip: { 'quality.pieceId': 'item' },
  pill: {},
  worldboss: { id: 'monster' },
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
  map: 'mission',
  group: 'gp',
  group_position: 'gp',
  shenbing: 'shenbing',
}
