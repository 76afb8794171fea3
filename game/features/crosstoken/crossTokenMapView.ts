import { pull } from '../../../framework/runtime/events'
import { UIEvents } from '../../core/const/events'
import { type YumenPassBoss, YumenPassManager } from '../../models/bosses/yumenPassManager'
import { BossMap } from '../../ui/bosses/bossMap'
import { CrossTokenManager } from './crossTokenManager'

/** Where the bosses of the pass stand. */
export class CrossTokenMapView extends BossMap<YumenPassBoss> {
  constructor() {
    const { Instance: manager } = YumenPassManager
    super(
      'CrossTokenMapSkin',
      () => manager.bossIDS.map((id) => manager.getBossModel(id)),
      (boss) => void CrossTokenManager.openBoss(boss.id),
      () => manager.getBossList(),
    )
  }

  /** Nobody looks at the map while something else about the event lies over it. */
  override isResting = () =>
    YumenPassManager.Instance.isBossInfoOpen || !!pull(UIEvents.get_comm_act_rank_show)

  override onExit(): void {
    super.onExit()
    YumenPassManager.Instance.isBossInfoOpen = false
  }
}
