import { DAY, HOUR } from '../game/shared/time'

/** The game server's own time: real time, moved and stretched as a test or an operator wishes. */
export class ServerClock {
  private base = Date.now()
  private real = Date.now()
  private rate = 1

  /** Milliseconds since the epoch. */
  now(): number {
    return this.base + (Date.now() - this.real) * this.rate
  }

  /** Whole seconds, the unit of every time in the protocol. */
  get seconds(): number {
    return Math.floor(this.now() / 1000)
  }

  get speed(): number {
    return this.rate
  }

  /** Jump to `now` (ms) and/or run `speed` times as fast from here on. */
  set(to: { now?: number; speed?: number }): void {
    const now = to.now ?? this.now()
    this.base = now
    this.real = Date.now()
    this.rate = to.speed ?? this.rate
  }

  advance(ms: number): void {
    this.set({ now: this.now() + ms })
  }
}

/** Hours by which the game's time is ahead. */
export const ZONE = 8

/** Start of the game day, in seconds; days turn at midnight of the server's time zone. */
export function dayStart(seconds: number, zone: number): number {
  const local = seconds + zone * HOUR
  return Math.floor(local / DAY) * DAY - zone * HOUR
}

export const nextDay = (seconds: number, zone: number): number => dayStart(seconds, zone) + DAY

/** Counts weeks; they begin with the game day of a Monday. */
export function weekOf(seconds: number, zone: number): number {
  // The count of seconds began on a Thursday.
  return Math.floor((seconds + zone * HOUR + 3 * DAY) / (7 * DAY))
}
