/*
 * Drives the guild feature through the bus as a player would meet it and checks which panels and
 * boxes stand open afterwards. The state lies in guildId and members, which the faked server
 * answers read whenever they are called, so a test changes them first and then opens, taps or
 * pushes. A change of guild comes in two parts, the server's push through tell and the player's
 * own record through belong, and several tests send just one of them. Time moves by pass, which
 * must run before the result of an opening can be seen.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { on, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../framework/ui/uiComponent'
import { OpenModule } from '../../core/openers/openModule'
import { getGameSetValue, setGameSetValue } from '../../core/player/gameSet'
import { screens } from '../../core/session/screens'
import { playAs, testClock } from '../../core/testing'
import { GuildMessage } from '../../home/pushes/guildMessages'
import { JinLanProxy } from '../../models/guild/jinLanProxy'
import { LEADER, MEMBER } from '../../shared/guild/roles'
import { boxNames, openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import './controller'
import type { JinLanMainPanel } from './hall/mainPanel'

const tables = [
  'param',
  'open_level',
  'level',
  'main_task',
  'item',
  'getway',
  'fashion',
  'kill_title',
  'group_position',
  'brother_contract',
  'brother_contract_build',
  'brother_contract_queue',
  'faction_zf',
  'faction_zf_lv',
  'mission',
  'mission_region',
  'map',
  'monster',
  'npc',
  'mission_buff',
]
const feature = testFeature('jinlanpu', ['jinlan'], tables)
const { answers, pass } = feature

/** What the server knows. */
let guildId = 0
/**
 * The player himself, uId 7, must stay first: the answer to lg.e takes its role from members[0].
 */
let members: { uId: number; name: string; role: number; fp: number; online: number; lv: number }[] = []
/**
 * fp equals uId, so the order by strength can be read off the ids: 31 stands before 30.
 */
const member = (uId: number, role = MEMBER, online = 1) => ({
  uId,
  name: `侠客${uId}`,
  role,
  fp: uId,
  online,
  lv: 9,
})

const own = {
  uId: 7,
  lv: 42,
  guildId: 0,
  guildTime: 0,
  nextDayTime: 9000,
  mainTask: { id: 400, do: 0 },
}

// Clock, guild and lists are set anew, since the tests change them in place.
beforeEach(() => {
  testClock.set(1000)
  guildId = 0
  members = [member(7), member(3, LEADER)]
  playAs(own as object)
  cache.set('Bag.getList', { l: [] })
  cache.set('Friend.getList', { l: [] })
  screens.clearBoxes = () => UI.clearBox()
  // A function rather than a fixed object, so that a guildId set in the middle of a test shows in
  // the next answer.
  answers['lg.e'] = () => ({
    guildId,
    name: '听雪楼',
    lv: 1,
    exp: 9,
    role: members[0]!.role,
    mNum: 2,
    mMaxNum: 10,
  })
  answers['lg.f'] = () => ({ l: members })
  answers['lg.al'] = () => ({ l: [] })
  answers['lg.nd'] = () => ({})
  answers['lg.g'] = () => ({ l: [] })
})

/**
 * Names of the open panels; boxes are counted apart, by boxNames.
 */
const panels = () => UI.getUIComponentAll<UIComponent>(ComponentType.Panel).map(({ name }) => name)
/** The server's push, as home and feature hear it. */
const tell = (type: string, news: object = {}) =>
  new GuildMessage().execute({ guildName: '听雪楼', guildId: 9, ...news } as object, type)
/** The record follows by the server's own change. */
function belong(id: number) {
  // The server's side changes before the event goes out, so whoever asks again on hearing it
  // already gets the new guild.
  guildId = id
  playAs({ ...own, guildId: id } as object)
  put('user_guild_change')
}
/**
 * Opening is asynchronous; without the wait the checks would look before the panel stands.
 */
