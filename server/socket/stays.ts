/** What a stay needs of the connection that the place was entered on. */
interface Line {
  send(type: string, data: object): void
}

/**
 * By which connection each player is in the place where he is: the game's own, or that of a cross server beside it. The
 * fights know who is where; here they reach him, and hear when his connection breaks.
 */
export class Stays {
  /** Told of a player who is still there, but on no connection. Coming back is entering again. */
  onLost: (uId: number) => void = () => {}
  private readonly lines = new Map<number, Line>()

  /** The player enters a place, or comes back to it; a place he was in before is told nothing any more. */
  begin(uId: number, line: Line): void {
    this.lines.set(uId, line)
  }

  push(uId: number, type: string, data: object): void {
    this.lines.get(uId)?.send(type, data)
  }

  lose(lost: Line): void {
    for (const [uId, line] of this.lines) {
      if (line !== lost) continue
      this.lines.delete(uId)
      this.onLost(uId)
    }
  }
}
