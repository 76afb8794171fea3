/*
 * Runs the main and the sect quests against small tables and a socket whose requests the tests
 * answer themselves. `play` starts a session for one player, `moveOn` alters his record as news
 * from the server would, and the quest models react through the events that follow. What they send
 * lands in `told` as route and values; what they would say lands in the list that `speak` returns.
 * The models outlive a single test, so `beforeEach` and `play` have to put back answers, panel and
 * player before anything is checked.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { runFrame } from '../../../engine/time/frame'
import { cache } from '../../../framework/data/cache'
import { NetError } from '../../../framework/net/netError'
import { getSocket } from '../../../framework/net/socket'
import { on, put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { installLaterAfterReward } from '../../core/flow/laterAfterReward'
import { type PlotOptions, talks } from '../../core/flow/talks'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { UserInfoService } from '../../core/player/userInfoService'
import { getGroupNpc } from '../../core/scenes/sects'
import { screens } from '../../core/session/screens'
import { resetSessionValues, setSessionValue } from '../../core/session/sessionValues'
import { changePlayer, playAs, setTable, useTexts } from '../../core/testing'
import { FunKey } from '../../shared/funKey'
import type { UserRecord } from '../../shared/userRecord'
import { TaskType } from '../../shared/world/taskType'
import { modelPorts } from '../modelPorts'
import { useGrowthTables } from '../testing'
import { getNextTaskChain, getPrevTaskChain } from './chains'
import { isDoingTask, setDoingTask } from './doingTask'
import { GroupTaskModel } from './groupTaskModel'
import { MainTaskModel } from './mainTaskModel'
import {
  completeModOpenTask,
  isMainTaskFightNpc,
  playTaskPlot,
  talkGroupTaskNpc,
  talkMainTaskNpc,
} from './plots'

// Empty modules stand in for the engine's network layer, which the socket code imports; the
// requests themselves are caught by the spy `ask`.
vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

const talk = { type: TaskType.TalkToNpc1, npc: 7, missionId: 201 }
const plot = [
  { pid: 1, nextPid: 2, text: '', role: 2 as const, name: '{name}的话' },
  { pid: 2, type: 2 as const, nextPid: '3|4', option: 'a|b' },
  { pid: 3, nextPid: 0, role: 1 as const },
  { pid: 4, nextPid: 0 },
]
const paid = [{ propId: 101, num: 5 }]

useGrowthTables()
// Quests 2 and 3 pay nothing and are claimed without a tap; 1 and 4 pay and wait. Of the unpaid
// two only 2 has `auto`, so the step from 2 to 3 tells its story by itself while a step out of 3
// stays silent.
setTable('main_task', {
  1: { id: 1, type: TaskType.RunTime5, value: '3', awards: paid, missionId: 201, nextId: 2 },
  2: { id: 2, ...talk, awards: [], auto: 1, nextId: 3, plot },
  3: { id: 3, ...talk, awards: [], nextId: 4, plot },
  4: { id: 4, type: TaskType.ClickToFight8, bossId: 9, missionId: 201, awards: paid, nextId: 5 },
  5: { id: 5, type: TaskType.Achievement3, value: 12, value1: 'lv', awards: [], nextId: 6 },
  6: { id: 6, type: TaskType.PickItem4, value1: 'mod_open|30', awards: paid, missionId: 199_999, nextId: 7 },
  7: { id: 7, ...talk, type: TaskType.FightNpc2, awards: paid },
})
// Quest 11 leads to 12, whose `nextId` 0 ends the series. The pay comes with that last one, out of
// `group_task_awards`.
setTable('group_task', {
  11: { id: 11, type: TaskType.RunTime5, value: '2', nextId: 12, auto: 1, awards: [], missionId: 201 },
  12: { id: 12, type: TaskType.ClickToTalk6, npc: 7, nextId: 0, awards: [], plot: [] },
})
setTable('group_task_awards', {
  1: { id: 1, awards: [{ propId: 144, num: 1 }], awardsTime: 90 },
  2: { id: 2, awards: [{ propId: 144, num: 2 }], awardsTime: 0 },
  3: { id: 3, awards: [{ propId: 144, num: 3 }], awardsTime: 0 },
})
setTable('group_trainroom', { 1: { id: 1, exp: 40, skiiCoin: 1, kill: 0 } })
setTable('npc', {
  7: { id: 7, name: '船家' },
  8: { id: 8, name: '大师兄', position: 101, missionId: 100_102 },
})
setTable('group', { 1: { id: 1, map: 1001, npc: [{ npcId: 8 }] }, 2: { id: 2, map: 1002, npc: [] } })
setTable('map', { 2: { id: 2, groupId: 2 }, 1001: { id: 1001, groupId: 1001 } })
setTable('mission_region', { 1001: { missionGroup: 1001, missionId: [{}, { missionId: 100_102 }] } })
// Mission 201 leads through region 2 to map 2. The 199_999 of quest 6 needs no row, as it is
// resolved through the player's sect.
setTable('mission', { 201: { id: 201, groupId: 2 }, 100102: { id: 100_102, groupId: 1001 } })
setTable('open_level', Object.fromEntries([FunKey.task, FunKey.groupTask].map((id) => [id, { id }])))
setTable('kill_title', { 1: { id: 1, killValue1: 0, killValue2: 99 } })
installLaterAfterReward()

const told: string[] = []
const ask = vi.spyOn(getSocket(), 'request')
let reply: (route: string) => unknown
/** What the server changes of the quest before its answer arrives. */
const moveOn = (change: object) => cache.update({ 'User.getInfo': { i: change } })
/**
 * `setImmediate` comes after the promise callbacks that are already queued, so answers and what
 * follows from them are through by then.
 */
