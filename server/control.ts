import type { Counts, Deed } from '../game/shared/deeds'
import type { ActivityRecord, UserRecord } from '../game/shared/userRecord'
import type { Fault } from './faults'
import type { NewRoleKind } from './features/birth'
import { mute } from './features/chat'
import { beginDish, newDishId } from './features/dishes'
import { killed } from './features/feuds'
import { grow } from './features/grow'
import { type Guild, guildNamed, joinGuild, leaveGuild } from './features/guilds'
import { beginLetters, type Sent, sendMail } from './features/mail'
import type { Notice } from './features/notices'
import { apply, befriend } from './features/relations'
import type { FightCommand } from './fight/commands'
import type { GameServer } from './gameServer'
import type { LogEntry } from './requestLog'
import { activitiesOf, setOwnRounds, setPart } from './world/activities'
import { designsOf, followCalendar, leaveCalendar } from './world/calendar'
import { count } from './world/counters'
import { gainExp, give } from './world/holdings'
import { beginOwnRounds } from './world/ownRounds'
import { addItem, type Player } from './world/player'
import { settle } from './world/settle'

/** What a test asks of the server; every field on its own, carried out from top to bottom. */
export interface ControlCommand {
  /** Clears all faults (true) or those on one name. */
  clearFaults?: true | string
  faults?: Fault[]
  clock?: { now?: number; advance?: number; speed?: number }
  settings?: { encrypt?: boolean; newRole?: NewRoleKind }
  notices?: Notice[]
  /** Takes the place of all rounds that there are. */
  activities?: (ActivityRecord & Record<string, unknown>)[]
  /** Rounds come and go by the calendar, which stands still in test games. */
  calendar?: true
  /** Residents speak to players and come to their guilds by themselves, or do so no longer. */
  talkative?: boolean
  /** The planned events of the world, by their names. */
  schedule?: Record<string, object>
  /** Changes a player as the game would; the client is told by a delta. */
  player?: {
    uId: number
    set?: Partial<UserRecord>
    add?: Partial<Record<'sc' | 'gc', number>>
    exp?: number
    items?: [cId: number, num: number][]
    /** What the player has done besides, as tasks count it. */
    counts?: Counts
    /** How far he has climbed the tower, and what he had of it today. */
    tower?: Partial<Player['tower']>
    /** How far his night in the palace has come. */
    palace?: Partial<Player['palace']>
    /** Cooked dishes that wait to be eaten: their kind, and the health they give. */
    dishes?: [fId: number, hp: number][]
    /** A partner cooks from now on where a pit is free, and is done in so many seconds. */
    cooking?: [partner: number, seconds: number]
    /** How far he has been made: 0 without a face, 1 without a past. The next login goes on from there. */
    born?: 0 | 1 | 2
    /** Makes the player what is usual at this level, with all that belongs to it. */
    grow?: number
    /** What the player has done in the running round of an activity. */
    parts?: Record<string, object>
    /** Activities that only this player has. */
    ownRounds?: ActivityRecord[]
    /** What waits for the player, as if it were so: { "mail.state": 1 }. */
    badges?: Record<string, number>
    /** On both lists from now on. */
    friends?: number[]
    /** Who asks to be the player's friend. */
    applications?: number[]
    /** Who has killed the player lately. */
    enemies?: number[]
    /** What the game sends him: the template of its words, things, and until when it is kept. */
    mail?: Sent
    /** Who of the game's people begins to write to him, whatever his level. */
    letter?: number
    /** His words are withdrawn and no more are taken, until he may speak again. */
    muted?: boolean
    /** Joins the guild of that name, or founds it; an empty name leaves. */
    guild?: string
  }
  /** The guild of that name, in whatever areas there is one. */
  guild?: { name: string; set: Partial<Guild> }
  /** What happens in the scene that a player is in. */
  fight?: FightCommand
  /** To one player or to all; `envelope` holds fields beside the payload, such as `err`. */
  push?: { uId?: number; t: string; d?: object; envelope?: object }
  /** No login holds any longer. */
  endSessions?: true
  /** Breaks every socket, or those to cross servers. */
  dropSockets?: true | 'cross'
  /** Answers the requests logged after this number. */
  log?: { after?: number }
}

