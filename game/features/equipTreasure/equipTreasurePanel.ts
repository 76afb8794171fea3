/*
 * Sells draws from a case of equipment, one or ten at a time, and plays the case before the
 * rewards are shown. A tap leads through draw, which settles the payment, asks the server and
 * keeps the awards in found; openCase then plays the movies and reveal hands the awards to the
 * reward panel. While found is set no other draw starts, and onExit uses it to show awards whose
 * case was cut short. Prices, level range and guarantee come from the service and are shown anew
 * by refresh.
 */
import { callLater } from '../../../engine/time/frame'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { setTimeout } from '../../../framework/runtime/timers'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import { playSound } from '../../core/audio/sounds'
import { getItemRow } from '../../core/items/itemTables'
import { PropModel } from '../../core/items/propModel'
import { paidRequest } from '../../core/net/payments'
import { isReply, singly } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { getGroupNpc, NpcPosition } from '../../core/scenes/sects'
import { inSession } from '../../core/session/onSessionEnd'
import type { RewardEntry } from '../../core/types/records'
import { setHtmlText } from '../../core/view/richText'
import type { DrawSize } from '../../shared/draws'
import { PAVILION_GUARANTEE } from '../../shared/hunts'
import { PropId } from '../../shared/propIds'
import type { BadgeButton } from '../../ui/details/badgeButton'
import { DrawButtons } from '../../ui/draws/drawButtons'
import type { PropItemComp } from '../../ui/items/propItemComp'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import type { CommonRoleComp } from '../../ui/people/commonRoleComp'
import { CommonRewardPanel } from '../../ui/rewards/commonRewardPanel'
import { confirmRichText } from '../../ui/views/confirms'
import { followPossessions } from '../../ui/views/followPossessions'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { InlineIconParser } from '../../ui/widgets/inlineIcons'
import { addMovieTo } from '../../ui/widgets/movies'
import { EquipTreasureRewardPanel } from './equipTreasureRewardPanel'
import { EquipTreasureService } from './equipTreasureService'

const movies = ['equip_case_ske_json', 'equip_case_light_ske_json']
/** After a draw: the case shines, then it is empty again. */
const [lightAfter, over] = [800, 1200]
/**
 * Milliseconds for the talk of the role: how long a line is shown, and the pause.
 */
const talk = { shown: 10_000, pause: 5000 }

/** The sect's pavilion: cases of equipment, for whoever tries his luck. */
export class EquipTreasurePanel extends UIComponent {
  static show(): EquipTreasurePanel {
    return UIOpen.openBox(new EquipTreasurePanel())
  }

  declare btn_one: BadgeButton
  declare btn_ten: BadgeButton
  declare img_icon_one: Image
  declare lbl_num_one: Label
  declare img_icon_ten: Image
  declare lbl_num_ten: Label
  declare img_icon_1: Image
  declare grp_free: Group
  declare lbl_time: Label
  declare btn_reward: Button
  declare lbl_num: Label
  declare lbl_level: Label
  declare role: CommonRoleComp
  declare mve: Group
  private readonly service = EquipTreasureService.getInst()
  private readonly buttons = new DrawButtons(this, () => this.refresh())
  private chest: MoviePlayer | null = null
  private light: MoviePlayer | null = null
  /** While the case plays: what lies in it. */
  private found: RewardEntry[] | null = null

  constructor() {
    super()
    this.skinName = 'FullEquipTreasureSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    // Both buttons share this one wrapped function, so a single and a tenfold draw also exclude
    // each other.
    const draw = singly((times: DrawSize) => this.draw(times))
    this.tap(this.btn_one, () => draw(1))
    this.tap(this.btn_ten, () => draw(10))
    this.tap(this.btn_reward, () => EquipTreasureRewardPanel.show())
    this.btn_one.tip.funName = '珍宝阁1'
    this.btn_ten.tip.funName = '珍宝阁2'
    this.chest = addMovieTo(movies[0]!, this.mve)
    this.light = addMovieTo(movies[1]!, this.mve)
    this.chest.atLast = this.light.atLast = true
    this.disposeArr.push(this.buttons, this.chest, this.light)
    // Needs chest and light, so it can't come before both movies have been added.
    this.closeCase()
    this.showBrother()
    this.showCase()
    followPossessions(this, this.refresh, ['Bag.getList', 'Equip.getDrawInfo'], 'user_lv_change')
    this.refresh()
  }

