import { localStorage } from '../../../engine/host/storage'

/** Everything a role keeps on the device lies under its own prefix. */
function playerPrefix(uId: number): string {
  return `sr-1_${uId}`
}

/** The activity tables that a role has fetched; it can fetch them again. */
export function dropActivityConfigs(uId: number): void {
  localStorage.removeItem(`${playerPrefix(uId)}-daoshuaMap`)
}
