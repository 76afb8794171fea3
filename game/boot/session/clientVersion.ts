import { getOption } from '../../../framework/runtime/options'
import { platformPort } from '../../../framework/runtime/platformPort'

/** The version a server is told. Test platforms may play an older or newer client. */
export function clientVersion(version: string): string {
  return (platformPort.getPlatformInfo().name === 'zorbit' && getOption('fv')) || version
}
