/*
 * Runs small widgets on a game stage that is opened once for the whole run. Before each test the
 * stage is emptied and the player and clock are set anew, so a test adds what it needs and reads
 * back the fields the widget has changed. Several tests also take the widget off the stage, since
 * leaving has to end or undo what entering began.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { Stage } from '../../../engine/display/stage'
import { TouchEvent } from '../../../engine/display/touch'
import { Group } from '../../../engine/ui/group'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { cache } from '../../../framework/data/cache'
import { on, put } from '../../../framework/runtime/events'
import { ActivityManager } from '../../core/activity/activityManager'
import * as tables from '../../core/activity/activityTables'
import { changePlayer, playAs, testClock } from '../../core/testing'
import { openGameStage } from '../testing'
import { ruleText } from '../views/helpBox'
import { EmojiLabel } from './emojiLabel'
import { LingLongGeComp } from './lingLongGeComp'
import { NoticeImage } from './noticeImage'
import { ScaleGroup } from './scaleGroup'
import { TitleComp } from './titleComp'

// With spy the real functions keep working, and a single test can still replace the result of one
// of them.
vi.mock('../../core/activity/activityTables', { spy: true })

let stage: Stage
let finger: TestFinger

beforeAll(async () => {
  ;({ stage, finger } = await openGameStage(['main', 'ui', 'item', 'base'], ['item', 'rule']))
})

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  stage.root.removeChildren()
  changePlayer()
  playAs({ uId: 5, group: 2 })
  testClock.set(1000)
})

test('a picture tells of its taps with the data around it, also when it comes back', () => {
  const heard = vi.fn()
  const listener = on('guide_picture' as string, heard)
  const row = Object.assign(new Group(), { data: { id: 7 } })
  const picture = row.addChild(Object.assign(new NoticeImage(), { notice: 'guide_picture' }))
  // The second round finds out whether listening survives a removal. Two calls in all also mean
  // that coming back does not make one tap count twice.
  for (let time = 0; time < 2; time++) {
    stage.root.addChild(row)
    picture.dispatch(TouchEvent.TAP)
    stage.root.removeChild(row)
  }
  expect(heard.mock.calls.map(([data]) => data)).toEqual([{ id: 7 }, { id: 7 }])
  listener.dispose()
})

test('only the champion’s title shines, and no longer than it is seen', () => {
  const title = new TitleComp()
  title.skinName = 'ItemTitleSkin'
  stage.root.addChild(title)
  const look = (id: number) => {
    title.titleId = id
    return [title.img_chenghao.source, title.mv.numChildren]
  }
  expect(look(100031)).toEqual(['tip_title_chenghao_100031_2_png', 1])
  expect(look(100003)).toEqual(['tip_title_chenghao_100003_2_png', 0])
  // Lit once more, so that the removal has a movie to end.
  look(100031)
  stage.root.removeChild(title)
  expect(title.mv.numChildren).toBe(0)
})

test('the way to the month’s rewards names the next great one, and goes with the month', () => {
  // Only 300 and 500 carry a special award. From 50 the next of these is 300, which leaves 250 to
  // go; the nearer target of 100 is passed over.
  const targets = [100, 300, 500].map((value1) => ({
    value1,
    awards: [{ propId: 101, num: 1 }, ...(value1 > 100 ? [{ propId: 102, num: 1, isSpecial: 1 }] : [])],
  }))
  vi.mocked(tables.getActivityRoundDetail).mockReturnValue(targets)
  const record = { id: 'rechargeMonth', idx: 1, cId: 1, start: 0, end: 2000, vipExp: 50 }
  cache.set('Activity.getList', { l: [record], v: 1 })
  ActivityManager.initActMap(true)
  const way = new LingLongGeComp()
  way.skinName = 'LingLongGeSkin'
  stage.root.addChild(way)
  const seen = vi.fn()
  way.visChangeCb = seen
  const look = () => [way.pro_jindu.maximum, way.lbl_des.text]
  expect([...look(), way.btn_goto.lbl_name.text]).toEqual([300, '再获取250贵客经验可获得', '元宝'])
  // Beyond the last target the bar keeps 500 as its maximum.
  record.vipExp = 900
  put('user_vipExp_change')
  expect(look()).toEqual([500, '已达成全部充值目标'])
  testClock.ms += 2_000_000
  put('Activity_Over')
  // Told twice on purpose: the callback must report the end once.
  put('Activity_Over')
  expect(seen.mock.calls).toEqual([[true], [false]])
})

test('each picture lies over its own gap, also in the last line', () => {
  const label = new EmojiLabel()
  Object.assign(label, { maxWidth: 300, size: 20 })
  label.textFlow = [{ text: '甲乙[102]丙[102]' }, { text: '\n丁[102]' }]
  stage.root.addChild(label)
  finger.frames(4)
  // The first child is skipped; the three after it are the pictures. Once the label has left the
  // stage, one child remains.
  const [, first, second, last] = label.children
  expect(first!.x).toBeLessThan(second!.x)
  expect([first!.y, second!.y]).toEqual([-3, -3])
  expect([last!.x < first!.x, last!.y > 10]).toEqual([true, true])
  stage.root.removeChild(label)
  expect(label.numChildren).toBe(1)
})

test('what a layout lets grow in has its size when it leaves', () => {
  const group = Object.assign(new ScaleGroup(), { delay: 100 })
  stage.root.addChild(group)
  expect(group.scaleX).toBe(0)
  // No frame runs in between, so the full size has to come from leaving and not from a finished
  // tween.
  stage.root.removeChild(group)
  expect(group.scaleX).toBe(1)
})

test('rules that nobody has written say so', () => {
  expect(ruleText('角色')).toContain('装备')
  expect(ruleText('constructor2')).toBe('配置缺失:constructor2')
})
