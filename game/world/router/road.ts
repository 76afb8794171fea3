import { bundleLoader } from '../../core/openers/bundles'
import type { BundleLoader, Exports } from '../../core/openers/openerPorts'
import type { FightDelegate } from '../delegates/fightDelegate'
import type { Journey } from './journey'

/** A wish to be somewhere else. */
export interface Jump {
  key: string
  /** What follows the kind of place in the key. */
  parts: string[]
  done?: () => void
  /** Whom to attack there, for revenge (1) or to arrest him (2). */
  target?: number
  btype?: 1 | 2
}

export interface Road {
  /** False: the player may not go there; he has been told why. */
  check?(): boolean
  /** The kind of scene it leads to. Scenes lie above the world and are found by name, as features are. */
  scenes?: string
  isHere(now: FightDelegate): boolean
  /** What to do when the player is there already; otherwise he turns to the target. */
  stay?(now: FightDelegate): void
  /** Settles once it is known whether he got there. */
  enter(scenes: Exports, journey: Journey): Promise<unknown>
}

/** Nothing where this build has no such scenes; the player has been told then. */
export function findScenes(kind: string): BundleLoader | undefined {
  try {
    return bundleLoader(`scenes/${kind}`)
  } catch {
    return undefined
  }
}

/** Turns to the target of the jump; whoever waits hears only of a success. False: he could not be attacked. */
export async function engage(now: FightDelegate, { target, btype, done }: Jump): Promise<boolean> {
  if (!target) return true
  const isEngaged = !!(await now.fightTarget(target, btype))
  if (isEngaged) done?.()
  return isEngaged
}
