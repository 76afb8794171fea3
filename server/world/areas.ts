/**
 * What a whole area keeps: `areaHas`, beside the feature's routes; `guildHas` does it for guilds. What happens by
 * itself stands on the `Agenda`; who comes and goes tells `hearOfPlayers`. Whoever needs others finds `residentsOf` the
 * area, who are players like all.
 */

import { DAY } from '../../game/shared/time'
import { areaNames } from '../features/names'
import { Agenda } from './agenda'
import { checkForm } from './form'
import type { Player } from './player'
import { together } from './together'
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
  /** Whether those who live there have come. */
  peopled: boolean
}

declare module './agenda' {
  interface Due {
    areasDay: object
  }
}

interface Feature {
  start: () => Partial<AreaState>
  /** Fields that begin anew with each day, whether anybody plays or not. */
  day?: (area: AreaState) => Partial<AreaState>
  /** Brings what was saved before the feature came up to date, where that is more than a field. */
  restored?: (area: AreaState) => void
  /** Runs before anybody is looked for in the area for the first time. */
  people?: (world: World, sId: number) => void
}

const features: Feature[] = [{ start: () => ({ peopled: false }) }]

/** Says how a feature's fields begin, and what becomes of them; called once, where the feature's file is loaded. */
export function areaHas(start: Feature['start'], later: Omit<Feature, 'start'> = {}): void {
  features.push({ start, ...later })
}

Agenda.every(DAY, 'areasDay', ({ world }) => {
  for (const area of world.areaStates.values())
    for (const { day } of features) Object.assign(area, day?.(area))
})

export function areaOf(world: World, sId: number): AreaState {
  if (!world.areaStates.has(sId)) world.areaStates.set(sId, newAreaState())
  return world.areaStates.get(sId)!
}

function newAreaState(): AreaState {
  return together(features.map(({ start }) => start())) as AreaState
}

export function restoredArea(saved: Partial<AreaState>): AreaState {
  const area = Object.assign(newAreaState(), saved)
  for (const { restored } of features) restored?.(area)
  checkForm(newAreaState(), area, 'area')
  return area
}

/** The first areas of those whose servers meet in events. */
const MEETINGS = [1, 7, 13, 19]

/** The areas that meet in events of several servers, the own one among them. */
export function meetingAreas(sId: number): number[] {
  const at = MEETINGS.findLastIndex((first) => first <= sId)
  const [first = 1, next = areaNames.length + 1] = MEETINGS.slice(Math.max(0, at))
  return Array.from({ length: next - first }, (_, n) => first + n)
}

/** Everybody who can be met in an area, residents among them. Who is still choosing a face is not there yet. */
export function playersOf(world: World, sId: number): Player[] {
  const area = areaOf(world, sId)
  if (!area.peopled) {
    area.peopled = true
    for (const { people } of features) people?.(world, sId)
  }
  return [...world.players.values()].filter(({ i, born }) => i.sId === sId && born === 2)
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

/** The scene that a player is in, as clients name it; nothing when he is in none. Followers hear when he moves. */
export const sceneOf = (world: World, uId: number): string => world.scenes[uId] ?? ''
