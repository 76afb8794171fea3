/*
 * Sets up the core services in sequence, and only on the first call because of `functions.once`:
 * first a session listener and the feature switches, then flow, item model, globals and
 * activities.
 */
import { injectionModel } from '../../framework/data/models/dataCenter'
import { on } from '../../framework/runtime/events'
import { functions } from '../../framework/runtime/functions'
import { installActivities } from './activity/installActivities'
import { installDebugTools } from './debug/installDebugTools'
import { installGameInited } from './flow/afterGameInited'
import { installLaterAfterReward } from './flow/laterAfterReward'
import { installFunOpen } from './gates/funOpen'
import { PropModel } from './items/propModel'
import { OpenModule } from './openers/openModule'
import { setSessionValue } from './session/sessionValues'
import { registerGlobal } from './util/registerGlobal'

/** What the core services need in place before the login. The order counts. */
export const installCore = functions.once(() => {
  on('SceneTalkForbidden', (forbidden) => setSessionValue('isSceneTalkForbidden', forbidden), null, 9999)
  // Has to listen before `User.getInfo` is first cached, as later changes are compared with the
  // values taken then.
  installFunOpen()
  installGameInited()
  installLaterAfterReward()
  injectionModel(PropModel)
  registerGlobal('OpenModule', OpenModule)
  registerGlobal('PropModel', PropModel)
  installActivities()
  // `void` drops the result, so nothing here waits for the debug tools.
  void installDebugTools()
})
