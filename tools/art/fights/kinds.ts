import type { MovieKind } from '../recipes'
import { hit, missile } from './blows'
import { death, flight, heal, leave, reborn } from './ends'
import { backdrop, emblem, ground, sign } from './grounds'
import { charge, formation, rage, shield, torch } from './shields'
import { beam, cast, doom, drawn, lance, press, pressed, rain, ready, trail } from './ultimates'

/** What moves in fights. */
export const fightKinds: Record<string, MovieKind> = {
  hit: { fields: 'sect power drop size', make: hit },
  missile: { fields: 'sect mark size', make: missile },
  trail: { fields: 'sect size', make: trail },

  death: { fields: 'size', make: death },
  escape: { fields: 'size', make: flight },
  leave: { fields: 'size', make: leave },
  reborn: { fields: 'size', make: reborn },
  heal: { fields: 'size', make: heal },

  charge: { fields: 'sect size', make: charge },
  shield: { fields: 'sect mark drop size', make: shield },
  rage: { fields: 'colour drop size', make: rage },
  torch: { fields: 'colour size', make: torch },
  formation: { fields: 'sect power size', make: formation },

  ground: { fields: 'sect size', make: ground },
  sectEmblem: { fields: 'sect size', make: emblem },
  sectSign: { fields: 'sect size', make: sign },
  backdrop: { fields: 'sect', make: backdrop },

  cast: { fields: 'sect mark size', make: cast },
  drawn: { fields: 'sect size', make: drawn },
  lance: { fields: 'sect size', make: lance },
  press: { fields: 'sect size', make: press },
  rain: { fields: 'sect power size', make: rain },
  beam: { fields: 'sect size', make: beam },
  doom: { fields: '', make: doom },

  ready: { fields: 'sect power size', make: ready },
  pressed: { fields: 'size', make: pressed },
}
