import { beforeAll, expect, test } from 'vitest'
import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { display } from '../../../framework/runtime/display'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../framework/ui/uiComponent'
import { pageGame } from '../../../server/testing/page'
import { AccountLoginBox } from '../../boot/login/accountLoginBox'
import { find, setPace, startClient, tap } from '../../boot/login/testing'
import { getPlatform } from '../../boot/platforms/registry'
import { getUserField } from '../../core/player/userField'
import { session } from '../../core/session/currentSession'
import { GotoFingerView } from '../../ui/gotoPointer/gotoFingerView'

const game = pageGame('road')
const pause = (ms: number) => new Promise((done) => setTimeout(done, ms))

/** Puts a finger on the screen for a moment, as players do. */
async function press(x: number, y: number): Promise<void> {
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
  AvatarScene: ({ btn_sure }) => btn_sure,
  BornScene: ({ page, img_tip }) => (page?.btn_1?.touchEnabled ? page.btn_1 : img_tip),
  LoginScene: ({ enterGame }) => enterGame,
}

/** How often nothing was to be done. */
let idle = 0

/** Somebody who knows nothing of the game does what the screen says. */
async function doAsTold(): Promise<string> {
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

async function logIn(name: string): Promise<void> {
  const dialog = await find(AccountLoginBox)
  dialog.txt_1.text = name
  dialog.txt_2.text = 'secret1'
  tap((dialog as unknown as { btn_login: DisplayObject }).btn_login)
  await pause(1000)
}

/** Nothing is left to be told: the player has found the main road. */
function isOnTheRoad(): boolean {
  const { id = 0, do: done = 0 } = getUserField('mainTask') ?? {}
  return id > 1 || done > 0
}

/** `minutes` are those of the game. */
async function play(name: string, minutes: number, meanwhile?: () => unknown): Promise<void> {
  const end = Date.now() + minutes * 60_000
  let did = ''
  while (!isOnTheRoad()) {
    if (UI.hasUIComponent(AccountLoginBox)) await logIn(name)
    did = await doAsTold()
    await meanwhile?.()
    expect(Date.now(), `${did}, guides ${getUserField('guide')}`).toBeLessThan(end)
    await pause(300)
  }
}

beforeAll(async () => {
  await startClient(game)
  const reload = () => void session.reload(true)
  getPlatform().regComponent('reload', { support: true, reload, confirm: reload })
  await game.control({ settings: { newRole: 'fresh' } })
  await setPace(game, 4)
})

test('whoever does what the screen says comes from the first picture to the first blow of the first quest', () =>
  play('led', 12))

test('so does he whose answers are lost, and who begins anew after every guide', async () => {
  await session.reload(true)
  const loseAnswers = () =>
    game.control({
      clearFaults: true,
      faults: ['u.f', 'u.z', 'u.a', 'u.l', 'cdn.a'].map((on) => ({ on, kind: 'drop', times: 1 })),
    })
  await loseAnswers()
  let guide: number | undefined
  await play('unlucky', 40, async () => {
    const now = getUserField('guide')
    if (now !== undefined && guide !== undefined && now !== guide) {
      await session.reload(true)
      await loseAnswers()
    }
    guide = now ?? guide
  })
  await game.control({ clearFaults: true })
})

test('whoever taps anywhere for five minutes can go on as told', async () => {
  await session.reload(true)
  const end = Date.now() + 5 * 60_000
  for (let tap = 0; Date.now() < end; tap++) {
    if (UI.hasUIComponent(AccountLoginBox)) await logIn('wild')
    await press((tap * 463.5) % display.stageW, (tap * 1003.7) % display.stageH)
    await pause(200)
  }
  await play('wild', 20)
})
