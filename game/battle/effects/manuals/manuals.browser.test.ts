/*
 * Plays the openings of manuals in a test scene and checks when they strike, where their shots are
 * and that disposing empties the container. The helper places an attacker and a target and asks
 * for the effect; the kit then lets time pass.
 */
import { expect, test } from 'vitest'
import { Point } from '../../../../engine/display/geometry'
import type { FightHead } from '../../heads/fightHead'
import { testScene } from '../../heads/testScene'
import { aimLower } from '../ultimates/uniqueSkillEffect'
import { SecretSkillEffects } from './secretSkillEffects'

const kit = testScene('unique_skin_skill')

/** From the foot of the screen to a head at its top. */
function opening(cardEsoId: number, worn: unknown = null) {
  const { scene } = kit
  const [atk, def] = [scene.add({ cardEso: worn as never }, 375, 1184), scene.add({}, 600, 300)]
  const [pos1, pos2] = [atk, def].map((head: FightHead) => head.toGlobal(138, 50))
  const { container } = scene
  // The target's point in the container's own coordinates, the ones its shots are measured in.
  const pos = container.toLocal(pos2!.x, pos2!.y, new Point())
  const place = { container, pos, pos1: pos1!, pos2: pos2!, padY: 100, offset: aimLower(), atk }
  return { effect: SecretSkillEffects.getEffect({ ...place, cardEsoId }), pos }
}

test.each<[number, number]>([
  [1510401, 800],
  [1510402, 500],
  [1510602, 500],
  [1510609, 700],
  [1510612, 200],
  [1510803, 400],
  [1510804, 800],
  [1511004, 800],
])('manual %i strikes after %i ms, and leaves nothing behind', (id, ms) => {
  const { effect } = opening(id)
  let strikes = 0
  effect!.setResolve(() => strikes++)
  effect!.execute()
  // Leaves 50 milliseconds on either side: a manual of 800 must be silent at 750 and have struck
  // once at 850.
  kit.pass(ms - 50)
  expect(strikes).toBe(0)
  const flying = kit.scene.container.children.map(({ x, y }) => [x, y])
  expect(flying.flat().every(Number.isFinite)).toBe(true)
  kit.pass(100)
  expect(strikes).toBe(1)
  effect!.dispose()
  expect(kit.scene.container.children).toEqual([])
})

test('shots arrive at what they strike', () => {
  const { effect, pos } = opening(1510402)
  effect!.execute()
  // This manual strikes at 500, so its shot is still there and nearly at the target.
  kit.pass(480)
  const [shot] = kit.scene.container.children
  expect([Math.abs(shot!.x - pos.x) < 60, Math.abs(shot!.y - pos.y) < 250]).toEqual([true, true])
  effect!.dispose()
})

test('without a number it is the worn one, however the record names it; some strike without an opening', () => {
  // Zero counts as no number, and the worn manual may be a plain id or an object holding one.
  expect(opening(0, 1510612).effect?.id).toBe(1510612)
  expect(opening(0, { id: 1510803, du: 1 }).effect?.id).toBe(1510803)
  expect(opening(1510901).effect).toBeNull()
})
