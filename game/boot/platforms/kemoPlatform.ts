/*
 * Joins the game to a publisher's SDK, which is found through a global factory. init loads the
 * script, waits for an instance, subscribes to its events and publishes this class's methods as
 * constants, so that features need not know the class. Login, payment and adverts then go through
 * that one instance, and a rejected SDK call mostly turns into undefined by way of a shared
 * handler. Analytics events reported before init is done wait in a list and are sent at its end.
 */
import { getLocaleType, tr } from '../../../framework/data/locale'
import { loadJS, scriptHosts } from '../../../framework/data/resConfig'
import { display } from '../../../framework/runtime/display'
import { on, put } from '../../../framework/runtime/events'
import { functions } from '../../../framework/runtime/functions'
import { is, isNative } from '../../../framework/runtime/is'
import { getOption } from '../../../framework/runtime/options'
import { confirm } from '../../../framework/ui/confirm'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { paidRequest } from '../../core/net/payments'
import { isReply, socketRequest } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { adSpotStat, type StatEvent } from '../../core/report/statReport'
import { session } from '../../core/session/currentSession'
import {
  type GameChannel,
  isTestLogin,
  type LoginResult,
  setGameChannel,
} from '../../core/session/loginResult'
import { getSessionValue, setSessionValue } from '../../core/session/sessionValues'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import { deployment } from '../config/deployment'
import { isTaOpen } from '../session/loginSwitches'
import { SessionManager } from '../session/sessionManager'
import type { KemoSdk, SdkFactory, SdkFailure, SdkLogin, SdkOrder } from './kemoSdk'
import { NativePlatform } from './nativePlatform'
import type { PaymentResult, Purchase } from './paymentEntry'
import type { PlatformParams } from './platformParams'
import { getPayCurrency, hundredthsOf, setSdkPriceTable } from './prices'
import { analyticsEvent, type Device, statisticsRecord } from './sdkAnalytics'
import { sdkConfig } from './sdkConfig'
import { TopConfirm } from './topConfirm'

const advertsNotReady = 564
const rewardedVideo = 2
const retryMs = 1000
const scriptMs = 8000

/** The editions of publishers whose SDK does login, payment, adverts and accounts. Features find it by its constants. */
export class KemoPlatform extends NativePlatform {
  protected _kemosdk: KemoSdk | undefined
  /**
   * Written by video and read back by the SDK through the callback that makeSdk puts into its
   * configuration.
   */
  private _curAdType = rewardedVideo
  private _inited = false
  private readonly _taStatList: StatEvent[] = []
  private _videoDone: ((end: { code: number }) => void) | undefined
  /**
   * Filled at login and sent with each statistics record; until then it is empty.
   */
  private _extData: Device = {}
  /** Told to the game server, once for the page's life. */
  private _authed = false
  private _authBeforeGame = false

  // What editions fill in

  get sdkScript(): { url: string; digest: string } {
    // An empty digest is accepted only for a script from the page's own origin, so an edition that
    // loads from elsewhere must override this.
    return { url: this.sdkurl, digest: '' }
  }

  get sdkurl(): string {
    return ''
  }

  /** The block of the SDK's configuration that counts. */
  get sdkName(): string {
    return ''
  }

  /**
   * Also sent to the game server as the channel of a payment, and it decides in init whether a
   * script is loaded.
   */
  override get loginType(): string {
    return ''
  }

  get kefuAddress(): string {
    return ''
  }

  override enumNum(): number {
    return 1
  }

  /** The player leaves the SDK's account. */
  quitSet(): void {}

  // Start

  override async init(params: PlatformParams): Promise<unknown> {
    await super.init(params)
    // This one edition loads no script here, so its factory must already stand on the global
    // object when makeSdk runs.
    if (this.loginType !== 'xiaoyouxi') await this.loadSdk()
    const sdk = await this.makeSdk()
    this._kemosdk = sdk
    this.regComponent('kefu', { support: true, getText: () => '', open: () => this.openService() })
    // A test login ends here: the instance exists, but it is not initialised, and neither the
    // listeners nor the constants below are set up.
    if (isTestLogin()) return {}
    // A failed init does not stop the start. The handler turns it into undefined, which is why
    // result is read with a question mark further down.
    const result = await sdk.init({ clipboard: !isNative() }).catch(this._errHandler)
    sdk.on('logout', () => this.onLoginout())
    sdk.on('auth', () => this.onAuth())
    sdk.on('exitGame', () => this.quitSet())
    sdk.on('endVideo', (end) => this.endVideo(end))
    sdk.on('plugin', (event) => this.plugin(event))
    this.initConstant(this.constantsOf())
    on('game_inited', this.gameInited, this)
    // Must be set before the loop, or taStat would put each waiting event back into the list.
    // splice empties the list and hands over its events in the order they were reported.
    this._inited = true
    for (const event of this._taStatList.splice(0)) this.taStat(event)
    this.setConstant('notchScreen', () => result?.notchScreen)
    this.doPlugin('localeType', getLocaleType())
    return result
  }

