/*
 * Drives buttons, radio buttons, sliders, progress bars and a text input on a real stage with a
 * simulated finger, and checks their state, events and part geometry. Skins are put together by
 * hand from bare groups and labels, so the expected positions follow from the sizes given here
 * alone. A control gets its skin and settings, goes onto the shared stage root and is laid out by
 * one frame before a test reads it. Later changes to layout or a running animation need further
 * frames before they can be checked.
 */
import { describe, expect, it } from 'vitest'
import { TouchEvent } from '../display/touch'
import { Event, PropertyEvent } from '../events/event'
import { EditableText } from '../text/editableText'
import { Label } from '../text/label'
import { Button, CheckBox, HSlider, ProgressBar, RadioButton, TextInput, VSlider } from './controls'
import { Group } from './group'
import { Skin, State } from './skin'
import { SkinComponent } from './skinComponent'
import { finger, stage } from './testing'

const box = (settings: object) => Object.assign(new Group(), settings)

/**
 * The keys of parts serve twice: as properties of the skin and as partNames, in the same order as
 * elements. A key therefore has to match the property the control expects, such as thumb or
 * labelDisplay.
 */
function skinWith(parts: Record<string, Group | Label>, states = ''): Skin {
  const skin = Object.assign(new Skin(), parts)
  skin.elements = Object.values(parts)
  skin.partNames = Object.keys(parts)
  skin.states = states ? states.split(' ').map((name) => new State(name)) : []
  return skin
}

/**
 * Settings are assigned after the default size of 200 by 40, so a test can override it, as the
 * upright slider does. The frame at the end lets layout and skin state settle before anything is
 * read.
 */
function shown<T extends SkinComponent>(control: T, skin: Skin, settings: object = {}): T {
  control.skinName = skin
  Object.assign(control, { width: 200, height: 40 }, settings)
  stage.root.addChild(control)
  finger.frames(1)
  return control
}

const buttonStates = 'up down disabled upAndSelected'

describe('buttons', () => {
  class Pressed extends Button {
    releases = 0
    protected override buttonReleased() {
      this.releases++
    }
  }

  it('show the press, and count a release only over themselves', () => {
    const button = shown(new Pressed(), skinWith({}, buttonStates))
    finger.down(20, 20)
    expect(button.skin!.currentState).toBe('down')
    finger.up(20, 20)
    expect([button.skin!.currentState, button.releases]).toEqual(['up', 1])
    // The finger goes down on the button but lifts at y 300, far below its height of 40, so the
    // press ends without a second release being counted.
    finger.down(20, 20).up(20, 300)
    expect([button.skin!.currentState, button.releases]).toEqual(['up', 1])
  })

  it('take no touches while disabled', () => {
    const button = shown(new Pressed(), skinWith({}, buttonStates), { enabled: false })
    let taps = 0
    button.addEventListener(TouchEvent.TAP, () => taps++)
    finger.tap(20, 20)
    expect([taps, button.skin!.currentState]).toEqual([0, 'disabled'])
  })

  it('put their label on a part that comes with a later skin', () => {
    const button = new Button()
    // The label is set while no skin is there; the button has to keep it and hand it on when
    // labelDisplay arrives.
    button.label = 'Go'
    const labelDisplay = new Label()
    shown(button, skinWith({ labelDisplay }))
    expect(labelDisplay.text).toBe('Go')
  })

  it('toggle through one setter, with an event for taps alone', () => {
    const set: boolean[] = []
    // Overriding the accessor records each pass through the setter, which shows that a tap takes
    // the same way as an assignment.
    class Watched extends CheckBox {
      override get selected() {
        return super.selected
      }
      override set selected(value: boolean) {
        set.push(value)
        super.selected = value
      }
    }
    const check = shown(new Watched(), skinWith({}, buttonStates))
    let changes = 0
    check.addEventListener(Event.CHANGE, () => changes++)
    check.selected = true
    expect([changes, check.skin!.currentState]).toEqual([0, 'upAndSelected'])
    finger.tap(20, 20)
    // The assignment passed true and the tap passed false, yet only the tap raised CHANGE.
    expect([set, changes]).toEqual([[true, false], 1])
  })
})

it('groups radio buttons by name within their own view', () => {
  // Each call makes a separate view with radio buttons a and b under the same group name, so only
  // the view can keep the groups apart.
  const view = (y: number) => {
    const radios = ['a', 'b'].map((value, i) =>
      Object.assign(new RadioButton(), { value, x: i * 100, width: 80, height: 40, groupName: 'kind' }),
    )
    const holder = new SkinComponent()
    holder.y = y
    for (const radio of radios) holder.addChild(radio)
    stage.root.addChild(holder)
    return radios
  }
  const [first, second] = [view(0), view(100)]
  finger.frames(1)
  const log: string[] = []
  first[0].group!.addEventListener(Event.CHANGE, () => log.push(first[0].group!.selectedValue))
  first[0].selected = true
  second[1].selected = true
  // Both taps hit b of the first view, which spans x 100 to 180. The second finds it selected
  // already and raises nothing, so the log holds a single entry.
  finger.tap(110, 20).tap(110, 20)
  expect(log).toEqual(['b'])
  expect([...first, ...second].map((each) => each.selected)).toEqual([false, true, false, true])
  // Choosing through the group finds the button by its value and deselects b; as an assignment it
  // adds nothing to the log.
  first[1].group!.selectedValue = 'a'
  expect([first[0].selected, first[1].selected, log.length]).toEqual([true, false, 1])
})

