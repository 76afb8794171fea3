import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { display } from '../../../framework/runtime/display'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../framework/ui/uiComponent'
import { GotoFingerView } from '../../ui/gotoPointer/gotoFingerView'

export const pause = (ms: number) => new Promise((done) => setTimeout(done, ms))

/** Puts a finger on the screen for a moment, as players do. */
export async function press(x: number, y: number): Promise<void> {
  const { canvas } = display.stage
  const { left, top, width } = canvas.getBoundingClientRect()
  const scale = width / display.stageW
  const send = (type: string, target: EventTarget) =>
    target.dispatchEvent(
      new PointerEvent(type, {
        clientX: left + x * scale,
        clientY: top + y * scale,
        pointerId: 1,
        bubbles: true,
      }),
    )
  send('pointerdown', canvas)
  await pause(130)
  send('pointerup', window)
}

function middleOf(part: DisplayObject): [x: number, y: number] {
  const { x, y } = part.toGlobal(part.width / 2, part.height / 2)
  return [x, y]
}

/** The finger that shows where to tap; the last one lies above the others. */
function findFinger(part: DisplayObject = display.stage): DisplayObject | undefined {
  if (!part.visible || !part.alpha) return undefined
  if (part instanceof GotoFingerView) return part
  const { children = [] } = part as Partial<DisplayContainer>
  for (let at = children.length - 1; at >= 0; at--) {
    const found = findFinger(children[at])
    if (found) return found
  }
  return undefined
}

/** What a view shows to be tapped while it waits for the player. */
const answers: Record<string, (view: any) => DisplayObject | undefined> = {
  ConfirmSkin: ({ yesBtn }) => yesBtn,
  NameBox: ({ btn_yes }) => btn_yes,
  GuideTalkView: ({ talkNode }) => talkNode,
  CardShowPanel: ({ btn_ok, bottom_node }) => (bottom_node.visible ? btn_ok : undefined),
  AvatarScene: ({ btn_sure }) => btn_sure,
  BornScene: ({ page, img_tip }) => (page?.btn_1?.touchEnabled ? page.btn_1 : img_tip),
  LoginScene: ({ enterGame }) => enterGame,
}

/** How often nothing was to be done. */
let idle = 0

/** Somebody who knows nothing of the game does what the screen says. */
export async function doAsTold(): Promise<string> {
  const views = (UI.instance._components as UIComponent[]).filter(
    (view) => view.isEnter && view.isSetSkin && view.visible,
  )
  for (const [name, find] of Object.entries(answers)) {
    const view = views.findLast((each) => each.name === name || each.constructor.name === name)
    const part = view && find(view)
    if (!part?.stage) continue
    idle = 0
    await press(...middleOf(part))
    return name
  }
  const finger = findFinger()
  if (finger) {
    idle = 0
    const { x, y } = finger.toGlobal(0, 0)
    await press(x, y)
    return 'finger'
  }
  // Areas that are shown, rewards, news of levels and functions: a tap anywhere goes on.
  const box = views.findLast(
    (view) => view.componentType === ComponentType.Box || view.name === 'GuideClickView',
  )
  if (box && ++idle % 4 === 0) await press(375, display.stageH - 20)
  return box ? box.constructor.name : 'nothing'
}
