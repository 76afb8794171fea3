import { Refusal, Status } from '../refusal'

const MOST_WAITING = 50

/**
 * For what takes long, on threads that saving needs too: each address has one after the other, so that whoever asks a
 * thousand times lets others pass.
 */
export class Turns {
  private readonly lines = new Map<string, { last: Promise<unknown>; length: number }>()

  async take<T>(address: string, act: () => Promise<T>): Promise<T> {
    const line = this.lines.get(address) ?? { last: Promise.resolve(), length: 0 }
    if (line.length >= MOST_WAITING) throw new Refusal(Status.failed, '登录过于频繁，请稍后再试')
    this.lines.set(address, line)
    line.length++
    const turn = line.last.then(act)
    line.last = turn.catch(() => {})
    try {
      return await turn
    } finally {
      if (!--line.length) this.lines.delete(address)
    }
  }
}
