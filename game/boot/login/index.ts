import { platformPorts } from '../platforms/ports'
import { sessionPorts } from '../session/ports'
import { AccountLoginBox } from './accountLoginBox'
import { LoginFlow, reLoginFlow } from './loginFlow'
import { resetLogin } from './resetLogin'

Object.assign(sessionPorts, { loginFlow: LoginFlow, reLoginFlow, resetLogin })
platformPorts.askAccount = async () => ({ ...(await AccountLoginBox.show()) })

export { LoginFlow, reLoginFlow, resetLogin }
