import type { FightAward, FightOverPush } from '../../shared/fight'

/** The end of a boss that belonged to a guild: what the guild and what each player won. */
interface GuildBossOver extends FightOverPush {
  guildAwards?: FightAward[]
  personAwards?: FightAward[]
  /** The owner's extra, in the same two parts. */
  guildOw?: FightAward[]
  personOw?: FightAward[]
  ownerPlayer?: object
}

/** Results show both parts as one. */
export function normalizeBossAward<Over extends GuildBossOver>(over: Over): Over {
  if (!over.guildAwards) return over
  const { guildAwards, personAwards = [], guildOw = [], personOw = [], ownerPlayer } = over
  return {
    ...over,
    ownerAwds: [...guildOw, ...personOw],
    awds: [...guildAwards, ...personAwards],
    ...(ownerPlayer && { ownerPlayer: { ...ownerPlayer } }),
  }
}
