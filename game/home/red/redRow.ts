/**
 * A badge: a `RedRow` in `rows` says when it shows, `tree.ts` gives it its name, and a skin the same name as `funName`.
 * Where the server knows by `hasBadges`, the row is `RedDotBase`. What a badge remembers stands in `keepers`.
 */

import { guard, reportFault, together } from '../../../engine/events/failures'
import { callLater } from '../../../engine/time/frame'
import { cache } from '../../../framework/data/cache'
import { RedPointManager } from '../../../framework/data/redPoint/redPointManager'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { type EventName, on } from '../../../framework/runtime/events'
import { ActivityManager } from '../../core/activity/activityManager'
import type { SwitchName } from '../../core/const/switches'
import { funOpen } from '../../core/gates/funOpen'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { watchIdList, watchNum } from '../../core/items/watchItems'
import { type BadgePath, serverBadge } from '../../core/net/serverBadge'
import type { Bundles } from '../../core/openers/bundles'
import { openerPorts } from '../../core/openers/openerPorts'
import { getUserField } from '../../core/player/userField'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { Alarm } from '../../core/time/alarm'
import { isOver } from '../../core/time/gameDay'
import { currencyField } from '../../shared/currencies'
import type { FunKey } from '../../shared/funKey'
import { CommitRedRule } from './kinds'

/** What a row's test is told, and may ask of its badge. */
export interface Red {
  readonly name: string
  /** The flag as it stands; whoever cannot know yet returns it. */
  readonly visible: boolean
  readonly redType: string
  /** Asks again at that time of the server. False, for the end of a condition. */
  at(seconds: number): false
  /** Until the answer that is under way comes. */
  hide(): void
}

type CacheKey = `${string}.${string}`

/** When a badge shows, and after what it asks again. */
export interface RedRow {
  /** The bundle without which the player can do nothing about it; a build that lacks the bundle hides the badge. */
  feature?: keyof Bundles
  /** It is off, without asking, while one of these functions is locked, … */
  fun?: FunKey | readonly FunKey[]
  /** … one of these switches is closed, … */
  open?: SwitchName | readonly SwitchName[]
  /** … or the player has no sect or guild. */
  needs?: 'group' | 'guildId'
  /** Events; blocks of the server's data that are stored or changed, … */
  hears?: readonly (EventName | CacheKey)[]
  /** … activities that change, begin or end, … */
  act?: string | readonly string[]
  /** … items and currencies of which the player has more or less, … */
  counts?: readonly number[] | (() => readonly number[])
  /** … and other badges. */
  follows?: readonly string[]
  /** Asks once in the next frame, for what changes often or in several steps. */
  later?: boolean
  /** Hears its events ahead of the views, which read the badge when they hear them. */
  early?: boolean
  /** Only reads. Anything true shows the badge, a text also says of which kind it is. The newest promise counts. */
  test(red: Red): unknown
}

/** Whether that time has come; if not, the badge asks again then. */
export const returns = (time: number, red: Red): boolean => isOver(time) || red.at(time)

/** A feature that can never ask for the player, or does not yet. */
export const never: RedRow = { test: () => false }

const COMMON = 'common'
const beforeViews = 8888
const afterModels = -1

/** After these, functions, switches, sect or guild may be others. */
const gateEvents = [
  ...(['module_unlock', 'user_lv_change', 'main_task_id_change'] as const),
  ...(['user_group_change', 'user_guild_change', 'fun_open_userInfo', 'Activity_Over'] as const),
]

/** The rules at work: between two players none is. */
const awake = new Set<FunOpenRedRule>()

/** A badge that follows its row. */
export class FunOpenRedRule extends CommitRedRule implements Red {
  redType = COMMON
  private readonly alarm = new Alarm(() => this.changed())
  private follows = false
  private wasOpen = false
  /** Of answers that are under way only the newest counts. */
  private asked = 0
  private amounts: Disposable[] = []

  constructor(
    name: string,
    private readonly row: RedRow,
  ) {
    super(name)
  }

