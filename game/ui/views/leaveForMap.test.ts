/*
 * Checks where `leaveForMap` sends the player, by replaying a series of modules and collecting the
 * events that follow. The views are mocked, while the event bus and session values are real.
 */
import { expect, test, vi } from 'vitest'
import { FightType } from '../../shared/fight'

/**
 * Hoisted because vitest moves `vi.mock` above the imports, and the factory below refers to this
 * object.
 */
const screen = vi.hoisted(() => ({ module: '' }))
vi.mock('../../../framework/ui/ui', () => ({ UI: { remove: () => {} } }))
vi.mock('./moduleBehavior', () => ({ ModuleBehavior: { getCurModule: () => screen.module } }))

/** Where the cross of the last panel leads. The first one brings its code with it, as in the page. */
async function close(first: string, then: string[], fight: object | null): Promise<unknown[]> {
  // The origin is kept in module state, so each case needs a fresh copy; the bus and session
  // values are imported after this to be the same instances.
  vi.resetModules()
  const { on, put } = await import('../../../framework/runtime/events')
  const { setSessionValue } = await import('../../core/session/sessionValues')
  const ways: unknown[] = []
  on('unselect_menu_enter_fight', () => ways.push('the fight'))
  on('goto_module', (module) => ways.push(module))
  // Set before the import, since loading `leaveForMap` notes the origin at once.
  screen.module = first
  const { leaveForMap } = await import('./leaveForMap')
  for (const module of then) {
    screen.module = module
    put('cur_module_change')
  }
  setSessionValue('in_fight', fight)
  leaveForMap({} as never)
  return ways
}

const fight = { fightType: () => FightType.worldboss }

test.each([
  ['in a fight, to the fight', 'wb', ['equip'], fight, 'the fight'],
  ['in a fight, by way of another, to the fight', 'wb', ['skill', 'equip'], fight, 'the fight'],
  ['in a fight that has ended since, to the map', 'wb', ['equip'], null, 'world'],
  ['on the map while a fight goes on, to the map', 'world', ['skill'], fight, 'world'],
  ['on the map after a look at the fight, to the map', 'wb', ['equip', 'world', 'skill'], fight, 'world'],
])('the cross of a panel that was opened %s', async (_, first, then, now, end) => {
  // The list holds a single entry, so a second event would fail the case too.
  expect(await close(first, then, now)).toEqual([end])
})
