/*
 * Checks which rows listRows gives and in what order, and whom getOwnerUser names as a boss's
 * owner. Both run on plain objects, with the player set once by playAs and the network modules
 * replaced by empty ones, so no scene or server is needed.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { playAs } from '../../core/testing'
import { type FightRole, FightType, FightHeadType as Kind } from '../../shared/fight'
import { getOwnerUser, type ListInput, type ListRow, listRows } from './listRows'

vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

beforeAll(() => {
  playAs({ uId: 5, uNa: '沈', sId: 26, guildId: 7, group: 2 })
})

const of = (type: Kind, id: number, fields: Partial<FightRole> = {}): FightRole => ({ id, type, ...fields })
const input = (ms: FightRole[], more: Partial<ListInput> = {}): ListInput => ({
  scene: { ps: [], ms },
  type: FightType.worldboss,
  cId: 201,
  myId: 5,
  now: 1000,
  hasEscorts: true,
  isHidden: () => false,
  ...more,
})
/**
 * Makes a list readable at a glance: titles become 'kind' with their number and fighters their id.
 */
const ids = (rows: ListRow[]) => rows.map((row) => ('isTitle' in row ? `kind ${row.t}` : row.id))

// At second 1000, cart 8 has exactly 60 seconds left and drops out, while cart 9 has 61 and stays.
// Cart 7 has time enough but was snatched too often. Boss 4 is hidden, and the PickMonster belongs
// to no section.
test('everybody stands under the title of his kind, carts only while they are worth a fight', () => {
  const ms = [
    of(Kind.Monster, 1),
    of(Kind.ZhenfaMonster, 2),
    of(Kind.Boss, 3),
    of(Kind.Boss, 4),
    of(Kind.CommonNpc, 6),
    of(Kind.Biaoche, 7, { beSnatchCount: 5, escortTime: 2000 }),
    of(Kind.Biaoche, 8, { escortTime: 1060 }),
    of(Kind.Biaoche, 9, { escortTime: 1061 }),
    of(Kind.PickMonster, 10),
  ]
  const isHidden = (id: unknown) => id === 4
  expect(ids(listRows(input(ms, { isHidden })))).toEqual([
    'kind 12',
    9,
    'kind 2',
    3,
    'kind 3',
    2,
    1,
    'kind 6',
    6,
  ])
  // Away from the world map the ZhenfaMonster 2 goes, and this cId leaves out the people.
  const elsewhere = { isHidden, type: FightType.dailyBoss, cId: 3102, hasEscorts: false }
  expect(ids(listRows(input(ms, elsewhere)))).toEqual(['kind 2', 3, 'kind 3', 1])
  // The title stands even with no players, and the monsters are ignored.
  expect(ids(listRows(input(ms, { type: FightType.settle })))).toEqual(['kind 1'])
})

test('a boss’s owner is a player who is here, with his guild where bosses belong to guilds', () => {
  const other = of(Kind.Player, 10, { name: '叶', guild: 3 })
  const owner = (target: number, type = FightType.worldboss) =>
    getOwnerUser({ scene: { ps: [other], ms: [] }, type, myId: 5 }, target)
  // Neither a boss without a target nor a target who is not in the scene has an owner.
  expect([owner(0), owner(11)]).toEqual([undefined, undefined])
  // The player's own sId fills the gap, and no ownerguild appears in this kind of fight.
  expect(owner(10)).toEqual({ ...other, sId: 26 })
  expect(owner(10, FightType.heroLand)).toMatchObject({ ownerguild: 3 })
  expect(owner(5, FightType.heroLand)).toEqual({ group: 2, name: '沈', id: 5, sId: 26, ownerguild: 7 })
})
