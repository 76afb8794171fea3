/*
 * Runs the boss list, the fight and its settlement together in a browser, against scripted server
 * answers and a test clock. The variables `fnum` and `state` play the server's memory: tests
 * change them, and the next answer to 'lg.fd' is built from them. Messages to the player are
 * collected in `tips` instead of being shown, and `told` holds the requests that were sent.
 * beforeEach() puts the player, the guild and this memory back to a leader with three fights left
 * and an unopened first boss.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../../framework/data/cache'
import { on } from '../../../../framework/runtime/events'
import { tooltip, tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import { screens } from '../../../core/session/screens'
import { getSessionValue } from '../../../core/session/sessionValues'
import { playAs, testClock } from '../../../core/testing'
import { FightHeadType, FightLogKind } from '../../../shared/fight'
import { LEADER, MEMBER } from '../../../shared/guild/roles'
import { boxNames, openBoxes, tapOn, testFeature } from '../../../ui/featureTest'
import type { GuildBossFight } from './bossFight'
import type { GuildBossItem } from './bossItem'
import { GuildBossListView } from './bossListView'
import type { GuildBossSettlementBox } from './settlementBox'

const tips: string[] = []
vi.mock('../../../../framework/ui/tooltip', { spy: true })
const tell = (text: string) => void tips.push(text)
vi.mocked(tooltip).mockImplementation(tell)
vi.mocked(tooltipTR).mockImplementation(tell)

const tables = [
  'item',
  'param',
  'monster',
  'npc',
  'brother_contract_boss',
  'open_level',
  'level',
  'icon_adjust',
  'kill_title',
  'group_position',
  'mission',
  'faction_zf',
  'faction_zf_lv',
  'fashion',
  'mission_buff',
]
const { answers, told, pass } = testFeature(
  'jinlanpu',
  ['jinlan', 'moster', 'npc', 'mission', 'booty'],
  tables,
)

const noon = 1_800_000_000
const [me, mate] = [200_007, 200_008]
let fnum: number
let state: { isOpen: number; hp: number; mhp: number; pg: number }
/**
 * Built anew for each request, so it reflects `state` and `fnum` at that moment. Every entry
 * carries the same `pg`, because a boss compares his own id with the `pg` of his own entry.
 */
const bosses = () => {
  const later = { isOpen: 0, hp: 100, mhp: 100, pg: state.pg }
  return { fnum, i: { 1: state, 2: later, 3: later, 4: later, 5: later, 6: later } }
}
/**
 * The role stands in two cached answers and both must agree. The 500 in the funds pay for the
 * first boss but not for the second.
 */
const home = (role: number) => {
  cache.set('guild_member.home', { guildId: 9, lv: 1, role, wealth: 500 })
  cache.set('guild_member.getMembers', { l: [{ uId: me, role }] })
}

beforeEach(() => {
  testClock.set(noon)
  playAs({
    uId: me,
    uNa: '我',
    guildId: 9,
    guildLv: 1,
    lv: 30,
    mlv: 30,
    nextDayTime: noon + 43_200,
    pvpSets: { auto: 0 } as any,
  })
  home(LEADER)
  tips.length = 0
  fnum = 0
  state = { isOpen: 0, hp: 1000, mhp: 1000, pg: 1 }
  answers['lg.fd'] = bosses
  screens.confirm = async () => 'yes'
})

const latest = <T>() => openBoxes().at(-1) as T

async function open() {
  await GuildBossListView.show()
  await pass(300)
  const view = latest<GuildBossListView>()
  return { view, row: (at: number) => view.list.getElementAt(at) as unknown as GuildBossItem }
}

test('a boss is opened from the funds by whoever may, and then waits for everybody', async () => {
  home(MEMBER)
  const { view, row } = await open()
  expect([view.lbl_num.text, row(0).btn_kaiqi.visible, row(2).g_jiesuo.visible]).toEqual(['3/3', true, true])
  tapOn(row(0).btn_kaiqi)
  await pass(100)
  home(LEADER)
  tapOn(row(1).btn_kaiqi)
  await pass(100)
  // The member fails on his role. The leader fails on the funds although the second boss is not
  // the current one either, because open() checks the money before the turn.
  expect(tips).toEqual(['jinlan@noPower', 'jinlan@noMoney'])
  answers['lg.ff'] = () => ({})
  // Two taps in a row must lead to a single paid request.
  tapOn(row(0).btn_kaiqi)
  tapOn(row(0).btn_kaiqi)
  await pass(100)
  expect(told.filter((each) => each.startsWith('lg.ff'))).toEqual(['lg.ff {"cId":1}'])
  // The test never sets `isOpen` to 1 here; openCurrent() does that in the cached answer, and the
  // button follows from it.
  expect([row(0).btn_goto.visible, row(0).btn_goto.img_red.visible]).toEqual([true, true])
})

