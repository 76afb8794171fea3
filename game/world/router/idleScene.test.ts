/*
 * Tests that a lost answer does not keep the player out of the city. The first attempt fails and
 * is reported as refused, then idleScene.ts tries again by itself until client and server both
 * have him there.
 */
import { expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { startTestServer } from '../../../server/testing'
import { TestSession } from '../../boot/session/testing'
import { setTable } from '../../core/testing'
import maps from '../../resource/config/map'
import missions from '../../resource/config/mission'
import regions from '../../resource/config/mission_region'
import { cityDelegate } from '../delegates/cityDelegate'
import { standingIn } from '../delegates/standingIn'
import { jumpTo } from './jumpTo'

vi.mock('../../../framework/ui/ui', () => ({ UI: { clearBox: () => {} } }))
vi.mock('../../ui/views/touchLock', () => ({}))
vi.mock('../firstView/firstViewMissionEntrance', () => ({}))

setTable('map', maps)
setTable('mission', missions)
setTable('mission_region', regions)
const play = new TestSession(() => startTestServer({ residents: 0 }))

test('whose way to the city was never answered gets there all the same', async () => {
  await play.enter('wanderer')
  const { i } = await getSocket().request('u.b')
  cache.set('User.getInfo', { i })
  // He is let into another scene first, so that the city is a real change of place.
  await getSocket().request({ route: 'm.a', p: { cId: 201 } })
  // Must follow the request above, which uses the same route. Only one request hangs, so the next
  // attempt gets its answer.
  play.fail('m.a', 'hang', { times: 1 })
  // This is the outcome of the first attempt alone; the retry belongs to no caller.
  expect(await jumpTo('none1')).toBe('refused')
  await play.until(() => standingIn() === cityDelegate)
  expect(play.game.server.host.fights.where(i.uId)).toBe(cityDelegate.sceneId())
})
