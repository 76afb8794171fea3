import { socketRequest } from '../../core/net/requests'
import { guideOpeners } from '../../core/openers/guideOpeners'
import { openerPorts } from '../../core/openers/ports'

/** What the way into the game sets going in parts of it that stand above; each puts its own here when it is loaded. */
export const enterPorts = {
  /** Runs the guide that the player has not seen yet. `loaded` comes before it; `done` builds the home screen. */
  openGuide: async (done: (storyEnded?: boolean) => void, loaded: () => void): Promise<void> => {
    if (openerPorts.findBundle('guide')) return guideOpeners.openGuide(-1, done, loaded)
    loaded()
    done()
  },
  /** What world events are on. */
  getEventInfo: (): Promise<unknown> => socketRequest('gw.b'),
  /** Pictures of a sect's scene. */
  sectSceneRes: (_sect: number): string[] => [],
  initGotoPointer: (): void => {},
}
