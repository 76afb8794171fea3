/*
 * Works the sect's pages by tapping their buttons while prepared answers stand in for the server:
 * the first disciple, a bout with one of the game's people, and the rankings. `answers` holds a
 * reply for each request name, `told` lists what was sent, and `pass` lets time go by. Jumps and
 * the closing of a replay are written to the one list `jumps`, so that their order can be
 * compared.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { FightReplayPanel } from '../../battle/replay/fightReplayPanel'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { playAs } from '../../core/testing'
import { boxNames, tapOn, testFeature } from '../../ui/featureTest'
import { jumpTo } from '../../world/router/jumpTo'
import { worldPorts } from '../../world/worldPorts'
import { GroupBrotherChallengePanel } from './bouts/groupBrotherChallengePanel'
import { GroupNpcFightBox } from './bouts/groupNpcFightBox'
import { GroupRankPanel } from './ranks/groupRankPanel'

const jumps: string[] = []
vi.mock('../../world/router/jumpTo', { spy: true })
// Only the key is noted, so no test really changes the scene.
vi.mocked(jumpTo).mockImplementation(async (key: string) => {
  jumps.push(key)
  return 'arrived'
})

const tables = ['npc', 'group', 'group_position', 'open_level', 'item', 'level']
const { answers, told, pass } = testFeature(null, ['group', 'npc', 'gp'], tables)

const fightResult = (isWin: boolean) => ({ ps: [], ms: [], logs: [], isWin })
const nobody = { l: [], self: {}, ext: 9_999_999_999 }
let brother: object
/** A replay takes the whole fight panel: what matters here is how it ends. */
let endReplay: () => void

beforeEach(() => {
  playAs({ uId: 200_007, uNa: '沈青崖', lv: 42, fp: 345, group: 2, sex: 1, pos: 1, nextDayTime: 9e9 })
  vi.spyOn(FunUnlockManager.i, 'isOpen').mockReturnValue(true)
  // Keeps the `finish` callback instead of playing the fight. A test ends the replay when it
  // likes, and the close function it hands over leaves `closed` in the list.
  vi.spyOn(FightReplayPanel, 'show').mockImplementation((_type, _reply, finish: any) => {
    endReplay = () => finish(() => jumps.push('closed'))
    return null as never
  })
  // Emptied in place, since the mock writes to this very array.
  jumps.length = 0
  brother = { uId: 52, name: '陆知白', pic: 52, like: 3, isLiked: false }
  // Reads `brother` when the request is answered, so a test changes the holder simply by assigning
  // a new one.
  answers['gp.j'] = () => ({ l: brother })
  // The power of the disciple with id 52 comes from here, as his card carries no attributes; hence
  // the 7750 expected below.
  answers['f.b'] = () => ({ f: { i: { fp: 7750 } } })
})

test('the first disciple is liked once, speaks, and is not challenged by himself', async () => {
  const panel = (await GroupBrotherChallengePanel.show())!
  await pass(100)
  expect([panel.lbl_zhanli.text, panel.lbl_dianzan.text, panel.btn_dianzan.enabled]).toEqual([
    '7750',
    '3',
    true,
  ])
  // The like changes the card on the pretended server, so the forced refresh that follows finds 4
  // likes and the mark.
  answers['gp.n'] = () => {
    brother = { uId: 52, name: '陆知白', pic: 52, like: 4, isLiked: true }
    return {}
  }
  // Two taps without a pause must lead to one request.
  tapOn(panel.btn_dianzan)
  tapOn(panel.btn_dianzan)
  await pass(100)
  expect(told.filter((each) => each.startsWith('gp.n'))).toHaveLength(1)
  expect([panel.lbl_dianzan.text, panel.btn_dianzan.enabled, panel.btn_fight.enabled]).toEqual([
    '4',
    false,
    true,
  ])
  // The id is that of the player himself, which must grey the fight button. With `atk` on the
  // card, power can be computed without asking for friend info.
  brother = { uId: 200_007, name: '沈青崖', skin: [1, 1, 1, 1, 1, 1, 1, 1, 1], atk: 10 }
  put('group_bro_change')
  await pass(100)
  expect([panel.lbl_name.text, panel.btn_fight.enabled]).toEqual(['沈青崖', false])
})