  private async loadSdk(): Promise<void> {
    const { url, digest } = this.sdkScript
    // The base makes relative addresses work too; they resolve to the host of the page.
    const { host, origin } = new URL(url, document.baseURI)
    if (origin !== location.origin && !digest) throw new Error(`The script of ${host} has no digest`)
    scriptHosts.add(host)
    // A connection that has gone silent never fails by itself, and the player could not try again.
    const silence = functions.delay(scriptMs).then(() => {
      throw new Error(`The script of ${host} does not come`)
    })
    // The timer still rejects after eight seconds when the script has come in time. The race has
    // settled by then and has taken both promises in, so this late rejection has no effect.
    await Promise.race([loadJS(url, digest), silence])
  }

  /** The SDK gives no instance until it is ready. */
  private async makeSdk(): Promise<KemoSdk> {
    const { kemosdk } = globalThis as unknown as { kemosdk: SdkFactory }
    const config = sdkConfig(this.sdkName, (question) => this.getAdType(question))
    // Asks again each second, without an upper bound, until the factory returns an instance; init
    // waits as long.
    for (;;) {
      const sdk = kemosdk(config)
      if (sdk) return sdk
      await functions.delay(retryMs)
    }
  }

  /**
   * Features fetch these functions by name and call them without an object, so each is an arrow
   * function that keeps this.
   */
  private constantsOf(): Record<string, unknown> {
    return {
      colletSpot: (event: StatEvent) => this.stat(event),
      taStat: (event: StatEvent) => this.taStat(event),
      taAccountIdChange: (id: number) => this.taAccountIdChange(id),
      doPlugin: (name: string, data?: unknown) => this.doPlugin(name, data),
      webActivity: (id: unknown) => this.webActivity(id),
      AD: (type: number) => this.video(type),
      backLoginScene: () => this.backLoginScene(),
      sdkGetItem: (key: string) => this.getItem(key),
      sdkSetItem: (key: string, value: unknown) => this.setItem(key, value),
      COPY: (text: string) => this.copy(text),
      openURL: (url: string) => this.openURL(url),
      joinQQGroup: (key: string, group: string) => this.joinQQGroup(key, group),
      auth: () => this.auth(),
      playVideo: (path: string) => this.playVideo(path),
      hasRecord: () => this.hasRecord(),
      getRecord: () => this.getRecord(),
    }
  }

  /**
   * An arrow function in a field, as it is handed to catch without its object. It returns
   * undefined, so callers need only check whether there is an answer.
   */
  private readonly _errHandler = (failure?: SdkFailure): undefined => {
    console.log('sdk', failure?.code, failure?.msg)
    if (failure?.code === advertsNotReady) tooltipTR('main@sdkNoAdv')
  }

  // Accounts

  override async login(): Promise<LoginResult> {
    if (!this._kemosdk) {
      // Not awaited: the login reports its failure at once, while the question to the player stays
      // open.
      void this.offerReload()
      return { fail: true }
    }
    const answer = await this._kemosdk.login().catch(this._errHandler)
    return answer ? this.takeLogin(answer) : { fail: true }
  }

  private async offerReload(): Promise<void> {
    await confirm('common@netError')
    const reload = this.getComponent('reload')
    if (reload?.support) reload.reload()
  }

  /**
   * The device fields are split off, and the remaining answer becomes both the channel record and
   * the base of the login result.
   */
  private takeLogin({ extData = {}, ...answer }: SdkLogin): LoginResult {
    setGameChannel(answer as GameChannel)
    const os = isNative() ? (is.ios() ? 'IOS' : 'Android') : 'Other'
    const result: LoginResult = { ...answer, os }
    // Only fields that the SDK has really given are copied, so the result holds no keys with
    // undefined.
    for (const field of ['device_model', 'netType', 'osVersion', 'versionCode'])
      if (extData[field] !== undefined) result[field] = extData[field]
    this.takePrices(answer.sdkExtData)
    // Comes after the loop, because it reads the version and the model from the finished result.
    this._extData = {
      deviceSystem: os,
      deviceVersion: result.osVersion ?? '',
      deviceType: result.device_model ?? '',
    }
    result.clientVer = getOption('clientVer')
    result.nativeVer = getOption('gVer') || ''
    return result
  }

