import { resources } from '../../engine/resource/resourceManager'
import { setClock } from '../../engine/time/clock'
import { cache } from '../../framework/data/cache'
import { getLocale } from '../../framework/data/locale'
import { put } from '../../framework/runtime/events'
import type { UserRecord } from '../shared/userRecord'
import { beginSession } from './session/onSessionEnd'
import { setServerTime } from './time/serverClock'

/** For tests of the core services: a clock that only they move, the game's texts and a player. */
export const testClock = {
  ms: 0,
  /** Server seconds from now on. */
  set(seconds: number): void {
    setClock(() => testClock.ms)
    setServerTime(seconds)
  },
}

const mainTexts = import.meta.glob<Record<string, string>>(
  ['../resource/locate/zh_cn/main.json', '../resource/locate/zh_cn/main/*.json'],
  { eager: true, import: 'default' },
)

export function useTexts(): void {
  getLocale().add(Object.assign({ module: 'main' }, ...Object.values(mainTexts)))
}

/** One player leaves, and the next comes in. */
export function changePlayer(): void {
  put('dispose_game')
  beginSession()
}

export function playAs(record: Partial<UserRecord>): UserRecord {
  beginSession()
  cache.set('User.getInfo', { i: record })
  return record as UserRecord
}

/** A config table for this test file; the first reading settles it. */
export function setTable(name: string, rows: object): void {
  const file = `${name}_json`
  resources.keep({ name: file, url: file, type: 'json', root: '' }, rows)
}
