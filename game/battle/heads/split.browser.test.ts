/*
 * Checks in a running scene that a head whose parts are spread over the scene's layers looks like
 * a whole one, and that the parts come home when it leaves. Heads start whole and are split only
 * after some time, so most tests let time pass between an action and its check. Pictures are
 * compared as sorted lines of what shows where, which do not depend on the parent a part has.
 */
import { expect, test, vi } from 'vitest'
import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { Movie } from '../../../framework/movie/movie'
import { display } from '../../../framework/runtime/display'
import { FightHeadType } from '../../shared/fight'
import { DamageNumber } from '../effects/damageNumber'
import type { Fighter } from '../fighter'
import { FightHead } from './fightHead'
import { FightHeadSplit } from './split'
import { FightHeadSplitForMe } from './splitForMe'
import { testScene } from './testScene'

const kit = testScene()
const { pass } = kit

const role: Partial<Fighter> = {
  token: { cId: 920 },
  isBossOwner: true,
  sId: 3,
  kill: 900,
  bountyTs: 6000,
  icon: 4,
}
/**
 * Heads are added to grp_1, so whatever lies in the other children has been moved out of a head or
 * belongs to the scene.
 */
const layers = () =>
  [...kit.scene.children].filter((layer) => layer !== kit.scene.grp_1) as DisplayContainer[]
const partsInLayers = () => layers().flatMap(({ children }) => children)

/** Without halves, which errors of the last digit would round up or down. */
const near = (value: number) => (value + 0.013).toFixed(1)

/** Where all that shows stands on the stage, by its picture or text. */
function shown(): string[] {
  const found: string[] = []
  const visit = (object: any) => {
    // A hidden object ends the visit for everything inside it as well.
    if (!object.node.visible) return
    const { source, text } = object
    const { x, y } = object.toGlobal(object.anchorOffsetX, object.anchorOffsetY)
    // A second point 10 units to the right gives the scale: at 0.8 the two lie 8.0 apart on the
    // stage.
    const { x: right } = object.toGlobal(object.anchorOffsetX + 10, object.anchorOffsetY)
    if (source || text) found.push(`${source || text} ${near(x)} ${near(y)} ${near(right - x)}`)
    object.children?.forEach((child: DisplayObject) => void visit(child))
  }
  visit(kit.scene)
  // Splitting changes the order in which parts are visited, so the lines are sorted; which part
  // covers which is not compared here.
  return found.sort()
}

test('a split head looks like a whole one, wherever it goes', () => {
  const head = kit.scene.add(role, 200, 300, FightHeadSplit)
  const whole = shown()
  // Right after being added the head is still whole, which makes the picture above the one to
  // compare with.
  expect(partsInLayers()).toEqual([])
  pass(100)
  expect(partsInLayers().length).toBeGreaterThan(40)
  expect(shown()).toEqual(whole)

  // Makes the same change to the split head and then to a whole one in its place. Each is removed
  // before the next picture, so the two never show together.
  const both = (change: (one: FightHead) => void) => {
    change(head)
    pass(100)
    const split = shown()
    kit.scene.grp_1.removeChild(head)
    const other = kit.scene.add(role, 200, 300, FightHead)
    change(other)
    pass(100)
    expect(split).toEqual(shown())
    kit.scene.grp_1.removeChild(other)
  }
  // Moves the head and a group inside it, scales it and changes its record, since parts in the
  // layers inherit none of this from the head any more.
  both((one) => {
    one.x += 200
    one.scaleX = one.scaleY = 0.8
    one.grp_head.x += 10
    one.hp = 40
    one.setUserInfo({ fadeTime: 5020 })
  })
})

test('the head that leaves takes all its parts along, also in its first moments', () => {
  const head = kit.scene.add(role, 200, 300, FightHeadSplit)
  // Given back before any time has passed, so the split is still to come.
  FightHead.recycle(head)
  const next = FightHead.create(FightHeadSplit)
  // The pool hands out the same object again, so a split left over from its former use would hit
  // the next fighter.
  expect(next).toBe(head)
  // Long enough for a split to have happened, had it not been called off.
  pass(200)
  expect([head.fightHeadItem, partsInLayers()]).toEqual([null, []])

  // A fallen fighter that dies and talks has additional parts outside the head, and these must
  // leave with it too.
  const another = kit.scene.add({ ...role, hp: 0, nextTime: 5100 }, 200, 300, FightHeadSplit)
  pass(100)
  another.dieEffect(null)
  another.oneTalk('main@mmxk')
  pass(100)
  kit.scene.grp_1.removeChild(another)
  expect(partsInLayers()).toEqual([])
  // Parts must return to their old places among their siblings, not just to their parent, or they
  // would cover one another wrongly.
  const order = another.rootC.children.map((child) => another.grp_head === child)
  expect(order.indexOf(true)).toBe(1)
})

