/** Runs in the page of the built game: what the player doesn't see of it. */

declare const ombrel: any

/** The rules behind all badges that are lit: those that count for nothing but themselves. */
export function litRules(): string[] {
  const { RedPointManager, RedPointGroup } = ombrel
  const lit = RedPointManager.rules.filter((rule: any) => rule.visible && !(rule instanceof RedPointGroup))
  return [...new Set<string>(lit.map(({ name }: any) => name))]
}

/** Counts what the game asks its server, so that taps which change nothing on the screen are seen to do something. */
export function countRequests(): void {
  const socket = ombrel.getSocket()
  const request = socket.request.bind(socket)
  Object.assign(globalThis, { asked: 0 })
  socket.request = (...args: unknown[]) => {
    ;(globalThis as any).asked++
    return request(...args)
  }
}
