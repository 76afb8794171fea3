import { between } from '../../game/shared/chance'
import { ELDER, LEADER, MEMBER } from '../../game/shared/guild/roles'
import type { Game } from '../routes/route'
import { Agenda } from '../world/agenda'
import { isResident, residentsOf } from '../world/areas'
import { type Player, playerHas } from '../world/player'
import { accept, apply, hearOfDeeds, refuse } from './guildDeeds'
import { appoint, enterGuild, findGuild, type Guild, guildHas, guildsOf, isFull, leaderOf } from './guilds'
import { callToRoom } from './rooms'

/** Residents come to the guilds of players, and take players into theirs: who plays alone finds both alive. */

declare module './guilds' {
  interface Guild {
    /** So many residents have come by themselves to a player's guild, or asked to. */
    seekers: number
  }
}
declare module '../world/player' {
  interface Player {
    /** Somebody has called him to swear brotherhood today. */
    isCalled: boolean
  }
}
declare module '../world/agenda' {
  interface Due {
    guildAnswers: { guild: number; uId: number }
    guildIsSought: { guild: number }
    guildCalls: { uId: number }
  }
}
guildHas(() => ({ seekers: 0 }), {
  joined: (game, guild, player) => {
    if (guild.members[player.i.uId] === LEADER && !isResident(player)) plan(game, guild, SOON)
  },
})
const notCalled = () => ({ isCalled: false })
playerHas(notCalled, { day: notCalled })

/** It is for players to say who comes to their own guilds. */
function isResidents(game: Game, guild: Guild): boolean {
  const leader = leaderOf(game.world, guild)
  return !!leader && isResident(leader)
}

hearOfDeeds({
  applied(game, guild, { i: { uId } }) {
    const { world, clock } = game
    if (!world.isTalkative || !isResidents(game, guild)) return
    world.agenda.at(clock.seconds + between(3, 8), 'guildAnswers', { guild: guild.id, uId })
  },

  /** Whoever does something for a guild of residents soon helps to run it. */
  gave(game, guild, player) {
    const { uId } = player.i
    const isFree = !Object.values(guild.members).includes(ELDER)
    if (!isFree || guild.members[uId] !== MEMBER || isResident(player) || !isResidents(game, guild)) return
    appoint(guild, uId, ELDER)
    game.push(uId, 'upush.uc', { role: ELDER })
  },
})

Agenda.on('guildAnswers', ({ guild: id, uId }, game) => {
  const [guild, player] = [findGuild(game.world, id), game.world.players.get(uId)]
  if (!player || !guild?.applications.some((application) => application.uId === uId)) return
  if (player.i.lv < guild.limitLv || isFull(guild)) refuse(game, guild, uId)
  else accept(game, guild, player)
})

// Guilds that players have founded

const SOON = 20
const MOST_SEEKERS = 5

function plan({ world, clock }: Game, { id: guild }: Guild, seconds: number): void {
  if (world.isTalkative) world.agenda.at(clock.seconds + seconds, 'guildIsSought', { guild })
}

Agenda.on('guildIsSought', ({ guild: id }, game) => {
  const guild = findGuild(game.world, id)
  if (!guild || isResidents(game, guild) || guild.seekers >= MOST_SEEKERS) return
  const { sId } = leaderOf(game.world, guild)!.i
  const free = residentsOf(game.world, sId).filter(({ i }) => !i.guildId && i.lv >= guild.limitLv)
  const resident = free.find(({ i }) => !guild.applications.some(({ uId }) => uId === i.uId))
  if (resident && !isFull(guild)) {
    guild.seekers++
    if (guild.open === 1) enterGuild(game, guild, resident)
    else apply(game, guild, resident)
  }
  plan(game, guild, between(120, 300))
})

// Whoever looks for a guild

/** He reads the list of guilds. If he takes long over it, one of them calls him. */
export function seek({ world, clock }: Game, { i, isCalled }: Player): void {
  if (!world.isTalkative || isCalled || i.guildId) return
  world.agenda.cancel('guildCalls', ({ uId }) => uId === i.uId)
  world.agenda.at(clock.seconds + SOON, 'guildCalls', { uId: i.uId })
}

Agenda.on('guildCalls', ({ uId }, game) => {
  const { world, clock } = game
  const player = world.players.get(uId)
  if (!player || player.isCalled || player.i.guildId || !world.online.has(uId)) return
  if (player.i.guildTime > clock.seconds) return
  const free = guildsOf(world, player.i.sId).filter(
    (guild) => guild.open === 1 && player.i.lv >= guild.limitLv && !isFull(guild) && isResidents(game, guild),
  )
  const host = free[0] && leaderOf(game.world, free[0])
  if (!host) return
  player.isCalled = true
  callToRoom(game, host, player)
})
