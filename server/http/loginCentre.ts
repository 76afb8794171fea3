import { servicePaths } from '../../game/shared/services'
import type { Params } from '../params'
import { printable } from '../printable'
import { Refusal, Status } from '../refusal'
import { toTraditional } from '../traditional'
import type { Account } from '../world/accounts'
import { apiService } from './api'
import type { Service, ServiceCall, Services } from './service'

/** Stands for this server in the areas' host field; the reply's host map says where it is. */
const HOST_KEY = 'jianghu'

/** First call of all: where the login centre is, and the switches that hold before login. */
export const loginList: Service = ({ host, origin }) => ({
  loginUrl: origin + servicePaths.loginCentre,
  shen: 0,
  opsType: 0,
  ncEpt: host.settings.encrypt ? 1 : 0,
  statInfo: { open: 1, jsUrl: origin + servicePaths.statistics, appId: 'jianghu' },
})

const login: Service = (call) => serverList(call, accountOf(call))

const gameMasterLogin: Service = (call) => {
  const { host, params } = call
  const [user, secret] = [params.text('loginUser'), params.text('loginSecret')]
  const known = host.settings.gameMaster
  if (!known || user !== known.user || secret !== known.secret)
    throw new Refusal(Status.wrongPassword, '用户名或密码错误')
  return serverList(call, host.world.accounts.foreign('gm', user, true))
}

/** Writes the server's own texts in the script of whoever asks. */
const writerFor = ({ isTraditional }: Params) => (isTraditional ? toTraditional : String)

const announcements: Service = ({ host, params }) => {
  const write = writerFor(params)
  const notices = host.world.notices.map(({ title, content, ...notice }) => {
    return { ...notice, title: write(title), content: write(content) }
  })
  return { gonggao: { l: notices, ver: 1 } }
}

/** Errors that players' clients report: for the operator's eyes, and no word of theirs may steer a terminal. */
const errorReport: Service = ({ host, params }) => {
  const report = params.text('logStr', { max: 100_000 }).slice(0, 500)
  const lines = printable(report).replaceAll('\n', '\n  ')
  if (!host.settings.testing) console.warn(`client reports: ${lines}`)
  return undefined
}

export const loginCentre: Services = {
  'center/login': login,
  'centerLogin.php': login,
  'center/gmLogin': gameMasterLogin,
  'gmcenterLogin.php': gameMasterLogin,
  'center/server': login,
  'getServer.php': login,
  'center/gongGaoList': announcements,
  'gonggao.php': announcements,
  /** 1 where Cantonese is spoken; a player on the own machine chooses in the settings. */
  'center/locate': () => ({ locate: 0 }),
  'client/uploadLog': errorReport,
  'uploadLog.php': errorReport,
  stat: () => undefined,
  'api.php': apiService,
}

/** The publisher's own login is proven by the token of the user centre; others bring theirs. */
function accountOf({ host, params }: ServiceCall): Account {
  const kind = params.text('loginType', { max: 20 })
  if (kind === 'vandok') {
    const account = host.world.accounts.byToken(params.text('token', { fallback: '' }))
    if (!account) throw new Refusal(Status.authorisationExpired, '登录授权已过期')
    return account
  }
  const names = ['userId', 'token', 'code']
  const user = names
    .map((name) => params.text(name, { max: 4000, fallback: '' }))
    .find((value) => value !== '')
  if (!user || !/^[a-zA-Z]+$/.test(kind) || kind === 'gm')
    throw new Refusal(Status.authorisationExpired, '登录授权失败')
  return host.world.accounts.foreign(kind, user)
}

function serverList({ host, params, address, port }: ServiceCall, account: Account): object {
  const write = writerFor(params)
  const roles = host.world.rolesOf(account)
  return {
    h: host.world.accounts.openSession(account),
    openId: account.id,
    isNew: roles.length ? 0 : 1,
    isDev: 0,
    shen: 0,
    opsType: 0,
    ncEpt: host.settings.encrypt ? 1 : 0,
    openTs: 0,
    wsHost: { [HOST_KEY]: address },
    // The port is also the path of the socket: launches with "localServer" use it as the one, others as the other.
    al: host.world.areas.map((area) => ({ ...area, name: write(area.name), h: HOST_KEY, p: port })),
    ul: roles.map(({ i, lastPlay }) => ({ sId: i.sId, uId: i.uId, uLv: i.lv, uName: i.uNa, t: lastPlay })),
  }
}
