import { tr } from '../../../framework/data/locale'
import { httputil } from '../../../framework/net/httputil'
import type { Reply } from '../../../framework/net/request'
import { getOption } from '../../../framework/runtime/options'
import { platformPort } from '../../../framework/runtime/platformPort'
import { dropActivityConfigs } from '../../core/player/playerStorage'
import { session } from '../../core/session/currentSession'
import { serverNow } from '../../core/time/serverClock'
import { type AreaRecord, type OwnRole, ServerState } from '../../shared/loginCentre'

/** What the login centre answers to a login. */
export interface CentreReply extends Reply {
  al?: AreaRecord[]
  ul?: OwnRole[]
  /** Proves the login to the game server. */
  h?: string
  /** Where the hosts that the areas name really are. */
  wsHost?: Record<string, string>
  /** When the servers open, in seconds. */
  openTs?: number
  isNew?: number
  openId?: string
}

export interface Area extends AreaRecord {
  id: number
  wsHost: string
  wsPort: string
}

export const TabType = { own: 0, recommended: 1, more: 2, range: 3 } as const

export interface ServerTab {
  label: string
  type: number
  /** Server ids, both included. */
  min?: number
  max?: number
}

const perTab = 10
const idleSeconds = 2 * 24 * 3600

/** The game servers that a login offers, the account's roles on them, and the one selected. */
export class ServerList {
  readonly al: Area[]
  selectArea: Area
  private tabList: ServerTab[] | null = null
  private readonly roles: OwnRole[]

  constructor(readonly data: CentreReply) {
    const hasAreas = !!data.al?.length
    if (!hasAreas) Object.assign(data, { al: [placeholder()], ul: [], h: '' })
    this.al = data.al!.map((area) => locate(area, data.wsHost ?? {}))
    this.roles = data.ul ??= []
    this.selectArea = this.al[Math.max(0, this.autoEnter)]
    this.select(this.ul[0]?.sId ?? this.selectArea.sId)
  }

  /** Own roles on servers that still exist, the last played first. */
  get ul(): OwnRole[] {
    return this.roles.filter(({ sId }) => this.getAreaItem(sId))
  }

  get isNew(): number | undefined {
    return this.data.isNew
  }

  get sId(): number {
    return this.selectArea.sId
  }

  get name(): string {
    return this.selectArea.name
  }

  select(sId: number): Area {
    this.selectArea = this.getAreaItem(sId) ?? this.selectArea
    httputil.setUrl(this.rquestUrl ?? '')
    return this.selectArea
  }

  /** Where a newcomer goes without being asked: the first normal server, else the last hot one, else nowhere. */
  get autoEnter(): number {
    const normal = this.al.findIndex(({ t }) => t === ServerState.normal)
    return normal >= 0 ? normal : this.al.findLastIndex(({ t }) => t === ServerState.hot)
  }

  getAreaItem(sId: number): Area | undefined {
    return this.al.find((area) => area.id === Number(sId))
  }

  getUserByServer(sId: number): OwnRole | undefined {
    return this.ul.find((role) => Number(role.sId) === Number(sId))
  }

  get defaultTabs(): ServerTab[] {
    return [...this.firstTabs(), { label: tr('common@moreServer'), type: TabType.more }]
  }

  /** By ranges of ids, the newest first. Merged servers leave gaps, which get no tab. */
  get tabs(): ServerTab[] {
    this.tabList ??= [...this.firstTabs(), ...this.rangeTabs()]
    return this.tabList
  }

  getAreaList({ type, min = 1, max = 0 }: ServerTab): Area[] {
    if (type === TabType.own) return this.ul.map(({ sId }) => this.getAreaItem(sId)!)
    const areas =
      type === TabType.recommended
        ? this.al.slice(-perTab)
        : this.al.filter(({ id }) => min <= id && id <= max)
    return areas.sort((a, b) => b.id - a.id)
  }

  /** The role just played leads the list at the next login. */
  changeUL({ sId, uId, lv, uNa }: { sId: number; uId: number; lv: number; uNa: string }): void {
    const at = this.roles.findIndex((role) => Number(role.sId) === Number(sId))
    const role = at < 0 ? { sId, uId, uLv: lv, uName: uNa, t: serverNow() } : this.roles.splice(at, 1)[0]
    this.roles.unshift(Object.assign(role, { uLv: lv, uName: uNa }))
  }

  /** Roles that nobody has played for two days fetch their activity tables again. */
  cleanLocalStorage(playing: number): void {
    for (const { uId, t } of this.roles) {
      if (uId === playing || serverNow() - t <= idleSeconds) continue
      dropActivityConfigs(uId)
      console.log('清掉闲置角色的活动配置', uId)
    }
  }

  get rquestUrl(): string | undefined {
    return session.current?.getUrl('api.php')
  }

  get socketUrl(): string {
    const { wsHost, wsPort } = this.selectArea
    return `ws://${wsHost}${isLocalServer() ? ':' : '/'}${wsPort}`
  }

  private firstTabs(): ServerTab[] {
    return [
      { label: tr('common@myServer'), type: TabType.own },
      { label: tr('common@recServer'), type: TabType.recommended },
    ]
  }

  private rangeTabs(): ServerTab[] {
    const ranges = new Set(this.al.map(({ id }) => Math.floor((id - 1) / perTab)))
    return [...ranges]
      .sort((a, b) => b - a)
      .map((range) => {
        const [min, max] = [range * perTab + 1, (range + 1) * perTab]
        return { label: tr('common@serverRange', { min, max }), type: TabType.range, min, max }
      })
  }
}

function isLocalServer(): boolean {
  return String(getOption('localServer')) === '1'
}

function placeholder(): AreaRecord {
  return { sId: 1, name: tr('common@defaultServerName'), t: ServerState.none }
}

function locate(record: AreaRecord, hosts: Record<string, string>): Area {
  const area: Area = { wsHost: '', wsPort: '', ...record, id: Number(record.sId) }
  area.wsHost = record.h || area.wsHost
  area.wsPort = record.p || area.wsPort
  if (Object.hasOwn(hosts, area.wsHost)) area.wsHost = hosts[area.wsHost]
  // Local servers are reached by port: the map's own port would stand in its way.
  if (isLocalServer()) area.wsHost = area.wsHost.split(':')[0]
  area.name ||= tr(
    platformPort.getPlatformInfo().name === 'nuvahk'
      ? 'common@serverName_nuvahk'
      : 'common@serverName_peltra',
    { v: area.sId },
  )
  return area
}
