/*
 * Runs the island's screens in a browser against answers made up in the test: entering a boss, the
 * map's countdown, claiming a share, telling what the guild has reached, and the ranking. Each
 * test begins with the same player, guild and running round, then opens the map or a boss box and
 * taps as a player would. `answers` holds the reply to each route and `told` collects the requests
 * sent, so most checks compare what was asked with what is shown. State that a test changes in the
 * cache is set anew before the next one.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { ActivityManager } from '../../core/activity/activityManager'
import { getGameSetValue } from '../../core/player/gameSet'
import { screens } from '../../core/session/screens'
import { setServerTime } from '../../core/time/serverClock'
import { playTypical } from '../../models/testing'
import { MemberTask } from '../../shared/goals'
import { islandGoals } from '../../shared/heroLand'
import { boxNames, openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import '../../home/bars/chatView'
import { jumpTo } from '../../world/router/jumpTo'
import { HeroLandMainPanel } from './index'

// With `spy: true` the module keeps its real code and merely records calls, so the setup below has
// to give `jumpTo` a fixed answer before anything is tapped.
vi.mock('../../world/router/jumpTo', { spy: true })
const jump = vi.mocked(jumpTo)

const tables = [
  'hero_land_cross',
  'monster',
  'item',
  'level',
  'equip',
  'gem',
  'param',
  'icon_adjust',
  'main_task',
]
const { answers, told, pass } = testFeature('heroLand', ['moster', 'mission'], tables)

const NOW = 1_800_000_000
const kill = { bossId: 61701, time: 5, first: '燕', po: [], pa: [{ propId: 175, num: 45 }] }
const record = (id: number) => ({
  id,
  gId: 1,
  ms: [{ cId: id, hp: 9, maxHp: 9, nextTime: 0 }],
  cd: 0,
  onNum: 2,
  guild: '听雨楼',
})

// The round began 9 before `NOW` and ends 900 after it, so it is running in each test until the
// clock is moved.
beforeEach(() => {
  setServerTime(NOW)
  playTypical(72, { guildId: 7, guildLv: 1, mainTask: { id: 200, do: 0, pg: 0 }, guide: 2047 } as never)
  // The reset also forgets the calls of earlier tests; the counts below rely on starting from
  // zero.
  jump.mockReset().mockResolvedValue('refused')
  const round = { id: 'heroLand', idx: 4, cId: 1, start: NOW - 9, end: NOW + 900, awardEnd: NOW + 1800 }
  const part = {
    servers: [1, 2],
    achieveNum: 120,
    adNum: 0,
    l: [{ id: 21, person: 2, award: 1 }],
    rl: [],
    adl: [],
  }
  const dl = { hero_land_cross: { heroLand: [{ idx: 4, salt: 'a' }] } }
  cache.set('Activity.getList', { l: [{ ...round, ...part }], v: 1, dl })
  ActivityManager.initActMap(true)
  cache.set('guild_member.home', { hlToken: 1 })
  answers['ac.u'] = () => ({ conf: islandGoals })
  answers['cr.a'] = () => ({ l: { 61701: record(61701) }, gInfo: [kill], uInfo: [], p: 1, t: 'x' })
  answers['u.gns'] = () => ({ l: [] })
})

const open = async () => {
  HeroLandMainPanel.show()
  await pass(600)
  return openBoxes().at(-1) as any
}

test('a boss is entered by members only, and without a letter by who wants it', async () => {
  await HeroLandMainPanel.show1(61701)
  await pass(300)
  const box = openBoxes().at(-1) as any
  expect([boxNames(), box.lbl_playName.text, box.lbl_num2.text]).toEqual([
    ['HeroLandBossInfoBox'],
    '听雨楼',
    '2',
  ])
  // Returns the number of jumps since the test began, not those of this one attempt: a later 1
  // means that nothing was added. Two taps in a row must lead to one jump.
  const challenge = async () => {
    for (let n = 0; n < 2; n++) tapOn(box.btn_go)
    await pass(1100)
    return jump.mock.calls.length
  }
  expect(await challenge()).toBe(1)
  expect(jump).toHaveBeenCalledWith('heroLand_61701_1')
  cache.set('guild_member.home', { hlToken: 0 })
  // Any answer but 'yes' counts as a refusal, so 'close' asks once and enters nothing.
  screens.confirm = vi.fn(async () => 'close' as const)
  expect([await challenge(), vi.mocked(screens.confirm).mock.calls.length]).toEqual([1, 1])
  cache.get('User.getInfo').i.guildId = 0
  expect(await challenge()).toBe(1)
  // Whoever has no guild is not asked about its letters.
  expect(vi.mocked(screens.confirm).mock.calls.length).toBe(1)
})

test('the map remembers its round, and goes when that is over', async () => {
  const panel = await open()
  expect([boxNames(), getGameSetValue('heroLand_start')]).toEqual([['HeroLandMainPanel'], NOW - 9])
  expect(panel.lbl_time.text).toContain('后结束')
  // One past the end of 900: the countdown completes and takes the map away. Opened again, the map
  // finds the round over at once and stays, with a text in place of the countdown.
  setServerTime(NOW + 901)
  await pass(1100)
  expect(boxNames()).toEqual([])
  expect((await open()).lbl_time.text).toBe('活动已结束')
})

test('a share is claimed once, and none without claims left', async () => {
  const panel = await open()
  tapOn(panel.btn_reward)
  await pass(300)
  const chest = openBoxes().at(-1) as any
  const row = chest.list.getChildAt(0)
  expect([chest.lbl_times.text, row.img_guishu.visible]).toEqual(['2', false])
  answers['ac.au'] = () => ({})
  for (let n = 0; n < 2; n++) tapOn(row.btn_lingqu)
  await pass(300)
  // The second tap sends nothing. A kill is named by its boss together with its time.
  expect(told.filter((line) => line.startsWith('ac.au'))).toEqual(['ac.au {"bossId":61701,"time":5}'])
  expect(cache.get('HeroLand.uInfo').l).toEqual([{ bossId: 61701, time: 5 }])

  UI.remove(openBoxes().at(-1)!)
  // The same boss with another time is a new kill, not covered by the claim for time 5. What stops
  // this tap is therefore the missing token alone.
  cache.set('HeroLand.gInfo', { l: [{ ...kill, time: 6 }] })
  cache.set('guild_member.home', { hlToken: 0 })
  await pass(100)
  tapOn(chest.list.getChildAt(0).btn_lingqu)
  await pass(100)
  expect(told.filter((line) => line.startsWith('ac.au')).length).toBe(1)
})

test('what the guild has reached is told piece by piece, and nobody closes the tasks meanwhile', async () => {
  const news = (id: number) => ({ type: MemberTask.task, id, l: [] })
  // No task has the id 99, so it is passed over and two boxes remain to be read.
  answers['ac.gta'] = () => ({ l: [news(21), news(99), news(22)] })
  const panel = await open()
  // The event and the tap both ask for the tasks, yet one request is expected in the end.
  put('heroLand_item_getway')
  tapOn(panel.btn_xianshi)
  await pass(500)
  const tasks = openBoxes().find((box) => box.name === 'HeroLandTaskPanel') as any
  const texts: string[] = []
  for (let n = 0; n < 2; n++) {
    const box = openBoxes().at(-1) as any
    texts.push(box.lbl_desc.text)
    expect(tasks.btnClose.touchEnabled).toBe(false)
    UI.remove(box)
    await pass(100)
    // 100 after closing, the pause of 300 still runs and the tasks lie on top; 400 later the next
    // box is there.
    expect(boxNames().at(-1)).toBe('HeroLandTaskPanel')
    await pass(400)
  }
  expect(texts).toEqual(['【同舟共济】:帮会成员共消耗体力100点', '【同舟共济】:帮会成员共消耗体力300点'])
  expect([tasks.btnClose.touchEnabled, told.filter((line) => line.startsWith('ac.gta')).length]).toEqual([
    true,
    1,
  ])
  // What is done stands last.
  const { dataProvider } = tasks.list
  // Task 21 has its award in the round above, so it moves behind the six others, to index 6.
  expect([dataProvider.length, dataProvider.at(6).id]).toEqual([7, 21])
})

test('members are ranked by what a task counts, and without a guild there is nobody to count for', async () => {
  answers['ac.gta'] = () => ({ l: [] })
  answers['ac.rk'] = () => ({ l: [{ rank: 1, name: '燕', score: 5 }] })
  tapOn((await open()).btn_xianshi)
  await pass(500)
  const { list } = openBoxes().at(-1) as any
  const act = async (wanted: MemberTask) => {
    list.children.find(({ data }: any) => data.kind === wanted).act()
    await pass(300)
  }
  const words: string[] = []
  for (const kind of [MemberTask.task, MemberTask.recharge]) {
    await act(kind)
    const box = openBoxes().at(-1) as any
    words.push(box.lbl_2.text)
    UI.remove(box)
    await pass(500)
  }
  expect(words).toEqual(['消耗体力', '贵客经验'])
  const asked = told.filter((line) => line.startsWith('ac.rk'))
  expect(asked).toEqual(['ac.rk {"type":"heroLand","kind":2}', 'ac.rk {"type":"heroLand"}'])

  cache.update({ 'User.getInfo': { i: { '@s.guildId': 0 } } })
  const tip = vi.fn()
  screens.tooltip = tip
  // Emptied in place, because the helper goes on writing to this same array.
  told.length = 0
  // An advert needs a guild as well: that check comes before the choice between watching and
  // ranking.
  for (const kind of [MemberTask.ad, MemberTask.task]) await act(kind)
  expect([tip.mock.calls.length, told]).toEqual([2, []])
})
