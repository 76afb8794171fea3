/*
 * Drives list items through a real stage and checks what a player would meet: where parts lie,
 * which layer draws them, what states change and who gets a tap. Each case builds a skin class
 * with `skinOf`, hands it to `newList`, and reads the item that the list made through `row`. Parts
 * are reached by their names, since the item takes each skin part as a member. The stage and the
 * finger are shared by the cases, and size changes or added data need `finger.frames` before they
 * show.
 */
import { describe, expect, it, vi } from 'vitest'
import { ArrayCollection } from '../../engine/data/arrayCollection'
import type { DisplayContainer } from '../../engine/display/displayContainer'
import { colourAt, plainTexture } from '../../engine/display/testStage'
import { Label } from '../../engine/text/label'
import { Group } from '../../engine/ui/group'
import { Bitmap } from '../../engine/ui/image'
import { VerticalLayout } from '../../engine/ui/layout'
import { AddItems, SetProperty, Skin, State } from '../../engine/ui/skin'
import { finger, stage } from '../../engine/ui/testing'
import { FastComp } from './fastComp'
import { FastItem } from './fastItem'
import { FastList } from './fastList'

const square = (place: object, colour = '#345', size = 10) =>
  Object.assign(new Bitmap(plainTexture(colour, size)), place)

/** A skin of 200 × 100 with these parts. */
function skinOf(parts: () => Record<string, any>, change: (skin: Skin) => void = () => {}) {
  // Parts are made in the constructor, so each item gets elements of its own. `change` runs last
  // and can therefore take an element out again while its name stays in `partNames`: the item
  // still has the member, but it reaches the stage only when a state adds it.
  return class ItemSkin extends Skin {
    constructor() {
      super()
      this.width = 200
      this.height = 100
      const made = parts()
      Object.assign(this, made)
      this.partNames = Object.keys(made)
      this.elements = Object.values(made)
      change(this)
    }
  }
}

/**
 * Items are 100 high, so item 1 starts at y 100 and three fit into the 500 of the list. The frame
 * at the end lets the list make its items before a test asks for them.
 */
function newList(skin: new () => Skin, count = 3, Kind: new () => FastItem = FastItem): FastList {
  const list = Object.assign(new FastList(), {
    itemRenderer: Kind,
    itemRendererSkinName: skin,
    layout: new VerticalLayout(),
    width: 300,
    height: 500,
  })
  list.dataProvider = new ArrayCollection(Array.from({ length: count }, (_, i) => `item ${i}`))
  stage.root.addChild(list)
  finger.frames(1)
  return list
}

const row = (list: FastList, index: number) => list._indexToRenderer.get(index) as any

