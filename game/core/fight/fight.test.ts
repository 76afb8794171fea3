/*
 * Checks which scene counts as the current one, who hears of a new power, and which name a fighter
 * bears. Before each test the open screens, the log and the player are set up anew, and the socket
 * is stubbed. A test then places the player with `stand` and calls the code; notices and requests
 * land in `sent` in the order they were made.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { on, pull } from '../../../framework/runtime/events'
import { FightHeadType, type FightRole, FightType } from '../../shared/fight'
import { FunUnlockManager } from '../gates/funUnlock'
import { screens } from '../session/screens'
import { setSessionValue } from '../session/sessionValues'
import { playAs, setTable } from '../testing'
import { FightEvents } from './fightEvents'
import { getFighterName } from './fighterName'
import { syncFightPower } from './fightPower'
import { isInCityScene, isInCityWarScene, isInPeaceScene, isInWorldbossScene } from './fightScene'

// Vitest lifts these calls above the imports, so whatever is imported already gets the empty
// network modules.
vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

let open: string[]
const sent: string[] = []

function stand(fightType: FightType, isIn = false): void {
  const fpChange = async () => void sent.push('fpChange')
  setSessionValue('in_fight', { fightType: () => fightType, sceneId: () => '', isIn: () => isIn, fpChange })
}

beforeEach(() => {
  open = ['FightPanel']
  sent.length = 0
  // Reads `open` anew at each call, so a test can swap the list midway.
  screens.isOpen = (name) => open.includes(name)
  setSessionValue('wb_fp', 0)
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  vi.spyOn(getSocket(), 'request').mockImplementation(async (call) => {
    const { route, p } = call as { route: string; p: object }
    sent.push(`${route}${JSON.stringify(p)}`)
    return { s: 0, attrs: { atk: 7 } } as any
  })
  playAs({ uId: 5, fp: 300 })
})

test('a scene counts while it is on the screen; the war for the city also shows as its map', () => {
  stand(FightType.city)
  expect(isInCityScene()).toBe(true)
  expect(isInWorldbossScene()).toBe(false)
  // With the map in place of the panel, a fight of kind `city` no longer counts, `cityWar` does,
  // and `cityWarBoss` is not taken for it.
  open = ['CityWarMap']
  expect(isInCityScene()).toBe(false)
  stand(FightType.cityWar)
  expect(isInCityWarScene()).toBe(true)
  stand(FightType.cityWarBoss)
  expect(isInCityWarScene()).toBe(false)

  // Peace counts even with no screen open, until a listener answers `in_peace_scene` with true.
  open = []
  stand(FightType.peace)
  expect(isInPeaceScene()).toBe(true)
  const answer = on('in_peace_scene', () => true)
  expect(isInPeaceScene()).toBe(false)
  answer.dispose()
  expect(pull(FightEvents.get_fight_user, 12, 'main_201')).toBe(12)
})

test('a new power is told once, or whenever it must be, with the own attributes where they are shown', async () => {
  const guild = vi.spyOn(FunUnlockManager.i, 'isOpen').mockReturnValue(false)
  stand(FightType.worldboss)
  syncFightPower()
  syncFightPower()
  expect(sent).toEqual(['fpChange'])
  // The power is still 300, so only the forced call tells it again; the attributes are requested
  // now that `isOpen` says true.
  guild.mockReturnValue(true)
  syncFightPower(true)
  expect(sent).toEqual(['fpChange', 'fpChange', 'f.b{"fId":5}'])
  // The stubbed answer arrives asynchronously, so the cache is polled until its 7 is there.
  await vi.waitFor(() => expect(cache.get('MyAttrs', 'attrs.atk')).toBe(7))

  sent.length = 0
  // This kind hears 'power', not 'attributes', so no request follows even though `isOpen` still
  // says true.
  stand(FightType.tombBoss)
  syncFightPower(true)
  expect(sent).toEqual(['fpChange'])
})

test("the guild's home hears of a new power on its inner level only", () => {
  stand(FightType.guildBoss)
  syncFightPower()
  stand(FightType.guildBoss, true)
  syncFightPower()
  expect(sent).toEqual([])
  syncFightPower(true)
  expect(sent[0]).toBe('lgb.e{}')
})

test('fighters bear the name of their row, else their own', () => {
  setTable('monster', { 137: { id: 137, name: '赤练' } })
  setTable('robot_arena', { 1: { id: 1, name: '木人' } })
  setTable('npc', { 2: { id: 2, name: '老者' } })
  const { Boss, Copy, Npc, Biaoche, Player } = FightHeadType
  // Boss 137 takes the name of its row over its own 甲, which it keeps when it has no id. The
  // Biaoche has an id that exists among the monsters and still keeps its own name; a player
  // without a name gives an empty string.
  const named: [Partial<FightRole>, string][] = [
    [{ type: Boss, cId: 137, name: '甲' }, '赤练'],
    [{ type: Boss, name: '甲' }, '甲'],
    [{ type: Npc, cId: 2 }, '老者'],
    [{ type: Copy, cId: 1 }, '木人'],
    // The people of the world are no copies, though an id may be theirs.
    [{ type: Copy, cId: 2, name: '乙' }, '乙'],
    [{ type: Biaoche, cId: 137, name: '镖车' }, '镖车'],
    [{ type: Player, uId: 5 }, ''],
  ]
  for (const [role, name] of named) expect(getFighterName(role)).toBe(name)
})
