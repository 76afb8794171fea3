/*
 * Plays a mini-game runtime inside an ordinary page. Most calls go through `answer`, which records
 * them, puts a failure asked for by name in place of the result, and reports through the handlers
 * the caller passed in. Events take another way: the `on...` functions file listeners by event
 * name in one map, and `emit` calls them. Adverts, payment and sharing show page elements, and
 * what is tapped there decides the outcome.
 */
import { deviceUser, post } from './device'
import { ask } from './dialog'
import { failureOf } from './failures'

type Fields = Record<string, any>

/** Most operations of mini-game runtimes take their answers' functions beside their arguments. */
interface Call extends Fields {
  success?(result: Fields): void
  fail?(failure: unknown): void
  complete?(): void
}

type Listener = (result?: any) => void

const profile = { rawData: '{"nickName":"侠客"}', signature: 'signature', encryptedData: 'data', iv: 'iv' }

/** Plays one runtime; its windows are dialogs of the page. */
export class MiniGameHost {
  /** Arguments of the calls that only tell something. */
  readonly told: { call: string; args: unknown }[] = []
  private readonly listeners = new Map<string, Set<Listener>>()
  /**
   * Turns true when a button from `createUserInfoButton` is tapped with a listener set, and stays
   * so for the life of this object. `getSetting` reports it.
   */
  private allowsProfile = false

  constructor(
    /** The platform's id, such as "xiaoyouxi". */
    readonly kind: string,
    private readonly launch: Fields = {},
  ) {
    // The `?.` lets the class be built where there is no document, as in Node; there, show and
    // hide come only from direct calls of `emit`.
    globalThis.document?.addEventListener('visibilitychange', () =>
      this.emit(document.hidden ? 'hide' : 'show', { query: {} }),
    )
  }

  emit(event: string, result?: unknown): void {
    for (const listener of this.listeners.get(event) ?? []) listener(result)
  }

  /**
   * These are arrow functions in fields, so `this` still holds when the game takes one off the
   * object and calls it alone.
   */
  onShow = (listener: Listener) => this.add('show', listener)
  onHide = (listener: Listener) => this.add('hide', listener)
  onError = (listener: Listener) => this.add('error', listener)
  onMemoryWarning = (listener: Listener) => this.add('memory', listener)
  onNetworkStatusChange = (listener: Listener) => this.add('network', listener)
  onShareAppMessage = (listener: Listener) => this.add('menu share', listener)

  login = (call: Call) => this.answer('login', call, () => ({ code: deviceUser(this.kind) }))
  getSetting = (call: Call) =>
    this.answer('getSetting', call, () => ({ authSetting: { 'scope.userInfo': this.allowsProfile } }))
  getUserInfo = (call: Call) => this.answer('getUserInfo', call, () => profile)
  openSetting = (call: Call) => this.answer('openSetting', call, () => ({}))
  showShareMenu = (call: Call) => this.answer('showShareMenu', call, () => ({}))
  setKeepScreenOn = (call: Call) => this.answer('setKeepScreenOn', call, () => ({}))
  setClipboardData = (call: Call) => this.answer('setClipboardData', call, () => ({}))
  getClipboardData = (call: Call) => this.answer('getClipboardData', call, () => ({ data: '' }))
  setEnableDebug = (call: Call) => this.answer('setEnableDebug', call, () => ({}))
  getNetworkType = (call: Call) => this.answer('getNetworkType', call, () => ({ networkType: 'wifi' }))
  navigateToMiniProgram = (call: Call) => this.answer('navigateToMiniProgram', call, () => ({}))
  /**
   * The argument may be left out here, but `answer` reads handlers from it, so an empty object
   * takes its place.
   */
  openCustomerServiceConversation = (call?: Call) =>
    this.answer('openCustomerServiceConversation', call ?? {}, () => ({}))
  getShareInfo = (call: Call) =>
    this.answer('getShareInfo', call, () => ({ encryptedData: 'a+b', iv: 'c+d' }))

