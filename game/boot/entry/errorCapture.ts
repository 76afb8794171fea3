import { is } from '../../../framework/runtime/is'
import { type ErrorReport, uploadLog } from '../../core/report/uploadLog'

/** How the login flow ends when somebody else has taken over its failure. */
const taken = 'stop'
/** What fails with a request whose error the player has been told. */
const answered = 400

interface MiniGameHost {
  onError?(listener: (report: unknown) => void): void
  onHide?(listener: (report: unknown) => void): void
}

/** Whatever goes wrong unnoticed from here on is told to the operators. */
export function captureErrors(): void {
  if (is.xyx()) watchMiniGame()
  else watchPage()
}

function watchPage(): void {
  window.addEventListener('error', ({ error, message }) => report(error ?? message))
  window.addEventListener('unhandledrejection', (event) => {
    const { reason } = event
    if (reason === taken || reason?.message === taken || reason?.err === answered) event.preventDefault()
    else report(reason)
  })
}

function watchMiniGame(): void {
  const globals = globalThis as Record<string, any>
  const host: MiniGameHost = globals.wx ?? globals.qq ?? globals.tt
  host.onError?.((error) => {
    const text = JSON.stringify(error)
    console.log('wx_onErr', text)
    void uploadLog(text)
  })
  host.onHide?.((state) => console.log('wx_hide', JSON.stringify(state)))
}

function report(error: string | ErrorReport | undefined): void {
  // A failing report must not call for another one.
  uploadLog(error).catch((failure) => console.warn('the error report failed', failure))
}
