/*
 * Checks the blurred pictures that BGMoHuBehavior lays beneath a box: what gets one, how it looks,
 * and that closing takes it away. Each test opens a scene and boxes through UI, then counts the
 * children of the box layer that bear the name given to such pictures. The stage is shared, so
 * views, layers and the blur switch have to be put back after use.
 */
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest'
import type { Stage } from '../../../engine/display/stage'
import { colourAt, newTestStage, plainTexture } from '../../../engine/display/testStage'
import { Texture } from '../../../engine/display/texture'
import { Bitmap } from '../../../engine/ui/image'
import '../../../framework/ombrel'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { BGMoHuBehavior, setMohuEnabled } from './bgMoHuBehavior'

class Scene extends UIComponent {}
class Box extends UIComponent {
  noMoHuFilter = false
}

let stage: Stage

beforeAll(async () => {
  stage = await newTestStage()
  UI.setRoot(stage)
})
afterEach(() => {
  UI.remove(Box)
  UI.remove(Scene)
  // The switch belongs to the module and would otherwise stay off for the next test.
  setMohuEnabled(true)
})
afterAll(() => stage.dispose())

function openScene(): void {
  UI.runScene(Scene).addChild(new Bitmap(plainTexture('#f00', 750, 1334)))
}

function newBox(colour?: string, size = 100): Box {
  const box = new Box()
  if (colour) box.addChild(new Bitmap(plainTexture(colour, size)))
  return box
}

const prints = () => UI.instance._boxLayer.children.filter(({ name }) => name === 'screen print')

test('pictures stand for what lies beneath, and leave nothing behind', () => {
  openScene()
  UI.openBox(newBox('#0f0'))
  // Taken before the blurring box opens: its render textures must all be gone again at the end.
  const before = Texture.liveCount
  const box = UI.openBox(newBox().addBehavior(new BGMoHuBehavior()))
  // One picture for the scene's layer and one for the green box.
  expect([prints().length, BGMoHuBehavior.mohuNum]).toEqual([2, 1])
  // With the originals hidden, the colours below can only come from the pictures.
  UI.instance._sceneLayer.visible = false
  for (const each of UI.getUIComponentAll<Box>(Box)) if (each !== box) each.visible = false
  expect([colourAt(stage, 50, 50), colourAt(stage, 400, 400)]).toEqual([0x00ff00, 0xff0000])
  // Right on the edge of the green square, which is 100 wide. Blurring mixes both colours there,
  // so red and green each exceed 50.
  const edge = colourAt(stage, 100, 50)
  expect([edge >> 16 > 50, (edge & 0xff00) >> 8 > 50]).toEqual([true, true])
  UI.remove(box)
  UI.instance._sceneLayer.visible = true
  expect([prints().length, BGMoHuBehavior.mohuNum, Texture.liveCount]).toEqual([0, 0, before])
})

test('hidden layers and views above are left out, and some boxes are blurred themselves', () => {
  openScene()
  UI.instance._sceneLayer.visible = false
  const lower = Object.assign(UI.openBox(newBox('#0f0')), { noMoHuFilter: true })
  UI.openTopBox(newBox('#00f'))
  const box = UI.openBox(newBox().addBehavior(new BGMoHuBehavior()))
  // No picture at all: the scene's layer is hidden, the lower box takes the filter itself, and the
  // top box lies above the blurring one.
  expect([prints().length, lower.filters?.length]).toEqual([0, 1])
  UI.remove(box)
  expect(lower.filters?.length ?? 0).toBe(0)
  UI.instance._sceneLayer.visible = true
})

test('switched off it builds nothing, and switched on everything at once', () => {
  openScene()
  setMohuEnabled(false)
  UI.openBox(newBox().addBehavior(new BGMoHuBehavior(false)))
  // An open box with the behavior is counted even while blurring is off.
  expect([prints().length, BGMoHuBehavior.mohuNum]).toEqual([0, 1])
  setMohuEnabled(true)
  // Only the scene lies beneath, hence one picture. It has no filter because the behavior was made
  // with false.
  expect([prints().length, prints()[0].filters?.length ?? 0]).toEqual([1, 0])
})
