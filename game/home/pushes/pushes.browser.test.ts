/*
 * Sends pushes through the socket and watches the boxes, tooltips and requests that follow on a
 * real stage. Importing boxPushes registers the handlers under test. Requests are answered by a
 * stub; they and the tooltips are written to told, and the switching of guides to guides. Stage
 * and socket last for the whole file, so each test has to leave them without open boxes or a
 * running fight.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import { OpenModule } from '../../core/openers/openModule'
import { UserInfoService } from '../../core/player/userInfoService'
import { setSessionValue } from '../../core/session/sessionValues'
import { changePlayer, playAs } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import { openGameStage } from '../../ui/testing'
import { MissionBossList } from '../../world/bosses/missionBossList'
import { subscribeRevive } from '../../world/bosses/reminders'
import { InviteBox } from '../reminders/inviteBox'
import { ReviveRemindBox } from '../reminders/reviveRemindBox'
import './boxPushes'
import { tr } from '../../../framework/data/locale'
import { tooltip, tooltipTR } from '../../../framework/ui/tooltip'
import { setGGotoEnabled } from '../../ui/gotoPointer/gotoPointer'

/**
 * Holds tooltips and requests in the order in which they came, so one comparison also proves that
 * nothing else was told.
 */
const told: string[] = []
const guides: boolean[] = []
// Vitest lifts vi.mock above the imports, so the handlers get the spied functions as well. With
// spy the module keeps its real code, except where an implementation is set below.
vi.mock('../../../framework/ui/tooltip', { spy: true })
vi.mocked(tooltip).mockImplementation((text: string) => told.push(text))
vi.mocked(tooltipTR).mockImplementation((key, params) => told.push(tr(key, params)))
vi.mock('../../ui/gotoPointer/gotoPointer', { spy: true })
vi.mocked(setGGotoEnabled).mockImplementation((enabled) => void guides.push(enabled))

/**
 * In seconds. Times in the pushes are set relative to it.
 */
const NOW = 1_800_000_000
let finger: TestFinger

beforeAll(async () => {
  const tables = [
    'map',
    'mission',
    'mission_region',
    'main_task',
    'monster',
    'group',
    'mission_daily',
    'item',
  ]
  ;({ finger } = await openGameStage(['main', 'base', 'mission', 'moster'], [...tables, 'open_level']))
})

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  vi.spyOn(getSocket(), 'request').mockImplementation(async (call) => {
    const { route, p } = call as { route: string; p?: object }
    told.push(`${route} ${JSON.stringify(p ?? {})}`)
    // Only lg.e gets a guild, number 9; every other request gets an empty list.
    return route === 'lg.e' ? { guildId: 9, lv: 2 } : { l: [] }
  })
  changePlayer()
  setServerTime(NOW)
  playAs({ uId: 1, lv: 60, guildId: 0, mainTask: { id: 40, do: 0 }, nextDayTime: NOW + 9999 } as object)
  told.length = guides.length = 0
})

afterEach(() => {
  UI.clearBox()
  // Lets closing boxes run to their end, so that none reaches into the next test.
  finger.frames(60)
  setSessionValue('in_fight', null)
})

/**
 * Enters where the socket hands out messages, so the choice of a handler by type is tested too.
 * Without d the push carries an empty object.
 */
const push = (t: string, d: object = {}) => getSocket().postMessage({ t, d })

/**
 * A box needs time to load and to be filled, so each try runs three frames and looks again. The
 * text of lbl_limit_time is the sign that it is filled; until then the expectation throws and
 * waitFor repeats it.
 */
async function opened<T extends InviteBox | ReviveRemindBox>(type: new () => T): Promise<T> {
  return vi.waitFor(() => {
    finger.frames(3)
    const box = UI.getUIComponent(type)!
    expect(box?.lbl_limit_time.text).toBeTruthy()
    return box
  })
}

