type Find<T> = (list: readonly T[]) => boolean

/** Looks for something that passes, first where the last one was: what waits for the player mostly still waits. */
export function finder<T>(passes: (each: T) => unknown): Find<T> {
  let last = 0
  return (list) => {
    const known = list[last]
    if (known !== undefined && passes(known)) return true
    last = list.findIndex(passes)
    return last >= 0
  }
}
