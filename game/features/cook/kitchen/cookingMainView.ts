/*
 * Runs the kitchen page: a list of pits, the dish in the chosen one with its cook, and the fire,
 * talk and sound around it. Changes of dishes, partners or pits ask for a later refresh, which
 * reads the pits anew and draws everything from them. The main button feeds the fire or takes the
 * dish off, depending on its finish time. What burns brighter after feeding is kept in bursts, and
 * what a cook says in CookTalk, so both outlast a redraw. The page also answers the guide's
 * questions about its widgets.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getFunRow } from '../../../core/gates/funRules'
import { getIdsByEffectType, getItemRow } from '../../../core/items/itemTables'
import { PropModel } from '../../../core/items/propModel'
import { singly } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { isGuideStepPending, showFunGuideOnce } from '../../../core/player/guides'
import { getUserField } from '../../../core/player/userField'
import { setSessionValue } from '../../../core/session/sessionValues'
import { isOver } from '../../../core/time/gameDay'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { addItemTapListener } from '../../../core/util/disposables'
import { setPaperColor } from '../../../core/view/format'
import { isVisibleOnStage } from '../../../core/view/layout'
import { setFoodBagRed } from '../../../models/food'
import { FoodService } from '../../../models/foodService'
import { PartnerModel } from '../../../models/partner/partnerModel'
import { completeModOpenTask } from '../../../models/quests/plots'
import type { CookingDish } from '../../../shared/food'
import { FunKey } from '../../../shared/funKey'
import { ItemEffectType } from '../../../shared/itemKinds'
import { PropId } from '../../../shared/propIds'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import type { CommonRoleComp } from '../../../ui/people/commonRoleComp'
import { confirmRichText } from '../../../ui/views/confirms'
import { LivePage } from '../../../ui/views/livePage'
import { InlineIconParser } from '../../../ui/widgets/inlineIcons'
import { setListData } from '../../../ui/widgets/listData'
import type { MovieView } from '../../../ui/widgets/movieView'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'
import { CookingRecord } from '../records/cookingRecord'
import { endFlares, flareUp, isFlaring } from './bursts'
import { CookFinishView } from './cookFinishView'
import { CookingPitItem, type ShownPit } from './cookingPitItem'
import { CookingSpeedUpPanel } from './cookingSpeedUpPanel'
import { CookTalk } from './cookTalk'
import { FireSound } from './fireSound'
import { getPits, type Pit } from './pits'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** The fire under a dish was fed. */
    cook_speed_up: CookingDish
  }
}

/** The best of what hastens dishes. */
const speedUpItem = () =>
  getIdsByEffectType(ItemEffectType.speedup).toSorted(
    (a, b) => getItemRow(b)!.quality - getItemRow(a)!.quality,
  )[0]

/** The player's pots, and who stands at the one that he looks at. Dishes begin with outings. */
export class CookingMainView extends LivePage {
  declare img_fire_mask: Image
  declare img_show: Image
  declare list: List
  declare rect_guide: Group
  declare role: CommonRoleComp
  declare lbl_person: Label
  declare lbl_level: Label
  declare lbl_qinmi: Label
  declare mv_pot: MovieView
  declare mv_flare: MovieView
  declare mv_fire: MovieView
  declare img_quality: Image
  declare img_dish: Image
  declare lbl_name: Label
  declare lbl_fp: Label
  declare list_shuxing: List
  declare btn_wear: Button
  declare btn_go: Button
  declare g_talk: Group
  declare lbl_talk: Label

  /**
   * Picked once, by the highest quality; undefined if no item has the effect, and then the button
   * does nothing on a burning dish.
   */
  private readonly tool = speedUpItem()
  private readonly sound = new FireSound()
  private talk!: CookTalk
  /**
   * The id of a pit, not its place in the list.
   */
  private chosen = 1
  private isGuided = false
  /** The guide goes on when the dish is done. */
  private isAwaited = false

  constructor() {
    super()
    this.skinName = 'FullCookingMainSkin'
  }

