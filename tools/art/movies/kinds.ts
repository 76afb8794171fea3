import type { MovieKind } from '../recipes'
import * as banners from './banners'
import * as cells from './cells'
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
  arrival: { fields: '', make: banners.arrival },
  coming: { fields: '', make: banners.coming },
  felled: { fields: '', make: banners.felled },
  outcome: { fields: 'mark size', make: banners.outcome },
  freed: { fields: 'size', make: banners.freed },
  gleaming: { fields: 'colour size', make: cells.gleaming },
  landing: { fields: 'colour size', make: cells.landing },
  chest: { fields: 'size', make: cells.chest },
  exchange: { fields: 'colour size', make: cells.exchange },
  aura: { fields: 'colour size', make: effects.aura },
}
