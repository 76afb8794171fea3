/*
 * Maps a typed command to a report on the running client's pools, timers, listeners or resources,
 * written to the console. The texts must match a key exactly. Most reports only read live state
 * and print it, but the one for the cache first calls real listeners to time them, so it runs game
 * code before it lists who listens.
 */
import { resources } from '../../../engine/resource/resourceManager'
import { now } from '../../../engine/time/clock'
import { pendingTimers } from '../../../engine/time/timers'
import { cache } from '../../../framework/data/cache'
import { type Boardcast, bus } from '../../../framework/runtime/events'
import { Pool } from '../../../framework/runtime/pool'

/** Listeners that are always there tell nothing. */
const cacheRegulars = new Set(['Data', 'UserData'])
const busRegulars = new Set([
  'TaskView',
  'ModuleOpen',
  'GGoto',
  'GroupGetPosSarary',
  'MenuView',
  'ProfileView',
  'ActivityView',
  'ButtonView',
  'PeaceMapPanel',
  'ChatView',
  'ChatPanel',
  'FunctionItem',
  'SystemInfoComp',
  'CoinItem',
  'FpTip',
  'GroupPanel',
  'World1View',
])

const commands: Record<string, () => void> = {
  'gm¥pool': tracePools,
  'gm¥timer': traceTimers,
  'gm¥cache'() {
    timeActivityListeners()
    traceListeners(cache._updateBoardcast, cacheRegulars)
  },
  'gm¥boardcast': () => traceListeners(bus, busRegulars),
  'gm¥res': () => console.debug(resources.profile()),
}

/** Looks into the running client, for a developer at the console. */
export function DebugGmCommand(command: string): void {
  // Only own keys count: a text such as "toString" would otherwise find a function inherited from
  // Object.prototype and call it.
  if (!Object.hasOwn(commands, command)) return
  if (command !== 'gm¥res') traceHeader(command)
  commands[command]()
}

const traceHeader = (text: string) => console.debug(`=======${text}=======`)
/**
 * Null would throw here, so those who pass a listener's context check it first.
 */
const classOf = (object: unknown): string => (object as object).constructor?.name ?? ''

function tracePools(): void {
  for (const [key, { _total: all, _used: used }] of Pool._pool_inst) {
    // The class is read from the first object, which an empty pool doesn't have.
    if (!all.length) continue
    console.debug(`pool key: ${key} name: ${classOf(all[0])}`)
    console.debug(`pool total: ${all.length}`)
    console.debug(`pool used: ${used.size}`)
    console.debug('==================')
  }
}

function traceTimers(): void {
  const timers = pendingTimers()
  for (const timer of timers) if (timer.kind === 'interval') console.debug('Interval', timer)
  for (const timer of timers) if (timer.kind === 'timeout') console.debug('Timeout', timer)
}

function traceListeners({ lists }: Boardcast, regulars: Set<string>): void {
  for (const [event, { items }] of lists) {
    const names: string[] = []
    for (const item of items) {
      if (item.context == null) console.debug(`${event} >> item or item.context is null ==> `, item)
      else names.push(classOf(item.context))
    }
    // Classes with "Red" in their name are dropped like the regulars. An event with nobody left
    // prints no header, though its items without context have been printed by then.
    const unusual = names.filter((name) => !name.includes('Red') && !regulars.has(name))
    if (unusual.length) traceHeader(event)
    for (const name of unusual) console.debug(`context >>>>> ${name}`)
  }
}

/** Badges of competitions look through all activities at each change. */
function timeActivityListeners(): void {
  for (const item of cache._updateBoardcast.lists.get('Activity.getList')?.items ?? []) {
    const begin = now()
    // One call is too short to measure well; more than 10 ms for 200 calls means over 0.05 ms for
    // each.
    for (let i = 0; i < 200; i++) item.callback.call(item.context, {})
    const time = now() - begin
    const owner = item.context as { _name?: string } | null
    if (time > 10 && owner && classOf(owner) === 'RankActivityRed') console.error(item, time, owner._name)
  }
}
