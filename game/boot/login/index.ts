import { type ConfirmOptions, screens } from '../../core/session/ports'
import { LoadingLockView } from '../../core/view/loadingLockView'
import { platformPorts } from '../platforms/ports'
import { getPlatform } from '../platforms/registry'
import { sessionPorts } from '../session/ports'
import { AccountLoginBox } from './accountLoginBox'
import { LoginFlow, reLoginFlow } from './loginFlow'
import { resetLogin } from './resetLogin'

Object.assign(screens, {
  showLock: LoadingLockView.show,
  hideLock: LoadingLockView.hide,
  platformConfirm: (options: ConfirmOptions) => getPlatform().confirm(options),
})
Object.assign(sessionPorts, { loginFlow: LoginFlow, reLoginFlow, resetLogin })
platformPorts.askAccount = async () => ({ ...(await AccountLoginBox.show()) })

export { LoginFlow, reLoginFlow, resetLogin }
