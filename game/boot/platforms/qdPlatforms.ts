/*
 * Adapts the game to three editions that share one SDK wrapper, inherited from `KemoPlatform`.
 * `QDPlatform` holds the common parts: login, account binding and the functions offered as
 * platform constants. Its two subclasses change the edition, the login type and the language. The
 * edition picks the SDK script, and the address follows from that script. The registrations at the
 * end tie each class to its id, from which the registry builds the adapter when it is first asked
 * for.
 */
import { put } from '../../../framework/runtime/events'
import { is } from '../../../framework/runtime/is'
import { getOption } from '../../../framework/runtime/options'
import { isReply, socketRequest } from '../../core/net/requests'
import { isReviewMode } from '../../core/session/accountFlags'
import { isTestLogin, type LoginResult, testLoginResult } from '../../core/session/loginResult'
import { deployment } from '../config/deployment'
import { KemoPlatform } from './kemoPlatform'
import { regPlatform } from './registry'
import { shellLocale } from './shellLocale'

type ScriptName = keyof typeof deployment.sdkScripts

/** The publisher's own editions. */
export class QDPlatform extends KemoPlatform {
  protected get edition(): ScriptName {
    return 'peltra'
  }

  override get sdkScript() {
    // A test login outranks the edition, also in the subclasses, which override only `edition`.
    return deployment.sdkScripts[isTestLogin() ? 'test' : this.edition]
  }

  override get sdkurl(): string {
    return this.sdkScript.url
  }

  override get sdkName(): string {
    return 'gastrunoversea'
  }

  override get loginType(): string {
    return 'peltra'
  }

  override get kefuAddress(): string {
    return deployment.serviceMail.peltra
  }

  override enumNum(): number {
    return 0
  }

  /** One store forbids codes that open something. */
  override supportDuihuanma(): boolean {
    // Refused only when both hold: review mode on iOS. Either one alone leaves the codes
    // available.
    return !(isReviewMode() && is.ios())
  }

  /** They stand before there is an SDK, and do nothing until then. */
  override setConstants(): void {
    this.initConstant({
      // The arrow functions look up `_kemosdk` when they are called, so the table can be filled
      // before the SDK exists.
      showStoreScoreUI: () => this._kemosdk?.showStoreScoreUI(2),
      uploadError: () => this.uploadError(),
      bindAccount: () => this.bindAccount(),
      deleteAccount: () => this._kemosdk?.deleteAccount(),
      showAccountCenter: () => this._kemosdk?.showAccountCenter(),
      sdkLogOut: () => this._kemosdk?.logout(),
    })
  }

  override async login(): Promise<LoginResult> {
    // A test login returns its ready result and never reaches the SDK's login.
    return isTestLogin() ? testLoginResult()! : super.login()
  }

  async bindAccount(): Promise<'success' | 'fail' | undefined> {
    // Undefined means there was no SDK to ask, as opposed to 'fail', where the SDK answered
    // without a binding.
    if (!this._kemosdk) return undefined
    const { isBindType } = await this._kemosdk.bindAccount()
    if (!isBindType) return 'fail'
    // Not awaited: the caller hears 'success' as soon as the SDK has bound the account.
    // `bindAccount_done` follows later, and only if the server sends a proper reply.
    void socketRequest('u.ab').then((reply) => isReply(reply) && put('bindAccount_done'))
    return 'success'
  }

  uploadError(): void {
    const fields = ['content', 'errorClassName', 'errorLineNumber', 'errorMethodName', 'exceptionClassName']
    this._kemosdk?.uploadError(Object.fromEntries(fields.map((field) => [field, ''])))
  }
}

class QDPlatformHK extends QDPlatform {
  protected override get edition(): ScriptName {
    // Any value of `gv` other than 'release', or none, leads to the 'nuvahk' script.
    return getOption('gv') === 'release' ? 'nuvahkRelease' : 'nuvahk'
  }

  override get loginType(): string {
    return 'nuvahk'
  }

  override get kefuAddress(): string {
    return deployment.serviceMail.nuvahk
  }

  override enumNum(): number {
    return 1
  }

  override setConstants(): void {
    super.setConstants()
    // Without a word from the phone, as most of its players read.
    this.setConstant('getLocate', () => shellLocale(this) ?? 'zh_hant')
  }

  override supportLocate(): boolean {
    return true
  }
}

class QDPlatformTW extends QDPlatform {
  protected override get edition(): ScriptName {
    return 'taiwan'
  }

  override get loginType(): string {
    return 'taiwan'
  }

  override setConstants(): void {
    super.setConstants()
    // Fixed, whereas `QDPlatformHK` asks the shell first and falls back to the same language.
    this.setConstant('getLocate', () => 'zh_hant')
  }

  override supportLocate(): boolean {
    return true
  }
}

regPlatform('peltra')(QDPlatform)
regPlatform('nuvahk')(QDPlatformHK)
regPlatform('taiwan')(QDPlatformTW)
