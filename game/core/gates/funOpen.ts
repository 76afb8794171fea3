import { callLater } from '../../../engine/time/frame'
import { cache } from '../../../framework/data/cache'
import { getConfig } from '../../../framework/data/tables'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { type Known, on, put } from '../../../framework/runtime/events'
import { findActivity, isActivityOpen } from '../activity/activityList'
import type { SwitchName } from '../const/switches'
import { getUserField } from '../player/userField'
import { serverNow } from '../time/serverClock'
import { registerGlobal } from '../util/registerGlobal'
import { setShownInLayout } from '../view/layout'
import { followClock } from './activityWindow'
import { isEntranceOpen } from './entrances'
import { groupEntry, type SwitchEntry, switchTable } from './switchTable'

/** A switch, or the activity id under which a competition has joined. */
type Name<T extends string> = Known<T, SwitchName>
type UIPart = Parameters<typeof setShownInLayout>[0]
type Told = (isOpen: boolean) => unknown

/** Whether a feature is open for the player now, as far as the server and its activities have a say. */
class FunOpen {
  private readonly openMap: Map<string, SwitchEntry> = switchTable((name) => this.isOpen1(name))

  has<T extends string>(name: Name<T>): boolean {
    return this.openMap.has(name)
  }

  isOpen<T extends string>(name: Name<T>): boolean {
    return !!this.openMap.get(name)?.isOpen()
  }

  /** The same, where the feature also has a switch of its own beside its activity. */
  isOpen1<T extends string>(name: Name<T>): boolean {
    const ownSwitch = this.openMap.get(`${name}Onoff`)
    return (!ownSwitch || !!ownSwitch.isOpen()) && this.isOpen(name)
  }

  isInAct<T extends string>(name: Name<T>, useOpen = false, useAwardEnd = false): boolean {
    return isActivityOpen(this.openMap.get(name)?.funName, useOpen, useAwardEnd)
  }

  /** Shows and hides a part, or tells a function, now and whenever the answer may have changed. */
  watch<T extends string>(name: Name<T>, target: Told | UIPart): Disposable {
    const tell = typeof target === 'function' ? target : (shown: boolean) => setShownInLayout(target, shown)
    tell(this.isOpen(name))
    return this.watch1(name, tell)
  }

  /** The same without the first time. */
  watch1<T extends string>(name: Name<T>, tell: Told): Disposable {
    let handles: Disposable[] = []
    const run = () => {
      if (handles.length) tell(this.isOpen(name))
    }
    // Whatever changes the list goes on to change more of what the answer depends on.
    const runLater = () => callLater(run)
    const { block } = this.openMap.get(name) ?? {}
    if (block === 'User.getInfo') on('fun_open_userInfo', run, handles)
    else if (block) {
      cache.onChange(block, runLater, null, handles)
      cache.onCache(block, runLater, null, handles)
      on('Activity_Over', runLater, handles)
      on('user_lv_change', runLater, handles)
    }
    return {
      dispose: () => {
        handles = dispose(handles)
      },
    }
  }

  /** Adds a competition, or a group of them with the entrance that they share. */
  registerFun(name: string, kind: 'activity' | 'activitys', list: string[] = [], entrance?: string): void {
    if (this.has(name)) return
    if (kind === 'activity')
      this.openMap.set(name, {
        isOpen: () => isCompetitionOpen(name),
        block: 'Activity.getList',
        funName: name,
      })
    else if (kind === 'activitys')
      this.openMap.set(
        name,
        groupEntry(list, (each) => this.isOpen1(each), entrance),
      )
  }
}

function isCompetitionOpen(id: string): boolean {
  const record = findActivity(id)
  if (!record || !isEntranceOpen(id)) return false
  const rounds = getConfig<{ round: number }[]>('activity_rank_json', `${id}.list`, [])
  const now = serverNow()
  return (
    rounds.some(({ round }) => round === record.cId) &&
    record.start < now &&
    now < (record.awardEnd ?? Number.NaN)
  )
}

export const funOpen = new FunOpen()

/** Tells when the server switched something in the player's record. */
export function installFunOpen(): void {
  registerGlobal('funOpen', funOpen)
  followClock()
  const read = () => [getUserField('refuse'), getUserField('moduleOff')]
  let known: unknown[] = []
  cache.onCache('User.getInfo', () => {
    known = read()
  })
  cache.onChange('User.getInfo', () => {
    const before = known
    known = read()
    if (known.some((value, i) => value !== before[i])) put('fun_open_userInfo')
  })
}
