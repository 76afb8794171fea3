/*
 * Plays one activity from start to end against a test server with a logged-in player. The server's
 * configuration and schedule change while the player is connected, and the test waits for the
 * client's ActivityManager to follow. Listeners write into the shared list heard, whose content
 * shows which events have come so far.
 */
import { expect, test } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { getConfig } from '../../../framework/data/tables'
import { getSocket } from '../../../framework/net/socket'
import { startTestServer } from '../../../server/testing'
import { checkRes } from '../../core/activity/activityConfigs'
import { ActivityManager } from '../../core/activity/activityManager'
import { setTable } from '../../core/testing'
import { serverNow, setServerTime } from '../../core/time/serverClock'
import { reload } from './restart'
import { sessionPorts } from './sessionPorts'
import { TestSession } from './testing'

const play = new TestSession(startTestServer)
const heard: string[] = []

/**
 * Does by hand what has to be ready before activities work: the player's info, the server's clock
 * and the activity list, and only then the map built from them.
 */
async function enter(name: string): Promise<void> {
  await play.enter(name)
  const { i } = await getSocket().request('u.b')
  cache.set('User.getInfo', { i })
  setServerTime(i.nowTime)
  cache.set('Activity.getList', await getSocket().request('ac.a'))
  ActivityManager.initActMap(true)
}

test('an activity begins for players who are there, brings its own design, and ends by itself', async () => {
  sessionPorts.resetLogin = (forget) => play.manager.reset(forget)
  setTable('activity', { mend: { id: 'mend', list: [{ round: 1, detail: ['own'] }] } })
  ActivityManager.initialize()
  await enter('lin')
  ActivityManager.onActivityModify('mend', null, () => heard.push('changed'))
  ActivityManager.onActivityTimer('mend', ['end'], (field) => heard.push(field))

  const { world, host } = play.game.server
  const now = serverNow()
  world.activities.configs = { activity: { mend: [{ idx: 4, salt: 'a', conf: ['theirs'] }] } }
  // Already begun, and over one step after now, so the end comes within the test.
  world.setActivities([{ id: 'mend', idx: 4, cId: 1, start: now - 9, end: now + 1 }])
  host.tellOthers()
  await play.until(() => ActivityManager.isInActivity('mend'))
  await checkRes('activity_json')
  // The server's "theirs" has replaced the table's "own", and the end has not been reported yet.
  expect([heard, getConfig('activity_json', 'mend.list.0.detail')]).toEqual([['changed'], ['theirs']])

  // The server is told nothing more; the end comes from the schedule sent before.
  await play.until(() => heard.includes('end'))
  expect(ActivityManager.isInActivity('mend')).toBeUndefined()

  await reload(true)
  expect(ActivityManager.getActivity('mend')).toBeUndefined()
})