const go = async (place?: unknown) => {
  put('guild.open', place)
  await pass(400)
}
const closeTop = async () => {
  // The last box in the list is the topmost. A box must be open, or there is nothing to tap.
  tapOn(openBoxes().at(-1)!)
  await pass(400)
}
const hall = () => UI.getUIComponent('JinlanPanel') as unknown as JinLanMainPanel
/**
 * Heads in the order of the hall's list, without the player himself.
 */
const heads = () => hall().playerList.map(({ uId }) => uId)

test('who is let in while he looks at the list stands in one hall, greeted once', async () => {
  await go()
  expect(panels()).toEqual(['JinlanOriginalPanel'])
  put('guild.join')
  await pass(300)
  tapOn((openBoxes()[0] as any).btn_apply)
  await pass(300)
  guildId = 9
  // The push and the changed record both speak of the same joining; a single box at the end shows
  // that he is not greeted for each.
  tell('upush.ua')
  belong(9)
  await pass(600)
  expect(boxNames()).toEqual(['JinLanJoinedPanel'])
  await closeTop()
  // The leader's words, and nothing else.
  expect([panels(), boxNames()]).toEqual([['JinlanPanel'], ['GuideTalkView']])
  // With the boxes gone, a second opening must add neither another hall nor another greeting, as
  // last_guild now holds 9.
  UI.clearBox()
  await go()
  expect([panels(), boxNames(), getGameSetValue('last_guild')]).toEqual([['JinlanPanel'], [], 9])
})

test('who has joined by his own tap is greeted before the hall, at the first time only', async () => {
  belong(9)
  await go()
  expect([panels(), boxNames()]).toEqual([[], ['JinLanJoinedPanel']])
  await closeTop()
  expect(panels()).toEqual(['JinlanPanel'])
  UI.clearBox()
  // The hall is taken away so that go has to open it afresh; the stored last_guild alone keeps the
  // greeting from coming back.
  UI.remove('JinlanPanel')
  await go()
  expect([panels(), boxNames()]).toEqual([['JinlanPanel'], []])
})

test.each(['upush.ub', 'upush.ud'])(
  'who loses his guild in its hall (%s) is where guilds are found',
  async (push) => {
    belong(9)
    // Marks guild 9 as already greeted, so the hall opens at once with no box before it.
    setGameSetValue('last_guild', 9)
    await go()
    expect(panels()).toEqual(['JinlanPanel'])
    tell(push)
    belong(0)
    await pass(600)
    expect([panels(), getGameSetValue('last_guild')]).toEqual([['JinlanOriginalPanel'], 0])
  },
)

test.each([false, true])(
  'whoever was away when the news came is led by his record, having asked all: %s',
  async (hasAsked) => {
    await go()
    put('guild.join')
    await pass(300)
    // Without the tap he has asked nobody, and the record must lead him in all the same.
    if (hasAsked) tapOn((openBoxes()[0] as any).btn_apply)
    await pass(300)
    // No push is told in this test, neither here nor at the loss further down: only the record
    // changes.
    belong(9)
    await pass(600)
    expect(boxNames()).toEqual(['JinLanJoinedPanel'])
    await closeTop()
    expect(panels()).toEqual(['JinlanPanel'])
    belong(0)
    await pass(600)
    expect([panels(), getGameSetValue('last_guild')]).toEqual([['JinlanOriginalPanel'], 0])
  },
)

test('who founds a guild is greeted as its leader', async () => {
  await go()
  // The same object that the answers read, so raising its role here makes lg.e report a leader
  // from then on.
  const [me] = members
  answers['lg.a'] = () => {
    me!.role = LEADER
    // The record changes before the reply to the founding arrives.
    belong(9)
    return {}
  }
  void JinLanProxy.create({ name: '听雪楼' })
  await pass(600)
  expect(boxNames()).toEqual(['JinLanCreatedPanel'])
})

