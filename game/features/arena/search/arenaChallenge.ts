/*
 * Leads from a tap on somebody's challenge button to the duel with him. The box shows the price
 * beside what the player owns; a yes calls back into begin, which asks the server and opens the
 * fight only on a proper reply. The mode of the arena decides which request is sent and how the
 * fight is shown.
 */
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { PropModel } from '../../../core/items/propModel'
import { isReply, mergedRequest, singly } from '../../../core/net/requests'
import { onSessionEnd } from '../../../core/session/onSessionEnd'
import { setStatusColor } from '../../../core/view/format'
import { setForeignText } from '../../../core/view/richText'
import { DuelKind } from '../../../shared/arena'
import { ArenaFightPanel } from '../fight/arenaFightPanel'
import { orderPrice } from '../prices'
import { getArenaMode } from '../state'

/** Duels with somebody in particular, for an order. */
export const ArenaChallenge = {
  /** The places of the arena between servers open by themselves the first time. */
  isOpenDetail: true,

  challenge(uId: number, name: string): void {
    UI.openBox(new ArenaChallengeConfirmBox(), () => begin(uId), name)
  },
}

// The flag lives in the module and would outlast the session, so the next one starts with it set
// again.
onSessionEnd(() => {
  ArenaChallenge.isOpenDetail = true
})

/** One way into a duel at a time: a second one would begin before the first has its scene. */
const begin = singly(async (tId: number) => {
  const isCross = getArenaMode() === 'cross'
  // The mode is read once before the wait, so the request and the fight panel agree on it.
  const reply = await mergedRequest(isCross ? 'ac.caa' : 'nar.b', { type: DuelKind.challenge, tId })
  if (isReply(reply)) await ArenaFightPanel.show1(tId, DuelKind.challenge, isCross)
})

export class ArenaChallengeConfirmBox extends UIComponent {
  declare lbl_desc: Label
  declare lbl_num: Label
  declare btn_no: Button
  declare btn_yes: Button

  constructor() {
    super()
    this.skinName = 'PanelHuashanConfirmSkin'
  }

  override onReady(callback: () => void, name: string): void {
    setForeignText(this.lbl_desc, name)
    const { propId, num } = orderPrice()
    const showOwned = () => {
      this.lbl_num.text = `${PropModel.getNum(propId)}/${num}`
      setStatusColor(this.lbl_num, PropModel.hasEnough(propId, num), true)
    }
    // The number owned can change while the box is open, so it is watched as well as shown once.
    this.disposeArr.push(PropModel.watchNum(propId, showOwned))
    showOwned()
    this.tap(this.btn_no, () => UI.remove(this))
    this.tap(this.btn_yes, () => {
      // Asked again at the tap, for the count may have changed. With too few the box stays open
      // and nothing is sent.
      if (!PropModel.hasEnough(propId, num, true)) return
      callback()
      UI.remove(this)
    })
  }
}
