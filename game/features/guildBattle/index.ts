export { GuildBattleManager } from './plan/guildBattleManager'
export { GuildBattleDelegate, gbd } from './scenes/guildBattleDelegate'
