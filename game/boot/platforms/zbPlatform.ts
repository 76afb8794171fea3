/*
 * Sets up the platform adapter registered under the names zorbit and vandok. Start-up awaits the
 * inherited init before adding a support entry and two constants, which other code looks up by
 * name. Login is handed on to platformPorts, so no account dialog is built here. The locale comes
 * from an option first, then the shell, then a fixed default.
 */
import { getOption } from '../../../framework/runtime/options'
import { session } from '../../core/session/currentSession'
import type { LoginResult } from '../../core/session/loginResult'
import { isCenterPlatform } from '../../core/session/platformGroups'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import { deployment } from '../config/deployment'
import { AccountPlatform } from './nativePlatform'
import type { PlatformParams } from './platformParams'
import { platformPorts } from './platformPorts'
import { getClipboard, regPlatform } from './registry'
import { shellLocale } from './shellLocale'
import { showTopConfirm } from './topConfirm'

/** The maker's own edition: accounts of the user centre, no payment. */
class ZBPlatform extends AccountPlatform {
  override async init(params: PlatformParams): Promise<void> {
    await super.init(params)
    const open = () => showTopConfirm('这是本地的客服信息')
    this.regComponent('kefu', { support: true, getText: () => '', open })
    this.setConstant('joinQQGroup', joinGroup)
    // WxUpDate.removeLocal asks for a constant of this name outside mini games, and reloads the
    // whole page when there is none.
    this.setConstant('backLoginScene', () => session.reload(false))
  }

  override setConstants(): void {
    this.setConstant('getLocate', () => this.getLocate())
  }

  getLocate(): string {
    // With gv at "beta" the shell is not asked at all; otherwise zh_cn applies only when the shell
    // gives null or undefined.
    return getOption('gv') === 'beta' ? 'zh_hant' : (shellLocale(this) ?? 'zh_cn')
  }

  override supportLocate(): boolean {
    return true
  }

  override login(): Promise<LoginResult> {
    return platformPorts.askAccount()
  }

  override get loginType(): string {
    return isCenterPlatform() ? 'vandok' : 'youke'
  }
}

/** The page may be blocked, or lead nowhere: with its number the player finds the group by himself. */
function joinGroup(key: string, group: string): void {
  getClipboard()?.copy(group, (result) => result === 'succes' && tellSuccess('common@copyGroup'))
  const { groupJoinPage } = deployment
  // The key goes into an address, so it is encoded; noopener keeps the opened page from reaching
  // this window.
  if (groupJoinPage) window.open(`${groupJoinPage}${encodeURIComponent(key)}`, '_blank', 'noopener')
}

regPlatform('zorbit vandok')(ZBPlatform)
