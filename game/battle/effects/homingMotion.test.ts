/*
 * Flies bullets by a clock that is set by hand, so landing times can be checked exactly. The
 * helper starts a motion, then moves the clock and ticks until the callback reports the landing.
 */
import { beforeEach, expect, test } from 'vitest'
import { testClock } from '../../core/testing'
import { type HomingBullet, HomingMotion } from './homingMotion'

const bulletAt = (x: number, y: number, more = {}) =>
  ({ x, y, rotation: 0, scaleX: 1, scaleY: 1, dispose() {}, ...more }) as HomingBullet
const offset = { x: 0, y: 0 }

beforeEach(() => testClock.set(100))

/** Milliseconds until it lands, moved along every 20. */
function fly(motion: HomingMotion, ms: number, each = (_passed: number) => {}): number {
  // Stays -1 if the motion has not landed after 2000 milliseconds, which also ends the loop.
  let landed = -1
  const start = testClock.ms
  motion.arrive(() => (landed = testClock.ms - start), null, ms)
  for (let passed = 20; landed < 0 && passed <= 2000; passed += 20) {
    testClock.ms = start + passed
    each(passed)
    motion.tick(testClock.ms)
  }
  return landed
}

test('a bullet follows whoever moves, and lands in time', () => {
  const [bullet, target] = [bulletAt(0, 1000), { x: 0, y: 0, id: 3 }]
  const motion = new HomingMotion(bullet, target, offset)
  const ms = fly(motion, 800, (passed) => {
    if (passed === 200) target.x = 400
  })
  // The 800 asked for are cut to the longest flight of 500.
  expect(ms).toBe(500)
  expect(Math.hypot(bullet.x - 400, bullet.y)).toBeLessThan(110)
  expect(bullet.rotation).toBeGreaterThan(0)
})

test('it is over at once when the head comes to belong to somebody else', () => {
  const target = { x: 0, y: 0, id: 3 }
  const ms = fly(new HomingMotion(bulletAt(0, 1000), target, offset), 400, (passed) => {
    if (passed === 100) target.id = 4
  })
  // The id changes just before the tick of that step, so the same tick lands it.
  expect(ms).toBe(100)
})

test('blades become smaller on their way', () => {
  const blade = bulletAt(0, 1000, { scaleFollow: true })
  fly(new HomingMotion(blade, { x: 0, y: 0, id: 3 }, offset), 500)
  expect(blade.scaleX).toBeLessThan(0.6)
  expect(blade.scaleX).toBeGreaterThanOrEqual(0.4)
})

test('slow frames do not carry a bullet past its goal', () => {
  const bullet = bulletAt(0, 1000)
  const motion = new HomingMotion(bullet, { x: 0, y: 0, id: 3 }, offset)
  motion.arrive(() => {}, null, 500)
  testClock.ms += 480
  motion.tick(testClock.ms)
  // With 480 elapsed and 20 left the share would be 24; held at 1, it ends exactly on the goal.
  expect(bullet.y).toBe(0)
})