test.each([
  [true, 'GroupBrotherResultBox'],
  [false, 'FightResultPanel'],
])('a challenge ends with its result and leads home; won: %s', async (isWin, box) => {
  // A rank of 0 must hide the rank label, and 75 seconds must read as one minute and fifteen.
  answers['gp.m'] = () => ({ fightResult: fightResult(isWin), isWin, rank: 0, timeConsume: 75 })
  const panel = (await GroupBrotherChallengePanel.show())!
  await pass(100)
  tapOn(panel.btn_fight)
  tapOn(panel.btn_fight)
  await pass(100)
  expect(told.filter((each) => each.startsWith('gp.m'))).toHaveLength(1)
  endReplay()
  await pass(100)
  expect(boxNames().at(-1)).toBe(box)
  // Both kinds of result are found under the same name, which lets one test remove either.
  const result = UI.getUIComponent('FightResult') as any
  if (isWin) expect([result.lbl_rank.visible, result.lbl_time.text]).toEqual([false, '用时：1分15秒'])
  UI.remove(result)
  await pass(100)
  // The battle is left first; only when the result is removed does the replay close, and the jump
  // home comes after that.
  expect(jumps).toEqual(['leaveBattle', 'closed', 'group_in_2'])
  expect(UI.hasUIComponent(panel)).toBe(true)
  // Waits out the 1000 ms throttle of the fight button, so that it cannot swallow the tap of the
  // next case.
  await pass(1000)
})

test.each([
  ['somebody of a sect, from its courtyard', { group: 2 }, 'group_in', ['group_in_2']],
  ['somebody of a sect, from the map', { group: 2 }, 'world', []],
  ['somebody of the city, from elsewhere', { scene: 303 }, 'group', []],
  ['somebody of the city', { scene: 303 }, 'city', ['city']],
])('after a bout the player is back where he was: %s', async (_name, where, module, way) => {
  // Stands for the place the player came from, which the box reads when the fight button is
  // tapped.
  vi.spyOn(worldPorts, 'currentModule').mockReturnValue(module)
  const box = (await GroupNpcFightBox.show({ id: 42, name: '清风', icon: 42, sex: 1, ...where }))!
  await pass(50)
  // Refused: the box stays for another try.
  tapOn(box.btn_fight)
  await pass(100)
  // No answer is set for `gp.r` yet, so the way back is taken without a replay and nothing was
  // closed.
  expect([jumps, UI.hasUIComponent(box)]).toEqual([['leaveBattle', ...way], true])
  // The second tap on the same button must fall outside its throttle of 1000 ms.
  await pass(1000)
  jumps.length = 0
  answers['gp.r'] = () => ({ fightResult: fightResult(true), award: [] })
  tapOn(box.btn_fight)
  await pass(100)
  expect(UI.hasUIComponent(box)).toBe(false)
  // Ending the replay opens the result, and removing that runs the handler which closes the replay
  // and leads back.
  endReplay()
  UI.remove('FightResult')
  await pass(100)
  expect(jumps).toEqual(['leaveBattle', 'closed', ...way])
  await pass(1000)
})

test('each ranking has its own columns, and says what nobody has', async () => {
  const row = {
    uId: 200_008,
    name: '<b>甲</b>',
    rank: 1,
    score: 75,
    fp: 900,
    sex: 1,
    position: 1,
    team: 3,
    sId: 4,
  }
  answers['r.a'] = () => Object.assign({}, nobody, { l: [row] })
  // Opens a ranking and reads the player's own row from it: three columns, his place and the state
  // of the skin.
  const own = async (type: string, params = {}) => {
    const panel = (await GroupRankPanel.show(type, params)) as any
    await pass(100)
    return [panel.lbl_1.text, panel.lbl_2.text, panel.lbl_3.text, panel.lbl_rank.text, panel.currentState]
  }
  // The 345 is the `fp` given to the player in `beforeEach`, as the answer itself has an empty
  // `self`.
  expect(await own('groupPro', { group: 2 })).toEqual(['沈青崖', '345', '无', '无', 'my'])
  expect(await own('groupWar')).toEqual(['沈青崖', '无', '0', '无', 'my'])
  put('group_war_close')
  expect(await own('xyWar')).toEqual(['沈青崖', '', '0', '无', 'my'])
  put('cityWarClose')
  expect((await own('groupFp', { gId: 4 })).at(-1)).toBe('other')
  // Four rankings were opened and two are left, as the two closing events sent in between take
  // away one each.
  expect(boxNames()).toEqual(['GroupRankPanel', 'GroupRankPanel'])
})
