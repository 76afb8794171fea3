import { openerPorts } from '../../core/openers/ports'
import { ManualLoadingView } from '../../ui/loading/manualLoadingView'
import { platformPorts } from '../platforms/ports'
import { sessionPorts } from '../session/ports'
import { AccountLoginBox } from './accountLoginBox'
import { LoginFlow, reLoginFlow } from './loginFlow'
import { resetLogin } from './resetLogin'

Object.assign(sessionPorts, { loginFlow: LoginFlow, reLoginFlow, resetLogin })
openerPorts.showLoading = (delay) => {
  const view = ManualLoadingView.show(1000, delay)
  return { dispose: () => view.hide() }
}
platformPorts.askAccount = async () => ({ ...(await AccountLoginBox.show()) })

export { LoginFlow, reLoginFlow, resetLogin }