it('keeps one radio button of a view chosen, also while the view is off the stage', () => {
  const view = new SkinComponent()
  // Selected before it has a place, as skins do it.
  const radios = [false, false, true].map((selected) => Object.assign(new RadioButton(), { selected }))
  // Gives one digit for each button, so 010 means that only the middle one is selected.
  const chosen = () => radios.map((radio) => +radio.selected).join('')
  for (const radio of radios) view.addChild(radio)
  // This button joins the group of the view first and becomes its choice. The third, selected
  // before it had a parent, joins on reaching the stage and gives way, hence 100.
  radios[0].selected = true
  stage.root.addChild(view)
  expect(chosen()).toBe('100')
  stage.root.removeChild(view)
  // The buttons stay members of their group off the stage, so this selection still clears the
  // first one.
  radios[1].selected = true
  expect(chosen()).toBe('010')
  stage.root.addChild(view)
  expect([chosen(), radios[2].group!.selection === radios[1]]).toEqual(['010', true])
})

describe('sliders', () => {
  const parts = () => ({ track: box({ width: 200, height: 40 }), thumb: box({ width: 20, height: 40 }) })

  it('follow the finger on the thumb, in whole steps, and tell of it', () => {
    const { track, thumb } = parts()
    const slider = shown(new HSlider(), skinWith({ track, thumb }), { value: 50, maximum: 10 })
    // A value of 50 is held to the maximum of 10, and the thumb stands at the end of its way: 200
    // - 20 = 180.
    expect([slider.value, thumb.x]).toEqual([10, 180])
    const log: string[] = []
    slider.addEventListener(Event.CHANGE, () => log.push(`change ${slider.value}`))
    slider.addEventListener(PropertyEvent.PROPERTY_CHANGE, (event: PropertyEvent) => log.push(event.property))
    slider.value = 0
    // The thumb has 180 pixels for 10 steps, 18 each. A move by 20 gives 1.11 and snaps to 1; one
    // more pixel gives 1.17, still 1, so no further event comes.
    finger.frames(1).down(10, 20).move(30, 20).move(31, 20).up(31, 20).frames(1)
    expect(log).toEqual(['value', 'value', 'change 1'])
    expect(thumb.x).toBe(18)
  })

  it('run to a tapped place, upright ones upwards', () => {
    const track = box({ width: 40, height: 200 })
    const thumb = box({ width: 40, height: 20 })
    const slider = shown(new VSlider(), skinWith({ track, thumb }), { width: 40, height: 200 })
    expect(thumb.y).toBe(180)
    // The thumb centres on the finger: 55 - 10 = 45. Counted from the bottom that is 135 of 180
    // pixels, so the value is 75. The frames let the thumb finish its run.
    finger.tap(20, 55).frames(30)
    expect([slider.value, thumb.y]).toEqual([75, 45])
  })
})

describe('progress bars', () => {
  const bar = (settings: object) => {
    const thumb = box({ left: 10, right: 10, height: 40 })
    const labelDisplay = new Label()
    // The value stands before the maximum on purpose of order: 500 exceeds the default maximum of
    // 100, but is kept until the new bound arrives within the same frame.
    const made = shown(new ProgressBar(), skinWith({ thumb, labelDisplay }), {
      value: 500,
      maximum: 1000,
      ...settings,
    })
    return { made, thumb, labelDisplay }
  }

  it('begin at their value and run to the next', () => {
    const { made, thumb, labelDisplay } = bar({})
    // The insets of 10 leave a full bar of 200 - 20 = 180, and half of the range shows 90 of it.
    expect([thumb.x, thumb.width, labelDisplay.text]).toEqual([10, 90, '500 / 1000'])
    made.value = 1000
    // The run covers half the range and so takes half of the default 500 milliseconds; after four
    // frames the bar must be between both ends.
    finger.frames(4)
    expect(thumb.width).toBeGreaterThan(90)
    expect(thumb.width).toBeLessThan(180)
    expect(made.isAnimating).toBe(true)
    finger.frames(30)
    expect([thumb.width, labelDisplay.text]).toEqual([180, '1000 / 1000'])
  })

  it('jump without a duration, and fill from the other end', () => {
    const { made, thumb } = bar({ slideDuration: 0, direction: 'rtl' })
    // The right edge stays at 190 while the bar shrinks: width 90 starts at 100, and a quarter,
    // 45, starts at 145.
    expect([thumb.x, thumb.width]).toEqual([100, 90])
    made.value = 250
    finger.frames(1)
    expect([thumb.x, thumb.width]).toEqual([145, 45])
    made.value = 0
    finger.frames(1)
    expect(thumb.width).toBe(0)
  })
})

it('gives a text input its settings when the text part comes, and hides the prompt behind a text', () => {
  const input = new TextInput()
  // These are set before any part exists, so the input has to store them and apply them once the
  // skin brings textDisplay and promptDisplay.
  Object.assign(input, { text: 'abc', maxLength: 5, prompt: 'name' })
  const [textDisplay, promptDisplay] = [new EditableText(), new Label()]
  shown(input, skinWith({ textDisplay, promptDisplay }, 'normal normalWithPrompt'))
  expect([textDisplay.text, textDisplay.maxLength, promptDisplay.visible]).toEqual(['abc', 5, false])
  input.text = ''
  // No frame runs in between: prompt and state must follow the emptied text at once.
  expect([promptDisplay.visible, input.skin!.currentState]).toEqual([true, 'normalWithPrompt'])
})
