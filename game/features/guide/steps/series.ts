import { onSessionEnd } from '../../../core/session/onSessionEnd'
import { GuideBit } from '../../../shared/guideBits'
import { formatSteps } from './formatSteps'
import type { GuideStep } from './guideStep'

/** The new player's guides in their order; `done` hears once that the home may come. */
export const series: {
  lists: Partial<Record<GuideBit, () => GuideStep[]>>
  done?: (storyEnded?: boolean) => void
} = { lists: {} }

export const guideArray = Object.values(GuideBit).filter((bit) => typeof bit === 'number')

const started = new Set<GuideBit>()

onSessionEnd(() => {
  started.clear()
  series.done = undefined
})

async function getStep(bit: GuideBit): Promise<GuideStep | undefined> {
  return (await formatSteps(series.lists[bit]?.() ?? [], bit)).first
}

/** Each guide begins once a login: those behind one that waits have begun before it, and must not come again. */
export async function startGuide(bit: GuideBit): Promise<void> {
  if (started.has(bit)) return
  started.add(bit)
  const first = await getStep(bit)
  first?.execute()
}

/** For whoever has no guide the game goes on all the same. */
export function endSeries(storyEnded?: boolean): void {
  const { done } = series
  series.done = undefined
  done?.(storyEnded)
}
