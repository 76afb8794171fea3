/*
 * Plays the making of a role in a real client against a game server, by tapping what a player
 * could tap. The test sets no goal of its own per screen: playUntil repeats small steps, each of
 * which first lets the login go on and otherwise taps what next finds. Two answers are dropped and
 * one session is reloaded on the way, so each part has to be reached again from whatever is then
 * on screen. The setup has to come first, since it starts the client and sets up the server.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { setOption } from '../../../framework/runtime/options'
import { UI } from '../../../framework/ui/ui'
import { pageGame } from '../../../server/testing/page'
import { LoginScene } from '../../boot/login/loginScene'
import { find, findHome, followLogin, limit, setPace, startClient, tap } from '../../boot/login/testing'
import { getPlatform } from '../../boot/platforms/registry'
import { SessionManager } from '../../boot/session/sessionManager'
import { session } from '../../core/session/currentSession'
import { AvatarPart } from '../../shared/avatar'
import { AvatarScene } from './avatarScene'
import { BornScene } from './bornScene'
import { type BornSummary, QuestionPage } from './questionPage'

const game = pageGame('create')
/** Tests look for views by their classes alone. */
const Editor = AvatarScene as unknown as new () => AvatarScene

const loseAnswer = (on: string) => game.control({ faults: [{ on, kind: 'drop', times: 1 }] })
const page = () => UI.getUIComponent<BornScene>(BornScene)?.grp_page?.getChildAt(0)

/** What there is to tap on the way to a hero. */
function next(): DisplayObject | null | undefined {
  const shown = page()
  // Answers still fading in cannot be touched, so there is nothing to tap yet. It is the second
  // button that is tapped, for each question.
  if (shown instanceof QuestionPage) return shown.btn_2?.touchEnabled ? shown.btn_2 : null
  return UI.getUIComponent(Editor)?.btn_sure ?? UI.getUIComponent<BornScene>(BornScene)
}

/** As players do who hear nothing: they tap again, and follow the login wherever it leads them meanwhile. */
async function playUntil(isOver: () => boolean): Promise<void> {
  // A throw makes waitFor try again 100 ms later, and a plain return ends the waiting. The message
  // of the last try names the skins on screen when time runs out.
  const step = () => {
    if (isOver()) return
    const part = followLogin('newborn') ? null : next()
    if (part?.stage) tap(part)
    throw new Error(`still at ${UI.instance._components.map(({ skinName }) => skinName).join(', ')}`)
  }
  await vi.waitFor(step, { timeout: limit.timeout, interval: 100 })
}

beforeAll(async () => {
  await startClient(game)
  // Reloading does nothing here, as a real reload of the page would take the running test with it.
  getPlatform().regComponent('reload', { support: true, reload: () => {}, confirm: () => {} })
  await game.control({ settings: { newRole: 'fresh' } })
  // The tale that follows has a test of its own.
  setOption('skipGuide', '1')
  await setPace(game, 4)
})

test('a new account makes its role, though answers are lost and it has to log in again in between', async () => {
  await playUntil(() => UI.hasUIComponent(Editor))
  const editor = await find(Editor)
  await vi.waitFor(() => expect(editor.tab_sex.numChildren).toBe(2), limit)
  tap(editor.tab_sex.getChildAt(1)!)
  // The list may not be filled yet. Reading data of a missing cell throws like a failed
  // expectation, and both lead to another try.
  const hair = await vi.waitFor(() => {
    const cell = editor.list_part.getChildAt(3) as any
    expect(cell.data).toMatchObject({ grade: 2, pos: AvatarPart.hair, id: 4 })
    return cell
  }, limit)
  tap(hair)
  await loseAnswer('u.f')
  await playUntil(() => UI.hasUIComponent(BornScene))

  // The login starts over in the middle of the questions, and the scene has to be gone before the
  // way back to it counts.
  await session.reload()
  expect(UI.hasUIComponent(BornScene)).toBe(false)
  // A question page has no isReady, so the strict comparison waits for the summary itself.
  await playUntil(() => (page() as BornSummary | undefined)?.isReady === true)
  expect((page() as BornSummary).list.numElements).toBe(4)
  await loseAnswer('u.z')
  await playUntil(() => SessionManager.inGame && !UI.hasUIComponent(LoginScene))
  expect((await findHome()).lbl_name.text).not.toBe('')
})