  override onExit(): void {
    // Some way led elsewhere in the middle: what was paid for is seen all the same.
    if (this.found) callLater(inSession(() => this.reveal()))
    releaseFeatureRes('equipTreasure', ['bg_equipTreasure_jpg'], movies)
  }

  private showBrother(): void {
    const brother = getGroupNpc(getUserField('group'), NpcPosition.DaShiXiong)
    // Without such an NPC for the player's group the role is hidden and gets no data.
    this.role.visible = !!brother
    if (!brother) return
    this.role.setRoleData(brother)
    this.role.talkMotion(tr('treasure@talk'), true, talk.pause, talk.shown)
  }

  private showCase(): void {
    // showItem is a list of ids joined by "~": the first goes to btn_equip_1, the second to
    // btn_equip_2. An id without a cell in the skin is passed over.
    for (const [at, id] of this.service.getEquipDrawItem().showItem.split('~').entries()) {
      const cell = this[`btn_equip_${at + 1}` as keyof this] as PropItemComp | undefined
      cell?.setProp({ propId: Number(id), opts: { numVisible: false } })
    }
  }

  private refresh(): void {
    const { service } = this
    this.buttons.show(service.price, [tr('treasure@freeDraw'), tr('treasure@oneDraw2')])
    // The service tells how many count towards the guarantee already; the label shows how many are
    // left.
    const num = PAVILION_GUARANTEE - service.info.guaranteed
    setHtmlText(this.lbl_num, tr('treasure@guaranteed', { num }))
    const { min, max } = service.getLvRange()
    // A range of one level is shown as a single number, "50" and not "50~50".
    setHtmlText(this.lbl_level, tr('treasure@maxEquip', { range: min === max ? min : `${min}~${max}` }))
  }

  private async draw(times: DrawSize): Promise<void> {
    // Covers the time after the reply, when the request is over but the case still plays.
    if (this.found) return
    const { propId, num } = this.service.getCost(times)
    // Only a single draw can be free. getCost leaves the free one out of account, so this must be
    // settled before its price is used.
    const isFree = this.service.isFree && times === 1
    const useGc = !isFree && propId === PropId.gc
    // Comes before the question below, so nobody is asked to agree to a price he can't pay.
    if (!isFree && !PropModel.hasEnough(propId, num, true)) return
    if (useGc && times === 10 && !(await this.isAgreed(num))) return
    const reply = await paidRequest('e.j', { isTen: times === 10, useGc })
    // A refusal or an empty reply leaves found null, and the buttons stay usable.
    if (!isReply(reply) || !reply.awards?.length) return
    this.found = reply.awards
    // The panel may have closed while the request was under way; then there is no case to play and
    // the awards are shown at once.
    if (this.isEnter) this.openCase(reply.awards)
    else this.reveal()
  }

  private async isAgreed(propNum: number): Promise<boolean> {
    const icon = InlineIconParser.getSymbol(PropId.gc)
    const answer = await confirmRichText(tr('treasure@confirmCost', { icon, propNum }))
    // A yes counts only while the panel is still open, so closing it during the question means no
    // draw.
    return answer === 'yes' && this.isEnter
  }

  // The case

  private openCase(awards: readonly RewardEntry[]): void {
    // The best piece chooses the light: qualities 3, 5 and 4 play its animation "5". An item
    // without a row counts as 0.
    const best = Math.max(...awards.map(({ propId }) => getItemRow(propId)?.quality ?? 0))
    playSound('equip_treasure_mp3')
    this.chest!.gotoAndPlay('1', 0, 1)
    const shine = () => {
      this.light!.visible = true
      this.light!.gotoAndPlay(String(best), 0, 1)
    }
    const end = () => {
      this.closeCase()
      this.reveal()
    }
    // Both times run from the opening: the light comes at 800 ms and the case closes at 1200,
    // which leaves it 400 ms.
    setTimeout(shine, null, lightAfter, this.disposeArr)
    setTimeout(end, null, over, this.disposeArr)
  }

  private closeCase(): void {
    for (const movie of [this.chest!, this.light!]) movie.gotoAndStop('1', 0)
    this.light!.visible = false
  }

  private reveal(): void {
    const { found } = this
    // Emptied before the rewards open, so the same awards aren't shown again by onExit and the
    // next draw may start.
    this.found = null
    CommonRewardPanel.show(found)
  }
}