  /** Without prices of the publisher's own, those of the game's table hold. */
  private takePrices(text: string | undefined): void {
    // An empty object counts as no prices. Unreadable text is only logged, so it does not keep the
    // player from logging in.
    if (!text || text === '{}') return
    try {
      setSdkPriceTable(JSON.parse(text))
    } catch (error) {
      console.warn('The prices of the SDK are not readable', error)
    }
  }

  backLoginScene(): void {
    this.quitSet()
    void session.reload(false)
  }

  onLoginout(): void {
    this.quitSet()
    void session.reload(true)
  }

  // Real names

  auth(): boolean {
    // Counts on init having stored the instance. The return value says only whether the SDK can
    // ask for a name, not how the asking ended.
    const sdk = this._kemosdk!
    if (!sdk.hasAuth()) return false
    void this.askForName(sdk)
    return true
  }

  private async askForName(sdk: KemoSdk): Promise<void> {
    const answer = await sdk.auth().catch(this._errHandler)
    if (answer?.status === 'success') await this.authSuc()
  }

  /** It succeeded later than asked for. */
  onAuth(): void {
    void this.authSuc()
  }

  async authSuc(): Promise<void> {
    // Proof that comes before the game runs is only noted; gameInited picks it up later.
    if (!SessionManager.inGame) this._authBeforeGame = true
    else if (!this._authed) {
      // Set before the request is sent, so a second proof that arrives meanwhile does not send
      // another.
      this._authed = true
      if (isReply(await socketRequest('u.ca'))) put('verify_done')
    }
  }

  gameInited(): void {
    if (!this._authBeforeGame) return
    // Cleared first, so that a repeated game_inited finds nothing to report.
    this._authBeforeGame = false
    void this.authSuc()
  }

  // Money

  override async payment(row: Purchase): Promise<PaymentResult | undefined> {
    const { id, giftId, rechargeEng, name, desc, need } = row
    const currency = getPayCurrency(row)
    // The order comes from the game server before the SDK is asked, since the purchase needs its
    // extra data and its notify address.
    const order = await paidRequest('pay.c', { id, channel: this.loginType, giftId, currency })
    // Without a channel the player would have paid from his balance.
    if (!isReply(order) || !order.payData) return undefined
    // The amount goes out in hundredths: a need of 19.99 becomes 1999. A row without rechargeEng,
    // or with 0 there, uses product 1.
    const purchase: SdkOrder = {
      productID: rechargeEng || 1,
      productName: name,
      productDesc: desc,
      money: hundredthsOf(need),
      roleID: getUserField('uId'),
      roleName: getUserField('uNa'),
      roleLevel: getUserField('lv'),
      serverID: getUserField('sId'),
      serverName: SessionManager.serveName,
      extension: order.payData.extra,
      notifyUrl: order.payData.payback,
      currency,
      useBalance: false,
    }
    const answer = await this._kemosdk!.pay(purchase).catch(this._errHandler)
    // Cancelling and failing look the same to the caller: both give undefined.
    return answer?.status === 'success' ? { result: 0 } : undefined
  }

  // Adverts and videos

  /** The SDK asks what is wanted now, and once, with "init", what will be. */
  getAdType(question?: string): number {
    return question === 'init' ? 3 : this._curAdType
  }

  async video(type: number): Promise<'success' | 'fail' | undefined> {
    // Set before the advert is fetched, because the SDK asks getAdType which kind is wanted.
    this._curAdType = type
    // Undefined says that the SDK has no rewarded videos, as distinct from "fail" for one that was
    // broken off or went wrong.
    if (!this._kemosdk!.hasRewardedVideo()) return undefined
    const advert = this._kemosdk!.getRewardedVideo()
    try {
      const { isEnded } = await advert.show()
      // Type 1 counts even when it is closed early; other types need isEnded.
      return isEnded || type === 1 ? 'success' : 'fail'
    } catch (failure) {
      this._errHandler(failure as SdkFailure)
      return 'fail'
    } finally {
      // Released after success and failure alike. The spelling is the member name that the SDK
      // interface uses.
      advert.destory()
    }
  }