describe('the parts of an item', () => {
  it('stand where their skin has them, and move and scale with the item', () => {
    const list = newList(
      skinOf(() => ({
        plain: square({ x: 20 }),
        left: square({ left: 0, bottom: 0 }),
        right: square({ right: 5, verticalCenter: 1 }),
        centre: Object.assign(square({ horizontalCenter: -1 }), { width: 51 }),
      })),
    )
    const item = row(list, 1)
    const places = () => [item.plain, item.left, item.right, item.centre].map(({ x, y }) => [x, y])
    // For item 1, at y 100: `left` gets 100 + 100 - 10 = 190, `right` gets 200 - 5 - 10 = 185 and
    // 100 + 45 + 1 = 146, and `centre` gets (200 - 51) / 2 - 1 = 73.5, cut to 73.
    const before = [
      [20, 100],
      [0, 190],
      [185, 146],
      [73, 100],
    ]
    expect(places()).toEqual(before)
    // At scale 0 all parts fall together, so their own places cannot be worked back from where
    // they lie. At 0.5 they must still come out right: 7 + 20 × 0.5 = 17 and 100 + 90 × 0.5 = 145.
    item.scaleX = item.scaleY = 0
    item.x = 7
    item.scaleX = item.scaleY = 0.5
    expect([item.plain.x, item.left.y, item.plain.scaleX]).toEqual([17, 145, 0.5])
    // As binding a label's text does, which may have to shrink to fit.
    item.plain.scaleX = 0.8
    item.x = 0
    item.scaleX = item.scaleY = 1
    // The 0.8 was written while the item stood at 0.5, yet counts as the part's own scale: it
    // comes back as 0.8, not 1.6.
    expect([places(), item.plain.scaleX, item.left.scaleX]).toEqual([before, 0.8, 1])
  })

  it('are placed anew with another text, unless the item has moved them, and leave it the size it took', () => {
    const list = newList(
      skinOf(() => ({
        title: Object.assign(new Label('x'), { horizontalCenter: 0, verticalCenter: 0 }),
        moved: Object.assign(new Label('x'), { horizontalCenter: 0 }),
      })),
    )
    const item = row(list, 0)
    // The new height moves the next item to 250, but the title is still centred in the skin's 100.
    // `moved` no longer stands where its rule put it, so the longer text leaves it at 7.
    item.height = 250
    item.moved.x = 7
    const before = item.title.x
    item.title.text = item.moved.text = 'a longer text'
    finger.frames(2)
    expect([item.height, row(list, 1).y, item.moved.x]).toEqual([250, 250, 7])
    expect(item.title.x).toBeLessThan(before)
    expect(item.title.y).toBe(Math.floor((100 - item.title.height) / 2))
  })

  it('keep their own visibility under that of the item', () => {
    const list = newList(skinOf(() => ({ back: square({}), mark: square({ visible: false }) })))
    const item = row(list, 0)
    item.back.visible = false
    item.visible = false
    item.visible = true
    // `mark` was hidden when the skin was set and stays so. `back` was hidden only later, and
    // showing the item again brings it back.
    expect([item.back.visible, item.mark.visible]).toEqual([true, false])
  })

  it('are drawn in layers, texts over all components', () => {
    const parts = () => ({
      text: Object.assign(new Label('x'), { size: 20 }),
      back: square({}, '#ff0000', 100),
      box: Object.assign(new Group(), { elementsContent: [square({}, '#00ff00', 50)] }),
      icon: square({}, '#0000ff', 100),
    })
    const list = newList(skinOf(parts))
    const layers = (list.getChildAt(0) as DisplayContainer).children as DisplayContainer[]
    // Layers count groups, one for each place in the skin, so three items still give two in
    // `imgLayer`. The box is a component because it has a child.
    expect(layers.map((layer) => [layer.name, layer.numChildren])).toEqual([
      ['imgLayer', 2],
      ['fntLayer', 0],
      ['textLayer', 1],
      ['compLayer', 1],
    ])
    // Both points are in item 1. The first lies in the box, which shows although the icon follows
    // it in the skin; the second is outside the box, where the icon covers `back`.
    expect([colourAt(stage, 30, 130), colourAt(stage, 80, 180)]).toEqual([0x00ff00, 0x0000ff])
  })
})

describe('the states of an item', () => {
  const states = skinOf(
    () => ({ back: square({ x: 5 }), badge: square({ x: 50 }) }),
    (skin) => {
      skin.elements.pop()
      skin.states = [
        new State('up', [new SetProperty('back', 'y', 3)]),
        new State('down', [new SetProperty('back', 'x', 30), new AddItems('badge', '', 1, '')]),
        new State('disabled'),
      ]
    },
  )

  it('change its parts where the item is, and change them back wherever it went', () => {
    const list = newList(states)
    const item = row(list, 1)
    const place = () => [item.back.x, item.back.y, item.badge.stage ? item.badge.x : null, item.badge.y]
    expect(place()).toEqual([5, 103, null, 0])
    // Leaving `up` takes back its y of 3 before `down` sets x to 30, hence 100 and not 103.
    finger.down(10, 110)
    expect(place()).toEqual([30, 100, 50, 100])
    item.y = 200
    expect(place()).toEqual([30, 200, 50, 200])
    finger.up(10, 210)
    // Selected by the tap, and the skin has no other state for that.
    expect(place()[2]).toBe(50)
    list.selectedIndex = -1
    expect(place()).toEqual([5, 203, null, 0])
  })

  it('of many items add their parts side by side', () => {
    const list = newList(states)
    list.allowMultipleSelection = true
    list.selectedIndices = [2, 0, 1]
    list.selectedIndices = [0, 2]
    list.selectedIndices = [1, 2, 0]
    const badges = [0, 1, 2].map((index) => row(list, index).badge)
    expect(badges.map(({ y }) => y)).toEqual([0, 100, 200])
    // One shared parent shows that the badges fill slots of a single group, whatever order the
    // items were selected in.
    expect(badges.every((badge) => badge.stage && badge.parent === badges[0].parent)).toBe(true)
  })
})

