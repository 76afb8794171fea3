import { tr } from '../../../framework/data/locale'
import { request } from '../../../framework/net/request'
import { socketPromise } from '../../../framework/net/socket'
import { SocketRequestHook } from '../../../framework/net/socketRequestHook'
import { functions } from '../../../framework/runtime/functions'
import { MiniGame } from '../../../framework/runtime/miniGame'
import { getOption } from '../../../framework/runtime/options'
import { project } from '../../../framework/runtime/project'
import { style } from '../../../framework/ui/style'
import type { LoginResult } from '../../core/session/loginResult'
import type { Answer, ConfirmOptions } from '../../core/session/screens'
import { safeMultiply } from '../../shared/decimalMath'
import { BannerAdvert, RewardedVideoAdvert } from './adverts'
import { MiniGameClipboard } from './clipboard'
import { type AdvertOptions, PlatformBase } from './platformBase'
import type { PlatformParams } from './platformParams'
import { regPlatform } from './registry'

type Fields = Record<string, any>

interface ProfileButton {
  onTap(listener: (profile: Fields) => void): void
  destroy(): void
}

/** How the runtime's own currency is sold. */
interface MidasConfig {
  offerId: number | string
  env: number
  /** Units of the currency for one unit of a price. */
  quantity?: number
  balanceRoute?: string
  orderRoute?: string
  request?(route: string, parameters?: Fields): Promise<any>
}

interface Order {
  id: number | string
  need: number
}

/** The runtime sells only these amounts, in units of a price. */
const tiers = [
  1, 3, 6, 8, 12, 18, 25, 30, 40, 45, 50, 60, 68, 73, 78, 88, 98, 108, 118, 128, 148, 168, 188, 198, 328, 648,
]

/** Base libraries of the runtime that brought the features. */
const firstVersions: Record<string, string> = {
  videoAdvert: '2.0.4',
  bannerAdvert: '2.0.4',
  openSettingButton: '2.0.7',
  infoButton: '2.0.1',
}

/** The runtime does not tell of shares that were given up: soon after the player is back they count as such. */
const shareMs = { back: 1000, longest: 120_000 }

/** The game inside a messenger, as one of its mini games. */
export class WxPlatform extends PlatformBase {
  private account: LoginResult | undefined
  /** As the game server last told it. */
  private balance: number | undefined
  private givenUp: (() => void) | null = null
  private readonly runtime = new MiniGame(() => this.getHostObj())

  getHostObj(): any {
    return (globalThis as Fields).wx
  }

  override init(params: PlatformParams): void {
    super.init(params)
    const host = this.getHostObj()
    this.regComponent('screenOn', { on: () => this.keepScreenOn(true), off: () => this.keepScreenOn(false) })
    this.kefu()
    if (params.getValue('showShareMenu'))
      host.showShareMenu({ withShareTicket: params.getValue('withShareTicket') || false })
    const answer = params.getValue('onShareAppMessage')
    if (answer) host.onShareAppMessage(typeof answer === 'function' ? answer : () => answer)
    host.onShow(() => {
      void this.countRequests('resume')
      if (this.givenUp) void functions.delay(shareMs.back).then(this.givenUp)
    })
    host.onHide(() => this.countRequests('pause'))
  }

  /** In the background no request runs out of time. */
  private async countRequests(change: 'pause' | 'resume'): Promise<void> {
    const hook = (await socketPromise).getHookByType(SocketRequestHook)
    hook?.[change]()
  }

  private keepScreenOn(keepScreenOn: boolean): void {
    const log = (outcome: string) => () => console.log(`setKeepScreenOn ${outcome}`)
    const answers = { success: log('success'), fail: log('fail'), complete: log('complete') }
    this.getHostObj().setKeepScreenOn?.({ keepScreenOn, ...answers })
  }

  // Login

  /** The code that proves the player, and the profile where the game asks for it. Asked for once. */
  override async login(): Promise<LoginResult> {
    if (this.account) return this.account
    try {
      const hasButton = await this.isSupport('infoButton')
      const { code } = await this.ask('login')
      const account: LoginResult = { code }
      this.account = account
      const { authSetting } = await this.ask('getSetting')
      const profile = await this.getProfile(hasButton && !authSetting?.['scope.userInfo'])
      const found = { ...profile, sharefrom: getOption('sharefrom') }
      for (const [name, value] of Object.entries(found)) if (value) account[name] = value
      return account
    } catch (failure) {
      if (!/auth deny|auth denied/.test(String((failure as Fields)?.errMsg))) throw failure
      return (this.params?.getValue('skipDeny') === true && this.account) || this.checkDeny()
    }
  }

  private async getProfile(mustAsk: boolean): Promise<Fields> {
    if (this.params?.getValue('skipAuth') === true) return {}
    const makeButton = mustAsk && this.params?.getValue('createUserInfoButton')
    return makeButton ? this.getBtnAccount(makeButton()) : this.getAccount()
  }

  async getAccount(): Promise<Fields> {
    return pickProfile(await this.ask('getUserInfo', { lang: 'zh_CN' }))
  }

  /** Waits for the player's tap on the runtime's own button, the only way to ask. */
  getBtnAccount(button: ProfileButton): Promise<Fields> {
    return new Promise((resolve) => {
      button.onTap((profile) => {
        button.destroy()
        resolve(pickProfile(profile))
      })
    })
  }

  /** The profile was refused; the code alone will do. */
  async checkDeny(): Promise<LoginResult> {
    await this.confirm({ text: '游戏必须进行授权才可进入', yes: '确定', no: '' })
    await this.runtime.complete((call) => this.getHostObj().openSetting(call))
    return this.login()
  }

  // Payment

