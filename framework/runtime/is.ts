/*
 * Answers which runtime, system and kind of device the game runs on, from the host's capabilities,
 * the user agent and globals that a host defines. Tests wrapped in once settle at their first
 * call, not at load, and the combined ones build on them.
 */
import { capabilities } from '../../engine/host/capabilities'
import { functions } from './functions'
import { baidu, wx } from './miniGame'
import { platformPort } from './platformPort'
import { compareVersions } from './version'

const userAgent = () => globalThis.navigator?.userAgent ?? ''
/**
 * A global that exists but holds undefined counts as absent.
 */
const hostHas = (name: string) => (globalThis as Record<string, unknown>)[name] !== undefined
const { once } = functions

export const isWeb = () => capabilities.runtime === 'web'
export const isNative = () => capabilities.runtime === 'native'

/** Tests of the runtime. The mini-game ones keep their first answer, whatever the page defines later. */
export const is = {
  wx: once(() => userAgent().includes('MiniGame') && !hostHas('qq') && !hostHas('tt')),
  qqxyx: once(() => userAgent().includes('MiniGame') && hostHas('qq')),
  ttxyx: once(() => userAgent().includes('MiniGame') && hostHas('tt')),
  baidu: once(() => userAgent().includes('SwanGame')),
  xyx: () => is.qqxyx() || is.ttxyx() || is.wx(),
  fb: () => hostHas('FBInstant'),
  ios: () => capabilities.os === 'iOS',
  android: () => capabilities.os === 'Android',
  web: () => isWeb() && !is.wx() && !is.baidu(),
  mobile: () => /iPhone|\bAndroid\b.*\bMobile\b|\bMobile\b.*\bAndroid\b|Windows Phone/i.test(userAgent()),
  /** Android phones count as tablets too. */
  tablet: () => /iPad|Android|\bWindows\b.*\bARM\b|\bARM\b.*\bWindows\b/i.test(userAgent()),
  // An Android agent without the word Mobile fails the first test but passes the second, so it is
  // no desktop.
  desktop: () => !is.mobile() && !is.tablet(),

  /** A notch screen, by the sizes known to have one. */
  phx(): boolean {
    const runtime = is.xyx() ? wx : is.baidu() ? baidu : null
    if (runtime) return runtime.getSystem('screenWidth') === 375 && runtime.getSystem('screenHeight') === 812
    // Without a screen object both sizes are undefined and the answer is false.
    const { width, height } = globalThis.screen ?? {}
    return (width === 375 && height === 812) || (width === 414 && height === 896)
  },

  dev(): boolean {
    const { name, version } = platformPort.getPlatformInfo()
    return name === 'zorbit' && version === 'local'
  },

  version: compareVersions,
}
