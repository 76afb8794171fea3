import type { Place } from './place'

/** A level of a sect's home, in one area. No sect has opened its gates yet. */
export function sectOf(_cId: number, _sId: number): Place | undefined {
  return undefined
}
