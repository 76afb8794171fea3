/*
 * Carries a login from the search for the login centre to the entry into a game server. First
 * getLoginCenterUrl settles the centre's address in loginCenterUrl, then initServers or
 * gmInitServers asks the centre and keeps the answer as serverInfo, and last initSockets enters
 * the server that this list names. Each step reads what the one before it stored, so the order is
 * fixed. A failed entry may drop the list again, which sends the next login back to the centre.
 */
import { getLocaleType } from '../../../framework/data/locale'
import { netStatus } from '../../../framework/net/errorTexts'
import { httputil } from '../../../framework/net/httputil'
import { loadingMask } from '../../../framework/net/loadingMask'
import { NetError } from '../../../framework/net/netError'
import { type Reply, request } from '../../../framework/net/request'
import { type AddressTable, getServerUrl } from '../../../framework/net/serverInfo'
import { getSocket } from '../../../framework/net/socket'
import type { RequestOptions } from '../../../framework/runtime/hooks'
import { is } from '../../../framework/runtime/is'
import { objects } from '../../../framework/runtime/objects'
import { getOption, getWebOption } from '../../../framework/runtime/options'
import { platformPort } from '../../../framework/runtime/platformPort'
import { getLocalStorage } from '../../../framework/runtime/storage'
import { type StatInfo, setStatConfig } from '../../core/report/statReport'
import { setOpsType, setReviewMode } from '../../core/session/accountFlags'
import { type SessionPort, session } from '../../core/session/currentSession'
import { isTestLogin, type LoginResult } from '../../core/session/loginResult'
import { beginSession } from '../../core/session/onSessionEnd'
import { centrePath, isDirectAccountLogin } from '../../core/session/platformGroups'
import { screens } from '../../core/session/screens'
import { setSessionValue } from '../../core/session/sessionValues'
import { deployment, secureUrl } from '../config/deployment'
import { centreQuery, escapeField, loginListQuery, osField } from './loginQuery'
import { setSocketEncrypt, setTaInfo, type TaInfo } from './loginSwitches'
import { type EnterReply, MainSocketHook } from './mainSocketHook'
import { type CentreReply, ServerList } from './serverList'
import { sessionPorts } from './sessionPorts'

interface LoginListReply extends Reply {
  loginUrl?: string
  statInfo?: StatInfo
  taInfo?: TaInfo
}

export interface Notices {
  l: Record<string, any>[]
  ver: number
}

interface GmLogin {
  loginUser: string
  loginSecret: string
}

/**
 * At this status initSockets drops the held list, so the next initServers asks the centre instead
 * of taking its shortcut.
 */
const authorisationExpired = 1022
const never = 99_999_999_999

/** The client's one contact with the login centre, which knows accounts and areas, and with the main game server. */
export class SessionManager implements SessionPort {
  static inst: SessionManager
  static urlConf: { loginList?: AddressTable } = {}
  /** From the making of the main scene until the next login begins. */
  static inGame = false
  /** Name of the selected area. */
  static serveName = ''
  static gonggao: Notices = { l: [], ver: 0 }

  loginCenterUrl: string | undefined
  serverInfo: ServerList | undefined
  /**
   * Gets a function and not the value, because inGame changes long after this line has run.
   */
  readonly socketHook = new MainSocketHook(() => SessionManager.inGame)

  /**
   * Null before the first search and again after a failed one; otherwise the search that is
   * running or has succeeded.
   */
  private centre: Promise<string> | null = null
  /** Whose server list is held. */
  private account: LoginResult | undefined

  constructor(urlConf: { loginList: AddressTable }) {
    // The main socket outlives a start-up that was tried again; only the newest manager speaks on it.
    SessionManager.inst?.socketHook.close()
    // Removal goes by type, so it also reaches a hook that an earlier manager added. This
    // manager's own hook joins the socket only in initSockets.
    getSocket().removeHook(this.socketHook.type)
    SessionManager.urlConf = urlConf
    SessionManager.inst = this
    session.current = this
  }

  get isComingBack(): boolean {
    return this.socketHook.isComingBack
  }

  /**
   * Truthy as soon as a list is held and until forget drops it, whatever the socket is doing.
   */
  get isConnected(): ServerList | undefined {
    return this.serverInfo
  }

  get openTime(): number {
    // An openTs of 0 is passed on, since ?? replaces only null and undefined.
    return this.serverInfo?.data.openTs ?? never
  }