test('the bar of whoever is chosen lies above all, also when he was chosen before', () => {
  const head = kit.scene.add({ isChoose: true }, 200, 300, FightHeadSplit)
  pass(100)
  expect(head.pro_hp.parent).toBe(kit.scene.grp_hpContainer)
  // Its background stays below it.
  const { children } = kit.scene.grp_hpContainer
  expect(children.indexOf(head.pro_hp.bg)).toBeLessThan(children.indexOf(head.pro_hp))
  // Whose boss it is stands right below, and must not be covered by it.
  expect(children.indexOf(head.lbl_guishu)).toBeGreaterThan(children.indexOf(head.pro_hp))
  // The bar goes back to the layer of the other bars and its texts to that of the labels, although
  // the head was chosen before it was split.
  head.choose = false
  const { layer_containerAfterLabel, layer_label } = kit.scene
  expect([head.pro_hp, head.pro_hp.lbl_name, head.lbl_guishu].map(({ parent }) => parent)).toEqual([
    layer_containerAfterLabel,
    layer_label,
    layer_label,
  ])
})

test('movies lie in front of the portraits, those from before the split as well, and go by themselves', () => {
  // The skill brings a movie that is there before the split; the healing one is added after it.
  const head = kit.scene.add({ group: 5, skill: { 3: { ts: 5005 } } }, 200, 300, FightHeadSplit)
  pass(100)
  head.addMovie('fight_heal_1', 1)
  const { layer_containerAfterLabel: front } = kit.scene
  // Movies are told from other parts by their _dataPath property.
  const movies = () => front.children.filter((child) => '_dataPath' in child).length
  expect(movies()).toBe(2)
  pass(1100)
  // The healing movie has played out, while the skill's stays until its own end at second 5005.
  expect(movies()).toBe(1)
  pass(5000)
  expect(movies()).toBe(0)
})

test('a grey head is grey as a whole, and coloured again', () => {
  const head = kit.scene.add(role, 200, 300, FightHeadSplit)
  pass(100)
  const { img_head: portrait } = head.cmp_playerhead
  const before = shown()
  head.thisEnough(false)
  // A filter on the group reaches only what lies inside it, so the portrait has to come back
  // before the head turns grey.
  expect([portrait.parent, head.grp_head.filters?.length]).toEqual([head.cmp_playerhead, 1])
  pass(50)
  // The lines hold places and sizes but no colours, so the grey head must match exactly.
  expect(shown()).toEqual(before)
  head.thisEnough(true)
  pass(50)
  // The portrait lies in its layer again, and nothing has shifted on the way there and back.
  expect([portrait.parent, shown()]).toEqual([kit.scene.layer_head, before])
})

test('the own head keeps its parts, but for its bar where the scene has a place for it', () => {
  const head = kit.scene.add({ uId: 5 }, 200, 300, FightHeadSplitForMe)
  pass(100)
  expect([head.isMe, partsInLayers()]).toEqual([true, []])
  // Dying must not move parts into the layers either.
  head.dieEffect(null)
  expect(partsInLayers()).toEqual([])
})

test('other parts of a head find their layer once it is split', () => {
  const head = kit.scene.add(role, 200, 300, FightHeadSplit)
  const chain = Movie.create('chain_ske_json')
  head.addChild(chain)
  // The layer is named before the split, so the chain stays in the head for now and moves only
  // when the other parts do.
  head.addComponent(chain, 'layer_label')
  expect(chain.parent).toBe(head)
  pass(100)
  expect(chain.parent).toBe(kit.scene.layer_label)
})

