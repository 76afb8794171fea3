/*
 * Checks which views stay visible while one fills the screen or blurs what lies beneath, and what
 * comes back when it closes. Plain UIComponents are opened through UI on one shared stage, and
 * full makes one that counts as filling the screen. Boxes, panels and menus change at once, but
 * the scene only some frames later, so tests that look at it must settle first. One test stands
 * apart and checks how far a ground picture is stretched.
 */
import { afterEach, beforeAll, expect, test, vi } from 'vitest'
import '../../../framework/ombrel'
import type { Stage } from '../../../engine/display/stage'
import { colourAt, newTestStage, plainTexture } from '../../../engine/display/testStage'
import { Event } from '../../../engine/events/event'
import { runFrame } from '../../../engine/time/frame'
import { assetAdapter, Bitmap, Image } from '../../../engine/ui/image'
import { Skin } from '../../../engine/ui/skin'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { BGMoHuBehavior } from './bgMoHuBehavior'
import { FullViewBehavior } from './fullViewBehavior'

class EmptySkin extends Skin {}

let stage: Stage
beforeAll(async () => {
  stage = await newTestStage()
  UI.setRoot(stage.root)
})
// Open full views are counted in static fields, so one left over would hide things in the next
// test.
afterEach(() => UI.remove(UIComponent))

/**
 * Lets the scene's change through, which callLaterTwice puts off beyond the call that opens or
 * closes a view.
 */
const settle = () => {
  for (let i = 0; i < 4; i++) runFrame(false)
}
const full = (kind?: 'box' | 'panel') => new UIComponent().addBehavior(new FullViewBehavior(kind))
const shown = (...views: UIComponent[]) => views.map(({ visible }) => visible)

test('a full box hides scene, panels, menus and the boxes below it, until it closes', () => {
  const scene = UI.runScene(new UIComponent())
  const panel = UI.showPanel(new UIComponent())
  const small = UI.openBox(new UIComponent())
  const box = UI.openBox(full())
  const above = UI.openBox(new UIComponent())
  settle()
  // The full box is at index 1 of three, so boxes show from there on: small is hidden, above is
  // not.
  expect(shown(scene, panel, small, box, above)).toEqual([false, false, false, true, true])
  expect(UI.instance._menuLayer.visible).toBe(false)
  UI.remove(box)
  settle()
  expect([...shown(scene, panel, small), UI.instance._menuLayer.visible]).toEqual([true, true, true, true])
})

test('of several full panels the topmost shows', () => {
  const [low, high] = [UI.showPanel(full('panel')), UI.showPanel(full('panel'))]
  expect(shown(low, high)).toEqual([false, true])
  UI.remove(high)
  expect(low.visible).toBe(true)
})

// In a view shown at 0.75 a ground must measure 1000 to cover 750 on the screen. One of 750 is
// therefore stretched by 4/3, and one of 1000 is left as it is.
test.each([
  [750, 4 / 3],
  [1000, 1],
])(
  'a ground %i wide reaches the edges where the screen is low and the view shown smaller',
  (width, scale) => {
    // The ground is looked at only once a skin has loaded, so even this view needs one.
    const view = Object.assign(full(), { scaleX: 0.75, scaleY: 0.75, skinName: EmptySkin })
    const ground = view.addChild(new Image())
    // A ground placed in any other way is not stretched.
    ground.horizontalCenter = 0
    stage.root.addChild(view)
    const picture = plainTexture('#f00', width, 10)
    // Answers within the call, so the picture is there as soon as the source is set.
    vi.spyOn(assetAdapter, 'getAsset').mockImplementation((source, done, ctx) =>
      done.call(ctx, picture, source),
    )
    // Set only now that the view is on the stage: the picture's arrival has to fit the ground
    // again.
    ground.source = 'bg_late_jpg'
    expect(ground.scaleX).toBeCloseTo(scale)
    // A window of another shape, which shows the view in its full size.
    view.scaleX = view.scaleY = 1
    stage.dispatch(Event.RESIZE)
    expect(ground.scaleX).toBe(1)
    stage.root.removeChild(view)
  },
)

test('a blurring box counts as a full one', () => {
  const small = UI.openBox(new UIComponent())
  const blurring = UI.openBox(new UIComponent().addBehavior(new BGMoHuBehavior()))
  // No settling here, as the scene is not looked at.
  expect([...shown(small, blurring), UI.instance._menuLayer.visible]).toEqual([false, true, false])
  UI.remove(blurring)
  expect([small.visible, UI.instance._menuLayer.visible]).toEqual([true, true])
})

test('a blurring box shows the scene that a full one has just uncovered', () => {
  const scene = UI.runScene(new UIComponent())
  const colour = scene.addChild(new Bitmap(plainTexture('#f00', 750, 1334)))
  const box = UI.openBox(full())
  settle()
  // Nothing settles between this and the next box. The scene's return is still only planned then,
  // and mohu_draw has to bring it forward, or the picture would be drawn without it.
  UI.remove(box)
  UI.openBox(new UIComponent().addBehavior(new BGMoHuBehavior()))
  settle()
  // The scene is hidden again, so the red comes from its picture.
  expect([scene.visible, colourAt(stage, 400, 400)]).toEqual([false, 0xff0000])
  scene.removeChild(colour)
})

test('a panel that hides all others with it, and is removed while it is covered, leaves none hidden', () => {
  const panels = UI.instance._panelLayer
  // Switches the whole layer of panels, not just the panel that was told.
  const hide = (is: boolean) => Object.assign(panels, { visible: is })
  const fight = UI.showPanel(Object.assign(full('panel'), { onVisible1: hide }))
  const box = UI.openBox(full())
  expect(panels.visible).toBe(false)
  // From here on nobody is left to call hide with true, so closing the box has to show the layer
  // again by itself.
  UI.remove(fight)
  UI.remove(box)
  const next = UI.showPanel(new UIComponent())
  expect([panels.visible, next.visible]).toEqual([true, true])
})

test('a view that hides itself in its own way hears of every decision', () => {
  const heard: unknown[] = []
  const fight = Object.assign(new UIComponent(), {
    onVisible1: (is: boolean) => heard.push(is),
    onVisible: () => heard.push('told'),
  })
  UI.showPanel(fight)
  const box = UI.openBox(full())
  UI.remove(box)
  // Two decisions, hidden by the full box and shown after it, each followed by onVisible. The
  // panel's own visible stays true because onVisible1 takes the place of setting it.
  expect([fight.visible, heard]).toEqual([true, [false, 'told', true, 'told']])
})
