import { tr } from '../../../../framework/data/locale'
import { CrossSocketType } from '../../../boot/session/crossTarget'
import { type PalaceStageRow, stageOf } from '../../../shared/events/palace'
import { FightType } from '../../../shared/fight'
import { CrossSceneDelegate } from '../../../world/delegates/crossSceneDelegates'
import { type FightDelegate, lasting } from '../../../world/delegates/fightDelegate'
import { NamedSceneDelegate } from '../../../world/delegates/namedSceneDelegate'
import { VisitCapitalData } from '../visit/visitCapitalData'

const picture = (stage: number | string) => `bg_visitcapital_fight_${stage}_jpg`

/** What every stage answers, wherever it lies. */
function board<Base extends abstract new (...args: any[]) => FightDelegate>(Kind: Base) {
  abstract class Board extends Kind {
    protected get stageRow(): PalaceStageRow | null {
      return VisitCapitalData.Instance.stageById(this.cId) ?? null
    }

    override fightType(): FightType {
      return FightType.visitCapital
    }

    override name(): string {
      return tr(this.stageRow?.name ?? '')
    }

    override maxRebornTime(): number {
      return this.stageRow?.alive ?? 0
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

    override inspireType(): number {
      return 0
    }

    override res(): string {
      return picture(stageOf(VisitCapitalData.Instance.actType, this.cId))
    }
  }
  return Board
}

/** Stages on the player's own server. */
export class VCSceneBoardDelegate extends board(NamedSceneDelegate) {
  get c(): PalaceStageRow | null {
    return this.stageRow
  }

  override sceneName(): string {
    return 'palace'
  }
}

/** Stages that several servers share. */
class CrossBoardDelegate extends board(CrossSceneDelegate) {
  get row(): PalaceStageRow | null {
    return this.stageRow
  }

  override serverType(): number {
    return CrossSocketType.crossPalace
  }

  override sceneName(): string {
    return 'crossPalace'
  }
}

/** The one that a visit uses, until it is over. */
export const boards = {
  palace: lasting(new VCSceneBoardDelegate()),
  crossPalace: lasting(new CrossBoardDelegate()),
}
