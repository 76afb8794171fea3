import type { LayerRules } from '../../../framework/list/fastGroupManager'
import { FastList as FrameworkFastList } from '../../../framework/list/fastList'

const rules: LayerRules = { knowsMovies: true, compLayerIndex: 1 }

/** The game's fast list: movies lie among the pictures, and components right above these. */
export class FastList extends FrameworkFastList {
  protected override get layerRules(): LayerRules {
    return rules
  }
}
