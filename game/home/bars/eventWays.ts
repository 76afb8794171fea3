import { events } from '../../core/activity/eventCatalogue'
import { OpenModule } from '../../core/openers/openModule'

/** Where an announced event leads, by its name in the strip. */
export function openEvent(type: string): void {
  if (type === 'wlks') void OpenModule.openRankActivity()
  else if (type === 'crossRankActivity') void OpenModule.openRankActivity('cross')
  else events.find((event) => event.type === type)?.open(OpenModule)
}
