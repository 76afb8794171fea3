import { ResourceError } from '../../../engine/resource/resourceError'
import { tr } from '../../../framework/data/locale'
import { errorHandler, formatError, type OmbrelError } from '../../../framework/net/errorHandler'
import { platformPort } from '../../../framework/runtime/platformPort'
import { getServerErrorText } from '../../core/net/serverErrorHandler'
import { LoginStatEvent } from '../../core/report/statEvents'
import { statEvent } from '../../core/report/statReport'
import { uploadLog } from '../../core/report/uploadLog'
import { getLoginResult } from '../../core/session/loginResult'
import { screens } from '../../core/session/screens'
import { askRetry } from '../entry/askRetry'
import type { LoginRun } from './run'
import { login } from './state'

interface Failure {
  status?: number
  message?: string
}

const { gongao1Fail, serverListFail, websocketInitFail } = LoginStatEvent
const status = { expired: 1022, banned: 8, maintenance: 7 }
/** States of account and servers that their operators know of. */
const notUploaded = new Set<number | undefined>([3, 5, 7, 8, 1023])

/** What the player is told, and how the login goes on: anew, by another page, or as the error sink decides. */
export async function loginFailed(
  run: LoginRun,
  error: unknown,
  again: () => Promise<void>,
  isWhole: boolean,
): Promise<void> {
  const failure = failureOf(error)
  screens.hideLock()
  if (login.errType > -1) statEvent({ type: login.errType })
  if (failure.status === status.expired) {
    if ((await run.wait(tell('common@loginErr'))) === 'yes' && renewAuthorisation()) return
  } else if (failure.status === status.banned || failure.status === status.maintenance) {
    await run.wait(tell(loginErrorText(failure)))
    if (isWhole && failure.status === status.banned) login.autoEnterAllowed = false
  } else {
    if (isWhole) failure.message = stepText(failure)
    if (await run.wait(reportLoginError(failure))) throw new Error('stop')
  }
  return again()
}

/** True when another page takes over. */
function renewAuthorisation(): boolean {
  const renew = platformPort.getConstant('tokenExpire')
  if (renew) {
    renew()
    return false
  }
  const { support, reload } = platformPort.getPlatComp('reload')
  if (support) reload()
  return support
}

function tell(text: string) {
  return screens.confirm({ text, no: '', showClose: false })
}

function stepText({ message }: Failure): string {
  if (login.errType === gongao1Fail) return tr('common@loginError122')
  if (login.errType === websocketInitFail) return tr('common@loginError314')
  if (login.errType === serverListFail)
    return tr(getLoginResult()?.fail ? 'common@loginNeed' : 'common@loginError304')
  return message || `ERRORCODE:${login.errType}`
}

/** True when the error sink has taken the failure over; else the player has been asked to try again. */
export async function reportLoginError(error: unknown): Promise<true | undefined> {
  const failure = failureOf(error)
  const text = loginErrorText(failure)
  const report = formatError(error) ?? formatError(failure.message)!
  report.message = failure.message ?? ''
  if (!notUploaded.has(failure.status)) upload(report)
  if (errorHandler(report, true)) return true
  // The language's texts may be what did not come, and then the game's dialogs have no words.
  const yes = tr('common@retry')
  if (yes === 'common@retry') await askRetry()
  else await screens.platformConfirm({ text, yes, no: '', showClose: false })
  return undefined
}

/** Wrong passwords and the like are the player's own business. */
function upload(report: OmbrelError): void {
  if (login.errType === serverListFail) report.message = tr('common@loginFail')
  else void uploadLog(report)
}

function loginErrorText(failure: Failure | null | undefined): string {
  if (!failure) return 'unknown error'
  const { status, message } = failure
  // Which file it was is for the operators.
  if (failure instanceof ResourceError && message?.includes(failure.url)) return tr('common@netError')
  // Some say nothing at all.
  return getServerErrorText(status) ?? (message || tr('common@netError'))
}

function failureOf(error: unknown): Failure {
  if (error && typeof error === 'object') return error
  return { message: error ? String(error) : 'unknown error' }
}
