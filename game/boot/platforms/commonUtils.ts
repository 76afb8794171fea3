import { dispatchPropertyChange } from '../../../engine/ui/binding'
import { getCache } from '../../../framework/data/cache'
import { errorHandler } from '../../../framework/net/errorHandler'
import { type Reply, request, requestUrl } from '../../../framework/net/request'
import { type AddressTable, getServerUrl } from '../../../framework/net/serverInfo'
import { DEBUG } from '../../../framework/runtime/build'
import { put } from '../../../framework/runtime/events'
import { is } from '../../../framework/runtime/is'
import { wx } from '../../../framework/runtime/miniGame'
import type { PlatformInfo } from '../../../framework/runtime/platformPort'
import { tooltip } from '../../../framework/ui/tooltip'
import { getPlatformInfo } from './platformInfo'
import { getPlatform } from './registry'

type Fields = Record<string, any>

/** Shows the server that a share reached a group; the runtime signs it. */
interface ShareProof {
  encryptedData: string
  iv: string
}

interface MiniProgram {
  gameId: string | number
  appid: string
  extra_data?: Fields
  path?: string
}

interface ShowResult {
  query?: Fields
  scene?: number
  shareTicket?: string
}

/** The ways into the game that lead over a shared card. */
const cardScenes = new Set([1007, 1008, 1044, 1096])
const noProof: ShareProof = { encryptedData: '', iv: '' }

let pendingEvent: string | undefined
let ownId = ''
let listening = false
let version: Fields | undefined

const host = () => (globalThis as Fields).wx

/** What games on mini-game runtimes need around sharing, addresses and other games. */
export const CommonUtils = {
  /** False when the share did not reach a group. */
  async shareToGroup(kind: string): Promise<ShareProof | false> {
    put('ws:onShareToGroup')
    const result = await shareCard(kind)
    const [ticket] = result?.shareTickets ?? []
    if (ticket) return proofOf(ticket)
    return DEBUG && { ...noProof }
  },

  /** Puts the event when the player comes back over the card that is shared now. */
  listenerShare(kind: string, event: string, id: string | number): void {
    shareCard(kind).catch(console.warn)
    if (!is.wx()) {
      put(event, { ...noProof })
      return
    }
    pendingEvent = event
    ownId = String(id)
    if (listening) return
    listening = true
    console.log('listenerShare')
    host().onShow((result: ShowResult) => CommonUtils.onShowCallback(result))
  },

  onShowCallback(result: ShowResult): void {
    console.log('onShowCallback:', pendingEvent, result)
    const isOwnCard = String(result.query?.sharefrom) === ownId && cardScenes.has(Number(result.scene))
    if (!isOwnCard || !pendingEvent) return
    void CommonUtils.shareBack(pendingEvent, result.shareTicket)
    pendingEvent = undefined
  },

  async shareBack(event: string, ticket?: string): Promise<void> {
    put(event, ticket ? await proofOf(ticket) : false)
  },

  getServerUrl(table?: AddressTable, override: Partial<PlatformInfo> = {}): string | undefined {
    const { name, version: channel } = getPlatformInfo()
    const info = { name: override.name || name, version: override.version || channel }
    const isNamed = typeof table === 'object' && (table[info.name] ?? table.otherwise)
    return typeof table === 'object' && !isNamed ? '' : getServerUrl(table, info)
  },

  /** By the device's own calendar, which is the player's. */
  isSameDay(a: number, b: number): boolean {
    return new Date(a).toDateString() === new Date(b).toDateString()
  },

  /** Leads into another mini game; `entry` tells the reports from where. */
  navigateToMiniProgram({ gameId, appid, extra_data, path }: MiniProgram, entry: string): void {
    if (!is.wx()) return
    request({ route: 'Stat.moreGame', p: { gameName: gameId, entry } }).catch(console.warn)
    const options = { appId: appid, extraData: extra_data, ...(path && { path }) }
    console.log('navtoPro', options)
    host().navigateToMiniProgram(options)
  },

  /** Shares to a group and lets the server confirm it; without the check the share itself is enough. */
  async share(kind?: string, outside?: unknown, check = true): Promise<Reply | undefined> {
    const proof = await CommonUtils.shareToGroup(kind ?? '')
    if (!proof) {
      tooltip(getCache('User.getInfo', 'i.tip.personal') ?? '')
      return undefined
    }
    if (!check) return {}
    try {
      return await request({
        route: 'Share.toShare',
        p: { ...proof, type: kind, classify: 'share', outside },
      })
    } catch (error) {
      errorHandler(error)
      return undefined
    }
  },

  async initVersion(url: string): Promise<Fields> {
    version ??= await requestUrl(url)
    return version
  },

  getVersion: (key: string): any => version?.[key],

  formatHead(head: string): string {
    if (!head) return 'head_invite_png'
    return head === '1' ? 'head_jpg' : head
  },

  formatName: (name: string): string => name,

  /** Makes views look again at properties that were changed in place. */
  propertyChange(target: object, ...names: string[]): void {
    for (const name of names) dispatchPropertyChange(target, name)
  },

  isMiniGame: (): boolean => is.wx() || is.baidu(),

  getScope(): 'wx' | 'swan' | undefined {
    if (is.wx()) return 'wx'
    return is.baidu() ? 'swan' : undefined
  },
}

function shareCard(type: string): Promise<{ shareTickets?: string[] } | undefined> {
  return getPlatform().share({ type, getGroupMsgTicket: true, withShareTicket: true })
}

async function proofOf(shareTicket: string): Promise<ShareProof> {
  const { encryptedData, iv } = await wx.promisify((call) => host().getShareInfo(call), { shareTicket })
  // It goes into addresses, where a plus sign would be a space.
  const escapePlus = (text: string) => text.replaceAll('+', '%2B')
  return { encryptedData: escapePlus(encryptedData), iv: escapePlus(iv) }
}
