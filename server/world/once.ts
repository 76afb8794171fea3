import { ANSWERS_KEPT } from '../../game/shared/payments'
import { type Player, playerHas } from './player'
import { copyOf, hasWritten } from './tracked'

/** What a request was answered, by the number that it carried. */
interface Answer {
  once: number
  route: string
  reply: object
}

declare module './player' {
  interface Player {
    answers: Answer[]
  }
}

playerHas(() => ({ answers: [] }))

/**
 * What costs something is done once, however often a client asks that has not heard the answer: it says so by the same
 * number, and is answered the same. The answers are saved with what was paid. Where nothing was done, as by a refusal,
 * nothing is kept either.
 */
export function once(
  { answers }: Player,
  route: string,
  number: number,
  act: () => object | undefined,
): object {
  const known = answers.find((answer) => answer.once === number && answer.route === route)
  if (known) return copyOf(known.reply)
  const reply = act() ?? {}
  if (!hasWritten()) return reply
  answers.push({ once: number, route, reply: copyOf(reply) })
  if (answers.length > ANSWERS_KEPT) answers.shift()
  return reply
}
