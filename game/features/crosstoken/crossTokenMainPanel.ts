/*
 * Sets up the screen of the pass and puts the map of its bosses into it. The map is a view of its
 * own, while the panel itself cares for the details shown on entry and for the pictures left
 * behind on exit.
 */
import type { Group } from '../../../engine/ui/group'
import { YumenPassManager } from '../../models/bosses/yumenPassManager'
import { PropId } from '../../shared/propIds'
import { EventMapPanel } from '../../world/events/eventMapPanel'
import { showDetailOnce } from '../../world/events/eventPages'
import { CrossTokenManager } from './crossTokenManager'
import { CrossTokenMapView } from './crossTokenMapView'

/** The pass: the map of its bosses, over the whole screen. */
export class CrossTokenMainPanel extends EventMapPanel {
  declare container: Group

  constructor() {
    super({
      activity: 'yumenPass',
      skin: 'FullCrossTokenMainSkin',
      name: 'main@yumenPass',
      ticket: PropId.cBticket,
      packs: '跨服令牌本礼包',
      getRevive: () => YumenPassManager.Instance.getBossRevive(),
    })
    // After the exit, the manager looks for this string to see whether the panel is back.
    this.name = 'CrossTokenMainPanel'
  }

  override onReady(): void {
    super.onReady()
    this.container.addChild(new CrossTokenMapView())
    const { Instance: manager } = YumenPassManager
    // The manager sets the flag before it opens the panel for a certain boss, and then no details
    // get in the way of his box.
    if (!manager.isBossInfoOpen) this.disposeArr.push(...showDetailOnce(manager, 'yumenPass'))
  }

  override onExit(): void {
    super.onExit()
    CrossTokenManager.onExit()
  }
}
