import { SystemText } from '../../../game/shared/chat'
import {
  GUILD_BOSS_FIGHTS,
  type GuildBossRow,
  guildBosses,
  isGuildBossHour,
} from '../../../game/shared/guild/bosses'
import { ELDER } from '../../../game/shared/guild/roles'
import { monsters } from '../../../game/shared/world/monsters'
import { DAY, nextDay, ZONE } from '../../clock'
import { bossHp, challenge, currentBoss } from '../../fight/guildBosses'
import { Refusal, Status } from '../../refusal'
import { sayToGuild } from '../../world/chat'
import { ranked } from '../../world/competitions'
import { type Guild, guildOf, matesOf, tellGuild } from '../../world/guilds'
import { give } from '../../world/holdings'
import { type Player, playerHas } from '../../world/player'
import { hasBoard } from '../ranks'
import type { Call, Game, Routes } from '../route'
import { ownGuild } from './ownGuild'

declare module '../../world/player' {
  interface Player {
    /** Against bosses of his guilds today. */
    guildBossFights: number
  }
}
const none = () => ({ guildBossFights: 0 })
playerHas(none, { day: none })

const BOSS_OPENED = 43

/** Members by what they have taken from a boss today. */
hasBoard('guildBoss', ({ world, player, params }) => {
  const guild = guildOf(world, player)
  const hurt = guild?.bosses[params.int('cId')]?.hurt ?? {}
  return guild ? ranked(matesOf(world, guild), ({ i }) => hurt[i.uId] ?? 0) : []
})

export const guildBossRoutes: Routes = {
  'lg.fd': ({ world, player, view }) =>
    view.follow('GuildBoss.getInfo', () => {
      const guild = guildOf(world, player)
      return { fnum: player.guildBossFights, i: guild ? statesOf(guild) : {} }
    }),

  'lg.ff': (call) => {
    const guild = ownGuild(call, ELDER)
    openBoss(call, guild, bossIn(call, guild), call.player)
    return {}
  },

  'lg.fa': (call) => {
    const guild = ownGuild(call)
    const { player } = call
    const row = bossIn(call, guild)
    if (!guild.bosses[row.id]!.isOpen) throw new Refusal(Status.failed, '该首领尚未开启')
    return fightBoss(call, guild, row, player)
  },
}

function statesOf(guild: Guild) {
  const pg = currentBoss(guild)
  return Object.fromEntries(
    Object.values(guildBosses).map((row) => {
      const { isOpen, hp } = guild.bosses[row.id]!
      return [row.id, { isOpen, hp, mhp: bossHp(row), pg }]
    }),
  )
}

/** The one whose turn it is, at an hour when he fights. */
function bossIn({ params, clock }: Call, guild: Guild): GuildBossRow {
  const row = guildBosses[params.int('cId')]
  if (!row) throw new Refusal(Status.badParams, '参数错误：{name}', { name: 'cId' })
  if (!isBossHour(clock.seconds)) throw new Refusal(Status.failed, '不在挑战时间内')
  if (!guild.bosses[row.id]!.hp) throw new Refusal(Status.failed, '该首领已被击败')
  if (currentBoss(guild) !== row.id) throw new Refusal(Status.failed, '请先击败前一位首领')
  return row
}

export const isBossHour = (now: number): boolean => isGuildBossHour(now - nextDay(now, ZONE) + DAY)

/** Of what members have given, for all of them. Whoever does it hears of it by his answer. */
export function openBoss(game: Game, guild: Guild, row: GuildBossRow, by: Player): void {
  const state = guild.bosses[row.id]!
  if (state.isOpen) throw new Refusal(Status.failed, '该首领已开启')
  if (guild.lv < row.lv) throw new Refusal(Status.failed, '帮会{lv}级可开启', { lv: row.lv })
  if (guild.wealth < row.cost) throw new Refusal(Status.failed, '帮会通宝不足')
  guild.wealth -= row.cost
  state.isOpen = 1
  const { name } = monsters[row.bossId]!
  tellGuild(game, guild, 'push.msg', { mtype: BOSS_OPENED, msg: { name, cId: row.id } }, by)
  sayToGuild(game, guild, SystemText.guildBossOpened, { name })
}

export function fightBoss(game: Game, guild: Guild, row: GuildBossRow, player: Player) {
  if (player.guildBossFights >= GUILD_BOSS_FIGHTS) throw new Refusal(Status.failed, '今日挑战次数已用完')
  player.guildBossFights++
  const record = challenge(game, guild, row, player)
  return { ...record, awds: give(player, row.awards) }
}
