import { session } from './currentSession'
import { onSessionEnd, stopSession } from './onSessionEnd'
import { type ConfirmOptions, screens } from './screens'

let isTelling = false

// A restart takes the dialog away without an answer.
onSessionEnd(() => {
  isTelling = false
})

/**
 * Ends the session and tells the player why; their answer leads on. The first reason stands: what fails after it fails
 * because of it.
 */
export async function tellEnd(reason: ConfirmOptions, goOn: () => unknown): Promise<void> {
  session.current?.close()
  if (isTelling) return
  isTelling = true
  stopSession()
  // Whatever else the player was asked has no point any more.
  screens.closeConfirm()
  try {
    await screens.confirm({ yes: 'common@ok', no: '', showClose: false, ...reason })
  } finally {
    isTelling = false
  }
  await goOn()
}
