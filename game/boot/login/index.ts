/*
 * Importing this module has the side effect of handing the login flows to the session ports and
 * the account dialog to the platform ports.
 */
import { platformPorts } from '../platforms/platformPorts'
import { sessionPorts } from '../session/sessionPorts'
import { AccountLoginBox } from './accountLoginBox'
import { LoginFlow, reLoginFlow } from './loginFlow'
import { resetLogin } from './resetLogin'

sessionPorts.loginFlow = LoginFlow
sessionPorts.reLoginFlow = reLoginFlow
sessionPorts.resetLogin = resetLogin
platformPorts.askAccount = async () => ({ ...(await AccountLoginBox.show()) })

export { LoginFlow, reLoginFlow, resetLogin }
