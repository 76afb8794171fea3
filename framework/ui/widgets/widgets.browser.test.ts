/*
 * Checks the framework's widgets on a test stage, with touches sent through a dispatcher. A button
 * hook and the listeners of single tests write into `heard` through `ear`, and the tests compare
 * that log with the order they expect. Stage and finger are shared by all tests; after each one
 * the stage is emptied and the log replaced. Styles, static fields and bus listeners are not reset
 * there, so a test that changes them has to put them back itself.
 */
import { afterAll, afterEach, beforeAll, describe, expect, it, vi } from 'vitest'
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { ColorMatrixFilter } from '../../../engine/display/filters'
import type { Stage } from '../../../engine/display/stage'
import { newTestStage } from '../../../engine/display/testStage'
import { TouchDispatcher, TouchEvent } from '../../../engine/display/touch'
import { runFrame } from '../../../engine/time/frame'
import { Group } from '../../../engine/ui/group'
import { Image } from '../../../engine/ui/image'
import { type Override, SetProperty, Skin, type SkinClass, State } from '../../../engine/ui/skin'
import { getLocale, getLocaleType } from '../../data/locale'
import { on } from '../../runtime/events'
import { hooks } from '../../runtime/hooks'
import { Component } from '../component'
import { getLightFilter } from '../press'
import { style } from '../style'
import { UI } from '../ui'
import { ComponentType, UIComponent } from '../uiComponent'
import { Button } from './button'
import { Head } from './head'
import { Item, LItem, TabItem } from './item'
import { Label } from './labels'
import { List } from './lists'
import { TextInput } from './textInput'
import { CheckBox } from './toggles'

let stage: Stage
let finger: TouchDispatcher
let heard: unknown[][] = []
/**
 * The variable is read at each call, so ear keeps working after heard is given a new array. void
 * drops the length that push returns.
 */
const ear = (...args: unknown[]) => void heard.push(args)

beforeAll(async () => {
  stage = await newTestStage()
  finger = new TouchDispatcher(stage)
  // Stays registered for the whole run, so a tap on a button adds a 'click' entry even in tests
  // about something else.
  hooks.button.register({ onClick: (widget) => ear('click', widget) })
})
afterEach(() => {
  // The stage is emptied first, so whatever widgets log on leaving lands in the old log and is
  // dropped with it.
  stage.removeChildren()
  heard = []
})
afterAll(() => stage.dispose())

function tap(x: number, y: number): void {
  finger.begin(x, y)
  finger.end(x, y)
}

function sized<T extends DisplayObject>(object: T, width = 100, height = 50): T {
  object.width = width
  object.height = height
  return object
}

/**
 * Builds a skin class around ready-made parts. elements and partNames come from the same record
 * and so keep the same order. Skins made from one class share the very same part objects, so a
 * class with parts serves one widget only.
 */
function skinWith(parts: Record<string, DisplayObject>, states: Record<string, Override[]> = {}): SkinClass {
  return class extends Skin {
    constructor() {
      super()
      this.elements = Object.values(parts)
      this.partNames = Object.keys(parts)
      Object.assign(this, parts)
      this.states = Object.entries(states).map(([name, overrides]) => new State(name, overrides))
    }
  }
}

