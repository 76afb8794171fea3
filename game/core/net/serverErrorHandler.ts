import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { OmbrelError } from '../../../framework/net/errorHandler'
import { netStatus } from '../../../framework/net/errorTexts'
import { platformPort } from '../../../framework/runtime/platformPort'
import { session } from '../session/currentSession'
import { tellEnd } from '../session/lastWord'
import { onSessionEnd } from '../session/onSessionEnd'
import { screens } from '../session/screens'
import { replaceBag } from './replaceBag'
import { isReply, socketRequest } from './requests'

/** Where the player goes on after a status that ends the session. */
const endings = new Map<number, () => unknown>([
  [3, () => (platformPort.getConstant('sdkLogOut') ?? toLogin)()],
  [4, toLogin],
  [7, toLogin],
  [9, toLogin],
  // The hero's record was lost: the next login begins anew.
  [1023, toLogin],
  [5, reloadPage],
  [6, reloadPage],
])

const dialogStatus = 411
const bagStatus = 1054
/** Told elsewhere, as 400 always is, or nothing that a player could act on; 10001 is a request that ran out of time. */
const unspoken = new Set([400, 81003, 20003, 20006, 21003, 21006, 20001, 10001, 20004])

let syncingBag = false

onSessionEnd(() => {
  syncingBag = false
})

export function getServerErrorText(status: number | undefined): string | undefined {
  const text = getConfig<string | null>('server_error_code_json', `${status}.msg`)
  return text ? tr(text) : undefined
}

/** Every error of the game ends up here. True when it ended the session. */
export function ServerErrorHandler(error: OmbrelError | null | undefined, quiet = false): boolean {
  if (!error) return false
  const { status } = error
  // Which file or address was out of reach is for the operators.
  const known = status === netStatus.ioError ? netStatus.timeout : status
  const text = getServerErrorText(known) ?? error.message
  const goOn = endings.get(status!)
  if (goOn) {
    void tellEnd({ text }, goOn)
    return true
  }
  if (quiet) return false
  if (status === dialogStatus) screens.confirm({ text, no: '' })
  else if (text && !unspoken.has(status!)) screens.tooltip(text)
  if (status === bagStatus) syncBag()
  return false
}

function toLogin(): Promise<void> {
  return session.reload(true)
}

function reloadPage(): void {
  platformPort.getPlatComp('reload').reload()
}

/** The server found an item missing that the client still shows. */
async function syncBag(): Promise<void> {
  if (syncingBag) return
  syncingBag = true
  const reply = await socketRequest('cm.d', { field: 'props' })
  syncingBag = false
  if (isReply(reply)) replaceBag(reply.i)
}
