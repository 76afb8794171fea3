import { tr } from '../../../framework/data/locale'
import { screens } from '../session/screens'
import type { ModuleOpenOptions } from '../types/moduleOpenOptions'
import { ModuleOpener } from './moduleOpener'
import { type BundleLoader, type Exports, openerPorts } from './openerPorts'

/** What a feature needs; the name it is known by is the bundle's unless it has another one. */
export interface Feature extends Omit<ModuleOpenOptions, 'source' | 'name'> {
  bundle: string
  name?: string
}

/** A part of the game that this build does not have. */
class FeatureMissing extends Error {
  /** The player has been told, and nobody else needs to be. */
  readonly err = 400
  readonly status = this.err

  constructor(readonly bundle: string) {
    super(`This build has no feature "${bundle}"`)
  }
}

export const tellMissing = (): void => screens.tooltip(tr('main@notYet'))

/**
 * The bundle's loader. Where this build has none the player hears it and the opener ends here, so openers ask before
 * they change anything.
 */
export function bundleLoader(bundle: string): BundleLoader {
  const loader = openerPorts.findBundle(bundle)
  if (loader) return loader
  tellMissing()
  throw new FeatureMissing(bundle)
}

export async function openFeature({ bundle, ...needs }: Feature): Promise<Exports> {
  return ModuleOpener({ name: bundle, ...needs, source: bundleLoader(bundle) })
}
