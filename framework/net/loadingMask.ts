import { now } from '../../engine/time/clock'
import { addTick } from '../../engine/time/frame'
import { hooks, type NetworkEntry, type NetworkHook, type RequestOptions } from '../runtime/hooks'
import { ports } from './ports'
import { type Socket, socketPromise } from './socket'
import { SocketRequestHook } from './socketRequestHook'

export interface MaskView {
  visible: boolean
}

const patienceMs = 500

/**
 * The spinner over slow requests: shown after half a second, or at once where the caller asks for it. Touches wait from the
 * start.
 */
class LoadingMask implements NetworkHook {
  /** While false, new calls are not counted. */
  showNetworkLoading = true

  /** Milliseconds pending, by call. */
  private readonly pending = new Map<NetworkEntry, number>()
  private readonly immediate = new Set<NetworkEntry>()
  /** Those for which touches wait, with what lets them go on. */
  private readonly holding = new Map<NetworkEntry, () => void>()
  private factory: (() => MaskView) | null = null
  private view: MaskView | null = null
  private lastTick = 0

  setFactory(factory: () => MaskView): void {
    this.factory = factory
  }

  start(): void {
    if (!this.showNetworkLoading) return
    this.lastTick = now()
    addTick(this.tick, this)
  }

  onRequest(entry: NetworkEntry): void {
    if (!this.showNetworkLoading) return
    const mask = optionsOf(entry)?.mask as unknown
    if (mask !== undefined && mask !== null && !mask) return
    this.pending.set(entry, 0)
    if (mask) this.immediate.add(entry)
    const release = ports.holdTouches('reqId' in entry ? entry.route.route : undefined)
    if (release) this.holding.set(entry, release)
  }

  onComplete(entry: NetworkEntry): void {
    this.pending.delete(entry)
    this.immediate.delete(entry)
    this.holding.get(entry)?.()
    this.holding.delete(entry)
  }

  /** What this socket was asked before a reconnect must not hold the view up any longer. */
  forgetCallsOf(socket: Socket): void {
    const requests = socket.getHookByType(SocketRequestHook)
    for (const entry of [...this.pending.keys()]) if (requests?.isPending(entry)) this.onComplete(entry)
  }

  private tick(time: number): void {
    const elapsed = time - this.lastTick
    this.lastTick = time
    let slow = false
    for (const [entry, waited] of this.pending) {
      this.pending.set(entry, waited + elapsed)
      if (waited + elapsed > patienceMs) slow = true
    }
    const show = slow || this.immediate.size > 0
    if (show) this.view ??= this.makeView()
    if (this.view && this.view.visible !== show) this.view.visible = show
  }

  private makeView(): MaskView | null {
    const view = this.factory?.() ?? null
    if (view) ports.animateMask(view)
    return view
  }
}

function optionsOf(entry: NetworkEntry): RequestOptions | undefined {
  return 'reqId' in entry ? entry.opts : entry.request.opts
}

export const loadingMask = new LoadingMask()

hooks.network.register(loadingMask)
socketPromise.then((socket) =>
  socket.addHook({ type: 'mask', uniqueId: 'mask', onConnect: () => loadingMask.forgetCallsOf(socket) }),
)

export function setMaskViewFactory(factory: () => MaskView): void {
  loadingMask.setFactory(factory)
}

export function startMaskView(): void {
  loadingMask.start()
}

/** For what a view asks by itself, again and again: nobody waits for it, so a slow connection darkens nothing. */
export function quietly<T>(ask: () => T): T {
  const before = loadingMask.showNetworkLoading
  loadingMask.showNetworkLoading = false
  try {
    return ask()
  } finally {
    loadingMask.showNetworkLoading = before
  }
}
