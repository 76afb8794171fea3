/*
 * Calls the server's routes with invented parameters and fails as soon as one of them writes to
 * `console.error`; a refusal is a good answer. A temporary route, `test.any`, goes through the
 * usual request path, takes the real route's name from its parameters and calls that route with
 * the parameters replaced. The first test draws likely values from what the player and the world
 * hold, the second feeds raw odd values to the real `Params`. Seeded dice make the draws
 * repeatable.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { HOUR } from '../../game/shared/time'
import { places } from '../fight/place'
import { Params } from '../params'
import { control } from '../testing'
import { enterGame, type GrowthTest } from '../testing/growth'
import { type Dice, seeded } from '../testing/life'
import { routes } from '.'

/**
 * Months count from 0, so this is 8 February.
 */
const MONDAY = Date.UTC(2027, 1, 8, 2)

let game: GrowthTest
afterEach(async () => {
  // `routes` is one object for the whole module, so the extra route would otherwise stay in it for
  // the next test.
  delete routes['test.any']
  vi.restoreAllMocks()
  await game.close()
})

/** Holds whatever is looked for in it, in the form that is asked for. */
class AnyParams extends Params {
  private readonly said: Record<string, unknown> = {}

  constructor(
    private readonly dice: Dice,
    private readonly numbers: readonly number[],
    private readonly names: readonly string[],
  ) {
    super({})
  }

  private say<T>(field: string, choose: () => T): T {
    // The first reading of a field settles its value, so a route that reads it twice gets the same
    // answer.
    return (this.said[field] ??= choose()) as T
  }

  private one<T>(list: readonly T[]): T {
    return list[this.dice(list.length)]!
  }

  override has(field: string): boolean {
    // A field already read is there for certain; for others the dice decide anew at each question.
    return field in this.said || this.dice(2) > 0
  }

  override int(field: string, fallback?: number): number {
    const isLeftOut = fallback !== undefined && this.dice(2) > 0
    // Half of the optional numbers fall back. The rest are either 0 to 11, good for an index or an
    // amount, or an id that really exists.
    return this.say(field, () => (isLeftOut ? fallback : this.one([this.dice(12), this.one(this.numbers)])))
  }

  override ints(field: string): number[] {
    return this.say(field, () => [this.one(this.numbers), this.dice(12)])
  }

  override text(field: string): string {
    return this.say(field, () => this.one(this.names))
  }

  override flag(field: string): boolean {
    return this.say(field, () => this.dice(2) > 0)
  }

  override record(field: string): Record<string, unknown> {
    // One entry looks like an amount by number, the other has a name as its key and nothing as its
    // value.
    return this.say(field, () => ({ [this.dice(8)]: this.dice(8), [this.one(this.names)]: null }))
  }
}

/** What every object has, though nobody has put it there. */
const inherited = [['constructor'], ['__proto__']]

test('whatever a request says, the server answers or refuses it', async () => {
  const dice = seeded(11)
  // Chance inside the routes draws from the same dice, giving values from 0 up to but not
  // including 1, so a failure can be repeated.
  vi.spyOn(Math, 'random').mockImplementation(() => dice(1e6) / 1e6)
  const failed = vi.spyOn(console, 'error').mockImplementation(() => {})
  game = await enterGame(8)
  const { server } = game.test
  const { world, clock } = server
  clock.set({ now: MONDAY })
  game.grow(90)
  const { uId } = game.player.i
  control(server, { calendar: true, player: { uId, guild: '试剑会', add: { gc: 1e6, sc: 1e9 } } })
  const meant = [...world.activities.list.map(({ id }) => id), ...Object.keys(places), 'normal']

  // Taken before `test.any` is added, or that route would call itself.
  const asked = Object.keys(routes)
  let names: string[]
  routes['test.any'] = (call) => {
    const { props, equipList, partner, bootyList, i } = call.player
    const own = [...props, ...equipList, ...partner].map(({ cId }) => cId)
    const others = [...world.players.keys(), i.guildId, i.mainTask.id, -1]
    const numbers = [...own, ...bootyList.map(({ id }) => id), ...others]
    return routes[call.params.text('name')]!({ ...call, params: new AnyParams(dice, numbers, names) })
  }
  // The loop assigns the outer `names`, which the route above reads at each call: first the two
  // inherited names, then those that mean something.
  for (names of [...inherited, meant]) {
    for (const name of asked) {
      await game.ask('test.any', { name })
      expect(failed.mock.calls, name).toEqual([])
    }
    // Each set of names meets another time, with other rounds running.
    clock.advance(1000 * HOUR)
  }
})

/** What JSON can bring in place of a number or a word; some of it cannot even be turned into text. */
const oddValues: unknown[] = [
  { toString: 1, valueOf: 1 },
  [{ toString: 1, valueOf: 1 }],
  [null],
  '',
  -1,
  0.5,
  1e300,
  [],
  {},
]

test('a field of any form is read or refused', async () => {
  const dice = seeded(5)
  const failed = vi.spyOn(console, 'error').mockImplementation(() => {})
  game = await enterGame()
  game.grow(60)
  const usual = [1, 2, true, '1', [1], { 1: 1 }]
  const choose = () => {
    const list: unknown[] = dice(2) ? usual : oddValues
    return { value: list[dice(list.length)], configurable: true }
  }
  const asked = Object.keys(routes)
  routes['test.any'] = (call) => {
    const said: Record<PropertyKey, PropertyDescriptor> = {}
    const fields = new Proxy(
      {},
      {
        // A value is chosen when somebody asks whether the field is there, and kept for `get`. It
        // has to be configurable, because a proxy may not report a fixed property that its empty
        // target lacks.
        getOwnPropertyDescriptor: (_, name) => (said[name] ??= choose()),
        get: (_, name) => said[name]?.value,
      },
    )
    return routes[call.params.text('name')]!({ ...call, params: new Params(fields) })
  }
  // One pass shows a route only one choice for each field, so ten passes bring more combinations.
  for (let round = 0; round < 10; round++)
    for (const name of asked) {
      await game.ask('test.any', { name })
      expect(failed.mock.calls, name).toEqual([])
    }
})
