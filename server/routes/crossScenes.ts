import { memberRanks } from '../fight/trials/ranked'
import type { Routes } from './route'
import { change, chase, enterNamed, leaveBy, placeNamed, reborn, refresh, select, skill } from './scenes'

/** What players do where several areas meet, on a connection of its own. */
export const crossSceneRoutes = {
  'ctr.a': (call) => enterNamed(call, `cross ${call.params.text('name', { fallback: 'practice' })}`),
  'ctr.b': leaveBy('heroLand'),
  'ctr.c': refresh,
  'ctr.d': select,
  'ctr.e': reborn,
  'ctr.g': skill,
  'ctr.by': chase,
  /** What each member of a guild has done to the boss. */
  'ctr.gr': (call) => {
    const { fights, params } = call
    return {
      l: memberRanks(fights.find(placeNamed(call, `cross ${params.text('name')}`).key), params.int('guild')),
    }
  },
  'ctr.ux': change,
} satisfies Routes
