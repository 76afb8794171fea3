import { guard } from '../../../engine/events/failures'
import { cache } from '../../../framework/data/cache'
import type { Disposable } from '../../../framework/runtime/disposable'
import { functions } from '../../../framework/runtime/functions'
import { objects } from '../../../framework/runtime/objects'
import type { ActivityRecord } from '../../shared/userRecord'
import type { RoundOf } from '../net/replies'
import { isReply, socketRequest } from '../net/requests'
import { uploadLog } from '../report/uploadLog'
import { ActListVersion } from '../session/actListVersion'
import { onSessionEnd } from '../session/onSessionEnd'
import { serverNow } from '../time/serverClock'
import { currentRound, getActivities } from './activityList'
import { ActivityTimes } from './activityTimes'
import { type ActivityCallback, ActivityWatches } from './activityWatches'
import { prepareActivity } from './prepareActivity'

const listKey = 'Activity.getList'
/** Begins the key of a change of one record; its id follows. */
const one = '@f_id_@'

/** Their ends move with every purchase, which changes nothing that their views show. */
const movingEnds = new Set([
  'firstRecharge',
  'dailyWelfare',
  'timePushGift',
  'secondRecharge',
  'thirdRecharge',
  'fourthRecharge',
])

type Rounds = Map<string, ActivityRecord[]>

interface ListDelta {
  l?: Record<string, Record<string, unknown>>
}

const end = ({ awardEnd, end }: ActivityRecord) => awardEnd || end

/** Knows which round of every timed activity runs now, and tells views when that changes. */
class Activities {
  private rounds: Rounds | null = null
  /** The version of the list that the rounds come from. */
  private version = 0
  /** They changed in place together with the list's version, so the new list can't show that they did. */
  private readonly untold = new Set<string>()
  private readonly changes = new ActivityWatches()
  private readonly times = new ActivityTimes((id) => this.roundsOf(id))

  /** Follows the server's list for as long as the page lives. */
  readonly initialize = functions.once(() => {
    cache.onChange(listKey, this.listChanged, this)
    this.times.followClock()
  })

  /** The round that runs, or the only one there is, whatever the time. */
  getActivity<const Id extends string>(id: Id): RoundOf<Id> | undefined {
    return currentRound(this.roundsOf(id)) as RoundOf<Id> | undefined
  }

  firstRound(id: string): ActivityRecord | undefined {
    return this.roundsOf(id)[0]
  }

  /** Only while it runs. */
  isInActivity<const Id extends string>(id: Id): RoundOf<Id> | undefined {
    const record = this.getActivity(id)
    const now = serverNow()
    return record && record.start <= now && now < end(record) ? record : undefined
  }

  /** Calls back when one of the activities changes, or only when one of the fields does. */
  onActivityModify(
    ids: string | readonly string[],
    fields: readonly string[] | null | undefined,
    callback: ActivityCallback,
    context?: unknown,
    disposables?: Disposable[] | null,
  ): Disposable {
    return this.changes.add(ids, fields, callback, context, disposables)
  }

  /** Calls back with the names of the fields whose time has come. */
  onActivityTimer(
    ids: string | readonly string[],
    fields: readonly string[] | null | undefined,
    callback: ActivityCallback,
    context?: unknown,
    disposables?: Disposable[] | null,
  ): Disposable {
    return this.times.add(ids, fields, callback, context, disposables)
  }

  /** Takes in the cached list. With `force` everybody hears of it. */
  initActMap(force = false): void {
    const before = this.rounds
    const now: Rounds = new Map()
    for (const record of getActivities()) {
      const rounds = now.get(record.id)
      if (rounds) rounds.push(record)
      else now.set(record.id, [record])
    }
    this.rounds = now
    this.version = ActListVersion.acv = cache.get(listKey, 'v', 0)
    const changed = new Set(force || !before ? now.keys() : [...changedIds(before, now), ...this.untold])
    this.untold.clear()
    for (const id of changed) if (now.has(id)) void prepareActivity(id)
    for (const id of changed) this.tell(id)
    this.times.checkSoon()
  }

  /** Views that stay may keep their callbacks for the next player. */
  end(): void {
    this.rounds = null
    this.version = ActListVersion.acv = 0
    this.untold.clear()
    this.times.stop()
  }

  private roundsOf(id: string): readonly ActivityRecord[] {
    return this.rounds?.get(id) ?? []
  }

  private tell(id: string, fields?: readonly string[]): void {
    for (const watch of this.changes.of(id)) {
      const isMeant = !fields || !watch.fields || watch.fields.some((field) => fields.includes(field))
      if (isMeant && !watch.isGone) guard(() => watch.callback.call(watch.context))
    }
  }

  private listChanged(delta: ListDelta): void {
    const version = cache.get<number | undefined>(listKey, 'v')
    if (version !== undefined && version !== ActListVersion.acv) {
      for (const key of Object.keys(delta.l ?? {}))
        if (key.startsWith(one)) this.untold.add(key.slice(one.length))
      void this.fetchList(version)
    } else if (delta.l) this.recordsChanged(delta.l)
  }

  /** Asks for the list, though nobody has told of a change. */
  async fetchList(version = ActListVersion.acv): Promise<void> {
    // Changes that come meanwhile must not ask again.
    ActListVersion.acv = version
    const reply = await socketRequest('ac.a')
    // A later version has asked for its own list.
    if (ActListVersion.acv !== version) return
    if (isReply(reply)) {
      cache.set(listKey, reply)
      this.initActMap()
    } else {
      // The server must not believe that the client has a list it never got.
      ActListVersion.acv = this.version
    }
  }

  private recordsChanged(changes: Record<string, Record<string, unknown>>): void {
    for (const [key, change] of Object.entries(changes)) {
      if (key.startsWith(one)) {
        const fields = Object.keys(change ?? {}).map((name) => name.replace(/^@s\./, ''))
        this.tell(key.slice(one.length), fields)
      } else reportStrayChange(key, changes)
    }
    this.times.checkSoon()
  }
}

function changedIds(before: Rounds, now: Rounds): string[] {
  return [...new Set([...now.keys(), ...before.keys()])].filter((id) => {
    const [old, fresh] = [before.get(id), now.get(id)]
    if (old?.length !== 1 || fresh?.length !== 1) return true
    return !objects.isMatch(compared(old[0]), compared(fresh[0]))
  })
}

function compared(record: ActivityRecord): object {
  return movingEnds.has(record.id) ? { ...record, end: 0, awardEnd: 0 } : record
}

/** The server sends a new list instead of adding and deleting activities. */
function reportStrayChange(key: string, changes: object): void {
  const text = key.startsWith('@d')
    ? '服务端说不会单独删除活动'
    : key.startsWith('@a')
      ? '服务端说不会单独添加活动'
      : '?'.repeat(25)
  console.error(text, changes)
  void uploadLog(text + JSON.stringify(changes))
}

export const ActivityManager = new Activities()

onSessionEnd(() => ActivityManager.end())
