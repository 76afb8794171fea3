/**
 * The war of the sects, in seconds from its beginning: it is announced, can be looked at more closely, and whoever has come
 * for the place of a first disciple can be attacked a little after he has shown himself.
 */
export const warTimes = { notice: -18_000 + 120, detail: -1680, challenge: 120 } as const
