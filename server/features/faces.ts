import type { AvatarSkin } from '../../game/shared/avatar'
import { expressions } from '../../game/shared/expressions'

const { calm, stern, smirk, merry, weary } = expressions
const looks = [0, 1, 2, 3, 4, 5].flatMap((n) =>
  [smirk, calm, merry, stern, weary].flatMap((mood) => mood.slice(n, n + 1)),
)

/** What else is special about somebody. The lists are of different lengths, so that it is long until a face returns. */
const rest: Record<number, Record<'hair' | 'beard' | 'decorate', readonly number[]>> = {
  1: {
    hair: [2, 4, 1, 6, 10, 8, 3, 9, 12, 5, 7],
    beard: [0, 1, 0, 3, 0, 2, 0],
    decorate: [0, 0, 0, 1, 0, 0, 0, 0, 6],
  },
  2: { hair: [3, 6, 1, 7, 5, 2, 8, 10, 4, 9], beard: [0], decorate: [0, 0, 2, 0, 0, 5, 0] },
}

/** The n-th face for that sex, of parts that agree. */
export function playerFace(n: number, sex: number): AvatarSkin {
  const nth = (list: readonly number[]) => list[n % list.length]!
  const { hair, beard, decorate } = rest[sex]!
  const [eye, eyebrow, mouth] = looks[n % looks.length]!
  const jaw = nth(sex === 1 ? [1, 2, 5, 4, 3] : [5, 1, 4, 2])
  const nose = nth(sex === 1 ? [1, 4, 6, 2, 5, 3] : [3, 1, 6, 3, 5])
  return [sex, eye, nth(hair), mouth, nose, jaw, nth(decorate), nth(beard), eyebrow]
}
