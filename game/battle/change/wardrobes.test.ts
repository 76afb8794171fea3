/*
 * Checks the order, the refusals and the server requests of the wardrobes. Each test puts a list
 * into the cache as the server would send it and questions one kind. Before each test the player
 * is set up again, wearing skin 80112 and manual 1510402.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { setSessionValue } from '../../core/session/sessionValues'
import { changePlayer, playAs, setTable } from '../../core/testing'
import { shenbingSkin } from '../../shared/growth/rows/shenbingSkin'
import { token } from '../../shared/growth/rows/token'
import { uniqueSkinSkill } from '../../shared/growth/rows/uniqueSkinSkill'
import { QuickChangeKind } from './quickChangeKind'
import { wardrobes } from './wardrobes'

// vi.mock is moved above the imports, so the wardrobes load with these empty network modules.
vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

const { ARM, WUXUE, TOKEN } = QuickChangeKind

beforeAll(() => {
  setTable('shenbing_skin', shenbingSkin)
  setTable('unique_skin_skill', uniqueSkinSkill)
  setTable('token', token)
  // The item table is derived from the tokens, with no more than an id and a quality for each.
  setTable('item', Object.fromEntries(Object.values(token).map(({ id, quality }) => [id, { id, quality }])))
  setTable('param', { shenbingSkinGuideId: { value: '80113' } })
})

beforeEach(() => {
  changePlayer()
  playAs({ uId: 5, group: 1, armSkin: 80112, cardEso: 1510402 } as never)
})

const ids = (kind: QuickChangeKind) => wardrobes[kind].list().map(({ id }) => id)
const refusals = (kind: QuickChangeKind) => wardrobes[kind].list().map((one) => wardrobes[kind].refuse(one))

test('skins stand by their kind, worn-out ones behind, and the one of the guide before all', () => {
  const l = [80_115, 80_113, 80_112, 80_111].map((id) => ({ id, du: id === 80_111 ? 1 : 90 }))
  cache.set('ArmSkin.getList', { l })
  // 80113 leads as the skin of the guide. 80111 would come first by id, but its du of 1 already
  // counts as worn out, so it goes last and is refused. 80112 is refused because it is being worn.
  expect(ids(ARM)).toEqual([80_113, 80_112, 80_115, 80_111])
  expect(refusals(ARM)).toEqual([null, 'main@ArmSkin3', null, 'main@ArmNoNaiJiu'])
  expect([wardrobes[ARM].refuseOff(), wardrobes[ARM].request(80_113)]).toEqual([
    null,
    ['arm.b', { id: 80_113 }],
  ])
})

test('nobody changes a manual that is at work', () => {
  cache.set('cardEsoterica.getList', {
    l: [
      { id: 1510402, durability: 9 },
      { id: 1510803, durability: 0 },
    ],
  })
  // The refusals follow the order of the list: 1510803 with no durability left, then 1510402,
  // which is worn.
  expect(refusals(WUXUE)).toEqual(['main@ArmNoNaiJiu', 'main@mijiWeared'])
  setSessionValue('in_fight', { getMijiChangeEnable: () => false })
  // The ban from the fight replaces the reason of each row and stops taking off as well, which
  // makes three equal answers.
  expect([...refusals(WUXUE), wardrobes[WUXUE].refuseOff()]).toEqual(Array(3).fill('main@unMijiAct'))
  setSessionValue('in_fight', null)
})

test('tokens are changed, not taken off', () => {
  cache.set('Token.getList', {
    l: [
      { cId: 81_003, du: 5, use: 1 },
      { cId: 81_000, du: 9, use: 0 },
      { cId: 81_001, du: 0, use: 0 },
    ],
  })
  expect([ids(TOKEN), refusals(TOKEN)]).toEqual([
    [81_000, 81_003],
    [null, 'main@tokenWeared'],
  ])
  expect(wardrobes[TOKEN].refuseOff()).toBe('main@unTakeToken')
})
