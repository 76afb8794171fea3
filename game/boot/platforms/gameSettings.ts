/*
 * Decides which action a player is offered next and counts those that were done. A setting is a
 * plain number, a chain of steps with optional limits, or a reference to another setting written
 * "action@key". The static methods work on one shared instance, whose load must have finished
 * before a setting is read. getActionType compares the settings with the counts of the day, and
 * doAction raises the count that the offer was measured by.
 */
import { getCache } from '../../../framework/data/cache'
import { httputil } from '../../../framework/net/httputil'
import { request, requestUrl } from '../../../framework/net/request'
import { readPath } from '../../../framework/runtime/objects'
import { singleton } from '../../../framework/runtime/singleton'

type Fields = Record<string, any>
type DayCounts = Record<string, number>

/** One step of a chain such as "share:3,video:2,close". */
interface Step {
  action: string
  limit?: number
}

/**
 * Accepts 5 and "5", but not "-1", "1.5" or a chain such as "share:3".
 */
const isLimit = (value: unknown): boolean => /^\d+$/.test(String(value))

/** What the server lets players do to earn something today, and how often they did. */
export class GameSettings {
  private settings: Fields | undefined
  private counts: DayCounts = {}

  static load = (url: string, counts?: DayCounts) => singleton(GameSettings).load(url, counts)
  static get = (path: string, def?: unknown) => singleton(GameSettings).get(path, def)
  static hasLoad = () => singleton(GameSettings).hasLoad()
  static getActionType = (key: string, force?: boolean) => singleton(GameSettings).getActionType(key, force)
  static doAction = (key: string) => singleton(GameSettings).doAction(key)
  static updateLeftNum = (key: string) => singleton(GameSettings).updateLeftNum(key)
  static getCurrentNum = (key: string) => singleton(GameSettings).getLeftNum(key)

  static int = (key: string, def = 0): number => typed(key, def, (value) => Number.parseInt(value, 10))
  static float = (key: string, def = 0): number => typed(key, def, Number)
  static string = (key: string, def = ''): string => typed(key, def, (value) => value)
  static boolean = (key: string, def = false): boolean =>
    typed(key, def, (value) => [1, '1', true, 'true'].includes(value))

  async load(url: string, counts?: DayCounts): Promise<void> {
    // A random query keeps a cached answer from being used; an address that has a query already is
    // left as it is.
    this.settings = await requestUrl(url.includes('?') ? url : `${url}?v=${Math.random()}`)
    // Counts that are handed in are kept by reference, so later updates show in the caller's
    // object.
    this.counts = counts ?? getCache<DayCounts>('User.getInfo', 'i.dayNums') ?? {}
  }

  hasLoad(): boolean {
    return !!this.settings
  }

  get(path: string, def?: unknown): any {
    if (!this.settings) throw new Error('在调用该方法前，请先load')
    // Only null and undefined give way to the default; a stored 0, false or empty text is returned
    // as it is.
    return readPath(this.settings, path) ?? def
  }

  /** What the player is offered next; "close" and "timeout" are nothing, for good or for today. */
  getActionType(key: string, force = false): string | undefined {
    const setting = this.get(key)
    if (!setting) return 'close'
    const reference = referenceOf(setting)
    if (reference) {
      // With "share@plain" and plain at 5, share is offered while the count is 0 to 4. A target
      // that is not a number compares as NaN, so nothing is left.
      const isLeft = this.getLeftNum(reference.key) < Number(this.get(reference.key, 0))
      if (isLeft || force) return reference.action
      return reference.action === 'close' ? 'close' : 'timeout'
    }
    const steps = stepsOf(setting)
    // Takes the first step that has no limit or is below it. For "share:3,video:2,close", three
    // shares lead on to video and two videos to close, which becomes "timeout" below. If each step
    // is used up and no close follows, the index is -1 and the answer is undefined.
    const at = steps.findIndex(
      ({ action, limit }) => limit === undefined || (this.counts[this.getKey(key, action)] ?? 0) < limit,
    )
    const step = steps[at]
    // The end of a chain: nothing is left for today.
    if (step?.action === 'close' && step.limit === undefined && at > 0)
      return force ? steps[at - 1].action : 'timeout'
    return step?.action
  }

  /** Whether the action of the chain is counted. */
  actionHasTime(key: string, action: string): boolean {
    return stepsOf(this.get(key)).some((step) => step.action === action && step.limit !== undefined)
  }

  /** How often it was done today. */
  getLeftNum(key: string): number {
    return this.counts[this.follow(key)] ?? 0
  }

  getKey(key: string, action: string): string {
    return `${key}-${action}`
  }

  updateLeftNum(key: string): void {
    const num = (this.counts[key] ?? 0) + 1
    // The local count goes up before the server is told, so the next offer is right at once. The
    // request carries the new total, and its failure is only logged.
    this.counts[key] = num
    if (httputil.getUrl()) request({ route: 'Share.dayNums', p: { type: key, num } }).catch(console.warn)
  }

  /** The player has done what was offered. */
  doAction(key: string): void {
    key = this.follow(key)
    const setting = this.get(key)
    // A plain number is counted under its own key, a step of a chain under key and action, as in
    // "chain-share".
    if (isLimit(setting)) {
      this.updateLeftNum(key)
      return
    }
    // Must be asked before the count goes up, otherwise the last allowed share would be booked as
    // the step after it.
    const action = this.getActionType(key)
    if (action && this.actionHasTime(key, action)) this.updateLeftNum(this.getKey(key, action))
  }

  /** The setting that counts for this one. References in a circle end where they began to repeat. */
  private follow(key: string): string {
    const seen = new Set<string>()
    for (
      let next: string | undefined = key;
      next && !seen.has(next);
      next = referenceOf(this.get(next))?.key
    ) {
      seen.add(next)
      key = next
    }
    return key
  }
}

function typed<T>(key: string, def: T, convert: (value: any) => T): T {
  const value = GameSettings.get(key, def)
  // The default is returned unconverted, so it has to be of the wanted type already.
  return value === def ? def : convert(value)
}

function referenceOf(setting: unknown): { action: string; key: string } | undefined {
  // "share@plain" gives the action "share" and the key "plain"; numbers and text without "@" give
  // no reference.
  const [action, key] = typeof setting === 'string' ? setting.split('@') : []
  return key ? { action, key } : undefined
}

function stepsOf(setting: unknown): Step[] {
  return String(setting ?? '')
    .split(',')
    .map((item) => {
      // "share:3" becomes a step with limit 3. "close" gets no limit property at all, which
      // getActionType reads as unlimited.
      const [action, limit] = item.split(':')
      return { action, ...(limit && { limit: Number.parseInt(limit, 10) }) }
    })
}