test('all follow when the ground moves under them', () => {
  kit.scene.add(role, 200, 300, FightHeadSplit)
  pass(100)
  const before = shown()
  kit.scene.grp_1.y += 100
  pass(50)
  // Adds 100 to the second of the three numbers, the height; the place across and the size must
  // stay. The changed numbers can alter the order, hence the new sort below.
  const moved = before.map((line) =>
    line.replace(/ ([\d.-]+) ([\d.]+)$/, (_, y, size) => ` ${(Number(y) + 100).toFixed(1)} ${size}`),
  )
  expect(shown()).toEqual(moved.sort())
})

test('a boss rises behind all others, lies there grey when he has fallen, and leaves nothing for the next fighter', () => {
  const head = kit.scene.add({ type: FightHeadType.Boss, icon: 137 }, 120, 300, FightHeadSplit)
  // With this set, the next refresh shows the large bust in place of the small portrait.
  head.life.towers = true
  pass(100)
  head.refresh()
  pass(100)
  const bust = head.bust!
  expect([bust.parent, head.cmp_playerhead.visible]).toEqual([kit.scene.layer_afterHeads, false])
  head.oneTalk('main@mmxk')
  pass(400)
  expect(Math.round(head.cop_left!.toGlobal(0, 0).x)).toBe(8)
  head.setUserInfo({ hp: 0, nextTime: 5100 })
  // Falling keeps the same bust and puts one filter on its picture.
  expect([head.bust, bust.img_role.filters?.length]).toEqual([bust, 1])
  FightHead.recycle(head)
  // Recycling takes the bust away and shows the small portrait again, as the next fighter may be
  // no boss.
  expect([bust.parent, head.bust, head.cmp_playerhead.visible]).toEqual([null, undefined, true])
})

test('a boss speaks to the side where nobody stands', () => {
  const boss = kit.scene.add({ type: FightHeadType.Boss, icon: 137 }, 0, 300, FightHeadSplit)
  boss.life.towers = true
  boss.refresh()
  pass(100)
  // Speaks anew on every call, so the side is chosen from whoever stands there at that moment.
  const sides = () => {
    boss.oneTalk('main@mmxk')
    pass(50)
    return [boss.cop_left!.visible, boss.cop_right!.visible, boss.cop_boss!.visible]
  }
  // With both sides free the right one is taken; a neighbour at 230 turns the words left, and one
  // more at -230 leaves only the boss bubble.
  expect(sides()).toEqual([false, true, false])
  kit.scene.add(role, 230, 300, FightHeadSplit)
  expect(sides()).toEqual([true, false, false])
  kit.scene.add(role, -230, 300, FightHeadSplit)
  expect(sides()).toEqual([false, false, true])
})

test('words cover neither the bars at the top nor the crowd above the people', () => {
  const bubbles = ['cop_left', 'cop_aside', 'cop_boss'] as const
  const bubbleOf = (type: FightHeadType, y: number) => {
    const head = kit.scene.add({ type }, 235, y, FightHeadSplit)
    // The left side is asked for each time, yet the height and the kind of fighter can lead to
    // another bubble.
    head.oneTalk('main@mmxk', 'left')
    pass(50)
    return bubbles.filter((name) => head[name]!.visible)
  }
  const { CommonNpc, SpecialMonster } = FightHeadType
  expect(bubbleOf(CommonNpc, 1014)).toEqual(['cop_aside'])
  expect(bubbleOf(SpecialMonster, 252)).toEqual(['cop_left'])
  expect(bubbleOf(SpecialMonster, -40)).toEqual(['cop_boss'])
  const friend = kit.scene.add({ type: CommonNpc }, 235, 1014, FightHeadSplit)
  friend.longTalk('main@mmxk')
  kit.scene.add(role, 5, 1014, FightHeadSplit)
  // Speaks again now that somebody stands at 5; just one bubble may show, so one left from the
  // first words would fail the check.
  friend.longTalk('main@mmxk')
  expect(bubbles.filter((name) => friend[name]!.visible)).toEqual(['cop_left'])
})

test('a long loss beside the outer column stays on the screen', () => {
  const number = kit.scene.addChild(new DamageNumber())
  // A fixed width makes the result independent of how the digits are drawn.
  vi.spyOn(number, 'width', 'get').mockReturnValue(200)
  number.x = display.stageW - 30
  number.start()
  // The number started 30 from the right edge and ends 130 from it, moved inwards by 100, half its
  // width.
  expect(number.x).toBeCloseTo(display.stageW - 130)
})
