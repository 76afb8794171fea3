import { GuideBit } from '../../../shared/guideBits'
import { GuideRun } from './guideRun'
import type { GuideStep } from './guideStep'

/** The guide of the kitchen, which has no bit of its own. */
export const cookingGuide = 9999

type SkipRule = (steps: GuideStep[]) => void

/** The steps from `from` on, and before `to`, skip to the one at `target`. */
function skip(steps: GuideStep[], from: number, to: number, target: number): void {
  for (const step of steps.slice(from, to)) step.skipTo = steps[target]
}

const fightReport = 57
const storyEnd = 60

const skipRules: Record<number, SkipRule | undefined> = {
  [GuideBit.name]: (steps) => skip(steps, 0, -1, steps.length - 1),
  [GuideBit.fight2](steps) {
    skip(steps, 0, fightReport, fightReport)
    skip(steps, fightReport + 1, storyEnd, storyEnd)
  },
  // Waits for a dish, which may be done before anybody looks.
  [cookingGuide]: (steps) => skip(steps, 2, 3, steps.length - 3),
}

/** Links a list. Callers go on in a later turn, as if its parts had to be loaded. */
export async function formatSteps(
  steps: GuideStep[],
  guideId = 0,
  run = new GuideRun(),
): Promise<{ first?: GuideStep; last?: GuideStep }> {
  for (const [i, step] of steps.entries()) {
    step.run = run
    step.next = steps[i + 1]
  }
  skipRules[guideId]?.(steps)
  return { first: steps[0], last: steps.at(-1) }
}
