import { beforeEach, expect, test, vi } from 'vitest'
import { on, put } from '../../../framework/runtime/events'
import { TalkAction, type TalkOptions } from '../../core/flow/talks'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { OpenModule } from '../../core/openers/openModule'
import { screens } from '../../core/session/screens'
import { changePlayer, playAs, setTable, testClock, useTexts } from '../../core/testing'
import type { FunKey } from '../../shared/funKey'
import { groupTask } from '../../shared/growth/rows/groupTask'
import type { UserRecord } from '../../shared/userRecord'
import { sectPeople, sects } from '../../shared/world/sects'

/** What the player sees of the dialogue, and what else happens to him. */
let page: TalkOptions | null
/**
 * Set only when a menu asks the panel for the sect's details, which tells a free player's page
 * from a member's.
 */
let shownSect: number | undefined
const told: unknown[][] = []
/**
 * Makes a recorder under a name: `note('home')(2)` adds `['home', 2]` to `told`.
 */
const note =
  (name: string) =>
  (...args: unknown[]) =>
    void told.push([name, ...args])

/**
 * Without `params` the entry has just two parts, so expectations needn't list an `undefined`.
 */
const tip = (key: string, params?: object) => told.push(['tip', key, ...(params ? [params] : [])])

vi.mock('../../../framework/ui/tooltip', () => ({ tooltipTR: tip }))
vi.mock('../../ui/widgets/tellSuccess', () => ({ tellSuccess: tip }))
vi.mock('../../ui/talk/talkPanel', () => ({
  talk: (next: TalkOptions) => {
    page = next
    return { showGroupInfo: ({ id }: { id: number }) => (shownSect = id) }
  },
  standingPage: () => page,
  // Compares by identity: with an argument it closes only that very page, without one whatever
  // stands. `talkToNpc` and `joinSect` rely on the difference.
  closeTalk: (owned?: TalkOptions) => {
    if (!owned || owned === page) page = null
  },
}))
vi.mock('../../ui/gotoPointer/gotoPointer', () => ({
  startGGoto: (goto: string) => told.push(['finger', goto]),
  startGGotoByKey: (keys: string) => told.push(['finger', keys]),
}))
vi.mock('../maps/mapTabView', () => ({ MapTabView: { show: () => told.push(['maps']) } }))
vi.mock('../events/timedEventList', () => ({
  TimedEventList: { show: () => told.push(['events']) },
  // With no events on the panel, the youngest's button for them stays away in these tests.
  eventsOnPanel: () => [],
}))
vi.mock('../router/jumpTo', () => ({ jumpTo: (key: string) => told.push(['jump', key]) }))
vi.mock('../getWayJump', () => ({ enterTraining: () => told.push(['training']) }))
vi.mock('../events/eventSchedule', () => ({
  getEventInfo: async () => {
    // The schedule always fails here, which sends `talkToXiaoShiDi` through its `catch`.
    throw { status: 400 }
  },
}))
/** The server says yes, no, or makes the player wait. */
let serve: () => unknown
/**
 * `serve` is looked up at each call, so a test can change the server's answer after the modules
 * are loaded.
 */
async function ask(route: string, p = {}): Promise<unknown> {
  told.push([route, p])
  return serve()
}
// The rest of the module stays real, so `isReply` and `singly` are tested along with the
// dialogues.
vi.mock('../../core/net/requests', async (original) => ({
  ...(await original<object>()),
  socketRequest: ask,
}))
vi.mock('../../core/net/payments', () => ({ paidRequest: ask }))

/**
 * Loaded only here because vitest runs a mock's factory when the mocked module is first imported,
 * and the factories use the constants above.
 */
const menus = await import('./sectMenus')
const { onSelect } = await import('./onSelect')
const { talkToNpc } = await import('./talkToNpc')
const { isInLanJieCd, setLanJieCd } = await import('./gateCoolDown')
const { MissionBossList } = await import('../bosses/missionBossList')

setTable('group', sects)
setTable('npc', Object.fromEntries(sectPeople.map((row) => [row.id, row])))
setTable('group_task', groupTask)
on('show_group', note('home'))

let locked: FunKey[]
/**
 * `nextDayTime` lies far beyond the test clock, so the day doesn't turn by itself; `record` is
 * spread last and can override it.
 */
const become = (record: Partial<UserRecord>) => {
  changePlayer()
  playAs({ lv: 40, sex: 1, nextDayTime: 9_999_999_999, ...record } as Partial<UserRecord>)
}

