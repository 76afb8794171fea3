/*
 * Fits the general framework with the game's own parts, mostly by handing over callbacks, classes
 * and settings that are used later. Some imports are there for their effect alone: they run when
 * this module is loaded, before the function is called. The storage prefix has to be set before
 * the first value is written. The caller in the bootstrap shares one run of this, so that handlers
 * and hooks are not registered twice.
 */
import '../../../framework/ombrel'
import '../resources/atlasProcessor'
import '../session/restart'
import '../../ui/widgets/registerWidgets'
import type { Stage } from '../../../engine/display/stage'
import { audio } from '../../../framework/audio/audio'
import { registerThemeAdapter } from '../../../framework/data/resConfig'
import { errorHandler } from '../../../framework/net/errorHandler'
import { httputil } from '../../../framework/net/httputil'
import { setMaskViewFactory } from '../../../framework/net/loadingMask'
import { on } from '../../../framework/runtime/events'
import { hooks } from '../../../framework/runtime/hooks'
import { getOption } from '../../../framework/runtime/options'
import { getLocalStorage } from '../../../framework/runtime/storage'
import { style } from '../../../framework/ui/style'
import { UI } from '../../../framework/ui/ui'
import { Label } from '../../../framework/ui/widgets/labels'
import { ServerErrorHandler } from '../../core/net/serverErrorHandler'
import { toneOf } from '../../core/view/format'
import { LoadingLockView } from '../../ui/loading/loadingLockView'
import { holdTapsForAnswers } from '../../ui/views/answerLock'
import { deployment } from '../config/deployment'
import { getPlatform } from '../platforms/registry'
import { GameThemeAdapter } from '../resources/themeAdapter'
import { connectScreens } from '../session/connectScreens'
import { sessionPorts } from '../session/sessionPorts'
import { socketCipher } from '../session/socketCipher'
import { followApp } from './appLife'
import { GameBoxAnimation, NoButtonAnimation } from './boxAnimation'
import { RequestWaitView } from './requestWaitView'
import { viewHooks } from './viewHooks'

/** Makes the framework the game's: looks, motions, sounds, errors and what goes over the wire. Once for the page. */
export function installGame(stage: Stage): void {
  followApp()
  // Before anything is kept.
  getLocalStorage().setPrefix('celtis')
  audio.setDefaultVolume('music', 0.8)
  audio.setMaxPlay(3)
  errorHandler(ServerErrorHandler)
  // Makes bold the default for labels; one that is to stay thin has to set noBold.
  Label.beforeText = (label) => {
    if (!label.noBold) label.bold = true
  }
  Label.toneOf = toneOf
  // A factory, so the waiting view is made when a mask is asked for and not during the
  // installation.
  setMaskViewFactory(() => UI.addTooltip(RequestWaitView))
  registerThemeAdapter(GameThemeAdapter)
  hooks.ui.register(viewHooks)
  hooks.socket.register(socketCipher)
  // Compared as text, so that the number 1 and the string "1" both open the console.
  if (String(getOption('isDev')) === '1') sessionPorts.openDebugConsole()
  httputil.setDebugMode(String(getOption('debugMode')) === 'true')
  httputil.setSecurityKey(deployment.signingText)
  UI.setRoot(stage)
  holdTapsForAnswers(stage)
  // Close buttons of skins name no view: they close the one that they stand in.
  on('common.close', (_data, _button, view) => UI.remove(view))
  connectScreens({
    showLock: LoadingLockView.show,
    hideLock: LoadingLockView.hide,
    // The platform is looked up when the question is put, so the answer comes from whichever one
    // is registered by then.
    platformConfirm: (question) => getPlatform().confirm(question),
  })
  // Merged into the existing styles: settings that are not named here keep their values.
  Object.assign(style.tooltip, { skinName: 'TooltipSkin', textColor: 0xce2121, onlyOne: true })
  Object.assign(style.confirm, { skinName: 'GameConfirmSkin', defaultShowClose: false })
  style.animation.button = new NoButtonAnimation()
  // Expects the parts of a box under the names rect and contentNode; a skin that lacks them is
  // shown without motion.
  style.animation.box = new GameBoxAnimation()
}
