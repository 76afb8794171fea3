/*
 * Runs a small scene class through entering, choosing a target and leaving, and compares the
 * requests it makes. The three ways of sending are replaced by one recorder, so the test sees
 * route and parameters, not which way was taken.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { FightType } from '../../shared/fight'
import { NamedSceneDelegate } from './namedSceneDelegate'

vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))
/**
 * Mock factories are lifted above ordinary declarations, so the list they write to has to be
 * hoisted as well.
 */
const asked = vi.hoisted(() => [] as unknown[])
vi.mock('../../core/net/requests', async (original) => {
  // It must be async: the patient entry calls `.catch` on the result.
  const ask = async (route: string, p: object) => void asked.push([route, p])
  return { ...(await original<object>()), directRequest: ask, patientRequest: ask, socketRequest: ask }
})

class Trial extends NamedSceneDelegate {
  get c() {
    return null
  }

  override sceneName(): string {
    return 'dailyFb'
  }

  override fightType(): FightType {
    return FightType.dailyBoss
  }
}

beforeEach(() => {
  asked.length = 0
})

test('who is chased is told on the way in, once; every other request names the place alone', async () => {
  const scene = new Trial()
  Object.assign(scene, { cId: 61101, target: 9, btype: 2 })
  await scene.reconnect(true)
  expect(scene.targetId()).toBe(9)
  await scene.reconnect()
  // The second entry had no target, which also clears the copy left by the first.
  expect(scene.targetId()).toBeNull()
  await scene.selectTarget(4)
  await scene.leave()
  const place = { name: 'dailyFb', cId: 61101 }
  expect(asked).toEqual([
    ['m.a', { ...place, fUid: 9, btype: 2 }],
    ['m.a', place],
    ['m.d', { ...place, id: 4 }],
    ['m.b', place],
  ])
  expect(scene.sceneId()).toBe('dailyFb_61101')
})
