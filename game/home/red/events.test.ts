/*
 * Plays one event from start to end against a test server and watches the badge of its group. The
 * session is entered first, then user, clock, activities and badges are put into the cache by
 * hand, and only then does the world get the event. Waiting on the badge drives the rest.
 */
import { expect, test, vi } from 'vitest'
import { runFrame } from '../../../engine/time/frame'
import { cache } from '../../../framework/data/cache'
import { RedPointManager } from '../../../framework/data/redPoint/redPointManager'
import { getSocket } from '../../../framework/net/socket'
import { startTestServer } from '../../../server/testing'
import { TestSession } from '../../boot/session/testing'
import { ActivityManager } from '../../core/activity/activityManager'
import { getUserField } from '../../core/player/userField'
import { setTable } from '../../core/testing'
import { serverNow, setServerTime } from '../../core/time/serverClock'
import { FunKey } from '../../shared/funKey'
import { haveAllFeatures } from './testing'
import './tree'
import './bornLater'

vi.mock('../../boot/platforms/openQuestions', () => ({ OpenQuestionManager: class {} }))

const play = new TestSession(() => startTestServer({ residents: 0 }))
/**
 * The values of a numeric enum include its names as strings; only the numbers are ids.
 */
const keys = Object.values(FunKey).filter((key) => typeof key === 'number')
setTable('open_level', Object.fromEntries(keys.map((id) => [id, { id, lv: 1 }])))
setTable('visit_capital_buy', { 1: { cost: 100 } })

test('an event ends while the player is there: the server is asked who has won, and the badge says so', async () => {
  haveAllFeatures()
  ActivityManager.initialize()
  await play.enter('winner')
  const request = async (route: string) => getSocket().request(route)
  cache.set('User.getInfo', { i: (await request('u.b')).i })
  setServerTime(getUserField('nowTime'))
  cache.set('Activity.getList', await request('ac.a'))
  ActivityManager.initActMap(true)
  cache.set('RedDot.getInfo', await request('u.q'))
  const group = RedPointManager.getRule('夜探汴京')!
  group.addCallback(() => {})
  // A frame is run first, so that work put off until then is done before the badge is read.
  const isLit = () => {
    runFrame(false)
    return group.visible
  }
  expect(isLit()).toBe(false)

  const { world, host } = play.game.server
  const now = serverNow()
  // The event began 9 before now and ends 1 after it, so the test sees it both running and over
  // without a long wait.
  const times = { start: now - 9, end: now + 1, awardStart: now + 2, awardEnd: now + 90 }
  world.setActivities([{ id: 'palace', idx: 1, cId: 1, ...times }])
  host.tellOthers()
  // Free gifts, as long as it runs.
  await play.until(isLit)
  await play.until(() => !isLit())
  world.players.get(getUserField('uId'))!.pretendedBadges = { 'rankActivity.palace': 1 }
  await play.until(isLit)
  // The badge may come before the question has reached the server.
  await play.until(() => play.asked('ac.m') > 0)
  // The wait above proves at least one question; this proves there was no second by then.
  expect(play.asked('ac.m')).toBe(1)
})
