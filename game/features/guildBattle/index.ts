export { GuildBattleManager } from './plan/guildBattleManager'