  override onReady(): void {
    completeModOpenTask(FunKey.cooking)
    // Must exist before the first refresh, which either lets it watch a cook or silences it.
    this.talk = new CookTalk(this.g_talk, this.lbl_talk)
    // Flares are kept outside the view in a map of their own, so their timers have to be ended
    // with it, or they would still call for a refresh after it is gone.
    this.disposeArr.push(this.talk, this.sound, { dispose: endFlares })
    this.list.itemRenderer = CookingPitItem
    this.list_shuxing.itemRenderer = PropertyRowItem
    // Opens at the first pit that has a dish, or at pit 1 if all are empty.
    this.chosen = getPits().find(({ cook }) => cook)?.id ?? 1
    this.follow()
    this.refresh()
    this.guide()
  }

  private follow(): void {
    for (const block of ['Food.getList', 'Partner.getList']) {
      cache.onChange(block, this.refreshLater, this, this.disposeArr)
      cache.onCache(block, this.refreshLater, this, this.disposeArr)
    }
    this.on('user_cookNum_change', this.refreshLater, this)
    this.on('cook_speed_up', this.flare, this)
    this.on('game_pause', this.onDeactive, this)
    this.on('game_resume', this.onActive, this)
    this.on('get_comp_by_name', this.getComp, this)
    const choose = singly((pit: Pit) => this.choose(pit))
    this.disposeArr.push(addItemTapListener(this.list, ({ item }) => choose(item)))
    this.tap(
      this.btn_wear,
      singly(() => this.serve()),
    )
    this.tap(this.btn_go, this.inviteSomebody, this)
  }

  override onActive(): void {
    this.refreshLater()
    // What has changed behind the hall still waits for this.
    super.onActive()
  }

  override onDeactive(): void {
    // Only the sound stops here. Coming back asks for a refresh, and showFire starts the sound
    // again if the dish still burns.
    this.sound.play(null)
  }

  /**
   * Looked up anew at each reading, so that a dish taken off or just begun is seen without any
   * copy to keep up to date.
   */
  private get cook(): CookingDish | undefined {
    return getPits().find(({ id }) => id === this.chosen)?.cook
  }

  protected override refresh(): void {
    const { cook } = this
    // Goes to each pit item with its data, so that an item can ask the whole page to draw again.
    const done = () => this.refreshLater()
    const pits = getPits().map((pit): ShownPit => ({ ...pit, isChosen: pit.id === this.chosen, done }))
    setListData(this.list, pits, { donotReset: true })
    this.img_fire_mask.visible = !cook
    this.setState(cook ? 'cooking' : 'free')
    // An empty pit has nobody to speak, so the talk is ended; showFire runs in both cases because
    // it also puts the fire out.
    if (cook) this.showCook(cook)
    else this.talk.dispose()
    this.showFire(cook)
  }

  private showCook(cook: CookingDish): void {
    const { nId } = cook
    const partner = PartnerModel.get(nId)
    const record = CookingRecord.create(cook)
    this.lbl_person.text = record.npcName
    this.lbl_level.text = partner?.isActive ? tr('main@lv', { lv: partner.lv }) : ''
    this.lbl_qinmi.text = tr('cook@rela') + record.favour
    if (partner?.c) this.role.setRoleData({ icon: partner.c.icon })
    this.lbl_name.text = record.name
    setPaperColor(this.lbl_name, record.quality)
    this.img_dish.source = record.bigIcon
    this.img_quality.source = record.qualityBg
    this.lbl_fp.text = formatBigNumber(record.power)
    setListData(this.list_shuxing, record.getPowerPropertys())
    this.img_show.source = record.bigIcon
    // Everything shown from the record has been read by now; below this line only the dish itself
    // may be used.
    CookingRecord.recyle(record)
    const isDone = isOver(cook.finishTime)
    this.btn_wear.label = tr(isDone ? 'cook@cookGet' : 'cook@cookAcc')
    // Harmless to repeat at each refresh, as the talk remembers when a line began: a redraw 2 s
    // into a line of 5 s leaves it its other 3 s.
    this.talk.watch(nId)
    if (!isDone || !this.isAwaited) return
    // Cleared before the event goes out, so that the guide is sent on once and not again by every
    // later refresh of the finished dish.
    this.isAwaited = false
    put('guide_skip_fight')
  }

