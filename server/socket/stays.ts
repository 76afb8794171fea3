import type { Player } from '../world/player'

/** What a stay needs of the connection that the place was entered on. */
interface Line {
  send(type: string, data: object): void
}

interface Listener {
  /** The connection is gone. The player is still there, and may come back with a new one. */
  lost?(): void
  ended?(): void
}

/** A player in a place, from entering to leaving, on one connection after the other. */
export class Stay {
  private readonly listeners: Listener[] = []
  private isOver = false

  constructor(
    readonly player: Player,
    readonly place: string,
    private line: Line | undefined,
    private readonly remove: (stay: Stay) => void,
  ) {}

  get isConnected(): boolean {
    return this.line !== undefined
  }

  /** Goes to the connection that the place was entered on, be it that of a cross server. */
  push(type: string, data: object): void {
    this.line?.send(type, data)
  }

  hear(listener: Listener): void {
    this.listeners.push(listener)
  }

  goOn(line: Line): void {
    this.line = line
  }

  lose(line: Line): void {
    if (this.line !== line) return
    this.line = undefined
    for (const { lost } of this.listeners) lost?.()
  }

  /** Leaving twice is leaving once. */
  end(): void {
    if (this.isOver) return
    this.isOver = true
    this.remove(this)
    for (const { ended } of this.listeners) ended?.()
  }
}

/** Who is where. A player is in one place at a time. */
export class Stays {
  private readonly byPlayer = new Map<number, Stay>()

  /** Whoever comes back to where they are goes on there; elsewhere they leave first. */
  begin(player: Player, place: string, line: Line): Stay {
    const former = this.of(player.i.uId)
    if (former?.place === place) {
      former.goOn(line)
      return former
    }
    former?.end()
    const stay = new Stay(player, place, line, ({ player }) => this.byPlayer.delete(player.i.uId))
    this.byPlayer.set(player.i.uId, stay)
    return stay
  }

  of(uId: number): Stay | undefined {
    return this.byPlayer.get(uId)
  }

  in(place: string): Stay[] {
    return [...this.byPlayer.values()].filter((stay) => stay.place === place)
  }

  /** A connection is gone. */
  lose(line: Line): void {
    for (const stay of this.byPlayer.values()) stay.lose(line)
  }
}
