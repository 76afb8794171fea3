/** Runs in the page of the built game: what the player doesn't see of it. */

declare const ombrel: any

/** The rules behind all badges that are lit: those that count for nothing but themselves. */
export function litRules(): string[] {
  const { RedPointManager, RedPointGroup } = ombrel
  const lit = RedPointManager.rules.filter((rule: any) => rule.visible && !(rule instanceof RedPointGroup))
  return [...new Set<string>(lit.map(({ name }: any) => name))]
}

/** What the game asks its server: so taps which change nothing on the screen are seen to do something. */
export const requests = { asked: 0, answered: 0 }

export function countRequests(): void {
  const socket = ombrel.getSocket()
  const request = socket.request.bind(socket)
  socket.request = (...args: unknown[]) => {
    requests.asked++
    const answer: Promise<unknown> = request(...args)
    const end = () => {
      requests.answered++
      // On a busy machine slow answers would add up until the game takes its connection for lost.
      ombrel.put('activate_change')
    }
    answer.then(end, end)
    return answer
  }
}

/** On a busy machine nothing may have been drawn since the last look. */
export async function nextFrames(): Promise<void> {
  for (let frames = 0; frames < 3; frames++) await new Promise(requestAnimationFrame)
}
