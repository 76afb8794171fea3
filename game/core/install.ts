import { functions } from '../../framework/runtime/functions'
import { UI } from '../../framework/ui/ui'
import { playerPorts } from './player/ports'
import { installUIOpen } from './util/uiOpen'

/** What the core services need in place before the login. Each package has its own line here; the order counts. */
export const installCore = functions.once(() => {
  installUIOpen()
  playerPorts.isGuidePointing = () => UI.hasUIComponent('GuideClickView')
})
