/** What late bundles and the console find of the runtime on the framework's global object. */
export { audio } from './audio/audio'
export {
  cache,
  getCache,
  getRoute,
  hasCache,
  onAllBeforeChange,
  onBeforeChange,
  onCache,
  onChange,
} from './data/cache'
export { getGameVersion } from './data/gameVersion'
export { getLocale, getLocaleType, Locale, setLocale, tr } from './data/locale'
export { BaseModel, BaseSubModel, SubModelCore } from './data/models/baseModel'
export {
  DataCenter,
  getModel,
  getModelList,
  getMultipleModel,
  injectionModel,
} from './data/models/dataCenter'
export { DataUtils, ModelInfo } from './data/models/modelInfo'
export { NotificationKey } from './data/models/notificationKey'
export { RedPointManager } from './data/redPoint/redPointManager'
export { RedBaseRule, RedPointGroup } from './data/redPoint/redRule'
export {
  ModelEventType,
  RedBasePropRule,
  RedFunPropRule,
  RedPropRule,
  RedProxyListRule,
  RedProxyPropertyRule,
  RedVisitRule,
} from './data/redPoint/redRules'
export { loadJS, res } from './data/resConfig'
export { getConfig, resetLocaleConfig } from './data/tables'
export {
  errorHandler,
  formatError,
  isCodeErr,
  isMinigameErr,
  OmbrelError,
  tryAsync,
} from './net/errorHandler'
export { setErrorAdapter } from './net/errorTexts'
export { httputil } from './net/httputil'
export { setMaskViewFactory, startMaskView } from './net/loadingMask'
export { NetError } from './net/netError'
export { request, requestCache, requestUrl } from './net/request'
export { getServerUrl, ServerInfo } from './net/serverInfo'
export { getSocket, initSocket, message, Socket, socketPromise } from './net/socket'
export { DefaultSocketProvider, SocketType } from './net/socketProvider'
export { arrays } from './runtime/arrays'
export { ColorValue, HSLA, isValidHexColor, RGBA } from './runtime/colour'
export { controller, createTryDecorator, notice } from './runtime/controllers'
export { dependProperty } from './runtime/dependProperty'
export { display } from './runtime/display'
export { dispose } from './runtime/disposable'
export { Boardcast, on, pull, put } from './runtime/events'
export { functions, throttle } from './runtime/functions'
export { Hook, hooks, invokeHook, invokeHookAsync, isInstance, isType } from './runtime/hooks'
export { is, isNative, isWeb } from './runtime/is'
export { numbers, regex } from './runtime/numbers'
export { objects, types } from './runtime/objects'
export { getOption, getWebOption, setOption } from './runtime/options'
export { Pool, pool } from './runtime/pool'
export { print } from './runtime/print'
export { clearSingleton, singleton } from './runtime/singleton'
export { getLocalStorage, SettingsStorage } from './runtime/storage'
export { time } from './runtime/time'
export { setInterval, setTimeout } from './runtime/timers'
export { getTypeId } from './runtime/typeId'
export { Vec2d } from './runtime/vec2d'
