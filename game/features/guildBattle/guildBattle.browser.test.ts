/*
 * Tests the plan of the guild battle from the outside: a round is put into the cache, the server's
 * replies are set in `answers`, and the clock is moved while buttons are tapped and labels read.
 * `setRound` may be called again in the middle of a test to change the round under an open panel.
 * Journeys are not made; their keys are collected in `jumps`, and the tips shown to the player in
 * `tips`. `beforeEach` puts these shared values back.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { on } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { ActivityManager } from '../../core/activity/activityManager'
import { screens } from '../../core/session/screens'
import { setSessionValue } from '../../core/session/sessionValues'
import { playAs } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import { FightType } from '../../shared/fight'
import { boxNames, openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import { CloudLoadingView } from '../../ui/loading/cloudLoadingView'
import { jumpTo } from '../../world/router/jumpTo'
import { GuildBattleManager } from './index'
import { GuildBattleData } from './plan/guildBattleData'

const jumps: string[] = []
vi.mock('../../world/router/jumpTo', { spy: true })
// Every journey is noted and then refused, so the player stays at the plan and the test can see
// what is left open there.
vi.mocked(jumpTo).mockImplementation(async (key: string) => {
  jumps.push(key)
  return 'refused'
})

const { answers, told, pass } = testFeature(
  null,
  ['guildBattle', 'jinlan'],
  ['guild_battle', 'cross_guild_battle'],
)

const start = 1_900_000_000
/**
 * In seconds: the battle lasts 1800, half an hour, and its awards stay open for 4500 more after
 * the end.
 */
const [end, awardEnd] = [start + 1800, start + 6300]
const [dragon, tiger] = [20000102, 20000103]
let tips: string[]
let owners: Record<number, string>

/**
 * `more` is spread last and so overrides the defaults. A call without `status` therefore sets it
 * back to 1, even if an earlier one had made it 2.
 */
function setRound(more: object = {}, id = 'guildBattle'): void {
  cache.set('Activity.getList', {
    l: [{ id, idx: start, cId: 1, open: start - 900, start, end, awardEnd, status: 1, ...more }],
    v: 1,
    dl: { guild_battle: { guildBattle: [{ idx: start, salt: 'a' }] } },
  })
  ActivityManager.initActMap(true)
}

beforeEach(() => {
  playAs({ uId: 7, lv: 42, guildId: 3, sex: 1, skin: [1, 1, 1, 1, 1, 1, 1, 1, 1] })
  cache.set('Guild.getInfo', { guildId: 3, name: '听雪楼' })
  jumps.length = 0
  // The angle brackets would be taken for markup if the panel didn't escape the name. The second
  // name is that of the player's own guild, which is shown in green.
  owners = { [dragon]: '<听>雪楼', [tiger]: '听雪楼' }
  tips = []
  screens.tooltip = (text) => void tips.push(String(text))
  answers['ac.u'] = () => ({ conf: { guildScore: [{ guildScore: 6000 }] } })
  answers['ac.at'] = () => ({ l: owners })
  answers['lg.e'] = () => ({ guildId: 3, name: '听雪楼' })
  answers['ac.k'] = ({ max }) => ({
    l: [{ rank: 1, guildId: 4, name: '白驼会', score: 900, flag: 2 }].slice(0, max),
    self: { rank: 0, score: 0 },
    ext: start,
  })
  setRound()
})

async function open(time: number): Promise<any> {
  setServerTime(time)
  // Time has to pass while the battle opens, so both are awaited together and not one after the
  // other.
  await Promise.all([GuildBattleManager.begin('guildBattle'), pass(300)])
  return UI.getUIComponent('GuildBattleMainPanel')
}
const ownersOf = (panel: any) => [1, 2, 3].map((at) => panel[`btn_${at}`].lbl_owner.text)