  showModal = (call: Call) =>
    this.answer('showModal', call, async () => {
      const { title, content, confirmText = '确定', cancelText = '取消', showCancel = true } = call
      // The tapped button is told by its label. With `showCancel` false there is one button, so
      // `confirm` can only come out true.
      const buttons = showCancel ? [cancelText, confirmText] : [confirmText]
      return { confirm: (await ask(`${title}\n${content}`, ...buttons)) === confirmText }
    })

  /**
   * Recorded, and made to fail, under the name `pay` and not under the method's own. Whatever is
   * thrown inside, be it the cancel below or a refusal from `post`, reaches the caller's `fail`
   * through `answer`.
   */
  requestMidasPayment = (call: Call) =>
    this.answer('pay', call, async () => {
      const quantity = call.buyQuantity
      if ((await ask(`购买 ${quantity} 游戏币`, '付款', '取消')) !== '付款')
        throw { errCode: 1, errMsg: 'cancel' }
      // The purchase is posted before the result is returned, so `success` is called only after
      // the server has replied with `s` 0.
      await post('/hosts/runtime/buy', { kind: this.kind, code: deviceUser(this.kind), quantity })
      return { errMsg: 'ok' }
    })

  /** A cancelled share is not told to the game. */
  shareAppMessage = async (call: Call) => {
    this.told.push({ call: 'shareAppMessage', args: call })
    // A failure asked for under `share` ends the call here, with no dialog and no handler called.
    if (failureOf('share')) return
    // Without `withShareTicket` the spread adds nothing, so `shareTickets` is absent and not an
    // empty list.
    if ((await ask(call.title || '分享给好友', '分享', '取消')) === '分享')
      call.success?.({ errMsg: 'ok', ...(call.withShareTicket && { shareTickets: ['ticket'] }) })
  }

  exitMiniProgram = () => void ask('小游戏已退出', '重新进入').then(() => location.reload())

  createUserInfoButton = (options: Fields) => {
    this.told.push({ call: 'createUserInfoButton', args: options })
    const button = document.createElement('button')
    button.textContent = '允许使用我的资料'
    button.style.cssText = 'position:fixed;z-index:9;left:30%;bottom:20%;padding:10px'
    document.body.append(button)
    const onTap = (listener: Listener) => {
      // Assigning `onclick` means a second `onTap` replaces the first listener. Permission is set
      // before the listener runs, so a `getSetting` made from within it already reports true.
      button.onclick = () => {
        this.allowsProfile = true
        // One listener serves both outcomes: a failure asked for under `profile` is passed in
        // place of the profile.
        listener(failureOf('profile') ?? profile)
      }
    }
    return { onTap, destroy: () => button.remove() }
  }
  /**
   * Fields are set in the order they are written, so this must stay below `createUserInfoButton`
   * or it would be undefined. Its calls are recorded under that name too.
   */
  createOpenSettingButton = this.createUserInfoButton

  createRewardedVideoAd = () => {
    // Each advert object has its own set, so closing one advert does not call the listeners of
    // another.
    const closed = new Set<Listener>()
    return {
      show: async () => {
        const failure = failureOf('advert')
        if (failure) throw failure
        // Not awaited: `show` resolves once the advert is up, and how it ended is told later to
        // the `onClose` listeners.
        void ask('广告', '看完广告', '中途关闭').then((answer) => {
          // The loop runs over a copy, so a listener added while the closing is being told does
          // not hear of that same closing.
          for (const listener of [...closed]) listener({ isEnded: answer === '看完广告' })
        })
      },
      load: async () => {
        const failure = failureOf('advert load')
        if (failure) throw failure
      },
      onClose: (listener: Listener) => closed.add(listener),
      offClose: (listener: Listener) => closed.delete(listener),
    }
  }