  /** What burns, steams and crackles follows from the dish alone. */
  private showFire(cook: CookingDish | undefined): void {
    // Three cases come of this: no dish, burning, or done. Feeding counts only while it burns, so
    // a flare that outlives the cooking shows nothing. A dish done 2 s after being fed changes to
    // the finished pot at the next redraw, though its flare has 3 s left.
    const isDone = !!cook && isOver(cook.finishTime)
    const isBurning = !!cook && !isDone
    const isFed = isBurning && isFlaring(cook.id)
    this.img_show.visible = isDone
    if (isBurning) this.mv_pot.changeMv('cook_1_ske_json', isFed ? '1_2' : '2', 0)
    else if (isDone) this.mv_pot.changeMv('cook_3_ske_json', '1', 0)
    else this.mv_pot.dispose()
    if (isFed) this.mv_flare.changeMv('cook_4_ske_json', '1', 0)
    else this.mv_flare.dispose()
    if (isBurning) this.mv_fire.changeMv('cook_4_ske_json', '2', 0)
    else this.mv_fire.dispose()
    // Dishes begin while the partners' screen covers the kitchen.
    if (!isBurning || !isVisibleOnStage(this)) this.sound.play(null)
    else this.sound.play(isFed ? 'cook_fire_2_mp3' : 'cook_fire_1_mp3')
  }

  private flare({ id, nId }: CookingDish): void {
    // Cheer and flare are noted before the redraw, which reads both. Feeding again within the 5 s
    // starts them afresh: fed at 0 s and at 3 s, the fire flares until 8 s, and then the callback
    // has it drawn low again.
    this.talk.cheer(nId)
    flareUp(id, () => this.refreshLater())
    this.refreshLater()
  }

  private async choose({ id, isOpen, cost }: Pit): Promise<void> {
    // A closed pit has to be bought first. If that comes to nothing, the choice stays where it
    // was.
    if (!isOpen && !(await this.unlock(cost))) return
    this.chosen = id
    this.refreshLater()
  }

  private async unlock(cost: number): Promise<boolean> {
    const icon = InlineIconParser.getSymbol(PropId.gc)
    const question = tr('cook@confirmHead') + icon + tr('cook@confirmTail', { cost })
    const answer = await confirmRichText(question, { horizontalCenter: 0, verticalCenter: 0 })
    // The player agrees to the cost before his means are checked, and the request is sent only
    // when both hold; each way out but the last returns false and leaves the pit closed.
    if (answer !== 'yes' || !PropModel.hasEnoughGc(cost, true)) return false
    if (!(await FoodService.reqOpenPick())) return false
    tellSuccess('cook@unLockSuc')
    return true
  }

  /** Feeds the fire, or takes what is done off it. */
  private async serve(): Promise<void> {
    // Kept over the request below: by the time of the reply the pit may be empty, and the finish
    // view still needs the dish that was in it.
    const { cook } = this
    if (!cook) return
    if (!isOver(cook.finishTime)) {
      if (this.tool) CookingSpeedUpPanel.show(cook, this.tool)
      return
    }
    // Without a reply neither the bag is marked nor the finish view opened, and the dish stays as
    // it is.
    if (!(await FoodService.reqGetFood(cook.id))) return
    setFoodBagRed(true)
    CookFinishView.show(cook)
  }

  private inviteSomebody(): void {
    void OpenModule.openPartner()
    // If the main task is the one that belongs to cooking, the kitchen is closed behind the
    // partners' screen; otherwise it stays open beneath.
    if (getUserField('mainTask')?.id === getFunRow(FunKey.cooking)?.taskId) UI.remove('CookMainPanel')
  }

  // Guides

  private guide(): void {
    if (!isGuideStepPending(FunKey.cooking)) return
    // The guide looks at the first pit whatever is chosen. On opening both are the same if that
    // pit has a dish, since onReady picks the first filled one.
    const cook = getPits()[0]?.cook
    const isDone = !!cook && isOver(cook.finishTime)
    // Noted for an empty pit too, as false, before the guide is given up for lack of a dish.
    setSessionValue('cookdone', isDone)
    if (!cook) return
    this.isGuided = true
    // A dish that still burns makes the guide wait: showCook sends it on at the first redraw that
    // finds the shown dish done.
    this.isAwaited = !isDone
    showFunGuideOnce(FunKey.cooking)
  }

  getComp(name: unknown): unknown {
    // A name that is not answered goes back unchanged, which is also the case while the page is
    // covered or no guide was started here.
    if (!this.isGuided || !isVisibleOnStage(this)) return name
    if (name === 'guide_rect_cphy') return this.rect_guide
    return name === 'guide_rect_cplist' ? this.list : name
  }
}