const settled = () => new Promise<void>((resolve) => setImmediate(resolve))

/**
 * The models exist already and learn of the new player by `game_inited`, so his record must be in
 * place before that event. Claims made at this start are wiped from `told` by the last line;
 * whoever wants to see them has to look at `ask`.
 */
function play(change: Partial<UserRecord>): void {
  changePlayer()
  cache.reset()
  playAs({ uId: 1, lv: 10, mlv: 10, group: 0, mainTask: { id: 1, do: 0 }, equip: {}, ...change })
  void singleton(UserInfoService).info
  put('game_inited')
  told.length = 0
}

beforeEach(() => {
  for (const level of ['log', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {})
  useTexts()
  resetSessionValues()
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  reply = () => ({ s: 0 })
  ask.mockReset().mockImplementation(async ({ route, p }: any) => {
    // `once` marks the deed and is no part of what the tests compare, so it stays out of `told`.
    const { once, ...asked } = p
    told.push(`${route} ${Object.values(asked)}`)
    return reply(route) as any
  })
  // Without a panel nobody can speak; tests that want dialogue call `speak` first.
  talks.plot = undefined
  // Read for the effect alone: quest models subscribe to their events when they are built, and
  // must be there before the first news.
  MainTaskModel.i
  GroupTaskModel.i
})

test('what pays nothing is claimed at once and only once, what pays waits for the player', async () => {
  play({ mainTask: { id: 1, do: 2 } })
  moveOn({ mainTask: { '@s.do': 3 } })
  expect([MainTaskModel.i.isTaskDone(1), MainTaskModel.i.isCurrent(1), told]).toEqual([true, false, []])
  moveOn({ mainTask: { '@s.do': 0, '@s.id': 2 } })
  moveOn({ mainTask: { '@s.do': 1 } })
  // The first claim has no answer yet, so this news must not send a second one.
  put('main_task_change')
  expect(told).toEqual(['tk.f 2'])
  await settled()
  // Refused or lost: the next news tries again.
  put('main_task_change')
  expect(told).toEqual(['tk.f 2', 'tk.f 2'])
})

test('who comes back with a finished quest that pays nothing is not stuck with it', () => {
  play({ mainTask: { id: 2, do: 1 } })
  put('game_inited')
  // Asked of the spy, since `play` has emptied `told` after the claim that `begin` made.
  expect(ask).toHaveBeenCalledWith({ route: 'tk.f', p: expect.objectContaining({ cId: 2 }) })
})

/** Answers as the player would, through the panel's callback. */
function speak(): PlotOptions[] {
  const opened: PlotOptions[] = []
  // Setting `talks.plot` is what lets `leadOn` speak; the options are kept so that a test can call
  // `callBk` itself.
  talks.plot = (options) => opened.push(options)
  return opened
}

test('the next quest speaks by itself once the rewards have gone, and only after one that leads on', async () => {
  const opened = speak()
  const walks: unknown[] = []
  on('ggoto_end', () => walks.push(0))
  play({ mainTask: { id: 2, do: 0 } })
  setSessionValue('RewardShow', true)
  moveOn({ mainTask: { '@s.do': 0, '@s.id': 3, '@s.pg': 1 } })
  await settled()
  // The quest has changed, but its story waits while the rewards show. The second end of a walk,
  // checked below, belongs to the callback in `leadOn` that also starts the story.
  expect([walks.length, opened.length]).toEqual([1, 0])
  setSessionValue('RewardShow', false)
  put('common_reward_closed')
  // No engine loop runs here, so the frames that the waiting story needs are run by hand.
  for (const _ of [1, 2]) runFrame(false)
  await settled()
  expect([walks.length, opened[0]!.jumpTo]).toEqual([2, 1])
  // Quest 3 has no `auto`, so the snapshot taken at it does not lead on, whichever quest follows.
  moveOn({ mainTask: { '@s.id': 2 } })
  await settled()
  expect(opened).toHaveLength(1)
})

test('answers are told while the quest is the same, and what they brought shows at the end', async () => {
  const opened = speak()
  const won: unknown[] = []
  modelPorts.showWon = (awards) => won.push(...awards)
  reply = () => ({ awds: paid })
  play({ mainTask: { id: 2, do: 0, pg: 1 } })
  playTaskPlot('main')
  await settled()
  const [{ plot: lines, callBk }] = opened as [PlotOptions]
  // Only the line with the placeholder gets the name and the id of person 7; the others stay
  // without a speaker.
  expect(lines.map(({ name, npc }) => [name, npc])).toEqual([
    ['船家的话', 7],
    [undefined, undefined],
    [undefined, undefined],
    [undefined, undefined],
  ])
  callBk(1)
  expect(told).toEqual([])
  callBk(3)
  await settled()
  expect([told.splice(0), won]).toEqual([['tk.e 2,3'], []])
  callBk()
  expect([told.splice(0), won]).toEqual([['tk.e 2'], paid])
  moveOn({ mainTask: { '@s.id': 4 } })
  // The callback still belongs to quest 2 while the player is at 4, so the comparison of ids in
  // `talkTo` drops the answer.
  callBk(4)
  expect(told).toEqual([])
  // The same quest, but somebody else's.
  play({ uId: 2, mainTask: { id: 2, do: 0 } })
  // Here the ids are equal, so that comparison alone would let the answer through; the change of
  // player has to silence the old callback too.
  callBk(4)
  expect(told).toEqual([])
})

test("a sect's first disciple speaks as the player who he is; without his card nobody speaks", async () => {
  const opened = speak()
  const brother = { uId: 100_009, name: '甲', skin: [1] }
  play({ group: 1, pos: 3, sex: 2, skin: [2], mainTask: { id: 3, do: 0 } })
  // Null stands for a card that could not be had, and the panel must then stay closed.
  reply = () => null
  MainTaskModel.i.talkTo(getGroupNpc(1, 101))
  await settled()
  expect(opened).toEqual([])
  reply = () => ({ l: brother })
  MainTaskModel.i.talkTo(getGroupNpc(1, 101))
  await settled()
  // The first line keeps the title from the table although the card says another name, and takes
  // only the person from the card. The third has role 1 and shows the player's own looks.
  const [first, , third] = opened[0]!.plot
  expect(first).toMatchObject({ name: '大师兄的话', roleInfo: { uId: 100_009, groupId: 1 } })
  expect(third).toMatchObject({ skin: [2], sex: 2, groupId: 1, pos: 3 })
})

test('while nobody can speak, a tap says so and nothing is reported', async () => {
  const tips: string[] = []
  screens.tooltip = (text) => tips.push(text)
  play({ mainTask: { id: 2, do: 0 } })
  playTaskPlot('main')
  await settled()
  expect([tips.splice(0), told]).toEqual([['该功能尚未开放'], []])
  // Quest 2 leads on to 3, but `leadOn` looks for a panel first: what nobody tapped must not raise
  // the tip.
  moveOn({ mainTask: { '@s.id': 3 } })
  await settled()
  expect(tips).toEqual([])
})

test('people are about the quest before they are about themselves', async () => {
  speak()
  play({ mainTask: { id: 2, do: 0 } })
  // Person 8 is not in quest 2. Person 7 is, yet with the third argument set he is not taken for
  // it.
  expect([talkMainTaskNpc(8), talkMainTaskNpc(7, undefined, true), talkMainTaskNpc(7)]).toEqual([
    false,
    false,
    true,
  ])
  // Progress 1 of 1 finishes the quest, and its person has nothing more to say about it.
  moveOn({ mainTask: { '@s.do': 1 } })
  expect(talkMainTaskNpc(7)).toBe(false)
  moveOn({ mainTask: { '@s.do': 0, '@s.id': 7 } })
  expect([talkMainTaskNpc(7), isMainTaskFightNpc(7), isMainTaskFightNpc(1, 101)]).toEqual([
    false,
    true,
    false,
  ])
  moveOn({ mainTask: { '@s.id': 6 } })
  // Drops the claim of the finished quest 2, so that what follows shows the reports for quest 6
  // alone.
  told.length = 0
  completeModOpenTask(FunKey.equip)
  completeModOpenTask(FunKey.dsxFight)
  // `value1` of quest 6 names one feature after the bar. `dsxFight` matches it, `equip` does not,
  // so one report goes out for two calls.
  expect(told).toEqual(['tk.e 6'])
})

test('what was done for a quest is told again, as the same deed, when its answer is lost', async () => {
  play({ mainTask: { id: 6, do: 0 } })
  let lost = 2
  reply = () => {
    // Counts 2, then 1, both of which throw; at 0 the third attempt is answered.
    if (lost--) throw new NetError(10001)
    return { s: 0 }
  }
  // Forgets the calls made by `play` but keeps the answering function.
  ask.mockClear()
  completeModOpenTask(FunKey.dsxFight)
  await settled()
  const deeds = ask.mock.calls.map(([call]) => (call as { p: Record<string, number> }).p.once)
  // Three sendings with one and the same `once`: a new value for a repeat would make it a second
  // deed.
  expect([deeds.length, new Set(deeds).size]).toEqual([3, 1])
})

test('a monster that did not come makes the scene enter again, once', () => {
  vi.useFakeTimers()
  const entered: unknown[] = []
  // The null answer to `getTaskMonster` says that the monster is not there, which is what makes
  // `checkMonster` act.
  const listening = [on('refresh_fight_panel', () => entered.push(0)), on('getTaskMonster', () => null)]
  setSessionValue('in_fight', { cId: 201, fightType: () => 0 })
  play({ mainTask: { id: 3, do: 0 } })
  setSessionValue('in_fight', { cId: 201, fightType: () => 0 })
  moveOn({ mainTask: { '@s.id': 4 } })
  // One millisecond short of the model's patience of 1000.
  vi.advanceTimersByTime(999)
  expect(entered).toEqual([])
  vi.advanceTimersByTime(5000)
  // The timer has fired but is still held in `recheck`, so `addEListener` starts no other for the
  // same quest.
  put('main_task_change')
  vi.advanceTimersByTime(5000)
  expect(entered).toHaveLength(1)
  play({ mainTask: { id: 4, do: 0 } })
  put('main_task_change')
  // Somebody who is elsewhere sees it when he comes.
  setSessionValue('in_fight', null)
  // `checkMonster` compares the scene again when its time is up, so a player who has left in
  // between is not sent anywhere.
  vi.advanceTimersByTime(5000)
  expect(entered).toHaveLength(1)
  // Left alone, these listeners would go on answering in later tests.
  for (const each of listening) each.dispose()
  vi.useRealTimers()
})

test('quests know their place, and what is to be done there', () => {
  play({ group: 1, mainTask: { id: 1, do: 0 } })
  const quest = MainTaskModel.i
  // The target stands in the table as the text '3' and has to come out as a number.
  expect([quest.mapId, quest.maxNum]).toEqual([2, 3])
  moveOn({ mainTask: { '@s.id': 6 } })
  expect([quest.mapId, quest.maxNum]).toEqual([1001, 1])
  // Same quest, other sect: the map follows the player's group and not the row.
  moveOn({ '@s.group': 2 })
  expect(quest.mapId).toBe(1002)
  moveOn({ mainTask: { '@s.id': 5 } })
  // Quest 5 asks for level 12. Its progress is the player's level, 10, and without a mission its
  // map is 0.
  expect([quest.do, quest.mapId, quest.isTaskDone(5)]).toEqual([10, 0, false])
  // Behind the last one there is nothing.
  moveOn({ mainTask: { '@s.id': 8 } })
  expect([quest.maxNum, quest.awards, quest.isTaskDone(7), quest.isTaskDone(8)]).toEqual([1, [], true, false])
})

test('a stretch of quests ends where it is paid', () => {
  const ids = (rows: { id: number }[]) => rows.map(({ id }) => id)
  play({ group: 1, mainTask: { id: 3, do: 0 }, groupTask: { index: 1, num: 0, cId: 12 } })
  // From 3 the stretch runs on to 4, the next that pays, and back over 2 to 1.
  expect([getNextTaskChain('main'), getPrevTaskChain('main')].map(ids)).toEqual([[4], [2, 1]])
  expect([getNextTaskChain('group'), getPrevTaskChain('group')].map(ids)).toEqual([[], []])
  moveOn({ mainTask: { '@s.id': 4 }, groupTask: { '@s.cId': 11 } })
  // Quest 4 pays by itself, and nothing is listed on either side of it.
  expect([getNextTaskChain('main'), getPrevTaskChain('main')].map(ids)).toEqual([[], []])
  expect([getNextTaskChain('group'), getPrevTaskChain('group')].map(ids)).toEqual([[12], []])
  moveOn({ '@s.group': 0 })
  expect(getNextTaskChain('group')).toEqual([])
})

test("the sect's quests come in a series that pays more at its halves", () => {
  play({ group: 0, groupTask: { index: 1, num: 0, cId: 11 } })
  expect([GroupTaskModel.getCurrent(), talkGroupTaskNpc(7, undefined, true)]).toEqual([undefined, false])
  play({ group: 1, groupTask: { index: 1, num: 0, cId: 11 } })
  expect(GroupTaskModel.getCurrent()!.awards).toEqual([])
  moveOn({ groupTask: { '@s.num': 2 } })
  // Two of two are done and 11 pays nothing, so it is claimed at once, by the sect's own route.
  expect(told.splice(0)).toEqual(['gp.tb 11'])
  moveOn({ groupTask: { '@s.num': 0, '@s.cId': 12 } })
  const quest = GroupTaskModel.i
  expect(quest.awards).toEqual([
    { propId: 144, num: 1 },
    { propId: 105, num: 72 },
  ])
  moveOn({ groupTask: { '@s.num': 1 } })
  expect(told).toEqual([])
  const first = (index: number) => {
    moveOn({ groupTask: { '@s.index': index } })
    return quest.showAwards[0]!.num
  }
  // Places 5 and 10 take rows 2 and 3 of the awards; 6 falls back to row 1.
  expect([5, 10, 6].map(first)).toEqual([2, 3, 1])
  // With the feature closed there is no current quest, even for a member of a sect.
  vi.spyOn(FunUnlockManager.i, 'isOpen').mockReturnValueOnce(false)
  expect(GroupTaskModel.getCurrent()).toBeUndefined()
})

test('the next player is not at the quest of the former one', () => {
  // The flag names no player, so the change of player inside `play` has to clear it.
  setDoingTask(true)
  play({})
  expect(isDoingTask()).toBe(false)
})
