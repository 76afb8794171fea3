import type { MovieKind, PictureKind } from '../recipes'
import { townHouse } from './buildings'
import { town, townBridge, townView } from './ground'
import { meetingBottom, meetingBurst, meetingField, meetingRole, townBoat } from './meeting'

/** The town that players travel through. */
export const townKinds: Record<string, PictureKind> = {
  town: { fields: 'part! shape!', draw: town },
  townView: { fields: 'part', draw: townView },
  townHouse: { fields: 'part!', draw: townHouse },
  townBridge: { fields: '', draw: townBridge },
}

/** What happens there. */
export const townMovies: Record<string, MovieKind> = {
  meetingField: { fields: 'colour!', make: meetingField },
  meetingBurst: { fields: 'colour!', make: meetingBurst },
  meetingRole: { fields: '', make: meetingRole },
  meetingBottom: { fields: '', make: meetingBottom },
  townBoat: { fields: '', make: townBoat },
}