  getServerUrl(name: 'loginList'): string | undefined {
    return getServerUrl(SessionManager.urlConf[name])
  }

  /** Asks the login list where the centre is, once. */
  getLoginCenterUrl(): Promise<string> {
    // Callers that come while the search runs share its promise and also its failure. The field is
    // cleared before the error goes on, so the next call searches again.
    this.centre ??= this.findCentre().catch((error) => {
      this.centre = null
      throw error
    })
    return this.centre
  }

  getUrl(path: string): string | undefined {
    const base = this.loginCenterUrl
    // One slash at the end of the base is cut, so "base/" and "base" both give "base/path".
    // Without a base the result is falsy, which call turns into an error.
    return base && `${base.replace(/\/$/, '')}/${path}`
  }

  /** Logs the platform's account in. A list that is held serves the same account again. */
  async initServers(result: LoginResult): Promise<ServerList> {
    const isHeld = this.serverInfo && objects.isMatch(result, this.account)
    // Where the platform sets switchAccount, even the same account goes to the centre again.
    if (isHeld && !platformPort.getConstant('switchAccount')) return this.serverInfo!
    // Dropped before the request, so a login that fails does not leave the previous account's list
    // behind.
    this.forget()
    const query = { ...centreQuery(result), ...osField() }
    // Changes query in place, so it has to finish before the centre is asked.
    if (isDirectAccountLogin()) await this.proveAccount(query)
    query.locate = getLocaleType()
    const reply = await (isTestLogin() ? this.askTestServers(query) : this.ask('center/login', query))
    // A reply without areas changes no switches, session values or stored marks; only its openTs,
    // wsHost and openId reach the list.
    if (reply.al?.length) this.apply(reply)
    const { h = '', openTs, wsHost, openId } = reply
    // A copy, taken only after the centre has answered: later changes to the caller's object
    // cannot alter the comparison, and a failed login leaves no account.
    this.account = { ...result }
    return this.hold(reply.al?.length ? reply : { openTs, wsHost, openId }, h)
  }

  async gmInitServers(login: GmLogin): Promise<ServerList> {
    // Nothing is dropped beforehand, so if this request fails, the earlier list and its account
    // stay.
    const reply = await this.ask('center/gmLogin', centreQuery(login))
    this.apply(reply)
    this.account = undefined
    return this.hold(reply, reply.h ?? '')
  }

  /** Where the player's address lies, which decides about a dialect's voices. */
  async centerLocate(): Promise<void> {
    // Nobody waits for this, so no spinner may either.
    const reply = await this.call('center/locate', {}, { mask: false })
    if (reply) sessionPorts.setLocateInfo(reply)
  }

  /** Enters the selected area's game server. */
  async initSockets(): Promise<EnterReply> {
    const socket = getSocket()
    socket.removeHook('heartbeat')
    socket.addHook(this.socketHook)
    // Needs a held list, so initServers or gmInitServers must have succeeded since the last
    // forget.
    this.socketHook.sId = this.serverInfo!.sId
    try {
      const reply = await this.socketHook.enter(this.serverInfo!.socketUrl)
      beginSession()
      return reply
    } catch (error) {
      // After any other failure the list stays, and a new attempt can go straight to the socket.
      // The error reaches the caller in both cases.
      if ((error as { status?: number })?.status === authorisationExpired) this.forget()
      throw error
    }
  }

  setAutoConnect(on: boolean): void {
    this.socketHook.setAutoConnect(on)
  }

  close(): void {
    screens.hideLock()
    // Nothing will answer them, and the spinner would stand over whatever comes next.
    loadingMask.forgetCallsOf(getSocket())
    this.socketHook.close()
  }

  /**
   * The list and its account outlive a plain reset. The centre's address outlives even
   * reset(true), so the next login does not search for it again.
   */
  reset(forget = false): void {
    this.setAutoConnect(false)
    this.close()
    if (forget) this.forget()
  }

