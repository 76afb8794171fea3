import { grow } from './grow'
import { areaNames } from './names'
import type { Player } from './player'
import { settle } from './settle'
import type { World } from './world'

export interface Area {
  sId: number
  name: string
  /** 1 normal, 2 hot, 3 new. */
  t: 1 | 2 | 3
}

/** The older an area, the fuller; a newcomer is sent to the one before the newest. */
export function startAreas(): Area[] {
  const last = areaNames.length
  return areaNames.map((name, at) => ({
    sId: at + 1,
    name,
    t: at + 1 === last ? 3 : at + 2 === last ? 1 : 2,
  }))
}

/** What everybody in an area shares and what is saved of it. Features add their fields beside their routes. */
export interface AreaState {
  /** Whether the area's residents have come. */
  settled: boolean
}

const starts: (() => Partial<AreaState>)[] = [() => ({ settled: false })]

/** Says how a feature's fields begin; called once, where the feature's file is loaded. */
export function areaHas(start: () => Partial<AreaState>): void {
  starts.push(start)
}

export function areaOf(world: World, sId: number): AreaState {
  if (!world.areaStates.has(sId)) world.areaStates.set(sId, newAreaState())
  return world.areaStates.get(sId)!
}

export function newAreaState(): AreaState {
  return Object.assign({}, ...starts.map((start) => start()))
}

/** Everybody who can be met in an area, residents among them. Who is still choosing a name is not there yet. */
export function playersOf(world: World, sId: number): Player[] {
  invite(world, sId)
  return [...world.players.values()].filter(({ i }) => i.sId === sId && i.uNa)
}

/** Players of the game's own: they live in the area, fight beside everybody and against them. */
export function residentsOf(world: World, sId: number): Player[] {
  return playersOf(world, sId).filter(isResident)
}

/** Whether a player can be met now. Residents never leave. */
export function isHere(world: World, uId: number): boolean {
  const player = world.players.get(uId)
  return world.online.has(uId) || (!!player && isResident(player))
}

export function isResident(player: Player): boolean {
  return player.account === ''
}

const sects = 6
const positions = 3

/** They are as strong as the players of the first places, two for each of them. */
function invite(world: World, sId: number): void {
  const area = areaOf(world, sId)
  if (area.settled) return
  area.settled = true
  for (let n = 0; n < world.residents; n++) {
    const resident = world.addPlayer('', sId)
    grow(resident, 3 + 5 * (n >> 1) + 2 * (n % 2))
    const taste = { cShow: 2 + (n % 5) }
    Object.assign(resident.i, { group: 1 + ((sId + n) % sects), pos: 1 + (n % positions), ...taste })
    settle(resident)
  }
}