describe('buttons', () => {
  it('put their notice with the nearest data and the view around them, then tell the hooks', () => {
    const panel = new UIComponent()
    const row = new Component()
    const button = sized(new Button())
    // addChild hands back the child, so the button ends up in the row and the row in the panel.
    panel.addChild(row).addChild(button)
    stage.addChild(panel)
    row.data = 'row data'
    const listener = on('common.close', (...args) => ear('notice', ...args))
    // No notice is set yet, so this tap leaves a click and nothing else.
    tap(5, 5)
    button.notice = 'common.close'
    // Data of 0 counts as none, so this tap carries 'row data' from the row around the button; the
    // 7 below is taken from the button itself.
    button.data = 0
    tap(5, 5)
    button.data = 7
    tap(5, 5)
    expect(heard).toEqual([
      ['click', button],
      ['notice', 'row data', button, panel],
      ['click', button],
      ['notice', 7, button, panel],
      ['click', button],
    ])
    listener.dispose()
  })

  it('let a part take the taps in their place', () => {
    const real = sized(new Group(), 20, 20)
    const button = sized(new Button())
    button.skinName = skinWith({ back: sized(new Group()), btn_real: real })
    stage.addChild(button)
    // (50, 40) lies inside the 100 by 50 button but outside its 20 by 20 part, so nothing is
    // heard. (5, 5) lies inside both.
    tap(50, 40)
    expect(heard).toEqual([])
    tap(5, 5)
    expect(heard).toEqual([['click', button]])
    stage.removeChild(button)
    // Off the stage the button has its own touch settings back: it takes touches itself and its
    // children do not.
    expect([button.touchEnabled, button.touchChildren]).toEqual([true, false])
  })

  it('say why not while they are switched off, and do nothing else', () => {
    const button = sized(new Button())
    stage.addChild(button)
    button.addEventListener(TouchEvent.TAP, () => ear('tap'))
    button.enabled = false
    // Gives the number of children of each tooltip view: [] while there is no such view, [1] when
    // one view holds one message.
    const words = () => UI.getUIComponentAll(ComponentType.Tooltip).flatMap((view) => view.numChildren)
    tap(5, 5)
    expect([words(), heard]).toEqual([[], []])
    // Without a reason the tap shows nothing at all; with one it shows a single tooltip. In both
    // cases neither the hook nor the button's own TAP listener may run.
    button.whyNot = 'Not yet'
    tap(5, 5)
    expect([words(), heard]).toEqual([[1], []])
    button.enabled = true
    tap(5, 5)
    expect(heard).toEqual([['click', button], ['tap']])
  })

  it('move and light up while pressed, and look as before afterwards', () => {
    const grey = [new ColorMatrixFilter(Array(20).fill(0))]
    const motion = { show: () => ear('show'), hide: () => ear('hide') }
    style.animation.button = motion
    const button = sized(new Button())
    const still = sized(new Button())
    // null and false on the button itself outrank the shared style, so `still` must neither move
    // nor light up though the style asks for both.
    still.animation = null
    still.tapLight = false
    button.filters = grey
    style.button.tapLight = true
    stage.addChild(button)
    finger.begin(5, 5)
    expect(button.filters).toEqual([getLightFilter()])
    // Letting go far outside ends the press: the old filters return and hide is played, but no
    // click is logged.
    finger.end(700, 700)
    expect([button.filters, heard]).toEqual([grey, [['show'], ['hide']]])
    finger.begin(5, 5)
    // Leaving the stage in the middle of a press must restore the filters too; toBe asks for the
    // very same array.
    stage.removeChild(button)
    expect(button.filters).toBe(grey)
    heard = []
    stage.addChild(still)
    finger.begin(5, 5)
    expect([still.filters, heard, still.showAnimation]).toEqual([null, [], false])
    finger.end(5, 5)
    // The style is shared by all widgets, so values left here would make buttons in later tests
    // move and light up.
    style.animation.button = style.button.tapLight = undefined
  })
})

it('check boxes tell of every selection, changed or not', () => {
  const box = sized(new CheckBox())
  stage.addChild(box)
  box.change = 'music_on'
  const listener = on('music_on' as string, (value) => ear(value))
  box.selected = false
  tap(5, 5)
  // The assignment in code puts false. The tap then switches the box to true, and its event comes
  // before the click hook.
  expect([box.selected, heard]).toEqual([true, [[false], [true], ['click', box]]])
  listener.dispose()
})