test('the plan follows the battle: nobody holds an arena before it, and its result shows once', async () => {
  const panel = await open(start - 2)
  expect(ownersOf(panel)).toEqual(['尚无帮会占领', '尚无帮会占领', '尚无帮会占领'])
  tapOn(panel.btn_1)
  expect(tips.at(-1)).toContain('可进入')
  // Opened 2 seconds before the start, the panel looks again after 3, which is one second into the
  // battle. The next look comes 3 seconds later, hence the 3200 below.
  await pass(3500)
  expect(ownersOf(panel)).toEqual(['占领帮会：<听>雪楼', '占领帮会：听雪楼', '尚无帮会占领'])
  expect(panel.btn_2.lbl_owner.textFlow.at(-1).style.textColor).toBe(0x58b431)
  owners = {}
  await pass(3200)
  expect(ownersOf(panel)[0]).toBe('尚无帮会占领')

  // Without a ranking nobody can be named; whoever looks again sees it.
  const ranking = answers['ac.k']!
  delete answers['ac.k']
  setRound({ status: 2 })
  await pass(500)
  expect(boxNames()).not.toContain('GuildBattleResultBox')
  answers['ac.k'] = ranking
  // The empty `cds` makes this round differ from the one set before. That the box appears now
  // shows that the failed attempt was not remembered as seen.
  setRound({ status: 2, cds: {} })
  await pass(500)
  const box = openBoxes().at(-1) as any
  // The 6000 comes from the design in `ac.u`, not from the 900 points in the ranking.
  expect(box.lbl_tip.text).toBe('白驼会率先取得6000积分，赢得本场大会')
  expect([box.comp_my.lbl_guildName.text, box.comp_my.lbl_tip2.visible]).toEqual(['听雪楼', true])
  expect(box.img_win.source).toBe('tip_over_png')
  tapOn(box.rect)
  setRound({ status: 2 })
  await pass(500)
  expect(boxNames()).toEqual(['GuildBattleMainPanel'])
  // The plan outlives the battle and closes when the awards end.
  setServerTime(awardEnd)
  setRound({ cds: {} })
  await pass(100)
  expect(boxNames()).toEqual([])
})

test('arenas cool down one by one, on the plan and before its doors', async () => {
  setRound({ cds: { [dragon]: { cd: start + 13 } } })
  const panel = await open(start + 10)
  // Sends no event: the plan notices it because the arena that is already cooling makes it count
  // again each second.
  GuildBattleData.Instance.setMapCd(tiger, start + 12)
  await pass(1000)
  // About 1.3 seconds have passed since start + 10, so neither cooling, until start + 13 and start
  // + 12, is over.
  expect([1, 2, 3].map((at) => panel[`btn_${at}`].grp_cd.visible)).toEqual([true, true, false])
  tapOn(panel.btn_1)
  expect(tips.at(-1)).toMatch(/^[12]秒后才可再次进入$/)
  await pass(3000)
  expect([1, 2].map((at) => panel[`btn_${at}`].grp_cd.visible)).toEqual([false, false])
  tapOn(panel.btn_1)
  await pass(800)
  expect(jumps).toEqual([`guildBattle_${dragon}`])
  // Refused on the way: the clouds open over the plan.
  await pass(1500)
  expect([UI.hasUIComponent(CloudLoadingView), boxNames()]).toEqual([false, ['GuildBattleMainPanel']])
})

// Each row gives a name, the player's state, the button he taps, the last tip and the journeys
// expected. Button 0 leads to 20000101, where even a dead player may go.
test.each([
  ['a dead player', { hp: 0 }, 1, '你尚未复活，无法前往', []],
  ['a dead player who goes where nobody fights', { hp: 0 }, 0, undefined, ['guildBattle_20000101']],
  ['somebody without a guild', { guild: '' }, 1, '你未加入帮会', []],
  ['who is there already', { map: dragon }, 1, undefined, []],
])('%s', async (_name, { hp, guild, map }: { hp?: number; guild?: string; map?: number }, at, tip, way) => {
  const panel = await open(start + 10)
  const listeners: Disposable[] = []
  // Compared with undefined because 0 and the empty string are the very values to be tested.
  if (hp !== undefined) on('get_my_hp', () => hp, null, listeners)
  if (guild !== undefined) GuildBattleData.Instance.guildName = guild
  const scene = { fightType: () => FightType.guildBattle, cId: map, isMMAct: () => true }
  if (map) setSessionValue('in_fight', scene)
  tapOn(panel[`btn_${at}`])
  await pass(800)
  // Undone before the expectation, so that a failure leaves neither the scene nor the listener to
  // the next test.
  setSessionValue('in_fight', null)
  dispose(listeners)
  expect([tips.at(-1), jumps]).toEqual([tip, way])
})

test('without the design of its round nothing opens, and where several servers meet not without their list', async () => {
  delete answers['ac.u']
  expect(await open(start + 10)).toBeUndefined()
  setRound({ servers: [1, 2] }, 'crossGuildBattle')
  await Promise.all([GuildBattleManager.begin('crossGuildBattle'), pass(300)])
  expect(boxNames()).toEqual([])
  // The list of servers was asked for. No reply to `cr.a` is set up here, so the battle stays
  // closed.
  expect(told).toContain('cr.a {"name":"crossGuildBattle"}')
})
