/*
 * Tries the seat rules in a bare courtyard, without the rest of the palace. The first test has
 * players take, contest and lose seats by numbered actions; the second leaves the seats to
 * residents, who act through the repeating step.
 */
import { expect, test } from 'vitest'
import { FightType } from '../../../game/shared/fight'
import type { Player } from '../../world/player'
import type { Place } from '../place'
import { TestFights } from '../testing'
import { seatOf, seats } from './seats'

function courtyard(count: number, more: Partial<Place> = {}): Place {
  // The step is taken out of the rules and registered under the name by which it schedules itself
  // again; waking the scene starts it after one second.
  const { strive, ...rules } = seats(count, (scene, _who, seat) => ({ timeSpot: seat ? 0 : scene.now + 5 }))
  return {
    key: 'courtyard',
    sceneId: 'courtyard_1',
    cId: 1,
    type: FightType.visitCapital,
    lv: 30,
    pk: () => 1,
    reborns: 1,
    dead: 10,
    contest: true,
    passing: true,
    spawns: [],
    shares: () => [],
    script: { ...rules, wake: (scene) => scene.after(1, 'strive'), steps: { strive } },
    ...more,
  }
}

test('a seat belongs to one player, and to nobody once he has fallen or gone', () => {
  const game = new TestFights()
  const [strong, weak, third] = [game.player(60), game.player(30), game.player(30)]
  for (const player of [strong, weak, third]) game.fights.enter(player, courtyard(2))
  const scene = game.fights.find('courtyard')!
  const seat = ({ i }: Player) => seatOf(scene.get(i.uId)!)
  game.fights.select(weak, -1)
  expect(() => game.fights.select(third, -1)).toThrow('座位已被占')
  expect(() => game.fights.select(weak, -2)).toThrow('已有座位')
  // There are two seats, so the third does not exist.
  expect(() => game.fights.select(third, -3)).toThrow()
  game.told = []
  game.fights.select(strong, weak.i.uId)
  game.until(() => !scene.get(weak.i.uId)!.hp)
  expect(seat(weak)).toBe(0)
  // Both at once, or clients would move his head twice.
  const changes = game.heard(third, '2001').filter(({ role }) => role.status !== undefined)
  // Exactly one change may be heard, with the lost seat and the new time in it. Two separate
  // changes would fail here.
  expect(changes).toMatchObject([{ role: { id: weak.i.uId, status: 0, timeSpot: expect.any(Number) } }])
  game.fights.select(third, -1)
  game.fights.leave(third)
  game.fights.select(strong, -1)
  // Seat 1 is free again only because its last holder left the scene.
  expect(seat(strong)).toBe(1)
})

test('those who live there sit down where they can, and else fight for a seat', () => {
  const game = new TestFights()
  game.world.residents = 12
  const player = game.player(20)
  // Three residents and one seat: somebody has to stay without one. The player is human, so the
  // step passes him over and he takes none.
  const place = courtyard(1, { sId: 1, lv: 8, residents: 3 })
  game.fights.enter(player, place)
  const scene = game.fights.find('courtyard')!
  game.until(() => scene.players().some(seatOf), 20)
  const [holder] = scene.players().filter(seatOf)
  game.until(() => scene.players().some(({ target }) => target === holder!.id), 20)
})