it('holds smaller items, which get touches too', () => {
  const log: string[] = []
  class Cell extends FastComp {
    override onTap() {
      log.push(this.data)
    }
  }
  const cellSkin = skinOf(
    () => ({ back: square({ x: 2 }) }),
    (skin) => Object.assign(skin, { width: 50, height: 50 }),
  )
  // `right` spans x 100 to 150, `left` 0 to 50.
  const newCell = (x: number, data: string) => Object.assign(new Cell(), { skinName: cellSkin, x, data })
  class Pair extends FastItem {
    override onDataUpdate(data: string) {
      ;(this as any).right.data = `${data} right`
    }
    override onTap() {
      log.push(this.data)
    }
  }
  const list = newList(
    skinOf(() => ({ left: newCell(0, 'left'), right: newCell(100, '') })),
    3,
    Pair,
  )
  const { right } = row(list, 1)
  expect([right.x, right.y, right.back.x, right.back.y]).toEqual([100, 100, 102, 100])
  expect(right.back.stage).toBe(stage)
  finger.tap(110, 110).tap(70, 110)
  // The first tap hits `right`, which hears it before the item that holds it. The second, at 70,
  // falls between the cells and reaches the item alone.
  expect(log).toEqual(['item 1 right', 'item 1', 'item 1'])
  list.dataProvider!.removeAt(2)
  finger.frames(1)
  expect(list._freeRenderers[0].getSkin()!.elements.every((cell) => !cell.visible)).toBe(true)
})

it('lets a part take taps that its skin puts over a text', () => {
  const log: string[] = []
  class Ware extends FastItem {
    override onReady() {
      this.tap('cover', () => log.push(this.data))
    }
  }
  const parts = () => ({ price: new Label('100000000'), cover: square({}, '#345', 100) })
  newList(skinOf(parts), 3, Ware)
  // The price is drawn above the cover, but nobody listens on it, so its layer lets the tap
  // through.
  finger.tap(10, 110)
  expect(log).toEqual(['item 1'])
})

it('has room for all parts of items that differ, also where a state has put some between', () => {
  const plain = skinOf(
    () => ({ back: square({}), badge: square({}) }),
    (skin) => {
      skin.elements.pop()
      skin.states = [new State('up'), new State('down', [new AddItems('badge', '', 0, '')])]
    },
  )
  const rich = skinOf(() => ({ back: square({}), icon: square({}) }))
  class Rich extends FastItem {
    constructor() {
      super()
      this.skinName = rich
    }
  }
  const list = newList(plain, 1)
  // Selecting puts the badge into a group made for the state, with an `initIndex` of -1. The icon,
  // second picture of its skin, looks for `initIndex` 1 and so gets a group of its own instead of
  // the badge's.
  list.selectedIndex = 0
  list.itemRendererFunction = (item) => (item === 'rich' ? Rich : FastItem)
  list.dataProvider!.add('rich')
  finger.frames(1)
  expect([row(list, 0).badge.stage, row(list, 1).back.stage, row(list, 1).icon.stage]).toEqual(
    Array(3).fill(stage),
  )
})

it('raises an item above all others', () => {
  const list = newList(skinOf(() => ({ back: square({}) })))
  const backs = [0, 1, 2].map((index) => row(list, index).back)
  list.setItemRendererDepth(row(list, 0), 2)
  expect(backs[0].parent.children).toEqual([backs[1], backs[2], backs[0]])
  // Slots 0, 1, 2 become items 1, 2, 0: the raised item takes slot 2, and those it passed must
  // each have their `depth` lowered by one.
  expect([0, 1, 2].map((index) => row(list, index).depth)).toEqual([2, 0, 1])
})

it('says what is wrong with a skin', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const item = new FastItem()
  item.skinName = 'NoSkin'
  expect(warn).toHaveBeenCalledWith('NoSkin not loaded')
  class Shapeless extends Skin {}
  // An unknown name only warns, whereas a skin without a size throws, as its parts could not be
  // placed.
  expect(() => item.setSkin(new Shapeless())).toThrow("Shapeless didn't set width/height")
  warn.mockRestore()
})
