import { socketRequest } from '../../core/net/requests'

/** What the way into the game sets going in parts of it that stand above; each puts its own here when it is loaded. */
export const enterPorts = {
  /** What world events are on. */
  getEventInfo: (): Promise<unknown> => socketRequest('gw.b'),
}
