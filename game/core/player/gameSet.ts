import { cache } from '../../../framework/data/cache'
import { getLocalStorage } from '../../../framework/runtime/storage'
import { session } from '../session/currentSession'
import { onSessionEnd } from '../session/onSessionEnd'
import { isRecord, store, storedRecord } from '../util/stored'
import { dropActivityConfigs } from './playerStorage'
import { getUserField } from './userField'

/** A player's small settings: kept on the device, and on the server for their other devices. */
type GameSet = Record<string, unknown>

let held: { uId: number; values: GameSet } | null = null
/** Whose settings the server has not got yet. */
let unsaved: number | null = null

onSessionEnd(() => {
  held = null
  unsaved = null
})

/** Once the player's record is there. */
export function initGameSet(): void {
  makeRoom()
  const saved = savedValues()
  if (saved && !getLocalStorage().getItem(storageKey())) write(saved)
}

export function getGameSet(): GameSet {
  const uId = cache.get('game_user_id') ?? getUserField('uId')
  return held && held.uId === uId ? held.values : stored(uId)
}

/** The device's value, else the server's; what is missing or empty counts as the default. */
export function getGameSetValue<T = any>(key: string, def: T = 0 as T): T {
  const own = getGameSet()
  const source = Object.hasOwn(own, key) ? own : (savedValues() ?? {})
  return ((Object.hasOwn(source, key) && source[key]) || def) as T
}

export function setGameSetValue(key: string, value: unknown): void {
  write({ ...stored(getUserField('uId')), [key]: value })
  setGameSetDirty(true)
}

/** Whether the server's copy is older than the device's. */
export function isGameSetDirty(): boolean {
  return unsaved !== null && unsaved === getUserField('uId')
}

export function setGameSetDirty(flag: boolean): void {
  unsaved = flag ? getUserField('uId') : null
}

function storageKey(uId = getUserField('uId')): string {
  return `${uId}gameSet`
}

function write(values: GameSet): void {
  const uId = getUserField('uId')
  store(storageKey(uId), values)
  held = { uId, values }
}

function stored(uId: number): GameSet {
  return storedRecord(storageKey(uId))
}

/** The server writes an empty record as an empty list. */
function savedValues(): GameSet | undefined {
  const saved = getUserField('gameData')
  return saved && (isRecord(saved) ? saved : {})
}

/**
 * A full device takes no more settings. Only what the client can fetch again makes way, first that of other roles;
 * where nothing helps, the settings live on in memory.
 */
function makeRoom(): void {
  const storage = getLocalStorage()
  const canWrite = () => storage.setItem('testLocal', '1')
  if (canWrite()) return
  console.log('清掉玩家本地存储')
  const own = getUserField('uId')
  const others = (session.current?.serverInfo?.ul ?? []).map(({ uId }) => uId).filter((uId) => uId !== own)
  for (const uId of [...others, own]) {
    dropActivityConfigs(uId)
    if (canWrite()) return
  }
}
