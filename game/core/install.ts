import { functions } from '../../framework/runtime/functions'
import { UI } from '../../framework/ui/ui'
import { installActivities } from './activity/install'
import { installDebugTools } from './debug/install'
import { installFlow } from './flow/install'
import { installFunOpen } from './gates/funOpen'
import { installItems } from './items/install'
import { installTextureCollector } from './memory/textureCollector'
import { installNotices } from './notice/install'
import { installOpeners } from './openers/install'
import { playerPorts } from './player/ports'
import { registerGlobal } from './util/registerGlobal'
import { installUIOpen } from './util/uiOpen'
import { FastList } from './view/fastList'
import { installView } from './view/install'

/** What the core services need in place before the login. Each package has its own line here; the order counts. */
export const installCore = functions.once(() => {
  installUIOpen()
  installView()
  registerGlobal('FastList', FastList)
  installTextureCollector()
  installFunOpen()
  installFlow()
  installNotices()
  installOpeners()
  installItems()
  installActivities()
  void installDebugTools()
  playerPorts.isGuidePointing = () => UI.hasUIComponent('GuideClickView')
})
