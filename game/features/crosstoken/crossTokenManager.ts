import type { Disposable } from '../../../framework/runtime/disposable'
import { setTimeout } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { checkRes } from '../../core/activity/activityConfigs'
import { openScene } from '../../core/fight/fightScene'
import { disposeNull } from '../../core/view/delays'
import { YumenPassManager } from '../../models/bosses/yumenPassManager'
import { FightType } from '../../shared/fight'
import { openInfoBox } from '../../ui/bosses/bossInfoBox'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { UIOpen } from '../../ui/views/uiOpen'
import { tellCaught } from '../../world/router/chaseTarget'
import type { Outcome } from '../../world/router/journey'
import { jumpTo } from '../../world/router/jumpTo'
import { CrossTokenBossInfoBox } from './crossTokenBossInfoBox'
import { CrossTokenMainPanel } from './crossTokenMainPanel'

/** Whoever comes back so soon finds all pictures there. */
const RELEASE_AFTER = 2000

interface Chased {
  id: number
  name?: string
  targetId?: number
  chaseType?: 1 | 2
}

let releasing: Disposable | null = null

/** The ways into the pass. */
export const CrossTokenManager = {
  /** Its map, and with a number the box of that boss. A table that is missing fails the caller. */
  async begin(id?: number | null, done?: () => void): Promise<void> {
    const { Instance: manager } = YumenPassManager
    await checkRes('yumen_pass_cross_json')
    await manager.getBossList()
    // Who called may have been in a round with other bosses.
    const boss = id && manager.bossIDS.includes(id) ? id : 0
    // The box opens over the map, which then does not tell of its awards.
    if (boss) manager.isBossInfoOpen = true
    if (!UI.hasUIComponent(CrossTokenMainPanel)) UIOpen.openBox(new CrossTokenMainPanel())
    if (boss) await CrossTokenManager.openBoss(boss)
    done?.()
  },

  async openBoss(id: number): Promise<void> {
    const { Instance: manager } = YumenPassManager
    UI.remove('CrossTokenBossInfoBox')
    manager.isBossInfoOpen = true
    await openInfoBox(
      { getRevive: () => manager.getBossRevive() },
      () => new CrossTokenBossInfoBox(manager.getBossModel(id)),
    )
  },

  jumpto: (id: number): Promise<Outcome> => jumpTo(YumenPassManager.Instance.getBossModel(id).sceneId),

  async jumpChase({ id, name, targetId, chaseType }: Chased): Promise<void> {
    const { Instance: manager } = YumenPassManager
    await manager.getBossList([id])
    await jumpTo(manager.getBossModel(id).sceneId, () => tellCaught(name), targetId, true, chaseType)
  },

  /** Pictures go unless the player comes back soon, or fights there. */
  onExit(): void {
    disposeNull(releasing)
    releasing = setTimeout(
      () => {
        releasing = null
        const isThere = openScene()?.fightType() === FightType.crossToken
        if (!isThere && !UI.hasUIComponent('CrossTokenMainPanel')) releaseFeatureRes('crosstoken')
      },
      null,
      RELEASE_AFTER,
    )
  },
}
