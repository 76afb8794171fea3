/*
 * Runs the journeys: checks the points, asks the server, and shows what came back. In the quick
 * mode the result box opens at once; otherwise the map scrolls to the house, the house swells, and
 * the story is told there. Each step waits for the one before, with touch locked while the map
 * moves. The gains are put in order by asTold before they are told.
 */
import { removeTweens, tween } from '../../../../engine/time/tween'
import type { Group } from '../../../../engine/ui/group'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { CheckBox } from '../../../../framework/ui/widgets/toggles'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { isGuideStepPending, showFunGuideOnce } from '../../../core/player/guides'
import { getPositionRow } from '../../../core/player/sectPosition'
import { getUserField } from '../../../core/player/userField'
import { FunKey } from '../../../shared/funKey'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { lockTouchBriefly, lockTouchFor } from '../../../ui/views/touchLock'
import { UIOpen } from '../../../ui/views/uiOpen'
import type { GameScroller } from '../../../ui/widgets/gameScroller'
import { bindOneKey } from '../../../ui/widgets/oneKeyBox'
import { refillPoints, showPoints } from '../../../ui/widgets/pointCounter'
import { storyPictures } from '../gains/fateFindEventBox'
import { asTold, type TravelGain } from '../gains/gains'
import { tellJourney, tellResult } from '../gains/tell'
import { FateFindMapView } from './fateFindMapView'

/** Pixels that need no scrolling, and how long the rest of the way takes. */
const near = 150
const scrollMs = 500

/** The town: each journey leads to one of its houses. */
export class FateFindPanel extends UIComponent {
  declare commonBg: GameScroller
  declare grp_1: Group
  declare btn_find: Button
  declare btn_yijian: CheckBox
  declare btn_buy: Button
  declare lbl_num: Label
  declare g_icon: Group

  private readonly map = new FateFindMapView()
  /**
   * Points that one journey takes; read anew from the player's position when the panel opens.
   */
  private cost = 1

  static show(): FateFindPanel {
    return UIOpen.openBox(new FateFindPanel())
  }

  constructor() {
    super()
    this.name = 'FateFindPanel'
    this.skinName = 'RelationshipFindSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    this.cost = getPositionRow().cost
    this.commonBg.bounceX = 50
    this.map.verticalCenter = 0
    this.grp_1.addChild(this.map)
    showPoints(this, 'tourPoint', this.lbl_num, this.g_icon)
    bindOneKey(this, this.btn_yijian, 'fate_find_batch')
    this.tap(this.btn_buy, () => refillPoints('tourPoint'))
    this.tap(this.btn_find, () => this.travel())
    if (isGuideStepPending(FunKey.youli)) showFunGuideOnce(FunKey.youli)
  }

  override onExit(): void {
    removeTweens(this.grp_1)
    // The pictures are copied into an array before the collection is cleared.
    releaseFeatureRes('fateFind1', [...storyPictures], ['relationship_find_1', 'relationship_find_2'])
    storyPictures.clear()
  }

  /**
   * Wrapped in singly, so that tapping again does not start a second journey beside a running one.
   */
  private readonly travel = singly(async () => {
    lockTouchBriefly()
    // Too few points lead to the refill, and no request is sent.
    if (getUserField('tourPoint').point < this.cost) {
      refillPoints('tourPoint')
      return
    }
    const quick = Number(this.btn_yijian.selected)
    const reply = await paidRequest('nfa.a', { quick })
    // The panel may have been closed while the request was under way.
    if (!isReply(reply) || !this.isEnter) return
    const { awds = [] } = reply
    // The house is read from the first award as the server sent it, since asTold may put another
    // one in front. With no awards a slow journey shows nothing.
    if (quick) tellResult(asTold(awds))
    else if (awds[0]) await this.visit(awds[0].buildingId, asTold(awds))
  })

  /** Moves the map to the house, and tells there what happened. */
  private async visit(building: number, gains: TravelGain[]): Promise<void> {
    const { commonBg, grp_1, map } = this
    const { width } = commonBg
    // A scroll still running would pull against the tween below.
    commonBg.stopAnimation()
    const middle = map.building(building).x - width / 2
    // Puts the house in the middle without passing the edges of the map. With a view of 640 on a
    // map of 2000, a house at 1800 would ask for 1480 and gets 1360; one at 200 would ask for -120
    // and gets 0.
    const target = Math.max(0, Math.min(middle, map.width - width))
    const isNear = Math.abs(grp_1.scrollH - target) < near
    // Covers the waits below: 500 ms for the highlight alone, or 1000 ms with the scroll before
    // it.
    lockTouchFor(isNear ? scrollMs : 2 * scrollMs)
    if (!isNear) {
      removeTweens(grp_1)
      tween(grp_1).to({ scrollH: target }, scrollMs)
      await this.delayFun(() => {}, scrollMs)
    }
    map.highlight(building)
    await this.delayFun(() => {}, scrollMs)
    await tellJourney(gains)
  }
}
