/** One hour of 2021 whose fights and messages are not to be shown any more; server seconds. */
const [from, until] = [1_627_909_200, 1_627_912_800]

export function isInExcludedHour(seconds: number): boolean {
  return from <= seconds && seconds <= until
}
