import { beforeAll, expect, test, vi } from 'vitest'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { setOption } from '../../../framework/runtime/options'
import { UI } from '../../../framework/ui/ui'
import { pageGame } from '../../../server/testing/page'
import { AccountLoginBox } from '../../boot/login/accountLoginBox'
import { LoginScene } from '../../boot/login/loginScene'
import { find, findHome, limit, setPace, startClient, tap } from '../../boot/login/testing'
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

/** As players do who hear nothing: they tap again, and say yes to whatever is asked meanwhile. */
async function tapUntil(part: DisplayObject, isOver: () => boolean): Promise<void> {
  const again = () => {
    const question = UI.getUIComponent<any>('ConfirmSkin')
    if (question?.isEnter) tap(question.yesBtn)
    else if (part.stage) tap(part)
    expect(isOver()).toBe(true)
  }
  await vi.waitFor(again, { timeout: limit.timeout, interval: 300 })
}

const loseAnswer = (on: string) => game.control({ faults: [{ on, kind: 'drop', times: 1 }] })
const page = (scene: BornScene) => scene.grp_page.getChildAt(0) as DisplayObject | undefined

async function logIn(): Promise<void> {
  const dialog = await find(AccountLoginBox)
  dialog.txt_1.text = 'newborn'
  dialog.txt_2.text = 'secret1'
  tap((dialog as unknown as { btn_login: DisplayObject }).btn_login)
}

async function answerAll(scene: BornScene): Promise<void> {
  // One tap ends the fade of a picture, the next one goes on.
  for (let taps = 0; taps < 4; taps++) tap(scene)
  for (let question = 1; question <= 4; question++) {
    await vi.waitFor(() => {
      const shown = page(scene) as QuestionPage
      expect(shown).toBeInstanceOf(QuestionPage)
      expect(shown.skinName).toBe(`QuestionPage${question}Skin`)
      expect(shown.btn_2!.touchEnabled).toBe(true)
    }, limit)
    tap((page(scene) as QuestionPage).btn_2!)
  }
  await vi.waitFor(() => expect(page(scene)).toHaveProperty('isReady', true), limit)
}

beforeAll(async () => {
  await startClient(game)
  getPlatform().regComponent('reload', { support: true, reload: () => {}, confirm: () => {} })
  await game.control({ settings: { newRole: 'fresh' } })
  // The tale that follows has a test of its own.
  setOption('skipGuide', '1')
  await setPace(game, 4)
})

test('a new account makes its role, though answers are lost and it has to log in again in between', async () => {
  await logIn()
  const editor = await find(Editor)
  await vi.waitFor(() => expect(editor.tab_sex.numChildren).toBe(2), limit)
  tap(editor.tab_sex.getChildAt(1)!)
  const hair = await vi.waitFor(() => {
    const cell = editor.list_part.getChildAt(3) as any
    expect(cell.data).toMatchObject({ grade: 2, pos: AvatarPart.hair, id: 4 })
    return cell
  }, limit)
  tap(hair)
  await loseAnswer('u.f')
  await tapUntil(editor.btn_sure, () => UI.hasUIComponent(BornScene))
  await find(BornScene)

  await session.reload()
  expect(UI.hasUIComponent(BornScene)).toBe(false)
  await logIn()
  tap((await find(LoginScene)).enterGame)
  const questions = await find(BornScene)
  await answerAll(questions)
  expect((page(questions) as BornSummary).list.numElements).toBe(4)
  await loseAnswer('u.z')
  await tapUntil(questions, () => !UI.hasUIComponent(BornScene))
  await vi.waitFor(() => expect(SessionManager.inGame && !UI.hasUIComponent(LoginScene)).toBe(true), limit)
  expect((await findHome()).lbl_name.text).not.toBe('')
})
