import type { Call, Route } from './route'

/** Requests that events share, each with an answer of its own but the same fields: the client names the activity as `type`. */
const special = new Map<string, Route>()

/** Says how an activity answers a shared request; called once, beside the feature's routes. */
export function answers(route: string, activity: string | readonly string[], handler: Route): void {
  for (const id of [activity].flat()) special.set(`${route} ${id}`, handler)
}

/** The shared request itself: whoever has not said otherwise is answered as competitions are. */
export const perActivity =
  <A extends object>(route: string, others: (call: Call) => A) =>
  (call: Call): A =>
    ((special.get(`${route} ${call.params.text('type')}`) as typeof others) ?? others)(call)
