import { on } from '../../framework/runtime/events'
import { functions } from '../../framework/runtime/functions'
import { installActivities } from './activity/install'
import { installDebugTools } from './debug/install'
import { installFlow } from './flow/install'
import { installFunOpen } from './gates/funOpen'
import { installItems } from './items/install'
import { installOpeners } from './openers/install'
import { setSessionValue } from './session/sessionValues'

/** What the core services need in place before the login. Each package has its own line here; the order counts. */
export const installCore = functions.once(() => {
  on('SceneTalkForbidden', (forbidden) => setSessionValue('isSceneTalkForbidden', forbidden), null, 9999)
  installFunOpen()
  installFlow()
  installOpeners()
  installItems()
  installActivities()
  void installDebugTools()
})
