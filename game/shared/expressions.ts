/**
 * Names the moods under which matching faces are grouped. The table below is keyed by this union,
 * so a new mood does not compile without its list. Lists hold from two to six faces, so picks must
 * go by each list's length.
 */
export type Mood = 'calm' | 'stern' | 'smirk' | 'fierce' | 'merry' | 'weary' | 'dozing' | 'startled'

/** Eyes, brows and mouths that agree, by the numbers that players choose them with. */
export const expressions: Record<Mood, readonly [eye: number, eyebrow: number, mouth: number][]> = {
  calm: [
    [1, 1, 1],
    [8, 4, 1],
    [1, 4, 4],
    [8, 1, 5],
    [3, 1, 1],
    [4, 1, 4],
  ],
  stern: [
    [2, 2, 3],
    [1, 2, 3],
    [4, 1, 3],
    [7, 2, 3],
  ],
  smirk: [
    [7, 5, 2],
    [4, 5, 2],
    [1, 5, 2],
    [7, 1, 5],
  ],
  fierce: [
    [2, 2, 7],
    [4, 2, 3],
    [2, 2, 2],
    [9, 2, 2],
  ],
  merry: [
    [6, 3, 6],
    [3, 4, 6],
    [6, 5, 5],
    [8, 3, 5],
    [3, 5, 6],
  ],
  weary: [
    [5, 6, 3],
    [5, 6, 1],
    [5, 3, 3],
  ],
  dozing: [
    [6, 6, 1],
    [6, 3, 5],
  ],
  startled: [
    [3, 6, 7],
    [3, 5, 7],
  ],
}