export interface ControlAnswer {
  now: number
  players: { uId: number; name: string; sId: number; online: boolean }[]
  log?: readonly LogEntry[]
}

export function control(server: GameServer, command: ControlCommand): ControlAnswer {
  const { world, faults, clock, host } = server
  if (command.clearFaults) faults.clear(command.clearFaults === true ? undefined : command.clearFaults)
  if (command.faults) faults.add(...command.faults)
  if (command.clock) {
    clock.set(command.clock)
    clock.advance(command.clock.advance ?? 0)
  }
  Object.assign(host.settings, command.settings)
  if (command.notices) world.notices = command.notices
  if (command.activities) {
    leaveCalendar(world)
    world.setActivities(command.activities, designsOf(command.activities))
  }
  if (command.calendar) {
    followCalendar(world)
    for (const player of world.players.values()) beginOwnRounds(player, clock.seconds)
  }
  world.isTalkative = command.talkative ?? world.isTalkative
  if (command.schedule) world.schedule = command.schedule
  if (command.player) changePlayer(server, command.player)
  if (command.guild)
    for (const sId of world.areaStates.keys())
      Object.assign(guildNamed(world, sId, command.guild.name) ?? {}, command.guild.set)
  if (command.fight) host.fights.command(command.fight)
  if (command.endSessions) world.accounts.endSessions()
  host.tellOthers()
  const { push } = command
  if (push?.uId !== undefined) host.push(push.uId, push.t, push.d ?? {}, push.envelope)
  else if (push) host.pushAll(push.t, push.d ?? {}, push.envelope)
  if (command.dropSockets) server.dropSockets(command.dropSockets === 'cross')
  const players = [...world.players.values()].map(({ i }) => ({
    uId: i.uId,
    name: i.uNa,
    sId: i.sId,
    online: world.online.has(i.uId),
  }))
  return { now: clock.now(), players, ...(command.log && { log: host.log.entries(command.log.after) }) }
}

function changePlayer(
  { world, clock, host }: GameServer,
  change: NonNullable<ControlCommand['player']>,
): void {
  const player = world.players.get(change.uId)
  if (!player) throw new Error(`no player ${change.uId}`)
  if (change.grow) grow(player, change.grow)
  Object.assign(player.i, change.set)
  if (change.born !== undefined) player.born = change.born
  player.i.sc += change.add?.sc ?? 0
  player.i.gc += change.add?.gc ?? 0
  if (change.ownRounds) setOwnRounds(player, change.ownRounds)
  for (const [id, fields] of Object.entries(change.parts ?? {})) {
    const round = activitiesOf(world, player).find((record) => record.id === id)
    if (!round) throw new Error(`no activity ${id}`)
    setPart(player, round, fields)
  }
  Object.assign(player.tower, change.tower)
  Object.assign(player.palace, change.palace)
  Object.assign(player.pretendedBadges, change.badges)
  for (const other of world.players.values()) {
    if (change.friends?.includes(other.i.uId)) befriend(player, other)
    if (change.applications?.includes(other.i.uId)) apply(other, player)
  }
  for (const uId of change.enemies ?? []) {
    const killer = world.players.get(uId)
    if (killer) killed(player, killer, { now: clock.seconds })
  }
  if (change.mail) sendMail(player, clock.seconds, change.mail)
  if (change.letter) beginLetters(player, change.letter, clock.seconds)
  if (change.muted) mute(host, player)
  else player.isMuted = change.muted ?? player.isMuted
  if (change.guild) joinGuild(world, player, change.guild)
  else if (change.guild === '') leaveGuild(world, player)
  if (change.exp) gainExp(player, change.exp)
  for (const [propId, num] of change.items ?? [])
    if (num > 0) give(player, [{ propId, num }])
    else addItem(player, propId, num)
  for (const [deed, n] of Object.entries(change.counts ?? {})) count(player, deed as Deed, n)
  for (const [fId, hp] of change.dishes ?? [])
    player.cookeds.push({ id: newDishId(world, player), fId, hp, status: 0 })
  if (change.cooking) beginDish(host, player, ...change.cooking)
  settle(player)
}