describe('lists', () => {
  class Row extends Item {
    constructor() {
      super()
      this.width = 100
      this.height = 50
      // The states change nothing by themselves; they exist so that a row can be switched to them.
      this.skinName = skinWith({}, { up: [], down: [], grey: [] })
    }
    override onDataUpdate(value: unknown) {
      ear('row', value)
    }
  }
  function newList(type: new () => Item, ...items: unknown[]): List {
    const list = sized(new List(), 100, 300)
    list.itemRenderer = type
    list.dataProvider = new ArrayCollection(items)
    stage.addChild(list)
    // One frame is run so that the rows exist and have their items by the time the list is handed
    // back.
    runFrame(false)
    return list
  }

  it('give rows their items and put a notice on selection', () => {
    const list = newList(Row, 'a', 'b')
    // splice(0) hands over the log and empties it at once, so the later check sees only what the
    // selection adds.
    expect(heard.splice(0)).toEqual([
      ['row', 'a'],
      ['row', 'b'],
    ])
    list.itemNotice = 'chosen'
    const listener = on('chosen' as string, (item, from) => ear(item, from === list))
    // 60 lies below the first row, which is 50 high, so the tap lands on 'b'.
    tap(5, 60)
    // The index does go back to -1, but no second notice follows, hence the single entry.
    list.setSelectedIndex(-1)
    expect([list.selectedIndex, heard]).toEqual([-1, [['b', true]]])
    listener.dispose()
  })

  it('show the other rows when one cannot take its item', () => {
    // The real reportError raises a global error event, which could fail the run, so a silent one
    // takes its place and keeps count.
    const reported = vi.spyOn(globalThis, 'reportError').mockImplementation(() => {})
    class Picky extends Row {
      override onDataUpdate(value: string) {
        // The number 7 has no trim method, so the middle row throws here; 'a' and 'c' must still
        // arrive.
        if (value.trim()) super.onDataUpdate(value)
      }
    }
    newList(Picky, 'a', 7, 'c')
    expect(heard.splice(0)).toEqual([
      ['row', 'a'],
      ['row', 'c'],
    ])
    expect(reported).toHaveBeenCalled()
    stage.removeChildren()
    reported.mockRestore()
  })

  it('can hold all rows in one state', () => {
    const list = newList(Row, 'a')
    list.itemState = 'grey'
    // itemState is applied when a row is updated, so the item is replaced to bring about an update
    // of row 0.
    list.dataProvider!.replaceAt('c', 0)
    runFrame(false)
    expect((list.getElementAt(0) as Row).currentState).toBe('grey')
  })

  it('tap through the one place that the start-up may fill', () => {
    // The handler is static and serves every item, so the old one is kept and put back straight
    // after the tap.
    const { onTouchTap } = Item
    Item.onTouchTap = (item) => ear(item.data)
    newList(Row, 'a', 'b')
    // Filling the rows has already logged their items; dropping those leaves the tap alone in the
    // log.
    heard = []
    tap(5, 5)
    Item.onTouchTap = onTouchTap
    expect(heard).toEqual([['a']])
  })

  it('name tabs after their data, and light rows', () => {
    class Tab extends TabItem {
      constructor() {
        super()
        this.skinName = skinWith({})
      }
    }
    const tabs = newList(Tab, 'first', { label: 'second' })
    // A plain string is itself the name; an object gives its label.
    expect([0, 1].map((i) => tabs.getElementAt(i)!.name)).toEqual(['first', 'second'])
    stage.removeChildren()
    const row = sized(new LItem())
    stage.addChild(row)
    finger.begin(5, 5)
    expect(row.filters).toEqual([getLightFilter()])
    finger.end(5, 5)
    expect(row.filters).toBeNull()
  })

  it('keep the look of rows whose skin lacks a state', () => {
    const row = new Item()
    row.skinName = skinWith({}, { up: [], only: [new SetProperty('', 'tag', 'x')] })
    stage.addChild(sized(row))
    // A press asks for a 'down' state, which this skin lacks, so the row has to stay in 'up'.
    finger.begin(5, 5)
    expect(row.skin!.currentState).toBe('up')
    finger.end(5, 5)
  })
})

