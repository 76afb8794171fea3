import { externalInterface } from '../../../engine/host/capabilities'
import { display } from '../../../framework/runtime/display'
import { pull, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../framework/ui/uiComponent'
import { screens } from '../../core/session/screens'
import { isGuideActive, setSessionValue } from '../../core/session/sessionValues'
import { isTouchLocked } from '../../ui/views/touchLock'
import { TopConfirm } from './topConfirm'

/** What boxes may say about the back key. */
type Box = UIComponent & {
  onAndroidBack?(): unknown
  noAndroidBack?: boolean
  noBtn?: UIComponent | null
}

/** The phone's back key closes what is on top; with nothing left to close it leads home and then out of the game. */
export function onBackPressed(): void {
  if (TopConfirm.open) display.removeFromParent(TopConfirm.open)
  else if (isGuideActive()) backInGuide()
  // Whoever has asked for something waits for it with this key, too: else it would open over wherever he has gone.
  else if (!isTouchLocked()) backFrom(UI.getUIComponentAll<Box>(ComponentType.Box).at(-1))
}

/** A notice has one button and no way back. */
const isQuestion = (dialog: Box): boolean => !!dialog.noBtn?.parent?.visible

function backInGuide(): void {
  const dialog = UI.getUIComponent<Box>('ConfirmSkin')
  if (dialog && isQuestion(dialog)) {
    UI.remove(dialog)
    return
  }
  // The guide's touch mask lets taps through while this value stands.
  setSessionValue('TopConfirm', 1)
  const question = new TopConfirm('common@quitAlert')
  question.exit(() => {
    if (question.closeStr === 'yes') exitGame()
    setSessionValue('TopConfirm', 0)
  })
  display.stage.addChild(question)
}

function backFrom(box: Box | undefined): void {
  if (!box) backFromScene()
  else if (box.name === 'ConfirmSkin' && !isQuestion(box)) androidQuit()
  else if (box.onAndroidBack) box.onAndroidBack()
  else if (box.noAndroidBack) androidQuit()
  else UI.remove(box)
}

function backFromScene(): void {
  const away =
    UI.hasUIComponent('HomePanel') || UI.hasUIComponent('JinlanPanel') || pull<boolean>('in_city', false)
  if (away) put('goto_module', 'world', true)
  else androidQuit()
}

async function androidQuit(): Promise<void> {
  const answer = await screens.confirm({ title: 'common@tip', text: 'common@quitAlert', showClose: false })
  if (answer === 'yes') exitGame()
}

function exitGame(): void {
  externalInterface.call('exitGame', '')
}
