import { functions } from '../../game/shared/growth/rows/functions'
import { playerName, RENAME_MAX } from '../../game/shared/names'
import { DAY } from '../../game/shared/time'
import { asGiven } from '../ownWords'
import { Refusal, Status } from '../refusal'
import type { Account } from '../world/accounts'
import { Agenda } from '../world/agenda'
import { type Player, playerHas } from '../world/player'
import type { World } from '../world/world'
import { beginSevenDays } from './sevenDays'

declare module '../world/player' {
  interface Player {
    /** 0 has no face of his own yet, 1 no past, 2 is complete. */
    born: number
    /** His record was damaged and is kept aside. He hears of it at his first login, and begins anew with the next. */
    lost: '' | 'untold' | 'told'
  }
}

playerHas(() => ({ born: 2, lost: '' }))

declare module '../world/agenda' {
  interface Due {
    lossIsPast: object
  }
}

/** Seconds in which somebody may come who had a hero, though no record tells of him any more. */
const LOSS_LASTS = 30 * DAY

Agenda.on('lossIsPast', () => {})

/** Nothing was left of a saved game, not even who was in it. */
export function allIsLost({ agenda, clock }: World): void {
  agenda.at(clock.seconds + LOSS_LASTS, 'lossIsPast', {})
}

/** Whoever comes for the first time since then hears of it. */
export function mayHaveLost(world: World, account: Account): boolean {
  return world.agenda.awaits('lossIsPast') && !world.rolesOf(account).length
}

/** Who makes his own face, answers for his past and is led through the first minutes, or has all that behind him. */
export type NewRoleKind = 'fresh' | 'complete'

export function begin(player: Player, kind: NewRoleKind): void {
  const { i } = player
  if (kind === 'fresh') {
    player.born = 0
    i.guide = 0
    beginSevenDays(player)
    // The functions' own guides would come up before whoever has seen everything.
  } else i.gameData = Object.fromEntries(Object.keys(functions).map((id) => [`guide_${id}`, 1]))
}

/** In the place of a player whose record was lost, among his friends. */
export function beginAnew(player: Player, kind: NewRoleKind): void {
  if (player.lost === 'untold') {
    player.lost = 'told'
    throw new Refusal(Status.recordLost, '存档损坏')
  }
  player.lost = ''
  begin(player, kind)
}

/** A name that nobody in the player's area has. */
export function freeName(world: World, { i: { uId, sId } }: Player, sex: number): string {
  for (let n = uId >> 1; ; n++) {
    const name = playerName(n, sex)
    if (!isTaken(world, sId, uId, name)) return name
  }
}

/** The name that a player asks for; it comes in the way of addresses. */
export function chosenName(world: World, { i: { uId, sId } }: Player, sent: string): string {
  const name = asGiven(decoded(sent) ?? '')
  if (!name || name.length > RENAME_MAX || /[<@%]/.test(name))
    throw new Refusal(Status.badName, '名字格式不正确')
  if (isTaken(world, sId, uId, name)) throw new Refusal(Status.nameTaken, '该名字已被使用')
  return name
}

export function isTaken(world: World, sId: number, own: number, name: string): boolean {
  return [...world.players.values()].some(({ i }) => i.sId === sId && i.uId !== own && i.uNa === name)
}

/** Half a character cannot be read. */
function decoded(text: string): string | undefined {
  try {
    return decodeURIComponent(text).trim()
  } catch {
    return undefined
  }
}
