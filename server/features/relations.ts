import { MOST_FRIENDS } from '../../game/shared/friends'
import { type Player, playerHas } from '../world/player'

declare module '../world/player' {
  interface Player {
    /** Who wants to be the player's friend. The latest come last. */
    applications: number[]
  }
}
playerHas(() => ({ applications: [] }))

/** Friendship and blocking concern two players: whatever is done here leaves their lists in agreement. */

export function befriend(one: Player, other: Player): void {
  withdraw(one, other)
  if (!areFriends(one, other)) {
    one.friends.push(other.i.uId)
    other.friends.push(one.i.uId)
  }
}

export function part(one: Player, other: Player): void {
  one.friends = without(one.friends, other)
  other.friends = without(other.friends, one)
}

/** Nothing is left between the two but what they have said. */
export function block(player: Player, other: Player): void {
  part(player, other)
  withdraw(player, other)
  player.blacklist = [...without(player.blacklist, other), other.i.uId]
}

/** Whoever is asked by somebody whom he has asked himself has said yes. */
export function apply(player: Player, other: Player): void {
  if (player.applications.includes(other.i.uId)) befriend(player, other)
  else other.applications = [...without(other.applications, player), player.i.uId]
}

export function withdraw(one: Player, other: Player): void {
  one.applications = without(one.applications, other)
  other.applications = without(other.applications, one)
}

export const areFriends = (one: Player, other: Player): boolean => one.friends.includes(other.i.uId)

export const hasBlocked = (player: Player, other: Player): boolean => player.blacklist.includes(other.i.uId)

export const canHaveFriend = ({ friends }: Player): boolean => friends.length < MOST_FRIENDS

const without = (ids: number[], { i }: Player): number[] => ids.filter((uId) => uId !== i.uId)
