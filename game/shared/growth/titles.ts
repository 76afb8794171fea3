import type { TitleRecord } from './holdings'
import { titleNew } from './rows/honours'

/** Titles that are collected piece by piece are listed from the start; the first few may be complete. */
export function collectionTitles(complete = 0): TitleRecord[] {
  return Object.values(titleNew)
    .filter(({ need }) => need)
    .map(({ id, need }, at) => {
      const obtained = at < complete
      return { cId: id, use: 0, get: obtained ? 1 : 0, need: obtained ? need!.split('~').map(Number) : [] }
    })
}
