/*
 * Drives the room pushes and the invitation box through the event bus, with server answers faked
 * by the test feature. A catch-all listener records what is put on the bus, so a test can check
 * where an accepted invitation leads. The pushes go in as guild messages, just as the controller
 * hears them.
 */
import { beforeEach, expect, test } from 'vitest'
import { on, put } from '../../../../framework/runtime/events'
import { singleton } from '../../../../framework/runtime/singleton'
import { setSessionValue } from '../../../core/session/sessionValues'
import { playAs } from '../../../core/testing'
import { JinLanRoom } from '../../../models/guild/guildRoom'
import { boxNames, openBoxes, tapOn, testFeature } from '../../../ui/featureTest'
import '../controller'
import type { JinLanRoomInviteBox } from './roomInviteBox'

const { answers, told, pass } = testFeature(
  'jinlanpu',
  ['jinlan'],
  ['param', 'open_level', 'level', 'main_task'],
)

const GUILD_LEVEL = 22
const events: unknown[][] = []
on('*', (...event: unknown[]) => events.push(event))
/**
 * Gives the arguments without the event's name: a put of 'goto_module' with 'guild', true, 'join',
 * 5 comes back as ['guild', true, 'join', 5].
 */
const heard = (name: string) => events.filter(([event]) => event === name).map(([, ...args]) => args)

beforeEach(() => {
  playAs({ uId: 7, lv: GUILD_LEVEL, guildId: 0, mainTask: { id: 400, do: 0 } } as object)
  // This answer makes a join succeed; the test of the full room deletes it to make one fail.
  answers['lg.nb'] = () => ({ l: [{ uId: 7 }] })
  // Emptied in place, since the listener above keeps pushing into this same array.
  events.length = 0
})

async function invite(cId = 5): Promise<JinLanRoomInviteBox & Record<'btn_go' | 'btn_no', any>> {
  // A name that looks like markup shows whether it is displayed as plain text.
  put('guild.guildMessage', 'upush.uf', { cId, name: '<b>' })
  await pass(300)
  return openBoxes()[0] as any
}

test('who accepts goes to the room, and is not asked there again', async () => {
  const box = await invite()
  expect(box.lbl_name.textFlow).toEqual([{ text: '<b>' }])
  tapOn(box.btn_go)
  // The second tap comes while the first join is still under way and must not send another
  // request.
  tapOn(box.btn_go)
  await pass(300)
  expect(told).toEqual(['lg.nb {"cId":5,"isJoin":1}'])
  expect(heard('goto_module')).toEqual([['guild', true, 'join', 5]])
  expect(singleton(JinLanRoom).roomId).toBe(5)
  await invite()
  expect(boxNames()).toEqual([])
  // The host has sent him away: he may be asked again.
  put('guild.guildMessage', 'upush.uh', {})
  expect(heard('change_taoyuan_state')).toEqual([['normal']])
  setSessionValue('in_taoyuan', true)
  tapOn((await invite()).btn_go)
  await pass(300)
  expect(heard('change_taoyuan_state').at(-1)).toEqual(['join', 5])
})

test('nobody is asked during a replay, and a full room leaves the question open', async () => {
  const replay = on('fight_is_replaying', () => true)
  await invite()
  // The listener has to go before the second invitation, or that one would be held back too.
  replay.dispose()
  expect(boxNames()).toEqual([])
  const { btn_go } = await invite()
  delete answers['lg.nb']
  tapOn(btn_go)
  await pass(300)
  expect([boxNames(), singleton(JinLanRoom).roomId]).toEqual([['JinLanRoomInviteBox'], 0])
})

test('who may not have a guild yet goes nowhere', async () => {
  playAs({ uId: 7, lv: 1, guildId: 0, mainTask: { id: 1, do: 0 } } as object)
  tapOn((await invite()).btn_go)
  await pass(300)
  expect([boxNames(), told]).toEqual([[], []])
})
