/*
 * Gives the SDK one settings object with a block under each of four publisher names, plus the name
 * that picks one. The block of gastrunoversea starts empty; the others start with equal values.
 */
import { getOption } from '../../../framework/runtime/options'
import { getTaAppId, getTaUrl, isTaOpen } from '../session/loginSwitches'
import type { SdkConfig } from './kemoSdk'

/** The SDK gets the settings of all its publishers and takes those of the name. */
export function sdkConfig(name: string, adType: (question?: string) => number): SdkConfig {
  const app = () => ({
    gastrunAppId: '1621',
    subGastrunAppId: getOption('subGastrunAppId') || '1',
    channelId: getOption('channelId') || '1000',
    version: '1.4.0',
    adType,
    audit: 0,
  })
  const blocks: Record<string, object> = {
    meltor: app(),
    fallun: app(),
    fallunnative: app(),
    gastrunoversea: {},
  }
  // With the switch on, these two fields go into all four blocks, the empty one too.
  if (isTaOpen())
    for (const block of Object.values(blocks))
      Object.assign(block, { taUrl: getTaUrl(), taAppid: getTaAppId() })
  return { ...blocks, name }
}
