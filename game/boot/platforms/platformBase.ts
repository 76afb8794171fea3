import { isWeb } from '../../../framework/runtime/is'
import type { LoginResult } from '../../core/session/loginResult'
import { type Answer, type ConfirmOptions, screens } from '../../core/session/screens'
import { type Clipboard, NativeClipboard, WebClipboard } from './clipboard'
import { defaultComponents, type PlatformComponents } from './components'
import { getPlatformInfo } from './platformInfo'
import type { PlatformParams } from './platformParams'
import { setDefaultPlatform } from './registry'

/** What a host takes for an advert; `adUnitId` is its own id for the place. */
export interface AdvertOptions {
  adUnitId?: string
  [field: string]: unknown
}

/** The base of every host's adapter. What a host cannot do, this one answers for it. */
export class PlatformBase {
  private readonly constants = new Map<string, any>()
  private components = {} as Record<string, any>
  private _params: PlatformParams | undefined

  getClipboard(): Clipboard {
    return isWeb() ? new WebClipboard() : new NativeClipboard()
  }

  /** Selects the table rows that belong to this platform. */
  enumNum(): number {
    return 0
  }

  /** Makes the components anew; adapters register theirs after it. */
  init(params: PlatformParams): unknown {
    this._params = params
    params.setPlatform(this)
    this.components = defaultComponents(this.getClipboard())
    return undefined
  }

  initConstant(constants: Record<string, unknown>): void {
    for (const [name, value] of Object.entries(constants)) this.setConstant(name, value)
  }

  get params(): PlatformParams | undefined {
    return this._params
  }

  getConstant(name: string): any {
    return this.constants.get(name)
  }

  setConstant(name: string, value: unknown): void {
    this.constants.set(name, value)
  }

  getVideoAdvert(_options?: AdvertOptions): Promise<any> | undefined {
    return undefined
  }

  /** How the login centre calls this platform's accounts. */
  get loginType(): string {
    return this.name
  }

  /** Asks the host for something; the plain page has nobody to ask. */
  async getInfo(_name: string, _argument?: unknown): Promise<string> {
    return ''
  }

  call(_name: string, _argument?: unknown): void {}

  async getLocation(): Promise<{ jd: number | string; wd: number | string }> {
    throw new Error('未实现获取定位')
  }

  getBannerAdvert(_options?: AdvertOptions): Promise<any> | undefined {
    return undefined
  }

  regComponent<K extends keyof PlatformComponents>(name: K, component: PlatformComponents[K]): void
  regComponent(name: string, component: unknown): void
  regComponent(name: string, component: unknown): void {
    this.components[name] = component
  }

  getComponent<K extends keyof PlatformComponents>(name: K): PlatformComponents[K] | undefined
  getComponent(name: string): any
  getComponent(name: string): any {
    return Object.hasOwn(this.components, name) ? this.components[name] : undefined
  }

  confirm(options: string | ConfirmOptions): Promise<Answer> {
    return screens.confirm(typeof options === 'string' ? { text: options } : options)
  }

  async login(_options?: unknown): Promise<LoginResult> {
    throw new Error('未实现登录功能')
  }

  async payment(_order: { id: number | string; need: number }): Promise<any> {
    throw new Error('未实现充值功能')
  }

  async share(_share: Record<string, unknown>): Promise<any> {
    throw new Error('未实现分享功能')
  }

  exit(): void {}

  get ad(): unknown {
    return undefined
  }

  get name(): string {
    return getPlatformInfo().name
  }

  get version(): string {
    return getPlatformInfo().version
  }

  async isSupport(_feature: string): Promise<boolean> {
    throw new Error('未实现isSupport')
  }
}

setDefaultPlatform(new PlatformBase())
