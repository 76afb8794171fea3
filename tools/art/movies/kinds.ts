import type { MovieKind } from '../recipes'
import * as air from './air'
import * as banners from './banners'
import * as cells from './cells'
import * as effects from './effects'
import * as gleams from './gleams'
import * as hoards from './hoards'
import * as people from './people'
import * as titles from './titles'
import { walker } from './walker'

/** What moves in windows and before scenes. */
export const movieKinds: Record<string, MovieKind> = {
  appear: { fields: 'colour size', make: effects.appear },
  burst: { fields: 'colour size', make: effects.burst },
  glow: { fields: 'colour size', make: effects.glow },
  spin: { fields: 'colour size', make: effects.spin },
  rise: { fields: 'colour size words', make: effects.rise },
  stroke: { fields: 'colour size thing of words', make: titles.brushStroke },
  walk: { fields: 'colour size', make: walker },
  loading: { fields: 'colour size', make: titles.loading },
  petals: { fields: 'colour', make: titles.petals },
  mist: { fields: 'colour', make: titles.drifting },
  arrival: { fields: '', make: banners.arrival },
  coming: { fields: '', make: banners.coming },
  challenger: { fields: '', make: banners.challenger },
  faceOff: { fields: '', make: banners.faceOff },
  felled: { fields: '', make: banners.felled },
  outcome: { fields: 'mark size', make: banners.outcome },
  freed: { fields: 'size', make: banners.freed },
  gleaming: { fields: 'colour size wide', make: gleams.gleaming },
  sweep: { fields: 'colour size wide', make: gleams.sweep },
  filled: { fields: 'colour size wide', make: gleams.filled },
  comet: { fields: 'colour size', make: gleams.comet },
  gather: { fields: 'colour size', make: gleams.gather },
  finger: { fields: 'colour', make: people.finger },
  somebody: { fields: 'look! size', make: people.somebody },
  smithy: { fields: 'size', make: people.smithy },
  master: { fields: 'colour size look', make: people.master },
  trial: { fields: 'colour size', make: people.trial },
  drawnFree: { fields: 'of', make: people.drawnFree },
  blizzard: { fields: '', make: air.blizzard },
  clap: { fields: 'colour size', make: air.clap },
  lanterns: { fields: 'size', make: air.lanterns },
  prize: { fields: 'thing of words colour size', make: air.prize },
  circling: { fields: 'colour size', make: air.circling },
  landing: { fields: 'colour size', make: cells.landing },
  graded: { fields: 'colour size', make: cells.graded },
  rubble: { fields: 'size', make: cells.rubble },
  chest: { fields: 'size', make: cells.chest },
  readyChest: { fields: 'of size', make: cells.readyChest },
  exchange: { fields: 'colour size', make: cells.exchange },
  find: { fields: 'thing of words colour size', make: hoards.find },
  armsCase: { fields: 'of size', make: hoards.armsCase },
  caseLight: { fields: 'size', make: hoards.caseLight },
  aura: { fields: 'colour size', make: effects.aura },
}
