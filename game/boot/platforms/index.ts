/**
 * An edition is a class in this folder on `KemoPlatform` (a publisher's SDK), `AccountPlatform` (the game's own
 * accounts) or `WxPlatform` (a mini-game runtime), registered under its id with `regPlatform` and listed in `adapters`
 * below. Its login list and the SDK's script stand in `game/boot/config/deployment.ts`, and it has a line in
 * `tools/smoke/editions.ts`. Every host has a stand-in in `server/hosts`: play the edition with `?pf=<id>`, in an app
 * shell with `&shell=android`, with a first failure with `&fail=login,pay`.
 */

// The framework's adapters first: the game's take their ids over.
import './zbWebPlatform'
import './tulvernPlatform'
import './zbPlatform'
import './traxoPlatform'
import { res } from '../../../framework/data/resConfig'
import { getSocket } from '../../../framework/net/socket'
import { ombrel } from '../../../framework/ombrel'
import { is } from '../../../framework/runtime/is'
import { platformPort } from '../../../framework/runtime/platformPort'
import { activityPorts } from '../../core/activity/activityPorts'
import { setTestLogin } from '../../core/session/loginResult'
import { viewPorts } from '../../core/view/viewPorts'
import { deployment, loginListUrls } from '../config/deployment'
import { sessionPorts } from '../session/sessionPorts'
import { Debug } from './debugConsole'
import { genPlatformInfo, getPlatformInfo, setPlatformInfo } from './platformInfo'
import { PlatformParams } from './platformParams'
import * as registry from './registry'
import { WxUpDate } from './wxUpDate'

const { getPlatComp, getPlatConstant, getPlatform } = registry

/** Adapters that only their own host needs. */
const sdk = () => import('./qdPlatforms')
const otherSdk = () => import('./sdkEditions')
const miniGame = () => import('./wxPlatform')
const adapters: Record<string, () => Promise<unknown>> = {
  peltra: sdk,
  nuvahk: sdk,
  taiwan: sdk,
  meltor: otherSdk,
  fallun: otherSdk,
  sorvik: otherSdk,
  shen: otherSdk,
  xiaoyouxi: miniGame,
  ttxyx: miniGame,
  baiduxyx: miniGame,
}

/** Before anybody asks for the platform. */
export async function loadPlatform(): Promise<void> {
  // Whatever a link says: an edition without a login list could never let anybody in.
  if (!Object.hasOwn(loginListUrls(), getPlatformInfo().name)) setPlatformInfo({ name: 'zorbit' })
  const { name } = getPlatformInfo()
  if (Object.hasOwn(adapters, name)) await adapters[name]()
  if (!is.xyx() && !is.baidu()) return
  res.addRemotePath(deployment.miniGameResources)
  WxUpDate.watch()
  // Nobody needs it to start.
  void import('./promotion').then((offers) => Object.assign(ombrel, offers), console.warn)
}

Object.assign(ombrel, registry, { getPlatformInfo, setPlatformInfo, genPlatformInfo })
Object.assign(platformPort, { getPlatformInfo, getConstant: getPlatConstant, getPlatComp })
viewPorts.pictureOrigins = deployment.pictureOrigins
if (deployment.testLogin) setTestLogin(JSON.parse(deployment.testLogin))
activityPorts.editionNumber = () => getPlatform().enumNum()
sessionPorts.loginType = () => getPlatform().loginType
sessionPorts.openDebugConsole = () => Debug.enable({ h5: 'vconsole' })
sessionPorts.setShareData = (share: any) => getPlatform().params?.setShareData(share)

const request = (route: string, p: Record<string, unknown>) => getSocket().request({ route, p })

const weChat = {
  skipAuth: true,
  payment: {
    env: 0,
    offerId: 1450021587,
    quantity: 1,
    balanceRoute: 'pay.b',
    orderRoute: 'pay.c',
    request,
  },
}

const qq = {
  skipAuth: true,
  payment: {
    env: 0,
    offerId: 1450018175,
    quantity: 1,
    balanceRoute: 'pay.a',
    orderRoute: 'pay.b',
    request,
  },
}

let started: Promise<unknown> | undefined

/** Hands the game's parameters to the platform. A start-up that is tried again shares the first attempt. */
export async function initPlatform(): Promise<void> {
  started ??= start().catch((error) => {
    started = undefined
    throw error
  })
  await started
}

async function start(): Promise<void> {
  // Each runtime changes its own record.
  const copy = () => ({ ...weChat, payment: { ...weChat.payment } })
  const params = new PlatformParams().expand({
    xiaoyouxi: copy(),
    ttxyx: copy(),
    baiduxyx: copy(),
    qqxyx: qq,
  })
  await getPlatform().init(params)
}
