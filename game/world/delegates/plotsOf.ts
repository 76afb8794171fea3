import type { PlotGroup } from '../../shared/world/rows'

/** What is said in a place on one occasion, or in idle moments ("random"). */
export function plotsOf(all: readonly PlotGroup[] = [], kind: string | null, id: unknown): PlotGroup[] {
  if (kind === 'random') return all.filter(({ type }) => type?.normal || type?.hit)
  return all.filter(({ type }) => kind !== null && type?.[kind] === id)
}
