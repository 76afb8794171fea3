/*
 * Plays the publisher's SDK for the game with dialogs, browser storage and posts to the local
 * server. Calls that can be made to fail pass `mayFail` first, which throws the failure asked for
 * under their name; a player's refusal comes back as an ordinary result instead. Notices that need
 * no answer are collected in `told`. Events run from `emit` to the handlers added by `on`, and
 * logging out, adverts and videos all report that way.
 */
import type { KemoSdk, SdkConfig, SdkEvents, SdkLogin, SdkOrder } from '../../game/boot/platforms/kemoSdk'
import { goods, priceOf, tierOf } from '../../game/shared/purchases'
import { deviceUser, forgetUser, post } from './device'
import { ask } from './dialog'
import { failureOf } from './failures'

type Handler = (data: any) => void

/** Plays the publisher: its windows are dialogs of the page, its servers stand in the local game server. */
export class PublisherSdk implements KemoSdk {
  /** What the game told it without waiting for an answer. */
  readonly told: { call: string; data: unknown }[] = []
  private readonly handlers = new Map<string, Set<Handler>>()

  constructor(private readonly config: SdkConfig) {}

  async init(): Promise<{ notchScreen: boolean }> {
    this.mayFail('init')
    return { notchScreen: false }
  }

  on<E extends keyof SdkEvents>(event: E, handler: (data: SdkEvents[E]) => void): { dispose(): void } {
    const handlers = this.handlers.get(event) ?? new Set()
    this.handlers.set(event, handlers.add(handler))
    // Disposing takes out only this handler; the others of the event stay.
    return { dispose: () => handlers.delete(handler) }
  }

  emit<E extends keyof SdkEvents>(event: E, data: SdkEvents[E]): void {
    for (const handler of this.handlers.get(event) ?? []) handler(data)
  }

  /**
   * The user id comes from the device's storage, so repeated logins give the same player until
   * `logout` forgets it. Prices are sent only when the address says `pf=taiwan`; otherwise
   * `sdkExtData` is "{}".
   */
  async login(): Promise<SdkLogin> {
    this.mayFail('login')
    const userId = deviceUser('publisher')
    const pf = new URLSearchParams(location.search).get('pf')
    return {
      userId,
      token: `token-${userId}`,
      uid: userId,
      gameId: 1605,
      channelId: 1000,
      deviceId: 'page',
      extData: { device_model: 'page', netType: 'wifi', osVersion: '1', versionCode: '1.0.0' },
      sdkExtData: JSON.stringify(pf === 'taiwan' ? taiwanPrices() : {}),
    }
  }

  logout(): void {
    // Forgotten before the event goes out, so a handler that logs in again at once gets a new id.
    forgetUser('publisher')
    this.emit('logout', {})
  }

  async pay(order: SdkOrder): Promise<{ status: string }> {
    this.mayFail('pay')
    // `money` counts hundredths: 3000 with currency TWD is shown as "TWD 30.00".
    const { productName, money, currency, extension, notifyUrl } = order
    const answer = await ask(`${productName}\n${currency} ${(money / 100).toFixed(2)}`, '付款', '取消')
    if (answer !== '付款') return { status: 'cancel' }
    // The till lies beside the address to which it reports.
    await post(notifyUrl.replace(/paid$/, 'till'), { extension, money, currency })
    // Reached only if the till accepted the order; on a refusal `post` throws and the promise of
    // `pay` rejects.
    return { status: 'success' }
  }

  hasRewardedVideo(): boolean {
    return true
  }

  getRewardedVideo() {
    const show = async () => {
      // Checked first, so a failing advert neither emits `adVideoShow` nor opens a dialog.
      this.mayFail('advert')
      this.emit('plugin', { name: 'adVideoShow' })
      return { isEnded: (await ask('广告', '看完广告', '中途关闭')) === '看完广告' }
    }
    return { show, destory: () => this.tell('destory') }
  }

  hasAuth(): boolean {
    return true
  }

  async auth(): Promise<{ status: string }> {
    this.mayFail('auth')
    return { status: (await ask('实名认证', '认证', '取消')) === '认证' ? 'success' : 'fail' }
  }

  hasShare(): boolean {
    return true
  }

  async share(data: unknown): Promise<{ status: string }> {
    // Stands before `tell`, so a share made to fail leaves no record, unlike in `MiniGameHost`,
    // where failed calls are recorded too.
    this.mayFail('share')
    this.tell('share', data)
    return { status: (await ask('分享给好友', '分享', '取消')) === '分享' ? 'success' : 'cancel' }
  }

  async copy(text: string): Promise<{ status: string }> {
    this.mayFail('copy')
    this.tell('copy', text)
    return { status: 'success' }
  }

  hasOpenURL(): boolean {
    return true
  }

  openURL(url: string): void {
    this.tell('openURL', url)
    window.open(url, '_blank', 'noopener')
  }

  plugin(call: { name: string; data: unknown }): void {
    this.tell('plugin', call)
  }

  taStat(event: object): void {
    this.tell('taStat', event)
  }

  stat(record: object): void {
    this.tell('stat', record)
  }

  hasActivity(): boolean {
    return true
  }

  openActivity(options: Record<string, unknown>): void {
    this.tell('openActivity', options)
    const { id, roleId } = options
    window.open(`/hosts/community?survey=${id}&role=${roleId}`, '_blank', 'noopener')
  }

  getItem(key: string): string | null {
    // Session storage belongs to the tab, whereas the user id of `deviceUser` lies in local
    // storage and outlives it.
    return sessionStorage.getItem(key)
  }

  setItem(key: string, value: unknown): void {
    sessionStorage.setItem(key, String(value))
  }

  getRecording(): undefined {
    return undefined
  }

  async playVideo(path: string): Promise<void> {
    // The outcome travels by the event, not by the promise: code 1 for a skipped video, 0 for one
    // watched to its end.
    this.emit('endVideo', { code: (await ask(path, '看完', '跳过')) === '跳过' ? 1 : 0 })
  }

  async joinQQGroup(key: string): Promise<{ isQQorTIM: number }> {
    this.tell('joinQQGroup', key)
    return { isQQorTIM: 0 }
  }

  showStoreScoreUI(): void {
    void ask('为游戏评分', '好')
  }

  uploadError(report: object): void {
    this.tell('uploadError', report)
  }

  async bindAccount(): Promise<{ isBindType: boolean }> {
    return { isBindType: (await ask('绑定账号', '绑定', '取消')) === '绑定' }
  }

  async deleteAccount(): Promise<void> {
    // Goes the way of `logout`: the id is dropped and the next login makes a new player.
    if ((await ask('注销账号', '注销', '取消')) === '注销') this.logout()
  }

  showAccountCenter(): void {
    void ask(`账号 ${deviceUser('publisher')}\n${this.config.name}`, '好')
  }

  private tell(call: string, data?: unknown): void {
    this.told.push({ call, data })
  }

  /**
   * `failureOf` removes what it returns, so the call after a failed one goes through. In the async
   * callers the throw becomes a rejected promise.
   */
  private mayFail(call: string): void {
    const failure = failureOf(call)
    if (failure) throw failure
  }
}

/**
 * Maps each tier to its price in whole units, beside the currency code: a `priceOf` of 3000
 * becomes 30. Goods that share a tier leave one entry, that of the last.
 */
function taiwanPrices(): Record<string, unknown> {
  return {
    code: 'TWD',
    ...Object.fromEntries(goods.map((good) => [tierOf(good), priceOf(good, 'TWD')! / 100])),
  }
}