beforeEach(() => {
  page = null
  shownSect = undefined
  told.length = 0
  locked = []
  // The server agrees unless a test replaces `serve`.
  serve = () => ({ s: 0 })
  testClock.set(1_800_000_000)
  useTexts()
  vi.spyOn(console, 'log').mockImplementation(() => {})
  // Everything is unlocked except the keys in `locked`.
  vi.spyOn(FunUnlockManager.i, 'isOpen').mockImplementation((key) => !locked.includes(key!))
  screens.confirm = async () => 'yes'
  const openers = OpenModule as unknown as Record<string, () => void>
  // Each opener only writes its name and arguments to `told`, so no screen is really opened.
  for (const name of Object.keys(openers)) vi.spyOn(openers, name).mockImplementation(note(name))
  become({ group: 2, pos: 1 })
})

/**
 * Turns the numbers of the enum back into names, so that failures can be read.
 */
const offered = () => page?.greenBtns?.map(({ type }) => TalkAction[type])
/**
 * Calls back as the panel does: the action first, then the page's own arguments.
 */
const answer = (action: TalkAction | string | null) => page!.callBk!(action, ...page!.callBkArg!)

test.each<[who: string, record: Partial<UserRecord>, sect: number, offered: string[]]>([
  ['a free man', { group: 0 }, 4, ['add_group', 'quit_to_group_map']],
  ['one who has chosen this sect', { group: 0, preGroup: 4 }, 4, ['add_group', 'quit_to_group_map']],
  ['one who has chosen another', { group: 0, preGroup: 2 }, 4, ['quit_to_group_map']],
  ['a guest', { group: 2 }, 4, []],
  ['his own', { group: 4 }, 4, ['show_group_task', 'teach']],
  [
    'his own, when all is done',
    { group: 4, groupTask: { index: 3, cId: 999 } as any },
    4,
    ['group_task_lottery'],
  ],
])('the master offers %s what is his', (_who, record, sect, buttons) => {
  become(record)
  menus.talkToZhangMen(sect)
  expect(offered()).toEqual(buttons)
  // Group 0 is falsy, so free players expect the sect's details and members expect none.
  expect(shownSect).toBe(record.group ? undefined : sect)
})

test('without a sect, and on a new day, nobody speaks', () => {
  become({ group: 0 })
  menus.talkToDaShiXiong()
  expect([page, told]).toEqual([null, [['tip', 'main@AttendGroupFirst']]])
  // The time 1 is long past on the test clock, so the day counts as turned and the master stays
  // silent.
  become({ group: 2, nextDayTime: 1 })
  menus.talkToZhangMen()
  expect(page).toBeNull()
})

test('the brothers speak for strangers too, and the youngest also without the schedule', async () => {
  menus.talkToDaShiXiong(2)
  expect(offered()).toEqual(['challenge2', 'shou_tu', 'challenge1'])
  const player = { uId: 200_001, uNa: '令狐', skin: [1] }
  // The player belongs to sect 2, so in sect 3 only the challenge open to strangers is left,
  // though another player speaks for the brother.
  menus.talkToDaShiXiong(3, player)
  expect([offered(), page!.info]).toEqual([['challenge2'], expect.objectContaining(player)])
  await menus.talkToXiaoShiDi(2)
  expect(offered()).toEqual(['gua_ji', 'challenge1'])
})

test('every action ends the dialogue, but for those that go on over it', async () => {
  const stays: string[] = []
  // A numeric enum also lists its names among its values; the filter keeps the numbers.
  for (const action of Object.values(TalkAction).filter((value) => typeof value === 'number')) {
    // Each action needs a fresh page, since the one before may have closed it.
    menus.talkToZhangMen(2)
    await answer(action)
    if (page) stays.push(TalkAction[action]!)
  }
  // `add_group` stays because the player already has a sect: he gets a tip, and the page is left
  // alone.
  const over = ['add_group', 'show_group_task', 'show_property', 'challenge2', 'npc_fate']
  expect(stays).toEqual([...over, 'group_task_lottery'])
  menus.talkToZhangMen(2)
  await answer(null)
  expect(page).toBeNull()
  menus.talkToZhangMen(2)
  // Leaving the scene closes the page through the listener in `talkToNpc`, without an answer.
  put('leave_fight_scene')
  expect(page).toBeNull()
})

test('what fails to open is told, and the dialogue is gone all the same', async () => {
  // `onSelect` must catch this rejection; if it got through, the awaited `answer` would fail the
  // test.
  vi.spyOn(OpenModule, 'openTeach').mockRejectedValue({ err: 400 })
  menus.talkToZhangMen(2)
  await answer(TalkAction.teach)
  expect(page).toBeNull()
})

/**
 * A timer runs after the promise callbacks that are already waiting, so the steps of joining that
 * hang on settled promises are done by then.
 */
const settle = () => new Promise((done) => setTimeout(done))
const join = async (record: Partial<UserRecord>, sect: number) => {
  become(record)
  menus.talkToZhangMen(sect)
  // Cleared after the menu is open, so `told` holds only what joining itself causes.
  told.length = 0
  // Goes to `onSelect` directly, because a member of another sect isn't offered the button.
  await onSelect(TalkAction.add_group, page!.callBkArg![0] as object, sects[sect])
  await settle()
}

