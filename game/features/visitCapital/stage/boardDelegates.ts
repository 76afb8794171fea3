/*
 * Tells the fight scenes what they need to know about a palace stage: its name, picture, revivals
 * and how its treasure is opened. The row behind these is looked up by `cId` in the visit's data
 * at each call, so it follows the stage in use. The shared variant keeps all of this and changes
 * only the server, the scene name and the request for the treasure.
 */
import { tr } from '../../../../framework/data/locale'
import { CrossSocketType } from '../../../boot/session/crossTarget'
import { type Payment, paidRequest } from '../../../core/net/payments'
import { type PalaceStageRow, stageOf } from '../../../shared/events/palace'
import { FightType } from '../../../shared/fight'
import { crossServed } from '../../../world/delegates/crossServed'
import { lasting } from '../../../world/delegates/fightDelegate'
import { NamedSceneDelegate } from '../../../world/delegates/namedSceneDelegate'
import { VisitCapitalData } from '../visit/visitCapitalData'

const picture = (stage: number | string) => `bg_visitcapital_fight_${stage}_jpg`

/** Stages on the player's own server. */
export class VCSceneBoardDelegate extends NamedSceneDelegate {
  get c(): PalaceStageRow | null {
    // Null for an unknown stage; the name is then empty and the number of revivals 0.
    return VisitCapitalData.Instance.stageById(this.cId) ?? null
  }

  override sceneName(): string {
    return 'palace'
  }

  override fightType(): FightType {
    return FightType.visitCapital
  }

  override name(): string {
    return tr(this.c?.name ?? '')
  }

  override maxRebornTime(): number {
    return this.c?.alive ?? 0
  }

  override isMMAct(): boolean {
    return true
  }

  override isGuildSplit(): boolean {
    return false
  }

  override get isShowEnemyLogo(): boolean {
    return false
  }

  override res(): string {
    // Pictures go by the kind of stage, so `cId` is first turned into one with the help of
    // `actType`.
    return picture(stageOf(VisitCapitalData.Instance.actType, this.cId))
  }

  /** Takes the key and gives the treasure, once. */
  openBox(id: number): Promise<Payment<'m.d'>> {
    // `id` comes last, so it wins over a field of the same name in `place`.
    return paidRequest('m.d', { ...this.place, id })
  }
}

/** Stages that several servers share. */
class CrossBoardDelegate extends crossServed(VCSceneBoardDelegate) {
  override serverType(): number {
    return CrossSocketType.crossPalace
  }

  override sceneName(): string {
    return 'crossPalace'
  }

  override openBox(id: number): Promise<Payment<'ctr.d'>> {
    // Goes through `pay` with the target's own parameters instead of `place`; here those would win
    // over `id`.
    return this.pay('ctr.d', { id, ...this.targetParams() })
  }
}

/** The one that a visit uses, until it is over. */
export const boards = {
  palace: lasting(new VCSceneBoardDelegate()),
  crossPalace: lasting(new CrossBoardDelegate()),
}
