import type { MovieKind } from '../recipes'
import * as effects from './effects'
import * as titles from './titles'
import { walker } from './walker'

/** What moves in windows and before scenes. */
export const movieKinds: Record<string, MovieKind> = {
  appear: { fields: 'colour size', make: effects.appear },
  burst: { fields: 'colour size', make: effects.burst },
  glow: { fields: 'colour size', make: effects.glow },
  spin: { fields: 'colour size', make: effects.spin },
  rise: { fields: 'colour size words', make: effects.rise },
  stroke: { fields: 'colour size icon words', make: titles.brushStroke },
  slash: { fields: 'colour size', make: effects.slash },
  walk: { fields: 'colour size', make: walker },
  loading: { fields: 'colour size', make: titles.loading },
  petals: { fields: 'colour', make: titles.petals },
  mist: { fields: 'colour', make: titles.drifting },
  aura: { fields: 'colour size', make: effects.aura },
}