  /** Runs at every entry into the game. */
  override init(): void {
    together(
      () => this.follows || this.follow(),
      () => this.watchAmounts(),
      () => {
        awake.add(this)
        this.onChange()
      },
    )
  }

  at(seconds: number): false {
    this.alarm.set(seconds)
    return false
  }

  hide(): void {
    this.report(false)
  }

  override onChange(): void {
    if (!awake.has(this)) return
    this.alarm.stop()
    const asked = ++this.asked
    this.wasOpen = this.isOpen()
    let answer: unknown = false
    if (this.wasOpen)
      guard(() => {
        answer = this.row.test(this)
      })
    if (answer instanceof Promise) {
      const tell = (flag: unknown) => asked === this.asked && this.report(flag)
      answer.then(tell, (error) => {
        tell(false)
        reportFault(error)
      })
    } else this.report(answer)
  }

  /** The player leaves. */
  sleep(): void {
    awake.delete(this)
    this.asked++
    this.alarm.stop()
    this.amounts = dispose(this.amounts)
  }

  report(answer: unknown): void {
    const kind = typeof answer === 'string' && answer ? answer : COMMON
    const isOtherKind = kind !== this.redType
    this.redType = kind
    if (isOtherKind && answer && this.visible) this.doCallback()
    else this.updateVisible(!!answer)
  }

  private isOpen(): boolean {
    const { feature, fun = [], open = [], needs } = this.row
    return (
      !!getUserField() &&
      (!feature || !!openerPorts.findBundle(feature)) &&
      (!needs || !!getUserField(needs)) &&
      [fun].flat().every((key) => FunUnlockManager.i.isOpen(key)) &&
      [open].flat().every((name) => funOpen.isOpen1(name))
    )
  }

  private changed(): void {
    if (this.row.later) this.commit()
    else this.onChange()
  }

  private checkGate(): void {
    if (awake.has(this) && this.isOpen() !== this.wasOpen) this.changed()
  }

  /** For as long as the page lives. */
  private follow(): void {
    this.follows = true
    const { fun, open, needs, hears = [], early, act, follows = [] } = this.row
    const { changed, checkGate } = this
    for (const name of hears) {
      if (isCacheKey(name)) {
        cache.onCache(name, changed, this, null, afterModels)
        cache.onChange(name, changed, this, null, afterModels)
      } else on(name, changed, this, early ? beforeViews : 0)
    }
    if (fun !== undefined || open || needs) for (const event of gateEvents) on(event, checkGate, this)
    if (open) {
      // Whoever changes the list goes on to change more of what the switches depend on.
      const checkLater = () => callLater(checkGate, this)
      cache.onCache('Activity.getList', checkLater)
      cache.onChange('Activity.getList', checkLater)
    }
    if (act) {
      ActivityManager.onActivityModify(act, null, changed, this)
      ActivityManager.onActivityTimer(act, null, changed, this)
    }
    for (const name of follows) RedPointManager.getRule(name)?.addCallback(changed, this)
  }

  /** Currencies belong to one player's record, so each player's are watched anew. */
  private watchAmounts(): void {
    this.amounts = dispose(this.amounts)
    const { counts = [] } = this.row
    const ids = typeof counts === 'function' ? counts() : counts
    const items = ids.filter((id) => !currencyField(id))
    const currencies = ids.filter((id) => currencyField(id))
    this.amounts = currencies.map((id) => watchNum(id, this.changed, this))
    if (items.length) this.amounts.push(watchIdList(items, this.changed, this))
  }
}

const isCacheKey = (name: string): name is CacheKey => name.includes('.')

// All of them rest before the first one tells its followers, or those would ask again for a player who has left.
onSessionEnd(() => {
  const rules = [...awake]
  for (const rule of rules) rule.sleep()
  for (const rule of rules) {
    guard(() => rule.report(false))
    rule.__inited__ = false
  }
})

type Gates = Pick<RedRow, 'feature' | 'fun' | 'open' | 'needs'>

/** What the server says of a feature, in its block of badges. */
export const RedDotBase = (path: BadgePath, gates: Gates): RedRow => ({
  ...gates,
  hears: ['RedDot.getInfo'],
  test: () => serverBadge(path),
})
