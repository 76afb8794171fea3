/*
 * Checks on a test stage how a component takes on a skin, swaps it, waits for it, falls back to a
 * default and switches its states. The tests share one stage, emptied after each, and one table of
 * skins by name that answers the registry's lookups. `CardSkin` has states that overlap in what
 * they change, and `Card` logs its part and skin callbacks so that their order can be compared.
 */
import { afterAll, afterEach, beforeAll, expect, it, vi } from 'vitest'
import type { Stage } from '../display/stage'
import { newTestStage } from '../display/testStage'
import { Binding } from './binding'
import { Group } from './group'
import {
  AddItems,
  SetProperty,
  SetStateProperty,
  Skin,
  type SkinClass,
  State,
  skinRegistry,
  skinsArrived,
} from './skin'
import { SkinComponent } from './skinComponent'

let stage: Stage
beforeAll(async () => {
  stage = await newTestStage()
})
afterEach(() => stage.root.removeChildren())
afterAll(() => stage.dispose())

const skins: Record<string, SkinClass> = {}
// Adding a key to the table makes a skin findable, but components already waiting for it hear of
// it only through `skinsArrived`.
skinRegistry.findSkin = (name) => skins[name]

function box(width: number, height: number): Group {
  const group = new Group()
  group.width = width
  group.height = height
  return group
}

/** Two boxes and a badge that only states place. */
class CardSkin extends Skin {
  constructor() {
    super()
    this.width = 200
    this.height = 100
    this.front = box(50, 20)
    this.back = box(60, 30)
    this.badge = box(10, 10)
    this.elements = [this.front, this.back]
    this.partNames = ['front', 'badge']
    // In `marked` the badge goes before `back` among front and back, thus to index 1. `wide` sets
    // one width twice: undone last change first it goes 95, 90, 50, while the other order would
    // end at 90.
    this.states = [
      new State('plain'),
      new State('marked', [new AddItems('badge', '', 2, 'back'), new SetProperty('front', 'x', 7)]),
      new State('wide', [
        new SetProperty('front', 'width', 90),
        new SetProperty('front', 'width', 95),
        new AddItems('badge', 'front', 0, ''),
      ]),
      new State('bound', [new SetStateProperty(this, ['hostComponent.data.x'], [0], this.front, 'x')]),
    ]
    Binding.bindProperty(this, ['hostComponent', 'data', 'alpha'], this.back, 'alpha')
  }
}

class Card extends SkinComponent {
  declare front: Group
  declare badge: Group
  log: string[] = []
  data: any = { x: 33, alpha: 0.5 }
  protected override onSkinSet() {
    this.log.push(`skin with ${this.front ? 'parts' : 'nothing'}`)
  }
  protected override onPart(name: string) {
    this.log.push(`+${name}`)
  }
  protected override onPartGone(name: string) {
    this.log.push(`-${name}`)
  }
}

it('builds a known skin at once, with parts, size and bindings', () => {
  const card = new Card()
  card.skinName = CardSkin
  expect(card.log).toEqual(['+front', '+badge', 'skin with parts'])
  expect([card.width, card.height, card.numChildren]).toEqual([200, 100, 2])
  expect(card.skin!.back.alpha).toBe(0.5)
})

it('takes the old parts and elements away before a new skin comes', () => {
  const card = new Card()
  card.skinName = CardSkin
  const { front } = card
  card.log = []
  card.skinName = class extends Skin {}
  // The badge was never a child of the card, yet it is reported: part names, not elements, drive
  // these calls.
  expect(card.log).toEqual(['-front', '-badge', 'skin with nothing'])
  expect([card.front, front.parent, card.numChildren]).toEqual([null, null, 0])
})

it('gives a skin that arrives later to those who still want it', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const [waits, left] = [new Card(), new Card()]
  waits.skinName = left.skinName = 'LateSkin'
  // Choosing another skin clears the awaited name, so the callback still queued for `left` does
  // nothing when the skin arrives.
  left.skinName = CardSkin
  expect(warn).toHaveBeenCalledWith('LateSkin not loaded')
  skins.LateSkin = class extends CardSkin {}
  skinsArrived()
  expect(waits.skin).toBeInstanceOf(skins.LateSkin)
  // An instance check would pass for `LateSkin` too, since it extends `CardSkin`; the constructor
  // tells them apart.
  expect(left.skin!.constructor).toBe(CardSkin)
  warn.mockRestore()
})

it('uses the theme default when it first comes to the stage without a skin of its own', () => {
  class Knob extends Card {
    protected override get defaultSkinKey() {
      return 'Knob'
    }
  }
  skins.KnobSkin = CardSkin
  skinRegistry.defaults.Knob = 'KnobSkin'
  const knob = new Knob()
  expect(knob.skin).toBeNull()
  stage.root.addChild(knob)
  expect(knob.skin).toBeInstanceOf(CardSkin)
})

it('leaves no trace of a state, whatever the order of switching', () => {
  const card = new Card()
  card.skinName = CardSkin
  const look = () => {
    const { front, back, badge } = card.skin!
    const names = new Map([
      [front, 'front'],
      [back, 'back'],
      [badge, 'badge'],
    ])
    return [
      card.children.map((child) => names.get(child as Group)).join(' '),
      front.x,
      front.width,
      badge.parent === front ? 'badge in front' : '',
    ]
  }
  const looks: Record<string, unknown[]> = {
    plain: ['front back', 0, 50, ''],
    marked: ['front badge back', 7, 50, ''],
    wide: ['front back', 0, 95, 'badge in front'],
    bound: ['front back', 33, 50, ''],
  }
  // Thirteen names make twelve switches: each ordered pair of the four states comes exactly once,
  // so a new state needs a longer walk.
  const order = 'plain marked wide marked plain bound wide bound marked bound plain wide plain'
  for (const state of order.split(' ')) {
    card.currentState = state
    expect([state, ...look()]).toEqual([state, ...looks[state]])
  }
  card.currentState = 'marked'
  // A name the skin lacks keeps the state shown, while '' below leads back to the first one,
  // `plain`.
  card.currentState = 'unheard of'
  expect(look()).toEqual(looks.marked)
  card.currentState = ''
  expect(look()).toEqual(looks.plain)
})