test('who joins is welcomed, and comes home', async () => {
  await join({ group: 0 }, 2)
  expect(told).toEqual([
    ['gp.a', { gId: 2 }],
    ['tip', 'main@AddGroupSuccess'],
    ['home', 2],
  ])
  // The welcome has replaced the master's first page and has no green buttons, so the next answer,
  // `null`, just ends it.
  expect([page!.talk, offered()]).toEqual([sects[2]!.welocomeTalk, []])
  await answer(null)
  expect(page).toBeNull()
})

test('who cannot join hears why', async () => {
  await join({ group: 0, sex: 2 }, 1)
  // Refused for his sex, he keeps the dialogue; a refusal by the server, further down, closes it.
  expect([told, !!page]).toEqual([[['tip', 'main@sexNeed', { 0: '少林', 1: '男' }]], true])
  await join({ group: 3 }, 2)
  expect(told).toEqual([['tip', 'main@AlreadyInGroup']])
  // The wait ends 100 seconds after the test clock's time, so the screen for waiting or paying
  // opens and no request is sent.
  await join({ group: 0, groupTime: { ts: 1_800_000_100, cost: 20 } }, 2)
  expect(told).toEqual([['openGroup', 2, 'Attend']])
  serve = () => false
  await join({ group: 0 }, 2)
  expect([told, page]).toEqual([[['gp.a', { gId: 2 }]], null])
})

test('a late welcome does not follow who has turned to somebody else', async () => {
  let reply = (_answer: object) => {}
  // The answer is held back until `reply` is called, which leaves time to turn to somebody else.
  serve = () => new Promise((done) => (reply = done))
  await join({ group: 0 }, 2)
  // A second try while the first is under way must not send another request; the count of 1 below
  // proves it.
  await onSelect(TalkAction.add_group, {}, sects[2])
  talkToNpc({ info: sectPeople[0], callBk: onSelect, callBkArg: [] })
  const other = page
  reply({ s: 0 })
  await settle()
  expect([page === other, told.filter(([route]) => route === 'gp.a').length]).toEqual([true, 1])
  // The late success brings neither the welcome nor `show_group`, since the page it belonged to no
  // longer stands.
  expect(told.some(([what]) => what === 'home')).toBe(false)
})

test('the master gives the work of the day, and leads to it', async () => {
  // Only the index differs between the cases: 0 is not yet accepted, 4 is under way and 9999 is
  // all done.
  const task = (index: number) => ({ index, cId: 11 }) as any
  become({ group: 2, groupTask: task(0) })
  menus.talkToZhangMen()
  await answer(TalkAction.show_group_task)
  expect(offered()).toEqual(['accept_quest', 'refuse_quest'])
  await answer(TalkAction.accept_quest)
  expect([page, told]).toEqual([
    null,
    [
      ['gp.ta', {}],
      ['finger', 'guide_task_info_group'],
    ],
  ])
  become({ group: 2, groupTask: task(4) })
  menus.talkToZhangMen()
  await answer(TalkAction.show_group_task)
  expect(offered()).toEqual(['group_task_goto', 'quit'])
  become({ group: 2, groupTask: task(9999) })
  menus.talkToZhangMen()
  await answer(TalkAction.show_group_task)
  expect([page, told.at(-1)]).toEqual([null, ['tip', 'main@GroupTaskComAll']])
})

test('the brother on patrol gives once, and only while he is on his way', async () => {
  const list = MissionBossList.i
  // The menu goes by the count and the deed by the mission, so the gift is offered here but ends
  // in a tip.
  Object.assign(list, { curBrotherCount: 0, curBrotherMissionId: 0 })
  menus.talkToPatrolBrother(52)
  expect(offered()).toEqual(['patrol_brother'])
  await answer(TalkAction.patrol_brother)
  expect(told).toEqual([['tip', 'main@actIsEnd']])
  Object.assign(list, { curBrotherCount: 1, curBrotherMissionId: 501 })
  menus.talkToPatrolBrother(52)
  expect(offered()).toEqual([])
  // Answered although no button offers it, to show that the deed checks only the mission.
  await answer(TalkAction.patrol_brother)
  expect(told.slice(1)).toEqual([
    ['gp.ab', {}],
    ['tip', 'main@groupSTTL'],
  ])
})

test('who was caught at a gate waits five seconds there, and nowhere else', () => {
  setLanJieCd(3)
  expect([isInLanJieCd(3), isInLanJieCd(2)]).toEqual([true, false])
  // Sect 2 has no entry, so its time left is far below zero and it adds no tip.
  expect(told).toEqual([['tip', 'main@enterGroupCd', { 0: '5' }]])
  // After exactly five seconds 0 are left, and that already counts as open.
  testClock.ms += 5000
  expect(isInLanJieCd(3)).toBe(false)
})
