import type { Routes } from './route'
import { change, chase, enterNamed, leaveBy, reborn, refresh, select, skill } from './scenes'

/** What players do where several areas meet, on a connection of its own. */
export const crossSceneRoutes: Routes = {
  'ctr.a': (call) => enterNamed(call, `cross ${call.params.text('name', { fallback: 'practice' })}`),
  'ctr.b': leaveBy('heroLand'),
  'ctr.c': refresh,
  'ctr.d': select,
  'ctr.e': reborn,
  'ctr.g': skill,
  'ctr.by': chase,
  'ctr.ux': change,
}
