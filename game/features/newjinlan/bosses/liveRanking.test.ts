/*
 * Checks where the player's score starts, when he overtakes somebody, and where he stands without
 * an earlier score.
 */
import { expect, test } from 'vitest'
import { LiveRanking } from './liveRanking'

const others = [
  { uId: 1, name: '甲', score: 900, rank: 1 },
  { uId: 2, name: '乙', score: 500, rank: 2 },
]
const me = { uId: 7, name: '我' }
const order = ({ rows }: LiveRanking) => rows.map(({ uId, rank, score }) => [uId, rank, score])

test('the own part begins before the fight, and ends where the server says', () => {
  const self = { ...me, score: 700, rank: 2 }
  const l = [others[0]!, self, { ...others[1]!, rank: 3 }]
  const ranking = new LiveRanking({ l, self }, me, 300)
  expect(order(ranking)).toEqual([
    [1, 1, 900],
    [2, 2, 500],
    [7, 3, 400],
  ])
  // From 400, a total of 100 only draws level with 500, which is not overtaking; 101 passes it,
  // and 300 ends at 700, below 900.
  expect([ranking.hurt(100), ranking.hurt(101), ranking.hurt(300)]).toEqual([false, true, false])
  expect(order(ranking)).toEqual([
    [1, 1, 900],
    [7, 2, 700],
    [2, 3, 500],
  ])
})

test.each([
  ['a place without a player', {}],
  ['a player who is on no list', { uId: 7, name: '我', score: 0, rank: 0 }],
])('who has not fought yet comes last: %s', (_, self) => {
  const ranking = new LiveRanking({ l: others, self }, me, 40)
  expect(ranking.own).toMatchObject({ name: '我', score: 0, rank: 3 })
  // One blow may pass several members at once: 1000 beats both 500 and 900.
  ranking.hurt(1000)
  expect(ranking.own.rank).toBe(1)
})