/**
 * Two rounds of 350 add up to the `trht` of 700, so playing to the end and skipping must reach the
 * same damage. The last log time, 2000 ms, decides the seconds left after a skip.
 */
const record = () => ({
  fightResult: {
    ps: [{ id: 1, uId: me, type: FightHeadType.Player, hp: 90, maxHp: 90, name: '我', lv: 30 }],
    ms: [{ id: 2, cId: 62101, type: FightHeadType.Boss, hp: 1000, maxHp: 1000 }],
    logs: [600, 300].map((hp) => [{ t: FightLogKind.attack, fId: 1, tId: 2, hp, ht: 350, rht: 350 }]),
    logsTime: [0, 2000],
    trht: 700,
    isWin: false,
  },
  awds: [{ propId: 139, num: 20 }],
})

async function fight() {
  state = { ...state, isOpen: 1 }
  answers['lg.fa'] = () => {
    fnum = 1
    return record()
  }
  const rival = { uId: mate, name: '友', score: 500, rank: 2 }
  const own = { uId: me, name: '我', score: 800, rank: 1 }
  // The 800 already contain this fight's 700, so the live ranking starts the player at 100. After
  // 350 he has 450 and is still behind the rival's 500; after 700 he has 800 and takes first
  // place.
  answers['r.a'] = () => ({ l: [own, rival], self: own, ext: noon + 9 })
  const { row } = await open()
  tapOn(row(0).btn_goto)
  await pass(300)
  return UI.getUIComponent<GuildBossFight>('GuildBossFight')!
}

test('the fight adds up to what the ranking says, is settled once, and leads back to the hall', async () => {
  const ways: unknown[] = []
  on('goto_module', (module) => ways.push(module))
  const panel = await fight()
  // The list is gone because the boxes are cleared before the fight is asked for.
  expect(boxNames()).toEqual(['GuildBossFight'])
  await pass(3000)
  expect(panel.damage).toBe(700)
  const ranks = (panel as any).hud.ranks
  expect([ranks.ranking.own.score, ranks.ranking.own.rank]).toEqual([800, 1])
  // Its last blows have landed.
  panel.skipFight()
  await pass(1500)
  panel.skipFight()
  await pass(1500)
  // Skipping twice must not open a second settlement box.
  expect(boxNames()).toEqual(['GuildBossFight', 'GuildBossSettlementBox'])
  tapOn(latest<GuildBossSettlementBox>().rect1)
  await pass(500)
  expect([boxNames(), getSessionValue('gOpenBossList')]).toEqual([[], 1])
  expect(ways).toContain('guild')
})

test('who skips the fight has done all of it; who was sent away meanwhile finds no hall', async () => {
  const ways: unknown[] = []
  on('goto_module', (module) => ways.push(module))
  const panel = await fight()
  panel.skipFight()
  await pass(300)
  // 30 - 1 - 2 = 27 seconds, and the whole 700 although the rounds were not played out.
  expect([panel.damage, panel.seconds]).toEqual([700, 27])
  // Leaves the guild while the settlement is still open; goBack() looks at the guild only after
  // the box has closed.
  playAs({ uId: me, guildId: 0, nextDayTime: noon + 43_200 })
  tapOn(latest<GuildBossSettlementBox>().rect1)
  await pass(500)
  expect([boxNames(), ways.includes('guild')]).toEqual([[], false])
})

test('a refused fight leads back as well', async () => {
  state = { ...state, isOpen: 1 }
  const { row } = await open()
  tapOn(row(0).btn_goto)
  await pass(500)
  expect([boxNames(), getSessionValue('gOpenBossList')]).toEqual([[], 1])
  // One more than the three fights allowed: the count stops at 0 instead of showing -1/3.
  fnum = 4
  const { view, row: again } = await open()
  expect(view.lbl_num.text).toBe('0/3')
  tapOn(again(0).btn_goto)
  await pass(100)
  expect(tips.at(-1)).toBe('jinlan@timesTip')
})
