import type { ControlAnswer, ControlCommand } from '../control'
import { CONTROL_PATH, type Script, scriptedUrl } from './script'

/** A game of its own for one test file in a page: nobody else's faults, clock or players reach it. */
export interface PageGame {
  /** Stands for the origin in all service addresses. */
  url: string
  /** Sets faults, the clock, players and pushes, and reads the request log. */
  control(command: ControlCommand): Promise<ControlAnswer>
  /** Address of a socket that answers by the script alone. */
  scripted(script: Script): string
}

export function pageGame(name: string): PageGame {
  const url = `${location.origin}/test/games/${name}`
  return {
    url,
    scripted: (script) => scriptedUrl(url, script),
    async control(command) {
      const answer = await fetch(url + CONTROL_PATH, { method: 'POST', body: JSON.stringify(command) })
      if (!answer.ok) throw new Error(await answer.text())
      return (await answer.json()) as ControlAnswer
    },
  }
}