test('ten members at most stand in the hall, those who are there first', async () => {
  // Online 500 is not 1, so the leader counts as away. Without the player, twelve are online and
  // one is not: thirteen for ten places.
  members = [member(7), member(3, LEADER, 500), ...Array.from({ length: 12 }, (_, at) => member(20 + at))]
  belong(9)
  setGameSetValue('last_guild', 9)
  await go('boss')
  // The ten strongest of those online, 31 down to 22; 21, 20 and the absent leader find no place.
  expect(heads()).toEqual([31, 30, 29, 28, 27, 26, 25, 24, 23, 22])
  members = [member(7), member(3, LEADER, 500), member(4)]
  // The hall follows the shorter list after this push. Now there is room, and the absent 3 stands
  // behind 4, who is online.
  tell('upush.ui', { memberId: 0 })
  await pass(600)
  expect(heads()).toEqual([4, 3])
  expect(hall().getPlayer(3)!.getUserInfo).toMatchObject({ _offline_: true, name: '侠客3' })
})

test('a tap on the name of a building leads there, though members stand close to it', async () => {
  members = [member(7, LEADER), ...Array.from({ length: 12 }, (_, at) => member(20 + at))]
  belong(9)
  setGameSetValue('last_guild', 9)
  await go('boss')
  // The finger taps in stage coordinates, so the point inside the building is converted first.
  // What lies on top there then decides who gets the tap.
  const { x, y } = hall().comp_build_1.toGlobal(95, 186)
  feature.finger.tap(x, y)
  await pass(400)
  expect(boxNames()).toEqual(['JinLanBuildView'])
})

test('the battle of guilds says when it begins, when it ends, and that it has', async () => {
  belong(9)
  setGameSetValue('last_guild', 9)
  await go()
  expect(hall().grp_guildBattle.visible).toBe(false)
  const { ActivityManager } = await import('../../core/activity/activityManager')
  const show = (round: object) => {
    // The round is spread last and overrides the defaults: with start 900 the battle is already
    // running at clock 1000.
    cache.set('Activity.getList', {
      l: [{ id: 'guildBattle', idx: 1, cId: 1, start: 1100, end: 1200, awardEnd: 1300, ...round }],
      v: Math.random(),
    })
    ActivityManager.initActMap()
    // The next go thus builds a new hall, which reads the battle just set.
    UI.remove('JinlanPanel')
  }
  const said: string[] = []
  for (const round of [{}, { start: 900 }, { start: 900, status: 2 }]) {
    show(round)
    await go()
    said.push(hall().lbl_time.text)
  }
  // The countdown runs to one second past the moment: 1101 - 1000 is 101 seconds, or 00:01:41, and
  // 1201 - 1000 is 201, or 00:03:21. Status 2 ends the battle before its time.
  expect(said).toEqual(['00:01:41后开启', '00:03:21后结束', '活动已结束'])
})

test('a hall opened and closed many times leaves nothing behind', async () => {
  belong(9)
  setGameSetValue('last_guild', 9)
  const events: string[] = []
  const all = on('*', (event: string) => events.push(event))
  await go()
  UI.remove('JinlanPanel')
  await pass(300)
  for (let i = 0; i < 10; i++) {
    await go()
    UI.remove('JinlanPanel')
  }
  await pass(300)
  // What the openings themselves sent is dropped; from here just the one event put below may be
  // heard.
  events.length = 0
  // An open hall listens to this event. A forgotten one that put something in reply would show up
  // as a second entry.
  put('g_all_user_change')
  await pass(300)
  all.dispose()
  expect([panels(), events]).toEqual([[], ['g_all_user_change']])
})

test('the menu hands on where in the guild somebody wants to go', () => {
  // Replaced by an empty promise, so the calls are recorded and nothing opens.
  const open = vi.spyOn(OpenModule, 'openNewJinLan').mockResolvedValue()
  for (const place of [[], ['boss'], ['join', 5]]) put('selectMenuguild', place)
  // An empty place becomes undefined, a single entry is unwrapped, and a longer one is handed on
  // whole.
  expect(open.mock.calls).toEqual([[undefined], ['boss'], [['join', 5]]])
})
