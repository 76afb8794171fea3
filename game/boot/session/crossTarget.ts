import { getCache } from '../../../framework/data/cache'
import { pull } from '../../../framework/runtime/events'
import { currentRound, getActivities } from '../../core/activity/activityList'

export const CrossSocketType = {
  worldboss: 0,
  worldbossGuild: 1,
  bloodBattle: 2,
  crossToken: 3,
  crossPalace: 4,
  crossGuildBattle: 5,
  heroLand: 6,
  crossTomb: 7,
} as const

/** A place that another server carries: what kind, and which one. */
export interface CrossTarget {
  type: number
  cId: number
}

interface ServerEntry {
  id?: number | string
  h: string
  /** Port, or path where the list says so. */
  p: string | number
  /** 1: `p` is a path. */
  pt?: number
  t?: string
}

interface CrossAddress {
  url: string
  token: string
}

interface ServerBlock {
  /** Stages of the pass are models, which hold their entry as `data`. */
  l?: Record<string, ServerEntry & { data?: ServerEntry }>
  p?: number
  t: string
}

const lists = new Map<number, string>([
  [CrossSocketType.worldboss, 'ServerBoss.getList'],
  [CrossSocketType.bloodBattle, 'BloodyBoss.getList'],
  [CrossSocketType.crossToken, 'CrossToken.getList'],
  [CrossSocketType.crossPalace, 'CrossPalace.getServer'],
  [CrossSocketType.crossGuildBattle, 'CrossGuildBattle.getServer'],
  [CrossSocketType.heroLand, 'HeroLand.getList'],
])

/** Where the target's server is; nothing while that is unknown. */
export function crossAddress(target: CrossTarget): CrossAddress | undefined {
  if (target.type === CrossSocketType.crossTomb) return tombAddress(target.cId)
  const list = lists.get(target.type)
  const block = list ? getCache<ServerBlock | undefined>(list) : undefined
  const entry = block && findServer(block, target)
  return block && entry ? { url: urlOf(entry, block.p), token: block.t } : undefined
}

function findServer({ l = {} }: ServerBlock, { type, cId }: CrossTarget): ServerEntry | undefined {
  if (type === CrossSocketType.worldboss) return Object.values(l).find(({ id }) => id === cId)
  return type === CrossSocketType.crossToken ? l[cId]?.data : l[cId]
}

/** The tomb itself stands in the activity list, its bosses with whoever shows them. */
function tombAddress(cId: number): CrossAddress | undefined {
  const rounds = getActivities().filter(({ id }) => id === 'crossTomb')
  const tomb = currentRound(rounds) as ServerEntry | undefined
  const entry = cId === -1 ? tomb : pull<any>('get_tomb_boss', cId)
  return entry?.h ? { url: urlOf(entry, entry.pt), token: tomb?.t ?? '' } : undefined
}

function urlOf({ h, p }: ServerEntry, isPath: number | undefined): string {
  return `ws://${h}${Number(isPath) === 1 ? '/' : ':'}${p}`
}