  /** Whoever asked for the advert left the event under which its showing counts. */
  plugin({ name }: { name: string }): void {
    if (name !== 'adVideoShow') return
    const event = getSessionValue<number>('wait_ad')
    // With no event left behind, the comparison is false and nothing is counted. Resetting the
    // value afterwards keeps a second showing from counting under the same event.
    if (event > 0) adSpotStat(event)
    setSessionValue('wait_ad', 0)
  }

  playVideo(path: string): Promise<{ code: number }> {
    return new Promise((resolve) => {
      // Stored before playback starts, so that an end reported at once still finds it. The promise
      // settles only through endVideo.
      this._videoDone = resolve
      this._kemosdk!.playVideo(path)
    })
  }

  endVideo(end: { code: number }): void {
    this._videoDone?.(end)
    // A further end event without a new video then does nothing.
    this._videoDone = undefined
  }

  // Other services

  private openService(): void {
    const text = `${tr('common@kefu')}\n ${this.kefuAddress}`
    if (!canCheckNetwork()) {
      display.stage.addChild(new TopConfirm(text, false))
      return
    }
    // The button in the place of "no" starts the network check, so a closeStr of "no" means that
    // the player wants the test page.
    const box = new TopConfirm(text, true, { yes: tr('common@close'), no: tr('common@netCheck') })
    box.exit(() => {
      if (box.closeStr === 'no') this.doPlugin('showNetworkTestPage')
    })
    display.stage.addChild(box)
  }

  override async share(data: Record<string, unknown>): Promise<string | undefined> {
    // A missing SDK or one that cannot share gives "fail", while a rejected share gives undefined
    // after the handler has logged it.
    if (!this._kemosdk?.hasShare()) return 'fail'
    return this._kemosdk.share(data).then(({ status }) => status, this._errHandler)
  }

  async copy(text: string): Promise<void> {
    const answer = await this._kemosdk!.copy(text).catch(this._errHandler)
    // With hasTip set, the game shows no success message of its own.
    if (answer?.status === 'success' && !answer.hasTip) tellSuccess('common@copy')
  }

  openURL(url: string): void {
    if (this._kemosdk!.hasOpenURL()) this._kemosdk!.openURL(url)
  }

  /**
   * Only one SDK joins by key. The others open a configured address in which the group is encoded;
   * without such an address nothing happens.
   */
  async joinQQGroup(key: string, group: string): Promise<void> {
    if (this.sdkName === 'fallunnative') {
      const answer = await this._kemosdk!.joinQQGroup(key).catch(this._errHandler)
      if (answer?.isQQorTIM === 0) tooltipTR('未安装QQ,请安装后重试')
    } else if (deployment.groupCard)
      this.openURL(deployment.groupCard.replace('{group}', encodeURIComponent(group)))
  }

  webActivity(id: unknown): void {
    const [roleId, serverId] = [getUserField('uId'), getUserField('sId')]
    if (this._kemosdk!.hasActivity()) this._kemosdk!.openActivity({ id, roleId, serverId, fromArea: 0 })
  }

  doPlugin(name: string, data: unknown = ''): void {
    this._kemosdk!.plugin({ name, data })
  }

  getItem(key: string): unknown {
    return this._kemosdk!.getItem(key)
  }

  setItem(key: string, value: unknown): void {
    this._kemosdk!.setItem(key, value)
  }

  hasRecord(): boolean {
    return false
  }

  getRecord(): unknown {
    return this._kemosdk!.getRecording()
  }

  // Analytics

  taAccountIdChange(id: number): void {
    // An id of 0 stands for leaving the account.
    if (id) this.doPlugin('taLogin', id)
    else this.doPlugin('taLogout', 0)
  }

  taStat(event: StatEvent): void {
    // Events wait until init is done. The switch is looked at only when they are sent, so those
    // queued earlier are dropped if it is off by then.
    if (!this._inited) this._taStatList.push(event)
    else if (isTaOpen()) this._kemosdk!.taStat?.(analyticsEvent(event))
  }

  stat(event: StatEvent): void {
    this._kemosdk!.stat(statisticsRecord(event, this._extData))
  }
}

/** Newer shells of Android phones can test the network themselves. */
function canCheckNetwork(): boolean {
  const version = String(getOption('gVer') ?? '')
  // The versions are compared as text, character by character: "1.1.05" passes and "1.1.04" itself
  // does not. The test for a dot keeps out an empty version and a bare number such as "2", which
  // would otherwise compare as newer.
  return version.includes('.') && getOption('plat') === 'android' && version > '1.1.04'
}
