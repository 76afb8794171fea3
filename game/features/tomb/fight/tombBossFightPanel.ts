import { tr } from '../../../../framework/data/locale'
import { screens } from '../../../core/session/screens'
import { setSessionValue } from '../../../core/session/sessionValues'
import { setShownInLayout } from '../../../core/view/layout'
import { CrossPanel, visit } from '../../../scenes/cross/crossPanel'
import { PropId } from '../../../shared/propIds'
import { attachModule } from '../../../ui/views/moduleBehavior'
import { TombData } from '../data/tombData'
import { chooseDelegate, tbd } from './tombDelegate'

const MODULE = 'tombBoss'

/** Everybody who hears of a find may fight for it, until it is over. */
export class TombBossFightPanel extends CrossPanel {
  /** The key of the scene names the find and its row. */
  static async enter(
    [, id, row]: readonly (string | number | undefined)[],
    target?: number,
    btype?: number,
    done?: () => void,
  ): Promise<void> {
    const data = TombData.i
    const cId = Number(id)
    // Where he stands on other servers has to be asked: somebody in the own tomb may have had the same number.
    if (data.isCross()) await data.reqBoss(cId)
    const delegate = chooseDelegate()
    await visit(TombBossFightPanel, delegate, { cId, configId: Number(row), target, btype }, () => {
      // The map behind closes, and keeps its connection for the way back.
      setSessionValue('goingtoTomb', 1)
      done?.()
    })
  }

  override lockTime = 500

  override onReady(): void {
    attachModule(this, MODULE)
    super.onReady()
    if (this.btn_enemy) setShownInLayout(this.btn_enemy, false)
    this.placeLevels()
    if (this.cop_top?.scItem) this.cop_top.scItem.propId = PropId.tili
    this.showPlayers()
    this.leaveAfter(tbd.isCross() ? 'crossTomb' : 'tomb')
  }

  override fightInfoChange(): void {
    this.showPlayers()
  }

  /** He has fallen, and this player had no part in it. */
  override noPushOver(): void {
    const [boss] = this._data.ms
    if (!boss || (boss.hp ?? 0) > 0) return
    screens.tooltip(tr('main@bossKilled'))
    this.forceLeave()
  }

  override resultExit(): void {
    this.forceLeave()
  }
}
