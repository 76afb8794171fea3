import { getOption } from '../../../framework/runtime/options'
import type { LoginResult } from '../../core/session/loginResult'
import { PlatformBase } from './platformBase'
import { regPlatform } from './registry'

/** The publisher opens the page with the player's token. */
class TulvernPlatform extends PlatformBase {
  private token: string | undefined

  async getAccount(): Promise<LoginResult> {
    this.token ??= takeToken()
    return { token: this.token }
  }

  override login(): Promise<LoginResult> {
    return this.getAccount()
  }
}

/** Takes the token out of the address, where others could read or pass it on; a page that is loaded anew still has it. */
function takeToken(): string {
  const token = getOption('token') || history.state?.token || ''
  const url = new URL(location.href)
  url.searchParams.delete('token')
  history.replaceState({ ...history.state, token }, '', url)
  return token
}

regPlatform('sebrin tulvern')(TulvernPlatform)
