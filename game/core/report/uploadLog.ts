/*
 * Sends error reports from the device as one text of labelled lines. uploadLog is the way in for
 * game code, for decode errors and, through globalThis, for scripts around the game; it drops
 * time-outs and errors it has already handled, then joins the lines of head, loginState and
 * hostFacts with the masked text. The handled errors, the version and the network type are kept
 * for as long as the module lives. loginState also empties the session values it reports.
 */
import { Event } from '../../../engine/events/event'
import { HttpRequest } from '../../../engine/net/httpRequest'
import { now } from '../../../engine/time/clock'
import { getGameVersion } from '../../../framework/data/gameVersion'
import { tr } from '../../../framework/data/locale'
import { on, pull } from '../../../framework/runtime/events'
import { is } from '../../../framework/runtime/is'
import { wx } from '../../../framework/runtime/miniGame'
import { getOption } from '../../../framework/runtime/options'
import { platformPort } from '../../../framework/runtime/platformPort'
import { maskUrl } from '../../../framework/runtime/secrets'
import { getUserField } from '../player/userField'
import { session } from '../session/currentSession'
import { getGameChannel } from '../session/loginResult'
import { centrePath } from '../session/platformGroups'
import { getSessionValue, setSessionValue } from '../session/sessionValues'

export interface ErrorReport {
  message?: string
  stack?: string
  info?: unknown
}

const reported = new Set<string>()
let clientVersion = ''
let networkType = ''

on('android_decode_error', (text: string) => uploadLog(`decode${text}`), null, 800)
// Pages around the game report through the same channel.
Object.assign(globalThis, { uploadLog })
// networkType has to be declared above this call, as the host's answer is written into it.
if (is.xyx()) watchNetworkType()

/** Tells the operators what went wrong on a player's device, each thing once. */
export async function uploadLog(error?: string | ErrorReport): Promise<void> {
  const url = session.current?.getUrl(centrePath('client/uploadLog'))
  // Without an address the error is not marked as reported, so it can still go out later.
  if (!url) return
  const { text, key } = describe(error)
  if (text.includes(timeoutMark()) || reported.has(key)) return
  // Marked before the await below, or the same error arriving while the version is being fetched
  // would be sent twice.
  reported.add(key)
  // Kept once found; an empty result is looked up again with the next report. It has to be settled
  // before head writes the VER line.
  clientVersion ||= getOption('clientVer') || getOption('codeVer') || (await getGameVersion()).version || ''
  send(url, [...head(), ...loginState(), ...hostFacts(), maskUrl(text), 'ENDERR'].join('\n'))
}

/** How the message of a request that ran out of time begins; such failures are the network's. */
function timeoutMark(): string {
  const text = tr('common@timeout')
  // The mark can't be empty: every text includes the empty string, so an empty mark would silence
  // all reports. A text such as "Timeout: retry" gives "Timeout:".
  return (text !== 'common@timeout' && text.split(' ')[0]) || '请求超时'
}

/**
 * info goes into the text but not into the key, so reports that differ only there count as one.
 * Message "a", stack "b" and info "c" give the key "ab".
 */
function describe(error: string | ErrorReport | undefined): { text: string; key: string } {
  if (typeof error === 'string') return { text: error, key: error }
  const { message, stack, info } = error ?? {}
  const lines = [
    message && `ERRMSG ${message}\n`,
    stack && `ERRSTACK ${stack}\n`,
    info && `ERRINFO ${info}\n`,
  ]
  return { text: lines.filter(Boolean).join(''), key: `${message ?? ''}${stack ?? ''}` }
}

function head(): string[] {
  return [
    `NEWERR ${new Date().toUTCString()}`,
    `UID ${getUserField('uId') ?? ''}`,
    `VER ${clientVersion}`,
    `PF ${platformPort.getPlatformInfo().name}`,
    `UA ${globalThis.navigator?.userAgent ?? ''}`,
    `gVer ${getOption('gVer') ?? ''}`,
  ]
}

/** How far the login had come; of no interest once the player is in. */
function loginState(): string[] {
  if (getUserField('uId')) return []
  const lines = [`errType ${pull('get_errType') ?? ''}`, `timer ${Math.round(now())}`]
  const area = session.current?.serverInfo?.selectArea
  if (area) lines.push(`ws sId${area.sId}wsHost${area.wsHost}wsPort${area.wsPort}`)
  const socketError = getSessionValue('socket_error')
  if (socketError) lines.push(`msg ${socketError}`)
  // Cleared once read, as is the start time below, so that a later report does not repeat the
  // figures of an earlier attempt.
  setSessionValue('socket_error', '')
  lines.push(`uid ${getGameChannel().uid ?? ''}`)
  const begun = getSessionValue<number>('initSocketTime')
  if (begun) lines.push(`useTime ${Date.now() - begun}`)
  setSessionValue('initSocketTime', 0)
  return lines
}

function hostFacts(): string[] {
  if (!is.xyx()) return []
  const facts = { system: 'system', sdk: 'SDKVersion', wxVer: 'version', model: 'model' }
  const lines = Object.entries(facts).map(([name, field]) => `NTAG ${name} ${wx.getSystem(field)}`)
  return networkType ? [...lines, `NTAG netType ${networkType}`] : lines
}

function watchNetworkType(): void {
  const host = (globalThis as Record<string, any>).wx
  const note = (answer: { networkType: string }) => {
    networkType = answer.networkType
  }
  host?.getNetworkType?.({ success: note })
  host?.onNetworkStatusChange?.(note)
}

/**
 * With the u flag the pattern finds only unpaired surrogates, since a whole pair is read as one
 * character. An emoji therefore survives, and encodeURIComponent does not throw on what is left.
 */
function send(url: string, record: string): void {
  const http = new HttpRequest()
  http.addEventListener(Event.COMPLETE, () => console.log('stat response:', http.response))
  http.open(url, 'POST')
  http.setRequestHeader('Content-Type', 'application/x-www-form-urlencoded')
  // Texts cut inside a character end in half of one, which no address can carry.
  http.send(`logStr=${encodeURIComponent(record.replace(/\p{Surrogate}/gu, ''))}`)
}