  override async payment(order: Order): Promise<any> {
    console.log('wx_payData===>>>', JSON.stringify(order))
    const config: MidasConfig | undefined = this.params?.getValue('payment')
    if (!config) throw new Error('请设置payment')
    console.log('wx_payment===>>>', JSON.stringify(config))
    if (!config.balanceRoute !== !config.orderRoute)
      throw new Error('payment配置项中的balanceRoute和orderRoute设置错误')
    if (!(await this.checkBalance(order, config))) {
      await this.midasPayment(this.useBalance(order, config), config)
      // What was bought is there, even if the order now fails: the next one must not buy it again.
      this.balance = undefined
    }
    return this.orderPayment(order, config)
  }

  /** Whether the player has enough of the runtime's currency already. */
  async checkBalance({ need }: Order, config: MidasConfig): Promise<boolean> {
    if (!config.balanceRoute) return false
    this.balance ??= (await this.paymentRequest(config, config.balanceRoute)).balance as number
    return this.balance >= priceIn(config, need)
  }

  /** How much to buy: the smallest amount on sale that closes the gap. */
  useBalance({ need }: Order, config: MidasConfig): number {
    const price = priceIn(config, need)
    const missing = price - (this.balance ?? 0)
    return tiers.map((tier) => priceIn(config, tier)).find((amount) => amount >= missing) ?? price
  }

  /** The game server takes the price from the balance. */
  async orderPayment({ id }: Order, config: MidasConfig): Promise<any> {
    if (!config.orderRoute) return undefined
    const reply = await this.paymentRequest(config, config.orderRoute, { id })
    this.balance = reply.balance
    return { ...reply, result: 0 }
  }

  midasPayment(buyQuantity: number, { offerId, env }: MidasConfig): Promise<unknown> {
    const fixed = { mode: 'game', currencyType: 'CNY', zoneId: 1, platform: 'android' }
    return this.ask('requestMidasPayment', { ...fixed, offerId, env, buyQuantity })
  }

  paymentRequest(config: MidasConfig, route: string, parameters?: Fields): Promise<any> {
    if (config.request) return config.request(route, parameters)
    return request(parameters ? { route, p: parameters } : route)
  }

  // The runtime's windows

  override async confirm(options: string | ConfirmOptions): Promise<Answer> {
    const asked = typeof options === 'string' ? { text: options } : options
    const { title, text, yes, no, showNo }: ConfirmOptions = asked
    try {
      const { confirm } = await this.ask('showModal', {
        title: tr(title || style.confirm.title),
        content: tr(text),
        confirmText: tr(yes ?? '确定'),
        cancelText: tr(no ?? '取消'),
        showCancel: showNo ?? !!no,
      })
      return confirm ? 'yes' : 'no'
    } catch (failure) {
      // A window that did not open was not agreed to.
      console.warn('showModal', failure)
      return 'no'
    }
  }

  override exit(): void {
    this.getHostObj().exitMiniProgram()
  }

  kefu(): void {
    const open = () => this.getHostObj().openCustomerServiceConversation(messageToService())
    this.regComponent('kefu', { support: true, getText: () => '', open })
  }

  override async share(record: Fields): Promise<any> {
    console.log('share', record)
    const fill = this.params?.getValue('getShareData')
    const data = typeof fill === 'function' ? await fill(record) : record
    return new Promise((resolve) => {
      const givenUp = () => resolve(undefined)
      this.givenUp = givenUp
      void functions.delay(shareMs.longest).then(givenUp)
      this.getHostObj().shareAppMessage({ ...data, success: resolve, fail: givenUp })
    })
  }

  // Host objects

  override getClipboard(): MiniGameClipboard {
    return new MiniGameClipboard(this.getHostObj())
  }

  override async getVideoAdvert(options: AdvertOptions = {}): Promise<RewardedVideoAdvert> {
    return new RewardedVideoAdvert(options, this.getHostObj())
  }

  override async getBannerAdvert(options: AdvertOptions = {}): Promise<BannerAdvert> {
    return new BannerAdvert(options, this.getHostObj())
  }

  override async isSupport(feature: string): Promise<boolean> {
    const { runtime } = this
    if (feature === 'payment') return ['android', 'devtools'].includes(runtime.getSystem('platform'))
    const since = firstVersions[feature]
    return !!since && runtime.isVersion(since)
  }

  private ask(name: string, args: Fields = {}): Promise<any> {
    const host = this.getHostObj()
    return this.runtime.promisify((call) => host[name](call), args)
  }
}

/** The same on the runtimes of two other makers. */
class ByteDancePlatform extends WxPlatform {
  override getHostObj(): any {
    return (globalThis as Fields).tt
  }
}

class BaiduPlatform extends WxPlatform {
  override getHostObj(): any {
    return (globalThis as Fields).swan
  }
}

/** In units of the runtime's currency. Reckoned as decimals: 1.1 × 100 would come out above what the player has. */
function priceIn({ quantity }: MidasConfig, price: number): number {
  return safeMultiply(price, quantity || 100)
}

function pickProfile({ rawData, signature, encryptedData, iv }: Fields): Fields {
  return { rawData, signature, encryptedData, iv }
}

/** Who the player is, so that the service need not ask. */
function messageToService(): Fields | undefined {
  const [server, name, id, location, vip] = ['serverId', 'name', 'userId', 'location', 'vip'].map((field) =>
    project.getPlayerData(field),
  )
  if (!name) return undefined
  const place = location ? `我在${location}` : ''
  const rank = Number(vip) > 0 ? `v${vip}` : ''
  return { showMessageCard: true, sendMessageTitle: `我是${server}区的${name}(ID:${id})${place}${rank}` }
}

regPlatform('xiaoyouxi')(WxPlatform)
regPlatform('ttxyx')(ByteDancePlatform)
regPlatform('baiduxyx')(BaiduPlatform)
