import { put } from '../../../framework/runtime/events'
import { onSessionEnd } from '../session/onSessionEnd'
import { GREEN } from './colours'
import { colorHtml } from './format'

/** The events of the game's own links. A link among a player's words must not set anything else going. */
const linkEvents = new Set<string>()
onSessionEnd(() => linkEvents.clear())

/** A link that stands for a bus event. */
export function eventLinkHtml(text: string, event: string): string {
  linkEvents.add(event)
  return ` <a href='event:${event}'>${colorHtml(`<u>${text}</u>`, GREEN)}</a> `
}

/** For the tap on such a link, with the text of the label's link event. */
export function putLinkEvent(event: string): void {
  if (linkEvents.has(event)) put(event)
}