describe('texts', () => {
  // The texts join the shared locale once; 'ui@close' then stands for the key close in the module
  // ui.
  beforeAll(() => getLocale().add({ module: 'ui', close: '关闭', wide: '很长很长很长很长很长' }))

  it('are looked up, and shrink to the width they may have', () => {
    const label = new Label()
    label.text = 'ui@close'
    expect(label.text).toBe('关闭')
    // The room given is just what the two signs of the short text need, so the scale stays 1. The
    // wide text has ten signs and must shrink to about a fifth, well below the 0.5 checked next.
    label.scaleWidth = label.textWidth
    expect(label.scaleX).toBe(1)
    label.text = 'ui@wide'
    const scale = label.scaleWidth / label.textWidth
    expect([scale < 0.5, label.scaleX, label.scaleY]).toEqual([true, scale, scale])
    label.size /= 2
    // At half the font size the text is about half as wide, so the scale should nearly double; 1.5
    // leaves room for rounding.
    expect(label.scaleX).toBeGreaterThan(1.5 * scale)
    const { scaleX } = label
    label.text = ''
    // An empty text has no width to fit, so the scale stays what it was.
    expect(label.scaleX).toBe(scaleX)
    // A scale set by hand is kept while the text fits with it. The wide text does not fit at 0.8,
    // so it shrinks until it just fills scaleWidth.
    label.scaleX = label.scaleY = 0.8
    label.text = 'ui@close'
    expect(label.scaleX).toBe(0.8)
    label.text = 'ui@wide'
    expect(label.scaleX * label.textWidth).toBeCloseTo(label.scaleWidth)
    const input = new TextInput()
    input.prompt = 'ui@close'
    expect(input.prompt).toBe('关闭')
  })

  it('give two signs alone some room where they stand on buttons', () => {
    const label = Object.assign(new Label(), { spread: true })
    const shown = ['ui@close', '确 定', '一键领取', 'OK', '5'].map(
      (text) => Object.assign(label, { text }).text,
    )
    // Only two Chinese signs standing alone get a space. '确 定' already has one, and four signs,
    // Latin letters and a single digit stay as they are.
    expect(shown).toEqual(['关 闭', '确 定', '一键领取', 'OK', '5'])
  })

  it('take a bigger size only where Chinese is read, and the game’s font once it is there', () => {
    const { bigSizeLocate } = Label
    const label = new Label()
    // With no locale in the list, bigSize has no effect and the 24 stands.
    Label.bigSizeLocate = []
    label.bigSize = 30
    label.size = 24
    expect(label.size).toBe(24)
    Label.bigSizeLocate = bigSizeLocate
    // Guards the check below: if the test's own locale were not in the list, 30 could not be
    // expected.
    expect(bigSizeLocate).toContain(getLocaleType())
    // Both are assigned again now that the list is back, and this time the bigger size wins
    // although 24 is set last.
    label.bigSize = 30
    label.size = 24
    expect(label.size).toBe(30)
    Label.label_fontFamily = 'MyFont'
    Label.beforeText = (each) => (each.bold = !each.noBold)
    // Setting a text is what applies the font and calls beforeText, so both are set before it.
    label.text = 'x'
    expect([label.fontFamily, label.bold]).toEqual(['MyFont', true])
    // Both fields are static, so labels in later tests would otherwise take over this font and the
    // bold type.
    Label.label_fontFamily = ''
    Label.beforeText = () => {}
  })
})

it('cuts a head whose skin comes after it', () => {
  const head = new Head()
  stage.addChild(head)
  const parts = { img: new Image(), headMask: new Image() }
  // The head is on the stage before it has any parts, so the mask has to be set when the skin
  // arrives and not just on entering.
  head.skinName = skinWith(parts)
  expect(parts.img.mask).toBe(parts.headMask)
  stage.removeChild(head)
})

it('scrolls the page back when an input lets go of the keyboard', () => {
  const scrolled = vi.spyOn(document.body, 'scrollTo')
  const input = new TextInput()
  // The input listens for the loss of focus only while it is on the stage, so it has to be added
  // before the event is sent.
  stage.addChild(input)
  input.dispatch('focusOut')
  expect(scrolled).toHaveBeenCalledWith(0, 0)
})
