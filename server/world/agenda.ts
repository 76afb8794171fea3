import { DAY } from '../../game/shared/time'
import { dayStart, ZONE } from '../clock'
import type { Game } from '../routes/route'

/** What may be due, by kind, with what must be known then. Features add theirs beside the code that acts on it. */
// biome-ignore lint/suspicious/noEmptyInterface: features fill it
export interface Due {}

type Kind = keyof Due & string
type Act<K extends Kind> = (data: Due[K], game: Game) => void

export interface Entry<K extends Kind = Kind> {
  /** Server seconds. */
  time: number
  kind: K
  data: Due[K]
}

/** What happens at its time whether anybody is there or not. It is saved, and made up for after a restart. */
export class Agenda {
  private static readonly acts = new Map<string, Act<Kind>>()

  /** Says what a kind of entry does; called once, where the feature's file is loaded. */
  static on<K extends Kind>(kind: K, act: Act<K>): void {
    Agenda.acts.set(kind, act as unknown as Act<Kind>)
  }

  private static readonly rounds = new Map<Kind, number>()

  /**
   * The same for what comes back by itself, every so many seconds of a day that begins at midnight. If the server rested
   * at midnight, what belongs there happens once when it is back.
   */
  static every(seconds: number, kind: Kind, act: (game: Game) => void): void {
    Agenda.rounds.set(kind, seconds)
    Agenda.on(kind, (_, game) => act(game))
  }

  private waiting: Entry[] = []

  /** What has to be kept over a restart. What comes within the day anyway would only have the world saved each time. */
  get entries(): readonly Entry[] {
    return this.waiting.filter(({ kind }) => (Agenda.rounds.get(kind) ?? DAY) >= DAY)
  }

  at<K extends Kind>(time: number, kind: K, data: Due[K]): void {
    this.waiting.push({ time, kind, data })
  }

  /** Takes back what has not happened yet. */
  cancel<K extends Kind>(kind: K, which: (data: Due[K]) => boolean): void {
    this.waiting = this.waiting.filter((entry) => entry.kind !== kind || !which(entry.data as Due[K]))
  }

  awaits(kind: Kind): boolean {
    return this.waiting.some((entry) => entry.kind === kind)
  }

  restore(entries: readonly Entry[]): void {
    this.waiting = [...entries]
  }

  /**
   * Does what is due, in order of time; false when nothing was. What that puts on the agenda has its turn at the next run
   * at the earliest.
   */
  run(game: Game): boolean {
    const now = game.clock.seconds
    const due = this.waiting.filter(({ time }) => time <= now)
    if (due.length) this.waiting = this.waiting.filter(({ time }) => time > now)
    this.planRounds(now)
    if (!due.length) return false
    for (const { kind, data } of due.sort((a, b) => a.time - b.time)) {
      try {
        Agenda.acts.get(kind)?.(data, game)
      } catch (error) {
        // One feature's failure must not keep the others waiting.
        console.error(`${kind} failed:`, error)
      }
    }
    return true
  }

  private planRounds(now: number): void {
    const planned = new Set(this.waiting.map(({ kind }) => kind))
    const midnight = dayStart(now, ZONE)
    for (const [kind, seconds] of Agenda.rounds)
      if (!planned.has(kind))
        this.at(midnight + seconds * (1 + Math.floor((now - midnight) / seconds)), kind, {})
  }
}
