/** A part that the skin gives a view under a name put together here: one of several alike, or of two sides. */
export const partOf = <T>(view: object, name: string): T | undefined =>
  (view as Record<string, T | undefined>)[name]
