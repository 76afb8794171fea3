import { onSessionEnd } from '../session/onSessionEnd'
import { store, storedList } from '../util/stored'

/** Offers that wait for their moment, by name. Whoever leaves before has not seen them, and is to get them again. */
const waiting = 'waitingOffers'
/** In this session. */
const made = new Set<string>()
onSessionEnd(() => made.clear())

export function noteOffer(name: string): void {
  made.add(name)
  const names = storedList<string>(waiting)
  if (!names.includes(name)) store(waiting, [...names, name])
}

export function forgetOffer(name: string): void {
  const names = storedList<string>(waiting)
  if (names.includes(name))
    store(
      waiting,
      names.filter((each) => each !== name),
    )
}

/** It was made in an earlier session, and the player left before its moment came. */
export const wasOfferMissed = (name: string): boolean =>
  !made.has(name) && storedList<string>(waiting).includes(name)
