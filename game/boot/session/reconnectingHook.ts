import { IOErrorEvent } from '../../../engine/events/event'
import { clearTimeout, setTimeout } from '../../../engine/time/timers'
import { errorHandler } from '../../../framework/net/errorHandler'
import type { Reply } from '../../../framework/net/request'
import type { Socket, SocketChainHook } from '../../../framework/net/socket'
import type { InnerMessage } from '../../../framework/net/socketProvider'
import { put } from '../../../framework/runtime/events'
import { functions } from '../../../framework/runtime/functions'
import { type ConfirmOptions, screens } from '../../core/session/screens'

interface Entry<R> {
  promise: Promise<R>
  resolve(reply: R): void
  reject(error: unknown): void
}

const reconnectMs = 1500
const patienceMs = 5000
const askEvery = 6
/**
 * A server that does not even refuse must not hold a first entry up for minutes; a slow network needs several trips for the
 * connection alone, each of some seconds.
 */
const connectMs = 20_000
const kickedOut = 4

const reconnectQuestion: ConfirmOptions = {
  title: 'common@tip',
  text: 'common@reconnect',
  yes: 'common@retry',
  no: '',
  showClose: false,
}

/**
 * Enters the game over one socket and comes back after drops: every one and a half seconds, with a question to the
 * player at every sixth drop in a row, and a last word when nothing has come of it for five seconds.
 */
export abstract class ReconnectingHook<R extends Reply = Reply> implements SocketChainHook {
  abstract readonly type: string
  socket: Socket | null = null

  /** A close was asked for, so none of the drops that follow is made good. */
  protected abort = false

  private isConnected = false
  private closed = false
  /** What the server answered to the entry that holds now. */
  private reply: R | null = null
  private autoConnect = true
  private reconnectCount = 0
  private entry: Entry<R> | null = null
  private watchdog = 0
  /** What the player is being asked. */
  private question: ConfirmOptions | null = null
  /** Raised by whatever makes earlier steps pointless; they compare it when they wake up. */
  private run = 0

  protected abstract sendEnter(): Promise<R>
  protected abstract onEntered(reply: R, again: boolean): void
  protected abstract onRefused(error: unknown): void
  /** Reconnecting has come to nothing. */
  protected abstract onLost(): void
  protected abstract readonly closedEvent: string
  protected readonly extraWaitMs: number = 0

  /** Lost, and to be made good; while the page is in the background that waits. */
  get isComingBack(): boolean {
    return this.closed && this.isConnected && !this.abort
  }

  /** The player is in, or on the way. */
  get isAlive(): boolean {
    return !!this.entry || this.isComingBack || (this.socket!.connected && !!this.reply)
  }

  /** Opens the connection, or shares the entry that is under way or done. */
  enter(url: string): Promise<R> {
    if (this.socket!.connected && this.reply) return Promise.resolve(this.reply)
    if (this.entry) return this.entry.promise
    if (this.isComingBack) return this.expectEntry()
    // Until the server lets us in, a drop is a failure of this attempt, not something to make good.
    this.abort = true
    this.run++
    this.socket!.connect(url)
    this.watch(connectMs, () => this.fail(new IOErrorEvent('ioError')))
    return this.expectEntry()
  }

  setAutoConnect(on: boolean): void {
    const before = this.autoConnect
    this.autoConnect = on
    if (on && !before && this.closed) this.onClose()
  }

  close(): void {
    this.abort = true
    this.run++
    this.entry = null
    this.dropQuestion()
    this.stopWatchdog()
    this.socket?.close()
  }

  async onConnect(): Promise<void> {
    const run = ++this.run
    this.reply = null
    // A drop meanwhile has its own handling; this is about what the server says.
    await this.sendEnter().then(
      (reply) => run === this.run && this.succeed(reply),
      (error) => run === this.run && this.onRefused(error),
    )
  }

  onError(error: unknown): void {
    this.settle((entry) => entry.reject(error))
  }

  onClose(): void {
    this.closed = true
    this.reply = null
    if (this.isConnected && this.autoConnect && !this.abort) this.recover()
    else this.fail(new IOErrorEvent('ioError'))
  }

  /** Phones that change their network keep such connections for minutes: another one takes its place. */
  onSilence(): void {
    if (!this.reply) return
    this.socket!.close()
    this.onClose()
  }

  /** Pushes go to whoever listens; the server's last word ends the session. */
  onMessage(message: InnerMessage): void {
    if (Number(message.err) === kickedOut) {
      this.close()
      errorHandler(message)
      return
    }
    put('push_socket', message.t, message.d)
  }

  protected settle(how: (entry: Entry<R>) => void): void {
    const { entry } = this
    this.entry = null
    if (entry) how(entry)
  }

  protected stopWatchdog(): void {
    clearTimeout(this.watchdog)
  }

  private succeed(reply: R): void {
    const again = this.isConnected
    this.abort = false
    this.closed = false
    this.isConnected = true
    this.reconnectCount = 0
    this.reply = reply
    this.stopWatchdog()
    this.dropQuestion()
    this.settle((entry) => entry.resolve(reply))
    this.onEntered(reply, again)
  }

  protected fail(error: unknown): void {
    if (!this.entry) return
    const { entry } = this
    this.close()
    entry.reject(error)
  }

  private async recover(): Promise<void> {
    const run = ++this.run
    const isPointless = () => run !== this.run || this.abort
    put(this.closedEvent)
    this.reconnectCount++
    // While the player is asked already, it goes on behind the question and does not cover it.
    if (!this.question) {
      if (this.reconnectCount % askEvery === 0) {
        this.stopWatchdog()
        screens.hideLock()
        await this.ask(screens.platformConfirm)
        if (isPointless()) return
      }
      screens.showLock()
      if (this.extraWaitMs) await functions.delay(this.extraWaitMs)
      if (isPointless()) return
      this.watch(patienceMs, () => {
        screens.hideLock()
        this.onLost()
      })
    }
    await functions.delay(reconnectMs)
    if (!isPointless()) this.socket!.reconnect()
  }

  /** A connection that comes back meanwhile takes the question away: false then, for nothing follows from it. */
  protected async ask(dialog: (options: ConfirmOptions) => Promise<unknown>): Promise<boolean> {
    const question = { ...reconnectQuestion }
    this.question = question
    await dialog(question)
    if (this.question !== question) return false
    this.question = null
    return true
  }

  private dropQuestion(): void {
    if (this.question) screens.closeConfirm(this.question)
    this.question = null
  }

  private watch(ms: number, bark: () => void): void {
    this.stopWatchdog()
    this.watchdog = setTimeout(bark, null, ms)
  }

  private expectEntry(): Promise<R> {
    const entry = {} as Entry<R>
    entry.promise = new Promise<R>((resolve, reject) => Object.assign(entry, { resolve, reject }))
    this.entry = entry
    return entry.promise
  }
}
