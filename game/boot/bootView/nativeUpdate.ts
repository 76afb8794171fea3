import { externalInterface } from '../../../engine/host/capabilities'
import { getLocaleType } from '../../../framework/data/locale'
import { type ResFile, res } from '../../../framework/data/resConfig'
import { put } from '../../../framework/runtime/events'
import { getOption } from '../../../framework/runtime/options'
import { platformPort } from '../../../framework/runtime/platformPort'
import { isForceUpdate } from '../../core/session/accountFlags'

/** What the app shell needs to find changed files; it reads the fields by their names. */
interface NativeUpdateRequest {
  root: string
  resFile: { type: string; param: ResFile }[]
  /** Sizes and checksums of the build's files. */
  sizeFile: string
  retryTime: number
  forceUpdate: boolean
}

export interface NativeUpdateProgress {
  /** Bytes. */
  totalSize: number
  doneSize: number
  totalFileNum: number
  doneFileNum: number
  failFileNum: number
}

const progressEvent = 'nativeUpdateResProgress'

let started = false
let shellAsked = false
let progress: NativeUpdateProgress | null = null

/** The latest that the shell has told. */
export function nativeUpdateProgress(): NativeUpdateProgress | null {
  return progress
}

/** Files that failed count as done: the game loads them itself when it needs them. */
export function isUpdateDone({ doneFileNum, failFileNum, totalFileNum }: NativeUpdateProgress): boolean {
  return doneFileNum + failFileNum >= totalFileNum
}

/** Whether the login has to wait until the shell is done. On the web nobody would ever report that. */
export function mustAwaitUpdate(): boolean {
  return isForceUpdate() && shellAsked
}

/** Lets the app shell fetch changed files in the background, once for the page's life. */
export async function startNativeUpdate(): Promise<void> {
  if (started) return
  started = true
  if (getOption('gv') === 'beta' || getOption('plat') === 'android') return
  const doPlugin = platformPort.getConstant('doPlugin')
  // A publisher's SDK takes the request on the web too, but only a shell has files to fetch.
  shellAsked = externalInterface.available
  externalInterface.addCallback(progressEvent, takeProgress)
  const request = JSON.stringify(await updateRequest())
  if (doPlugin) doPlugin('nativeUpdateRes', request)
  else externalInterface.call('nativeUpdateRes', request)
}

async function updateRequest(): Promise<NativeUpdateRequest> {
  const root = res.getRootUrl()
  const type = getLocaleType()
  const texts = await res.getLocateResFile(type)
  return {
    root,
    resFile: [{ type: '', param: res.getResFile() }, ...(texts ? [{ type, param: texts }] : [])],
    sizeFile: `${root}res.crc32.${getOption('clientVer') || ''}.json`,
    retryTime: 0,
    forceUpdate: isForceUpdate(),
  }
}

function takeProgress(text: string): void {
  if (getOption('debugResUpdate')) console.log(`resupdate_${text}`)
  progress = JSON.parse(text)
  put(progressEvent)
}
