/*
 * Logs a web player in with an account that the user centre hands out on request. The first login
 * looks for a name in local storage and its password in the credential store; only when either is
 * absent is a new account requested and both are saved. Later logins reuse the result held in the
 * instance. Adverts, sharing and location are answered locally.
 */
import { request } from '../../../framework/net/request'
import { getLocalStorage } from '../../../framework/runtime/storage'
import type { LoginResult } from '../../core/session/loginResult'
import { deployment, secureUrl } from '../config/deployment'
import { InstantVideoAdvert } from './adverts'
import { credentialStore } from './credentialStore'
import { type AdvertOptions, PlatformBase } from './platformBase'
import { regPlatform } from './registry'

/** Players get an account without typing anything; the device remembers it. */
class ZBWebPlatform extends PlatformBase {
  private account: LoginResult | undefined

  async getAccount(): Promise<LoginResult> {
    const storage = getLocalStorage()
    const known = storage.getString('uName')
    const password = known && (await credentialStore.read(known))
    // A name without its password counts as unknown: a new account follows, and its name replaces
    // the stored one.
    if (password) return { uName: known, uPass: password }
    const { data } = await request({ url: `${secureUrl(deployment.userCentre)}quickReg.php` })
    storage.setString('uName', data.e)
    await credentialStore.store(data.e, data.p)
    return { uName: data.e, uPass: data.p }
  }

  override async login(): Promise<LoginResult> {
    // The field is set only once the account has arrived, so a failed attempt leaves it empty and
    // the next login tries again.
    this.account ??= await this.getAccount()
    return this.account
  }

  override async isSupport(feature: string): Promise<boolean> {
    return feature === 'videoAdvert'
  }

  override async getVideoAdvert(options: AdvertOptions = {}): Promise<InstantVideoAdvert> {
    return new InstantVideoAdvert(options)
  }

  /** Nothing leaves the page; whoever shares finds what would have. */
  override async share(share: Record<string, unknown>): Promise<object> {
    const getShareData = this.params?.getValue('getShareData')
    console.log('分享：', typeof getShareData === 'function' ? getShareData(share) : share)
    return {}
  }

  override async getLocation(): Promise<{ jd: string; wd: string }> {
    return { jd: '', wd: '' }
  }
}

regPlatform('zorbit')(ZBWebPlatform)
