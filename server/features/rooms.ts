import { LEADER } from '../../game/shared/guild/roles'
import type { Game } from '../routes/route'
import { Agenda } from '../world/agenda'
import { areaHas, areaOf } from '../world/areas'
import type { Player } from '../world/player'
import { playerRows } from './cards'
import { accept } from './guildDeeds'
import { guildOf, isFull } from './guilds'

/** Guests of somebody who has called them to swear brotherhood. */
type Room = number[]

declare module '../world/areas' {
  interface AreaState {
    /** A room has the number of its host. */
    rooms: Record<string, Room>
  }
}

declare module '../world/agenda' {
  interface Due {
    swears: { uId: number; host: number }
  }
}

/** Seconds until a guest belongs to his host's guild. */
const CEREMONY = 6

areaHas(() => ({ rooms: {} }))

const roomsAround = ({ world }: Game, { i }: Player) => areaOf(world, i.sId).rooms

/** He may come or not. */
export function callToRoom(game: Game, host: Player, guest: Player): void {
  const { uId, uNa } = host.i
  roomsAround(game, host)[uId] ??= []
  game.push(guest.i.uId, 'upush.uf', { cId: uId, name: uNa })
}

/** Nothing where nobody has called. */
export function enterRoom(game: Game, host: number, guest: Player): Room | undefined {
  const room = roomsAround(game, guest)[host]
  if (!room) return undefined
  const { uId } = guest.i
  leaveRoom(game, guest)
  room.push(uId)
  game.world.agenda.at(game.clock.seconds + CEREMONY, 'swears', { uId, host })
  tellRoom(game, room)
  return room
}

export function leaveRoom(game: Game, guest: Player): void {
  const { uId } = guest.i
  const room = Object.values(roomsAround(game, guest)).find((one) => one.includes(uId))
  if (!room) return
  room.splice(room.indexOf(uId), 1)
  game.world.agenda.cancel('swears', (data) => data.uId === uId)
  tellRoom(game, room)
}

/** False for somebody who is not there. */
export function sendAway(game: Game, host: Player, uId: number): boolean {
  const guest = game.world.players.get(uId)
  if (!guest || !roomsAround(game, host)[host.i.uId]?.includes(uId)) return false
  leaveRoom(game, guest)
  game.push(uId, 'upush.uh', {})
  return true
}

function tellRoom({ world, push }: Game, room: Room): void {
  for (const uId of room) push(uId, 'upush.ug', { l: playerRows(world, room) })
}

Agenda.on('swears', ({ uId, host }, game) => {
  const { players } = game.world
  const [guest, caller] = [players.get(uId), players.get(host)]
  if (!guest || !caller) return
  leaveRoom(game, guest)
  const guild = guildOf(game.world, caller)
  // A room stays open for all who know of it: whom his guild takes is still for its leader to say.
  const takesHim = guild?.members[host] === LEADER && guest.i.lv >= guild.limitLv && !isFull(guild)
  if (!takesHim || guest.i.guildId) game.push(uId, 'upush.uk', {})
  else accept(game, guild, guest)
})
