import { resources } from '../../../engine/resource/resourceManager'
import { cache } from '../../../framework/data/cache'
import { getLocaleType } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { platformPort } from '../../../framework/runtime/platformPort'
import { isReply, socketRequest } from '../net/requests'
import { onSessionEnd, whileInSession } from '../session/onSessionEnd'
import { store, storedRecord } from '../util/stored'
import { ActivityManager } from './activityManager'
import { patchActivity } from './configPatches'

type Conf = Record<string, any>

/** One round of an activity whose design the server has; the salt tells the versions of it apart. */
export interface RoundConfig {
  id: string
  idx: number
  salt?: string
}

const storageKey = 'daoshuaMap'

/** What has been fetched, as the device keeps it for the player. */
type Stored = Map<string, { ver: string; conf: Conf }>
let stored: Stored | null = null
const fetching = new Map<string, Promise<Conf | undefined>>()
/** The salts in use. */
const applied = new Map<string, string>()
/** Rows of the tables that a server has changed, as they were. */
const originals = new Map<Conf, Conf>()

/** These are kept whole, beside the tables. */
const held = new Map<string, Conf | null>(
  [
    'sevenDayTask',
    'sevenDayTaskAgain',
    'knightOrder',
    'guildBattle',
    'crossGuildBattle',
    'palace',
    'crossPalace',
    'practice',
    'yumenPass',
    'tomb',
    'crossTomb',
    'heroLand',
    'crossArena',
  ].map((id) => [id, null]),
)

/** The next player may be on a server that has no designs of its own. */
onSessionEnd(() => {
  stored = null
  fetching.clear()
  applied.clear()
  for (const id of held.keys()) held.set(id, null)
  for (const [row, original] of originals) {
    for (const field of Object.keys(row)) delete row[field]
    Object.assign(row, original)
  }
  originals.clear()
})

/** How the round of an event is laid out, once its tables are loaded. */
export const getEventDesign = <Design>(activity: string): Design | null =>
  (held.get(activity) as Design | undefined) ?? null

export const getKnightOrderConfig = (): any => held.get('knightOrder') ?? getConfig('knight_order_json')
export const getSevenDayTaskConfig = (): any => held.get('sevenDayTask') ?? getConfig('sevenday_task_json')
export const getSevenDayTaskAgainConfig = (): any => held.get('sevenDayTaskAgain')
export const getGuildBattleConfig = (): any => held.get('guildBattle')
export const getCrossGuildBattleConfig = (): any => held.get('crossGuildBattle')
export const getPalaceConfig = (): any => held.get('palace')
export const getCrossPalaceConfig = (): any => held.get('crossPalace')
export const getPracticeConfig = (): any => held.get('practice')
export const getYumenPassConfig = (): any => held.get('yumenPass')
export const getTombConfig = (): any => held.get('tomb')
export const getCrossTombConfig = (): any => held.get('crossTomb')
export const getHeroLandConfig = (): any => held.get('heroLand')
export const getCrossArenaConfig = (): any => held.get('crossArena')

/**
 * To await before the view of an activity opens: its table is there, with the design of the rounds that run. Nothing opens
 * for a player who has left meanwhile.
 */
export const checkRes = (tableName: string): Promise<void> => whileInSession(prepare(tableName))

async function prepare(tableName: string): Promise<void> {
  const table = getConfig(tableName) ?? (await loadTable(tableName))
  const configs = cache.get<Record<string, RoundConfig[]>>(
    'Activity.getList',
    `dl.${tableName.slice(0, -5)}`,
    {},
  )
  await Promise.all(
    Object.entries(configs).map(([id, rounds]) => {
      const running = ActivityManager.getActivity(id)
      const round = running && rounds.find(({ idx }) => idx === running.idx)
      return round && applyActivityConfig({ ...round, id }, table)
    }),
  )
}

async function loadTable(name: string): Promise<Conf> {
  await resources.load(name).catch(console.error)
  const table = getConfig(name)
  if (!table) throw new Error(`资源 ${name} 加载失败，请重试`)
  return table
}

/** Where the design cannot be had, the table stays as it is until somebody asks again. */
export async function applyActivityConfig(round: RoundConfig | undefined, table: Conf): Promise<void> {
  if (!round?.salt || applied.get(round.id) === round.salt) return
  const { id, salt } = round
  const conf = await findConfig(round)
  if (!conf || applied.get(id) === salt) return
  applied.set(id, salt)
  if (held.has(id)) {
    held.set(id, conf)
    return
  }
  const row = table[id]?.list?.[0]
  if (!row) return
  if (!originals.has(row)) originals.set(row, { ...row })
  patchActivity(row, id, conf)
}

function findConfig(round: RoundConfig): Conf | undefined | Promise<Conf | undefined> {
  const { id, salt } = round
  const locale = platformPort.getPlatformInfo().name === 'peltra' ? '' : getLocaleType()
  const known = readStored().get(id)
  if (known?.ver === salt + locale && known.conf) return known.conf
  const key = `${id}|${salt}`
  let fetch = fetching.get(key)
  if (!fetch) {
    fetch = fetchConfig(round, salt + locale).finally(() => {
      if (fetching.get(key) === fetch) fetching.delete(key)
    })
    fetching.set(key, fetch)
  }
  return fetch
}

async function fetchConfig({ id, idx, salt }: RoundConfig, ver: string): Promise<Conf | undefined> {
  const reply = await socketRequest('ac.u', { name: id, idx, salt, locate: getLocaleType() })
  if (!isReply(reply)) return undefined
  const own = readStored()
  const conf = reply.conf as Conf
  own.set(id, { ver, conf })
  store(storageKey, Object.fromEntries(own))
  return conf
}

function readStored(): Stored {
  stored ??= new Map(Object.entries(storedRecord(storageKey))) as Stored
  return stored
}
