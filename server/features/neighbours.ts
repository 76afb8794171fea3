import { anyOf, between } from '../../game/shared/chance'
import type { ChatLine } from '../../game/shared/chat'
import { ChatType } from '../../game/shared/chat'
import { DAY } from '../../game/shared/time'
import { nextDay, ZONE } from '../clock'
import type { Game } from '../routes/route'
import { Agenda } from '../world/agenda'
import { isResident, residentsOf } from '../world/areas'
import { type Player, playerHas } from '../world/player'
import { hearOfPlayers } from '../world/presence'
import { areaMates, keep, lineOf, say, sayToFriend, worldChat } from './chat'
import { apply, areFriends, befriend, canHaveFriend, hasBlocked } from './relations'
import { agreement, gossip, greeting, reply } from './smallTalk'

/** Residents talk, answer and look for friends, so that nobody who plays alone is alone. */

declare module '../world/player' {
  interface Player {
    /** The day on which somebody last asked by himself to be the player's friend; 0 before the first time. */
    courtedOn: number
  }
}
declare module '../world/agenda' {
  interface Due {
    neighbourTalks: { sId: number }
    neighbourAgrees: { sId: number }
    neighbourAccepts: { uId: number; friend: number }
    neighbourReplies: { uId: number; friend: number }
  }
}
playerHas(() => ({ courtedOn: 0 }))

/** From which level on players have friends, and with how many of them nobody else asks. */
const FRIENDLY = 8
const ENOUGH = 5

/** What has not been said lately. Half of the sentences always remain, however long nobody else says anything. */
function freshOf(sentences: readonly string[], said: readonly ChatLine[] = []): string[] {
  const lately = said.slice(-Math.floor(sentences.length / 2)).map(({ msg }) => msg)
  return sentences.filter((each) => !lately.includes(each))
}

// To everybody

/** One entry for each area: what fell due while nobody was there would all be said at once. */
function planTalk({ world, clock }: Game, sId: number): void {
  world.agenda.cancel('neighbourTalks', (due) => due.sId === sId)
  world.agenda.at(clock.seconds + between(180, 360), 'neighbourTalks', { sId })
}

hearOfPlayers((game, player, isHere) => {
  const { world, clock } = game
  const { sId } = player.i
  if (!isHere || !world.isTalkative) return
  if (areaMates(world, sId).length === 1) planTalk(game, sId)
  if (player.courtedOn && player.courtedOn !== today(clock.seconds) && player.friends.length < ENOUGH)
    court(game, player)
})

Agenda.on('neighbourTalks', ({ sId }, game) => {
  const mates = areaMates(game.world, sId)
  if (!mates.length) return
  sayToAll(game, sId, gossip)
  for (const uId of mates) {
    const player = game.world.players.get(uId)!
    if (!player.courtedOn && player.i.lv >= FRIENDLY) court(game, player)
  }
  planTalk(game, sId)
})

/** A player has said something to everybody of his area. */
export function overhear({ world, clock }: Game, { i: { sId } }: Player): void {
  if (!world.isTalkative || Math.random() < 0.5) return
  world.agenda.at(clock.seconds + between(3, 8), 'neighbourAgrees', { sId })
}

Agenda.on('neighbourAgrees', ({ sId }, game) => sayToAll(game, sId, agreement))

function sayToAll(game: Game, sId: number, sentences: readonly string[]): void {
  const { world, clock } = game
  const history = worldChat(world, sId, clock.seconds)
  const [speaker, words] = [
    anyOf(residentsOf(world, sId), Math.random),
    anyOf(freshOf(sentences, history), Math.random),
  ]
  if (!speaker || !words) return
  const line = lineOf(world, speaker, ChatType.world, words, clock.seconds)
  keep(history, line)
  say(game, areaMates(world, sId), line)
}

// Friends

const today = (now: number): number => nextDay(now, ZONE) / DAY

/** Somebody of about the player's level would like to be his friend. */
function court({ world, clock }: Game, player: Player): void {
  player.courtedOn = today(clock.seconds)
  const { uId, sId, lv } = player.i
  const strangers = residentsOf(world, sId).filter(
    (one) =>
      !areFriends(player, one) &&
      !hasBlocked(player, one) &&
      !player.applications.includes(one.i.uId) &&
      !one.applications.includes(uId),
  )
  const [nearest] = strangers.sort((a, b) => Math.abs(a.i.lv - lv) - Math.abs(b.i.lv - lv))
  if (nearest) apply(nearest, player)
}

/** The player has asked somebody to be his friend. */
export function considerFriend({ world, clock }: Game, player: Player, asked: Player): void {
  if (!world.isTalkative || !isResident(asked)) return
  const due = { uId: asked.i.uId, friend: player.i.uId }
  world.agenda.cancel('neighbourAccepts', (other) => other.uId === due.uId && other.friend === due.friend)
  world.agenda.at(clock.seconds + between(4, 9), 'neighbourAccepts', due)
}

Agenda.on('neighbourAccepts', ({ uId, friend }, game) => {
  const [resident, player] = [game.world.players.get(uId), game.world.players.get(friend)]
  if (!resident?.applications.includes(friend) || !player) return
  if (!canHaveFriend(player) || !canHaveFriend(resident)) return
  befriend(player, resident)
  write(game, resident, player, greeting)
})

/** The player has written to a friend, who answers once however much it was. */
export function considerReply({ world, clock }: Game, player: Player, friend: Player): void {
  if (!world.isTalkative || !isResident(friend)) return
  const due = { uId: friend.i.uId, friend: player.i.uId }
  world.agenda.cancel('neighbourReplies', (other) => other.uId === due.uId && other.friend === due.friend)
  world.agenda.at(clock.seconds + between(3, 8), 'neighbourReplies', due)
}

Agenda.on('neighbourReplies', ({ uId, friend }, game) => {
  const [resident, player] = [game.world.players.get(uId), game.world.players.get(friend)]
  if (resident && player && areFriends(player, resident)) write(game, resident, player, reply)
})

function write(game: Game, resident: Player, player: Player, sentences: readonly string[]): void {
  const words = anyOf(freshOf(sentences, resident.talks[player.i.uId]), Math.random)
  const line = words && lineOf(game.world, resident, undefined, words, game.clock.seconds)
  if (line) sayToFriend(game, resident, player, line)
}
