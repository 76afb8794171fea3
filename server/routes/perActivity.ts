import type { Route } from './route'

/** Requests that events share, each with its own answer: the client names the activity as `type`. */
const special = new Map<string, Route>()

/** Says how an activity answers a shared request; called once, beside the feature's routes. */
export function answers(route: string, activity: string | readonly string[], handler: Route): void {
  for (const id of [activity].flat()) special.set(`${route} ${id}`, handler)
}

/** The shared request itself: whoever has not said otherwise is answered as competitions are. */
export const perActivity =
  (route: string, others: Route): Route =>
  (call) =>
    (special.get(`${route} ${call.params.text('type')}`) ?? others)(call)