  private async findCentre(): Promise<string> {
    const given = givenCentre()
    // With a given centre the login list is not asked at all, so its switches, statInfo and taInfo
    // are not applied either.
    if (given) {
      this.loginCenterUrl = given
      return given
    }
    const url = this.getServerUrl('loginList')
    const list = { url: secureUrl(url ?? ''), query: loginListQuery() }
    const reply = await request<LoginListReply>(list, { checkStatus: false })
    // Comes before the check for loginUrl, so the switches take effect even if this search then
    // fails.
    this.applySwitches(reply)
    if (reply.statInfo) setStatConfig(reply.statInfo)
    if (reply.taInfo) setTaInfo(reply.taInfo)
    // Every later call would go nowhere, so this one counts as failed and can be tried again.
    if (!reply.loginUrl) throw new NetError(netStatus.illegalUrl)
    this.loginCenterUrl = secureUrl(reply.loginUrl)
    return this.loginCenterUrl
  }

  /** The publisher's user centre checks the password and gives a token, which is all that the login centre needs. */
  private async proveAccount(query: Record<string, unknown>): Promise<void> {
    const url = `${secureUrl(deployment.userCentre)}login.php`
    const account = { email: query.uName, password: query.uPass, locate: getLocaleType() }
    const reply = await request({ url, query: account })
    // A token or loginType that the query already carries wins over the one from this login.
    query.token ??= escapeField(reply.data.token)
    query.loginType ??= 'vandok'
    // The password has served its purpose in account above; without this line it would go on to
    // the login centre with the rest of the query.
    delete query.uPass
  }

  private async askTestServers(query: Record<string, unknown>): Promise<CentreReply> {
    const reply = await this.ask('center/server', query)
    // The spread comes first, so the empty ul and the test hash replace whatever the reply says in
    // these fields.
    return { ...reply, ul: [], h: getOption('testHash') || deployment.testHash }
  }

  private ask(path: Parameters<typeof centrePath>[0], query: Record<string, unknown>): Promise<CentreReply> {
    return this.call(centrePath(path), query)
  }

  private async call(
    path: string,
    query: Record<string, unknown>,
    options?: RequestOptions,
  ): Promise<CentreReply> {
    const url = this.getUrl(path)
    // Reached when getLoginCenterUrl has not yet succeeded, as loginCenterUrl is then still unset.
    if (!url) throw new NetError(netStatus.illegalUrl)
    return request<CentreReply>({ url, query }, options)
  }

  private hold(reply: CentreReply, hash: string): ServerList {
    this.serverInfo = new ServerList(reply)
    SessionManager.serveName = this.serverInfo.name
    httputil.setQuery('h', hash)
    return this.serverInfo
  }

  private forget(): void {
    this.serverInfo = undefined
    this.account = undefined
    httputil.setQuery('h')
  }

  private applySwitches({ shen, opsType, ncEpt }: Reply): void {
    // Compared with undefined so that a 0 or false also counts as an instruction, while a missing
    // field leaves its switch as it was.
    if (shen !== undefined) setReviewMode(shen)
    if (opsType !== undefined) setOpsType(opsType)
    if (ncEpt !== undefined) setSocketEncrypt(ncEpt)
  }

  private apply(reply: CentreReply): void {
    const storage = getLocalStorage()
    // Platforms without a phase component are skipped silently.
    const phase = (name: string) => platformPort.getPlatComp('phase')?.phase(name)
    this.applySwitches(reply)
    if (reply.share !== undefined && is.qqxyx()) sessionPorts.setShareData(reply.share)
    if (reply.openId !== undefined) {
      // Stored before the phase is reported, so the account's id is already there when the
      // platform hears of the login.
      setSessionValue('accountCreateId', reply.openId)
      phase('accountLogin')
    }
    if (reply.isNew !== undefined) storage.setString('isNew', String(reply.isNew))
    // The mark lies in local storage, so accountCreate is reported once for as long as that
    // storage keeps it, not once per login.
    if (!storage.getString('accountCreate')) {
      phase('accountCreate')
      storage.setString('accountCreate', 'true')
    }
    if (reply.isDev === 1) sessionPorts.openDebugConsole()
  }
}

export function getSessionManager(): SessionManager {
  return SessionManager.inst
}

/** A link may name the login centre: to developers any, to players only those that the deployment knows. */
function givenCentre(): string | undefined {
  // This option is taken as it stands; only the web option below is held against loginCentres.
  const option = getOption('gsUrl')
  if (option) return option
  const linked = getWebOption('gsUrl')
  // new URL throws on malformed text, hence canParse first. Only the origin is compared, but the
  // whole link with its path is returned.
  const origin = URL.canParse(linked) ? new URL(linked).origin : ''
  return deployment.loginCentres.includes(origin) ? linked : undefined
}
