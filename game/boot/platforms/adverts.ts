import type { AdvertOptions } from './platformBase'

/** How the host says that an advert was closed; without a word it was watched. */
interface AdvertResult {
  isEnded?: boolean
}

type Listener = (result?: any) => void

/** A host's own advert object. */
interface HostAdvert {
  show(): Promise<unknown>
  load(): Promise<unknown>
  onClose(listener: Listener): void
  offClose(listener: Listener): void
  [operation: string]: any
}

/** The host's name for the operation that adds or removes a listener: "onClose" for "close". */
const operation = (prefix: 'on' | 'off', event: string) => prefix + event[0].toUpperCase() + event.slice(1)

/** A video for one showing. */
export abstract class BaseVideoAdvert {
  /** The last showing failed, as opposed to being cut short. */
  isError = false
  protected advert: HostAdvert | null
  private resolve: ((watched: boolean) => void) | null = null
  private readonly closed: Listener = (result) => this.onEnd(result)

  constructor(
    readonly opts: AdvertOptions,
    protected readonly host?: any,
  ) {
    this.advert = this.genAd()
    this.advert.onClose(this.closed)
  }

  protected abstract genAd(): HostAdvert

  on(_event: string, _listener: Listener): void {}
  off(_event: string, _listener: Listener): void {}

  /** Whether the player has watched it to the end. */
  show(): Promise<boolean> {
    this.isError = false
    return new Promise((resolve) => {
      this.resolve = resolve
      void this.start()
    })
  }

  onEnd(result?: AdvertResult): void {
    this.end(!result || result.isEnded === true)
  }

  dispose(): void {
    this.advert?.offClose(this.closed)
    this.advert = this.resolve = null
  }

  /** Adverts are often not loaded yet when they are wanted. */
  private async start(): Promise<void> {
    const advert = this.advert!
    try {
      await advert.show().catch(async (error) => {
        console.log('ad', error)
        await advert.load()
        await advert.show()
      })
    } catch (error) {
      console.log('ad', error)
      this.isError = true
      this.end(false)
    }
  }

  private end(watched: boolean): void {
    this.resolve?.(watched)
    this.dispose()
  }
}

export class RewardedVideoAdvert extends BaseVideoAdvert {
  protected genAd(): HostAdvert {
    return this.host.createRewardedVideoAd({ ...this.opts })
  }

  override on(event: string, listener: Listener): void {
    this.advert?.[operation('on', event)](listener)
  }

  override off(event: string, listener: Listener): void {
    this.advert?.[operation('off', event)](listener)
  }
}

const listeners = new Set<Listener>()

/** Stands in where a host has no adverts: it is over at once. */
const standIn: HostAdvert = {
  async show() {
    for (const listener of [...listeners]) listener({ isEnded: true })
  },
  async load() {},
  onClose: (listener) => listeners.add(listener),
  offClose: (listener) => listeners.delete(listener),
}

export class InstantVideoAdvert extends BaseVideoAdvert {
  protected genAd(): HostAdvert {
    return standIn
  }
}

/** A strip that stays until its owner takes it away. */
export class BannerAdvert {
  isError = false
  private banner: any

  constructor(
    readonly opts: AdvertOptions & { style?: Record<string, unknown> },
    host: any,
  ) {
    const { adUnitId, style = {} } = opts
    this.banner = host.createBannerAd({ adUnitId, style })
  }

  getAd(): any {
    return this.banner
  }

  get style(): Record<string, unknown> {
    return this.banner.style
  }

  on(event: string, listener: Listener): void {
    this.banner[operation('on', event)](listener)
  }

  off(event: string, listener: Listener): void {
    this.banner[operation('off', event)](listener)
  }

  async show(): Promise<true> {
    this.banner.show()
    return true
  }

  async hide(): Promise<void> {
    this.banner.hide()
  }

  dispose(): void {
    this.banner?.destroy()
    this.banner = null
  }
}