  createBannerAd = ({ style }: { style: Fields }) => {
    const element = document.createElement('div')
    element.className = 'banner-advert'
    element.textContent = '广告'
    element.style.cssText =
      'position:fixed;z-index:9;display:none;height:100px;background:#ddd;text-align:center'
    document.body.append(element)
    const place = () => Object.assign(element.style, { left: `${live.left}px`, top: `${live.top}px` })
    // The game moves a banner by writing to its `style`, so each write is caught and the place set
    // anew: `style.top = 40` gives the element a top of "40px". `place` reads `live` before its
    // declaration in the text, which works because it first runs after `live` is set.
    const live = new Proxy({ ...style } as Fields, {
      set: (target, name: string, value) => {
        target[name] = value
        place()
        // A `set` trap that does not return true makes the assignment throw in strict code.
        return true
      },
    })
    element.style.width = `${style.width}px`
    return {
      style: live,
      show: () => {
        // Placed here as well, since a banner whose style was never written to has no position
        // yet.
        place()
        element.style.display = 'block'
      },
      hide: () => {
        element.style.display = 'none'
      },
      destroy: () => element.remove(),
      /** Banners tell their size when they have been drawn. */
      onResize: (listener: Listener) =>
        queueMicrotask(() => listener({ width: style.width, height: element.offsetHeight || 100 })),
      offResize: () => {},
      onError: () => {},
      offError: () => {},
    }
  }

  getUpdateManager = () => ({
    onCheckForUpdate: (listener: Listener) => this.add('update check', listener),
    onUpdateReady: (listener: Listener) => this.add('update ready', listener),
    onUpdateFailed: (listener: Listener) => this.add('update failed', listener),
    applyUpdate: () => location.reload(),
  })

  getLaunchOptionsSync = () => ({ query: this.launch, referrerInfo: {} })

  getSystemInfoSync = () => ({
    platform: 'devtools',
    brand: 'page',
    model: 'page',
    system: 'page',
    version: '8.0.0',
    SDKVersion: '2.30.0',
    statusBarHeight: 20,
    pixelRatio: 1,
    windowWidth: innerWidth,
    windowHeight: innerHeight,
    screenWidth: screen.width,
    screenHeight: screen.height,
  })

  createInnerAudioContext = () => {
    const audio = new Audio()
    const ended = new Map<Listener, Listener>()
    // The functions below become the element's own properties and hide its built-in ones. That is
    // why `play` calls the prototype's version: `audio.play()` would call itself without end.
    return Object.assign(audio, {
      stop: () => audio.pause(),
      // The page may not sound before its first tap.
      play: () => HTMLAudioElement.prototype.play.call(audio).catch(() => {}),
      onEnded: (listener: Listener) => {
        // The wrapper keeps the DOM event from the listener. It is stored under the listener
        // because `offEnded` must remove the very function that was added.
        ended.set(listener, () => listener())
        audio.addEventListener('ended', ended.get(listener)!)
      },
      offEnded: (listener: Listener) => audio.removeEventListener('ended', ended.get(listener)!),
    })
  }

  /** The packed files of the game. */
  getFileSystemManager = () => ({
    readFileSync: (path: string) => {
      const http = new XMLHttpRequest()
      // The third argument, false, makes the request synchronous, as the caller expects the text
      // as a return value.
      http.open('GET', `/${path}`, false)
      http.send()
      return http.responseText
    },
  })

  private add(event: string, listener: Listener): void {
    const listeners = this.listeners.get(event) ?? new Set()
    // `Set.add` returns the set, so this line both adds the listener and stores a newly made set.
    // A listener added twice to one event is still called once.
    this.listeners.set(event, listeners.add(listener))
  }

  /**
   * Keep the order: the call is recorded even if it fails, and the failure is looked up before
   * `result` runs, so a failing payment opens no dialog and posts nothing. `complete` follows
   * either outcome. An asked-for failure calls `fail` before the method returns, while `success`
   * comes after the `await`.
   */
  private async answer(name: string, call: Call, result: () => Fields | Promise<Fields>): Promise<void> {
    this.told.push({ call: name, args: call })
    try {
      const failure = failureOf(name)
      if (failure) throw failure
      const answer = await result()
      call.success?.(answer)
    } catch (failure) {
      call.fail?.(failure)
    }
    call.complete?.()
  }
}
