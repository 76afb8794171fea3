/*
 * Keeps the player joined to the game server of the selected area: it sends g.enter, reports the
 * connection, and handles refusals, drops by the server and final loss. The base class decides
 * when to connect and calls back here. What a refusal means depends on isInGame: before the game
 * it fails the waiting login, during the game it is shown to the player. Set sId before
 * connecting, because sendEnter reads it each time.
 */
import { IOErrorEvent } from '../../../engine/events/event'
import { getLocaleType } from '../../../framework/data/locale'
import { errorHandler } from '../../../framework/net/errorHandler'
import { httputil } from '../../../framework/net/httputil'
import type { Reply } from '../../../framework/net/request'
import type { InnerMessage } from '../../../framework/net/socketProvider'
import { put } from '../../../framework/runtime/events'
import { isNative } from '../../../framework/runtime/is'
import { getOption } from '../../../framework/runtime/options'
import type { AnswerTo } from '../../core/net/replies'
import { askCachedAgain } from '../../core/net/requests'
import { isGmMode } from '../../core/session/accountFlags'
import { session } from '../../core/session/currentSession'
import { screens } from '../../core/session/screens'
import { setSessionValue } from '../../core/session/sessionValues'
import { clientVersion } from './clientVersion'
import { closeCrossSockets } from './crossServer'
import { ReconnectingHook } from './reconnectingHook'

/** What the game server answers to an entry; the role may still have to be made. */
export interface EnterReply extends Reply {
  uId: number
  /** 0 no role yet, 1 its questionnaire is open, from 2 on complete. */
  initRole: number
}

const sessionOver = 3
const droppedUser = 9

/** Joins the player to the game server of the selected area. */
export class MainSocketHook extends ReconnectingHook<EnterReply> {
  readonly type = 'session'
  readonly uniqueId = 'session'
  protected readonly closedEvent = 'socket_closed'
  /** App shells need a moment to let go of the old connection. */
  protected override readonly extraWaitMs = isNative() ? 200 : 0

  /** The selected area. */
  sId = 0

  constructor(private readonly isInGame: () => boolean) {
    super()
  }

  override onError(error: unknown): void {
    setSessionValue('socket_error', `1onError${errorText(error)}`)
    super.onError(error)
  }

  override onMessage(message: InnerMessage): void {
    // In GM mode the push gets no special treatment. Otherwise the connection is closed first and
    // the message shown second, and the push still reaches the inherited handler.
    if (message.t === 'push.dropUser' && !isGmMode()) {
      this.close()
      errorHandler({ s: droppedUser, msg: message.d?.msg })
    }
    super.onMessage(message)
  }

  protected sendEnter(): Promise<EnterReply> {
    const p = {
      sId: this.sId,
      hash: httputil.getQuery('h'),
      ver: clientVersion('1.5.9'),
      gVer: getOption('gVer'),
      locate: getLocaleType(),
    }
    return this.socket!.request<EnterReply>({ route: 'g.enter', p })
  }

  protected async onEntered(_reply: EnterReply, again: boolean): Promise<void> {
    if (again) {
      screens.hideLock()
      // Without it the player is still in, only nobody is told.
      const back = { route: 'u.y', p: { locate: getLocaleType() } }
      // A failed request becomes null, and then socket_connected is not sent, so listeners never
      // hear of a comeback the server has not confirmed.
      const told: AnswerTo<'u.y'> | null = await this.socket!.request(back).catch(() => null)
      if (!told) return
      // The server asks for a fresh start here, so answers kept from before are requested again.
      if (told.anew) askCachedAgain()
    }
    put('socket_connected')
  }

  protected onRefused(error: unknown): void {
    if (this.isInGame()) {
      errorHandler(error)
      // Other errors are only shown. With this status the session is finished, so the cross
      // servers are left, the watchdog stops, and the lock view goes because no comeback will lift
      // it.
      if ((error as { status?: number }).status !== sessionOver) return
      closeCrossSockets()
      this.stopWatchdog()
      screens.hideLock()
      return
    }
    // The leading 2 tells a refused entry from a connection error, which is noted with a 1.
    setSessionValue('socket_error', `2onError${errorText(error)}`)
    this.fail(error)
  }

  protected async onLost(): Promise<void> {
    if (await this.ask(screens.confirm)) await session.reload(false)
  }
}

/** For the operators' log. */
function errorText(error: unknown): string {
  if (typeof error === 'string') return error
  if (error instanceof IOErrorEvent) return 'IOErrorEvent'
  // The message of an Error is not enumerable and JSON.stringify would drop it, so it is copied in
  // by hand.
  if (error instanceof Error) return JSON.stringify({ ...error, message: error.message })
  return typeof error === 'object' ? JSON.stringify(error) : typeof error
}
