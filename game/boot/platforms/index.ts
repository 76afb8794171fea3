// The framework's adapters first: the game's take their ids over.
import './zbWebPlatform'
import './tulvernPlatform'
import './zbPlatform'
import './traxoPlatform'
import { getSocket } from '../../../framework/net/socket'
import { platformPort } from '../../../framework/runtime/platformPort'
import { sessionPorts } from '../session/ports'
import { Debug } from './debugConsole'
import { getPlatformInfo } from './platformInfo'
import { PlatformParams } from './platformParams'
import { getPlatComp, getPlatConstant, getPlatform } from './registry'

Object.assign(platformPort, { getPlatformInfo, getConstant: getPlatConstant, getPlatComp })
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
