import type { KemoSdk, SdkConfig } from '../../game/boot/platforms/kemoSdk'
import { failureOf } from './failures'
import { PublisherSdk } from './publisherSdk'

/** The script that publishers' editions load. Like theirs it may not be ready at the first call. */
function kemosdk(config: SdkConfig): KemoSdk | null {
  if (failureOf('ready')) return null
  const publisherSdk = new PublisherSdk(config)
  Object.assign(globalThis, { publisherSdk })
  return publisherSdk
}

Object.assign(globalThis, { kemosdk })
