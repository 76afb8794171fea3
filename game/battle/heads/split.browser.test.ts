import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { runFrame } from '../../../engine/time/frame'
import { Movie } from '../../../framework/movie/movie'
import { display } from '../../../framework/runtime/display'
import { playAs, testClock } from '../../core/testing'
import { openGameStage } from '../../ui/testing'
import type { Fighter } from '../fighter'
import { FightHead } from './fightHead'
import { FightHeadSplit } from './split'
import { FightHeadSplitForMe } from './splitForMe'
import { BareScene } from './testing'

let scene: BareScene

beforeAll(async () => {
  await openGameStage(['main', 'common'], ['monster', 'npc', 'item', 'mission_buff', 'kill_title'])
  vi.spyOn(Movie, 'fakeDB').mockReturnValue(true)
})

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
  testClock.set(5000)
  playAs({ uId: 5, lv: 30, mlv: 30 })
  scene = new BareScene()
  display.stage.addChild(scene)
})

afterEach(() => {
  scene.parent?.removeChild(scene)
  vi.useRealTimers()
})

function pass(ms: number): void {
  for (; ms > 0; ms -= 50) {
    testClock.ms += 50
    vi.advanceTimersByTime(50)
    runFrame(false)
  }
}

const role: Partial<Fighter> = {
  token: { cId: 920 },
  isBossOwner: true,
  sId: 3,
  kill: 900,
  bountyTs: 6000,
  icon: 4,
}
const layers = () => [...scene.children].filter((layer) => layer !== scene.grp_1) as DisplayContainer[]
const partsInLayers = () => layers().flatMap(({ children }) => children)

/** Without halves, which errors of the last digit would round up or down. */
const near = (value: number) => (value + 0.013).toFixed(1)

/** Where all that shows stands on the stage, by its picture or text. */
function shown(): string[] {
  const found: string[] = []
  const visit = (object: any) => {
    if (!object.node.visible) return
    const { source, text } = object
    const { x, y } = object.toGlobal(object.anchorOffsetX, object.anchorOffsetY)
    const { x: right } = object.toGlobal(object.anchorOffsetX + 10, object.anchorOffsetY)
    if (source || text) found.push(`${source || text} ${near(x)} ${near(y)} ${near(right - x)}`)
    object.children?.forEach((child: DisplayObject) => void visit(child))
  }
  visit(scene)
  return found.sort()
}

test('a split head looks like a whole one, wherever it goes', () => {
  const head = scene.add(role, 200, 300, FightHeadSplit)
  const whole = shown()
  expect(partsInLayers()).toEqual([])
  pass(100)
  expect(partsInLayers().length).toBeGreaterThan(40)
  expect(shown()).toEqual(whole)

  const both = (change: (one: FightHead) => void) => {
    change(head)
    pass(100)
    const split = shown()
    scene.grp_1.removeChild(head)
    const other = scene.add(role, 200, 300, FightHead)
    change(other)
    pass(100)
    expect(split).toEqual(shown())
    scene.grp_1.removeChild(other)
  }
  both((one) => {
    one.x += 200
    one.scaleX = one.scaleY = 0.8
    one.grp_head.x += 10
    one.hp = 40
    one.setUserInfo({ fadeTime: 5020 })
  })
})

test('the head that leaves takes all its parts along, also in its first moments', () => {
  const head = scene.add(role, 200, 300, FightHeadSplit)
  FightHead.recycle(head)
  const next = FightHead.create(FightHeadSplit)
  expect(next).toBe(head)
  pass(200)
  expect([head.fightHeadItem, partsInLayers()]).toEqual([null, []])

  const another = scene.add({ ...role, hp: 0, nextTime: 5100 }, 200, 300, FightHeadSplit)
  pass(100)
  another.dieEffect(null)
  another.oneTalk('main@mmxk')
  pass(100)
  scene.grp_1.removeChild(another)
  expect(partsInLayers()).toEqual([])
  const order = another.rootC.children.map((child) => another.grp_head === child)
  expect(order.indexOf(true)).toBe(1)
})

test('the bar of whoever is chosen lies above all, also when he was chosen before', () => {
  const head = scene.add({ isChoose: true }, 200, 300, FightHeadSplit)
  pass(100)
  expect(head.pro_hp.parent).toBe(scene.grp_hpContainer)
  // Its background stays below it.
  const { children } = scene.grp_hpContainer
  expect(children.indexOf(head.pro_hp.bg)).toBeLessThan(children.indexOf(head.pro_hp))
  head.choose = false
  expect([head.pro_hp.parent, head.pro_hp.lbl_name.parent]).toEqual([
    ...[scene.layer_containerAfterLabel, scene.layer_label],
  ])
})

test('movies lie in front of the portraits, those from before the split as well, and go by themselves', () => {
  const head = scene.add({ group: 5, skill: { 3: { ts: 5005 } } }, 200, 300, FightHeadSplit)
  pass(100)
  head.addMovie('fight_heal_1', 1)
  const { layer_containerAfterLabel: front } = scene
  const movies = () => front.children.filter((child) => '_dataPath' in child).length
  expect(movies()).toBe(2)
  pass(1100)
  expect(movies()).toBe(1)
  pass(5000)
  expect(movies()).toBe(0)
})

test('a grey head is grey as a whole, and coloured again', () => {
  const head = scene.add(role, 200, 300, FightHeadSplit)
  pass(100)
  const { img_head: portrait } = head.cmp_playerhead
  const before = shown()
  head.thisEnough(false)
  expect([portrait.parent, head.grp_head.filters?.length]).toEqual([head.cmp_playerhead, 1])
  pass(50)
  expect(shown()).toEqual(before)
  head.thisEnough(true)
  pass(50)
  expect([portrait.parent, shown()]).toEqual([scene.layer_head, before])
})

test('the own head keeps its parts, but for its bar where the scene has a place for it', () => {
  const head = scene.add({ uId: 5 }, 200, 300, FightHeadSplitForMe)
  pass(100)
  expect([head.isMe, partsInLayers()]).toEqual([true, []])
  head.dieEffect(null)
  expect(partsInLayers()).toEqual([])
})

test('other parts of a head find their layer once it is split', () => {
  const head = scene.add(role, 200, 300, FightHeadSplit)
  const chain = Movie.create('chain_ske_json')
  head.addChild(chain)
  head.addComponent(chain, 'layer_label')
  expect(chain.parent).toBe(head)
  pass(100)
  expect(chain.parent).toBe(scene.layer_label)
})

test('all follow when the ground moves under them', () => {
  scene.add(role, 200, 300, FightHeadSplit)
  pass(100)
  const before = shown()
  scene.grp_1.y += 100
  pass(50)
  const moved = before.map((line) =>
    line.replace(/ ([\d.-]+) ([\d.]+)$/, (_, y, size) => ` ${(Number(y) + 100).toFixed(1)} ${size}`),
  )
  expect(shown()).toEqual(moved.sort())
})
