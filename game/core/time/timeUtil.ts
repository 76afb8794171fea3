import * as day from './gameDay'
import * as schedule from './schedule'
import { serverNow, setServerTime } from './serverClock'
import * as texts from './timeTexts'
import * as zone from './zone'

/** The client's only clock for the rules of the game, and all that is read from it. Times are server seconds. */
export const TimeUtil = {
  setServerTime,
  getNow: serverNow,
  ...day,
  ...zone,
  ...schedule,
  ...texts,

  /** The servers' offset from UTC in hours. */
  get zone(): number {
    return zone.serverZone.hours
  },
  set zone(hours: number) {
    zone.serverZone.hours = hours
  },
}
