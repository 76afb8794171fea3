/** Who meets on the cliff, as the fight shows them later on. */
export const tyrant = 'man grown red loose beard fierce sword'
export const masters = [
  'man old gold bald monk beard calm staff',
  'man old sky knot beard stern sword',
  'woman old grey knot bare stern sword',
  'man old earth wild beard merry gourd',
  'man grown paper loose bare shaven stern sword',
  'woman grown plum bun smirk fan',
]
export const companion = 'woman young red twin bare smirk'
