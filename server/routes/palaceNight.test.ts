/*
 * Plays one whole night of the palace event in order: the cart, the guards, the captain, the gate
 * and the treasure, then the awards. Each stage is entered only after the one before is done, so
 * the steps build on each other and cannot be moved. Every `enter` also drops the connection, and
 * the server starts anew before the captain, so progress has to outlast both.
 */
import { afterEach, expect, test } from 'vitest'
import { GUARDS_TO_BEAT, PalaceDeed, PalaceStage, RIDE, stageId } from '../../game/shared/events/palace'
import { EntryRefusal } from '../../game/shared/fight'
import { PropId } from '../../game/shared/propIds'
import { control } from '../control'
import { EventDay, timeOf } from '../testing/eventDay'

const day = new EventDay()
afterEach(() => day.close())

const ask = (route: string, params: object = {}) => day.client.request(route, params)
const placeOf = (stage: PalaceStage) => ({ name: 'palace', cId: stageId('palace', stage) })

/** The connection breaks as soon as he is there. */
async function enter(stage: PalaceStage) {
  // Entered twice, before and after the break: the second answer shows that the place is still
  // open to him, and its scene is the one the test goes on with.
  expect((await ask('m.a', placeOf(stage))).s).toBe(0)
  await day.reconnect()
  const scene = await ask('m.a', placeOf(stage))
  expect(scene.s).toBe(0)
  return scene
}

function beat(id: number): void {
  const { fights } = day.game.server.host
  const { uId } = day.player.i
  // One hit point left makes the nine blows enough, however strong the opponent is.
  fights.command({ uId, who: id, set: { hp: 1 } })
  fights.command({ uId, attack: id, blows: 9 })
}

test('a night in the palace, with a broken connection in each stage, a new start of the server, and awards once it is over', async () => {
  await day.start(timeOf(1, 7))
  control(day.game.server, { player: { uId: day.player.i.uId, grow: 60, items: [[PropId.vCticket, 2]] } })
  expect((await ask('ac.pa')).msg).toBe('活动尚未开启')
  day.pass(61)
  expect(await ask('ac.pa')).toMatchObject({ s: 0, expire: 0 })
  expect((await ask('m.a', placeOf(PalaceStage.cart))).s).toBe(EntryRefusal.notYet)
  await ask('ac.pb')
  await ask('ac.pc', { name: encodeURIComponent('小李子') })

  await enter(PalaceStage.cart)
  const { clock } = day.game.server
  // Brings the clock to 8 seconds into a ride: 5 seconds in, it waits 3; 10 seconds in, it waits
  // until 8 seconds into the next.
  day.fight((RIDE - (clock.seconds % RIDE) + 8) % RIDE)
  const { ps } = await ask('m.a', placeOf(PalaceStage.cart))
  const taken = ps.map(({ status }: { status?: number }) => status)
  // Others may sit in the cart already, so the first seat that nobody reports is taken. The
  // request wants it as a negative id.
  const seat = [1, 2, 3, 4, 5, 6].find((each) => !taken.includes(each))!
  expect((await ask('m.d', { ...placeOf(PalaceStage.cart), id: -seat })).s).toBe(0)
  day.fight(RIDE - 8)

  for (let left = GUARDS_TO_BEAT; left; ) {
    const { ms } = await enter(PalaceStage.guards)
    // No more than `left` are beaten in a round, so the count ends at exactly 0, which is what
    // stops the loop.
    const guards = ms.filter(({ hp }: { hp: number }) => hp > 0).slice(0, left)
    for (const { id } of guards) beat(id)
    left -= guards.length
    day.fight(20)
  }
  await day.start(clock.now())
  const { ms } = await enter(PalaceStage.captain)
  beat(ms[0].id)
  day.player.palace.boxKey = 1
  await enter(PalaceStage.gate)
  expect((await ask('m.d', { ...placeOf(PalaceStage.gate), id: PalaceDeed.openGate })).s).toBe(0)
  day.fight(8)
  await ask('m.b', placeOf(PalaceStage.gate))
  await enter(PalaceStage.treasure)
  const box = await ask('m.d', { ...placeOf(PalaceStage.treasure), id: PalaceDeed.openBox })
  expect(box.awds.length).toBeGreaterThan(0)
  await ask('ac.pf')
  day.fight(0.5)
  const { exp, accomplish } = await ask('ac.pa')
  expect([exp > 0, accomplish]).toEqual([true, 1])
  const ends = day.client.pushes.filter(({ t }) => t === '2003').map(({ d }) => d)
  // The list must match in length too, so the end is told once.
  expect(ends).toMatchObject([{ stages: 5, isWin: true }])

  day.pass(15 * 60)
  expect((await ask('ac.pb')).s).toBeGreaterThan(0)
  const claim = () => ask('ac.l', { type: 'palace' })
  expect((await claim()).awards.length).toBeGreaterThan(0)
  expect((await claim()).s).toBeGreaterThan(0)
})
