import { tr } from '../../../../framework/data/locale'
import { CrossSocketType } from '../../../boot/session/crossTarget'
import { funOpen } from '../../../core/gates/funOpen'
import { getSessionValue } from '../../../core/session/sessionValues'
import { FightType } from '../../../shared/fight'
import { PropId } from '../../../shared/propIds'
import type { TombRow } from '../../../shared/tomb'
import { crossServed } from '../../../world/delegates/crossServed'
import type { Left } from '../../../world/delegates/fightDelegate'
import { lasting } from '../../../world/delegates/fightDelegate'
import { NamedSceneDelegate } from '../../../world/delegates/namedSceneDelegate'
import { TombData } from '../data/tombData'

/** Fights with what was found in the tomb: its scenes are named by the find and its row. */
class TombDelegate extends NamedSceneDelegate {
  configId = 0

  get c(): TombRow | null {
    return TombData.i.rowOf({ cId: this.configId }) ?? null
  }

  override sceneName(): string {
    return 'tomb'
  }

  override sceneId(): string {
    return `${super.sceneId()}_${this.configId}`
  }

  override fightType(): FightType {
    return FightType.tombBoss
  }

  override name(): string {
    return tr('tomb@bossTitle')
  }

  override costId(): number {
    return PropId.tili
  }

  override res(): string {
    return 'bg_tomb_fight_jpg'
  }

  override inspireType(): number {
    return 1
  }
}

/** The same where several servers search together. */
class CrossTombDelegate extends crossServed(TombDelegate) {
  override serverType(): number {
    return CrossSocketType.crossTomb
  }

  /** Each find has servers of its own. */
  override get groupId(): number {
    return TombData.i.getBoss(this.cId)?.gId ?? 0
  }

  override sceneName(): string {
    return 'crossTomb'
  }

  override sceneId(): string {
    return `crossTomb_${this.cId}:${this.configId}_${this.groupId}`
  }

  protected override leaveParams(): object {
    return { ...this.place, gId: this.groupId }
  }

  /** The map that comes back uses the same connection. */
  override leave(): Promise<Left> {
    return super.leave(!getSessionValue('autoJump') || !funOpen.isOpen('crossTombAwd'))
  }
}

const own = lasting(new TombDelegate())
const shared = lasting(new CrossTombDelegate())

/** Whoever is in a fight leaves it as he has entered it, though the tomb may have changed its form by then. */
export let tbd: TombDelegate = own

export function chooseDelegate(): TombDelegate {
  tbd = TombData.i.isCross() ? shared : own
  return tbd
}