test('an invitation leads to its fight, and guides wait for the last box', async () => {
  const jump = vi.spyOn(OpenModule, 'jumpToWb').mockReturnValue(undefined)
  push('push.is', { name: '<b>燕</b>', scene: 'main_201' })
  const box = await opened(InviteBox)
  // The name stays one plain piece of text, tags and all. The icon is hidden for main_201, but
  // shown for dailyFb_1 in the next test.
  expect([box.lbl_name.textFlow, box.img_icon.visible]).toEqual([[{ text: '<b>燕</b>' }], false])
  // 'main' is not one of the trials, so tellRevival goes to the box without asking chances.
  push('2101', { type: 'main', cId: 401, bId: 137 })
  await opened(ReviveRemindBox)
  expect(guides).toEqual([false, false])
  box.onYes()
  expect(jump).toHaveBeenCalledWith(201)
  finger.frames(60)
  // The invitation is closed, but the reminder still stands, so the guides stay off until clearBox
  // takes that away too.
  expect(guides).toEqual([false, false])
  UI.clearBox()
  finger.frames(60)
  expect(guides).toEqual([false, false, true])
})

test('who refuses for today is left alone', async () => {
  push('push.is', { name: '燕', scene: 'dailyFb_1' })
  const box = await opened(InviteBox)
  expect(box.img_icon.visible).toBe(true)
  box.check_invite.selected = true
  box.inviteChange()
  finger.frames(60)
  // The first test shows that this scene opens a box, so here it can only be the refusal that
  // prevents it.
  push('push.is', { name: '燕', scene: 'main_201' })
  push('push.is', { name: '燕', scene: 'nowhere' })
  finger.frames(3)
  expect(UI.getUIComponent(InviteBox)).toBeUndefined()
})

test('a reminder is taken off under the number by which it was set, however its box closes', async () => {
  const boss = MissionBossList.i.getBossList().find(({ missionC }) => missionC.id === 201)!
  await subscribeRevive(boss, true)
  // Drops what setting the reminder has sent, so that the last line sees only the request that
  // takes it off.
  told.length = 0
  // nextTime lies 12 seconds after NOW, which the box shows as 12秒.
  push('2101', { type: 'main', cId: 201, bId: boss.id, nextTime: NOW + 12 })
  const box = await opened(ReviveRemindBox)
  expect([box.lbl_time.text, box.lbl_front.visible]).toEqual(['12秒', true])
  box.check_remind.selected = true
  // Closes the box without onYes; the check set above must be enough to send the request.
  box.removeMe()
  finger.frames(60)
  await vi.waitFor(() => expect(boss.isSign).toBe(false))
  expect(told).toEqual([`u.sns {"type":"main","bId":${boss.id},"isCheck":0}`])
})

test('nobody is called to the fight that he is in, nor to bosses that he has outgrown', async () => {
  setSessionValue('in_fight', { cId: 201 })
  // Names the cId of the fight in progress, so isWelcome refuses it. The last push below has no
  // cId at all and ends even earlier.
  push('2101', { type: 'main', cId: 201, bId: 137 })
  push('2101', { type: 'practice', cId: 1, bId: 1 })
  push('2101')
  await Promise.resolve()
  finger.frames(3)
  expect(UI.getUIComponent(ReviveRemindBox)).toBeUndefined()
})

test('news of guild, arena and scene', async () => {
  push('upush.ua', { guildName: '青<b>' })
  // Has to be waited for: the refusal pushed next is told only to a player without a guild, and by
  // then he must be in guild 9.
  await vi.waitFor(() => expect(cache.get('User.getInfo', 'i.guildId')).toBe(9))
  push('upush.ue', { guildName: '青' })
  push('upush.utc', { id: 9, type: 1, to: 3, lv: 2 })
  expect(singleton(UserInfoService).tacticsObj[9]).toEqual({ act: 3, lv: 2 })
  push('push.msg', { mtype: 11, msg: { name: '燕' } })
  push('2012', { type: 'tip', msg: '<i>' })
  // Four entries and no refusal among them. The markup in names and in the notice has been
  // escaped.
  expect(told).toEqual(['lg.e {}', '你已加入帮会青&lt;b&gt;', '燕加入了帮会', '&lt;i&gt;'])

  push('push.arena', { win: 1 })
  // With no list in the cache the record is dropped, so a single record never stands there as if
  // it were the whole list.
  expect(cache.has('ArenaArea.getList')).toBe(false)
  cache.set('ArenaArea.getList', { l: [{ win: 0 }] })
  push('push.arena', { win: 1 })
  expect(cache.get('ArenaArea.getList', 'l')).toEqual([{ win: 0 }, { win: 1 }])
})
