/** Who meets on the cliff, as the fight shows them later on. */
export const tyrant = 'man grown red loose beard fierce sword tyrant'
export const masters = [
  'man old gold bald monk beard calm staff sweeper',
  'man old sky knot beard stern sword abbot',
  'woman old grey knot bare stern sword nun',
  'man old earth wild beard merry gourd tramp',
  'man grown white sky loose bare shaven stern sword peak',
  'woman grown plum bun smirk fan hostess',
]
export const companion = 'woman young red twin bare smirk guide'
