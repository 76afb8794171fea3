/*
 * Puts recording functions in place of those on the shared screens object, so tests can read and
 * answer what a player would see. A question becomes a dialog that holds its promise's resolver,
 * and it stays open until a test or closeConfirm calls answer.
 */
import { errorHandler } from '../../../framework/net/errorHandler'
import { bus } from '../../../framework/runtime/events'
import { ServerErrorHandler } from '../../core/net/serverErrorHandler'
import { isInSession } from '../../core/session/onSessionEnd'
import { type Answer, type ConfirmOptions, screens } from '../../core/session/screens'

interface Dialog {
  text: string
  options: ConfirmOptions
  answer(answer: Answer): void
}

/** The player of tests without a screen: sees dialogs, the lock view and what was told on the bus. */
export class TestPlayer {
  dialogs: Dialog[] = []
  locked = false
  readonly events: string[] = []

  constructor() {
    const confirm = (options: ConfirmOptions) =>
      new Promise<Answer>((answer) => this.dialogs.push({ text: options.text, options, answer }))
    Object.assign(screens, {
      confirm,
      platformConfirm: confirm,
      tooltip: (text: string) => this.events.push(`tip ${text}`),
      closeConfirm: (asked?: ConfirmOptions) => {
        // Without an argument every dialog goes; with one, only those opened with that very
        // options object.
        const gone = this.dialogs.filter(({ options }) => !asked || options === asked)
        this.dialogs = this.dialogs.filter((dialog) => !gone.includes(dialog))
        // Outside a session the removed questions get no answer, and whoever awaits them stays
        // waiting.
        if (isInSession()) for (const { answer } of gone) answer('close')
      },
      showLock: () => {
        this.locked = true
      },
      hideLock: () => {
        this.locked = false
      },
      // Drops the dialogs without settling their promises.
      closeAll: () => {
        this.dialogs = []
      },
    })
    errorHandler(ServerErrorHandler)
    bus.on('*', (event: string) => {
      if (/socket|dispose|offline/.test(event)) this.events.push(event)
    })
  }

  forget(): void {
    this.dialogs = []
    this.locked = false
    this.events.length = 0
  }
}
