/*
 * Opens the list of places, and the reminders for bosses, on a game stage with a socket that
 * answers from `records` or, while `refuses` is set, with null. `open` plays a character at a
 * given quest and waits until the list is filled; the tests then read what the widgets show and
 * what `asked` has noted. These three variables are set anew before each test, and the boxes are
 * cleared after it.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { ArrayCollection } from '../../../engine/data/arrayCollection'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { getSocket } from '../../../framework/net/socket'
import { UI } from '../../../framework/ui/ui'
import type { List, TabBar } from '../../../framework/ui/widgets/lists'
import { setSessionValue } from '../../core/session/sessionValues'
import { changePlayer, playAs } from '../../core/testing'
import { serverNow, setServerTime } from '../../core/time/serverClock'
import { openGameStage } from '../../ui/testing'
import type { WorldMapEntry } from '../bosses/missionBossList'
import { BossReviveRemindPanel } from '../reminders/bossReviveRemindPanel'
import { ReviveItem } from '../reminders/reviveItem'
import type { JiangHuLuPanel } from './jiangHuLuPanel'
import { MapCardItem } from './mapCardItem'
import { MapTabView } from './mapTabView'

let finger: TestFinger
let asked: string[]
let records: Record<number, object>
let refuses: boolean

beforeAll(async () => {
  const tables = ['map', 'mission', 'mission_region', 'monster', 'worldboss', 'item', 'main_task']
  ;({ finger } = await openGameStage(
    ['main', 'common', 'base', 'item', 'mission', 'moster', 'maintask'],
    tables,
  ))
})

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  // `doReq` gives up at once while the socket is not connected, so it has to look connected.
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  vi.spyOn(getSocket(), 'request').mockImplementation(async (call) => {
    const { route, p } = call as { route: string; p: { mId?: number[]; bId?: number; isCheck?: number } }
    // Calls are noted even if refused. Ids are joined by commas, so `mId: [201, 202]` on `m.e`
    // reads `m.e 201,202`, and a set `isCheck` adds the word `on`.
    asked.push(`${route} ${p.mId ?? p.bId ?? ''}${p.isCheck ? ' on' : ''}`)
    if (refuses) return null as never
    return { l: route === 'm.e' ? records : [] }
  })
  ;[asked, records, refuses] = [[], {}, false]
  changePlayer()
  setServerTime(1_800_000_000)
})

afterEach(() => {
  UI.clearBox()
  finger.frames(60)
})

const dataOf = <T>(list: List | TabBar) => (list.dataProvider as ArrayCollection).source as T[]

/** The list of all places for a player who has come to that quest. */
async function open(quest: number): Promise<JiangHuLuPanel> {
  playAs({ uId: 1, lv: 200, mainTask: { id: quest, do: 0 } })
  await MapTabView.show()
  return vi.waitFor(() => {
    // Each try draws a few frames first: the panel fills its list only after its pictures have
    // loaded.
    finger.frames(3)
    const page = UI.getUIComponent(MapTabView)?.grp_page?.children[0] as JiangHuLuPanel | undefined
    expect(page?.list?.dataProvider?.length).toBeGreaterThan(0)
    return page!
  })
}

test('places lie in bands of levels, and the strongest that the player knows come first', async () => {
  const beginner = await open(1)
  expect(dataOf<{ label: string }>(beginner.tab_lv).map(({ label }) => label)).toEqual(['1级-30级'])
  const page = await open(30)
  // The last band is chosen at the start. Index 2 is the third band, levels 61 to 90, hence the
  // limit of 60 below.
  expect(page.tab_lv.selectedIndex).toBe(2)
  const levels = dataOf<WorldMapEntry>(page.list).map(({ bossLv }) => bossLv)
  expect(levels).toEqual(levels.toSorted((a, b) => b - a))
  expect(levels.every((lv) => lv > 60)).toBe(true)
  const { tab_lv: tabs, src_tab } = await open(60)
  finger.frames(5)
  const chosen = tabs.children.at(-1)!
  // Without this the next check would prove nothing, since tabs that fit need no scrolling.
  expect(tabs.contentWidth).toBeGreaterThan(src_tab.width)
  expect(chosen.x + chosen.width - tabs.scrollH).toBeLessThanOrEqual(src_tab.width)
})

test('cards follow what the server tells, and it is asked only while they are looked at', async () => {
  const page = await open(1)
  finger.frames(3)
  const card = page.list.children.find((each) => each instanceof MapCardItem) as MapCardItem
  expect(card.boss_1.grp_dead.visible).toBe(false)
  const fallen = { cId: 137, hp: 0, maxHp: 900, nextTime: serverNow() + 60 }
  records = { 201: { id: 201, ms: [fallen] } }
  // Forgets what was asked while the page opened.
  asked = []
  await page.doReq()
  expect(asked).toEqual(['m.e 201,202'])
  expect(card.boss_1.grp_dead.visible).toBe(true)
  // Another tab stops `doReq` before it sends, so the count stays at one.
  setSessionValue('curMapTab', 1)
  await page.doReq()
  expect(asked).toHaveLength(1)
})

test('a reminder is ticked only when the server has noted it', async () => {
  playAs({ uId: 1, lv: 9, mainTask: { id: 20, do: 0 } })
  await BossReviveRemindPanel.show('main')
  const row = await vi.waitFor(() => {
    finger.frames(3)
    const { list } = UI.getUIComponent(BossReviveRemindPanel)!
    const first = (list as List).children.find((each) => each instanceof ReviveItem) as ReviveItem
    expect(first.img_check.source).toBe('checkbtn_bag_png')
    return first
  })
  // Null for an answer means that the server has noted nothing, so the tick must not appear.
  refuses = true
  await row.onClick()
  expect(row.img_check.source).toBe('checkbtn_bag_png')
  refuses = false
  await row.onClick()
  expect(row.img_check.source).toBe('checkbtn_bag_over_png')
  expect(asked.at(-1)).toBe('u.sns 137 on')
})
