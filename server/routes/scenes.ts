import { SkillKind } from '../../game/shared/fight'
import type { PvpSets } from '../../game/shared/userRecord'
import type { Chase } from '../fight/chases'
import { checkEntry } from '../fight/entry'
import { type Place, places } from '../fight/place'
import type { Params } from '../params'
import { badParam, Refusal, Status } from '../refusal'
import type { Call, Routes } from './route'

/** Maps of the world are asked for without a name, all other kinds of scenes by theirs. */
export function placeNamed(call: Call, name: string): Place {
  const makePlace = Object.hasOwn(places, name) ? places[name] : undefined
  if (!makePlace) throw new Refusal(Status.failed, '没有这个地方')
  return makePlace(call, call.params.int('cId'))
}

export function enterNamed(call: Call, name: string) {
  const { player, params, fights } = call
  const place = placeNamed(call, name)
  const chase = chaseIn(params)
  checkEntry(call, place, chase)
  const snapshot = fights.enter(player, place, chase)
  call.beginStay()
  return snapshot
}

function chaseIn(params: Params): Chase | undefined {
  if (!params.int('fUid', 0)) return undefined
  return { fUid: params.int('fUid'), btype: params.int('btype', 1) === 2 ? 2 : 1 }
}

/** Out of the place that is named, however late: never out of the next one. One kind goes without its name. */
export const leaveBy =
  (fallback: string) =>
  ({ player, params, fights }: Call) =>
    fights.leave(player, `${params.text('name', { fallback })}_${params.int('cId')}`)

/** The player has grown or dressed anew. */
export const refresh = ({ player, fights }: Call) => {
  fights.refresh(player)
  return undefined
}

export const select = ({ player, params, fights }: Call) => fights.select(player, params.int('id'))

export const chase = ({ player, params, fights }: Call) => {
  const after = chaseIn(params)
  if (after) fights.chase(player, after)
  return {}
}

export const reborn = ({ player, fights }: Call) => {
  fights.reborn(player)
  return {}
}

export const skill = ({ player, params, fights }: Call) => {
  const kind = params.int('skill')
  if (!(kind in SkillKind)) throw badParam('skill')
  return { ts: fights.skill(player, kind) }
}

const inspire = ({ player, params, fights }: Call) => ({
  inspire: fights.inspire(player, params.int('times'), params.int('type') === 1 ? 1 : 2),
})

/** What each way to fight others may be set to. */
const settings: { readonly [Name in keyof PvpSets]: number } = {
  atkRange: 1,
  crossAtkRange: 2,
  auto: 1,
  beatBack: 1,
  autoSkill: 1,
  autoDefSkill: 1,
}

export const change = ({ player, params, fights }: Call) => {
  const name = params.text('set')
  const value = params.int('val')
  if (!Object.hasOwn(settings, name) || value < 0 || value > settings[name as keyof PvpSets])
    throw badParam('set')
  player.i.pvpSets[name as keyof PvpSets] = value
  if (name === 'auto' && value) fights.goOn(player)
  return {}
}

export const sceneRoutes = {
  'm.a': (call) => enterNamed(call, call.params.text('name', { fallback: '' })),
  'm.b': leaveBy('main'),
  'm.c': refresh,
  'm.d': select,
  'm.h': reborn,
  'm.n': inspire,
  'm.sk': skill,
  'm.by': chase,
  'u.x': change,
  /** The client tells its own server where it is on another. All servers are one here, so that is known. */
  'm.p': () => ({}),
} satisfies Routes
