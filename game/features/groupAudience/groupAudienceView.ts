/*
 * Shows a sect's emblem and motto beside its first disciple, and lets members pay their respects
 * once. The static show fetches the disciple and his attributes before the view is built, so
 * onReady can fill in everything without waiting. The button follows the player's own data: paying
 * sends a request and shows the reward, while refresh redraws the button when the worship list,
 * the sect or the unlocking of the function changes.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { PropertySet } from '../../core/attributes/propertySet'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { paidRequest } from '../../core/net/payments'
import { isReply, singly } from '../../core/net/requests'
import { OpenModule } from '../../core/openers/openModule'
import { getFriendInfo } from '../../core/player/playerCards'
import { getUserField } from '../../core/player/userField'
import { type BrotherCard, getGroupBrotherInfo } from '../../core/scenes/sects'
import { setForeignText } from '../../core/view/richText'
import { FunKey } from '../../shared/funKey'
import type { Attributes } from '../../shared/power'
import { PropertyRowItem } from '../../ui/items/propertyRowItem'
import { withLoading } from '../../ui/loading/withLoading'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import type { CommonRoleComp } from '../../ui/people/commonRoleComp'
import { CommonRewardPanel } from '../../ui/rewards/commonRewardPanel'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { setEnabled } from '../../ui/widgets/greyed'
import { setListData } from '../../ui/widgets/listData'

/** By this the server knows a respect that was paid to the own first disciple. */
const respect = 'groupFp_1'

/** What a sect stands for, and its first disciple, to whom its members pay their respects. */
export class GroupAudienceView extends UIComponent {
  /**
   * Parts of the skin, declared without a value so that no field initialiser overwrites them with
   * undefined.
   */
  declare img_icon: Image
  declare img_tip: Image
  declare lbl_sp: Label
  declare lbl_des: Label
  declare lbl_name: Label
  declare lbl_fight_num: Label
  declare g_shuxing: Group
  declare list_shuxing: List
  declare role: CommonRoleComp
  declare btn_1: Button & { tip: RedPointView }
  declare btn_close: Button

  static async show(sect: number): Promise<GroupAudienceView> {
    const load = async () => {
      // There has to be a first disciple: without one the next line throws and no view opens.
      const brother = (await getGroupBrotherInfo(sect))!
      const { f, u } = await getFriendInfo(brother.uId)
      // The attributes come from f if the answer has it, otherwise from u.
      return new GroupAudienceView(sect, brother, (f ?? u).attrs)
    }
    // Loading covers both requests, of which the second needs the id from the first.
    return UIOpen.openBox(await withLoading(load()))
  }

  constructor(
    private readonly sect: number,
    private readonly brother: BrotherCard,
    private readonly attributes: Attributes,
  ) {
    super()
    this.skinName = 'FullMenpaiDadianSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    const { unique, desc } = getConfig('group_json', this.sect)!
    this.img_icon.source = `icon_menpai_${this.sect}_png`
    this.img_tip.source = `tip_menpai_${this.sect}_png`
    this.lbl_sp.text = unique
    this.lbl_des.text = desc
    this.showBrother()
    this.btn_1.tip.funName = '门派膜拜'
    this.tap(this.role, () => OpenModule.openMyInfo(this.brother.uId))
    this.tap(this.btn_1, () => this.worship())
    this.tap(this.btn_close, () => UI.remove(this))
    // Both change what refresh reads: whether the respect was paid, and whether the hall is the
    // player's own.
    for (const event of ['user_worship_change', 'user_group_change'] as const)
      this.on(event, this.refresh, this)
    // The binding is not one of the view's own listeners, so it is handed over to be released with
    // the view.
    this.disposeArr.push(FunUnlockManager.i.bindVisibleFun(FunKey.groupLike, () => this.refresh()))
  }

  override onExit(): void {
    releaseFeatureRes('groupAudience')
  }

  private showBrother(): void {
    setForeignText(this.lbl_name, this.brother.uNa)
    this.role.setRoleData(this.brother)
    this.list_shuxing.itemRenderer = PropertyRowItem
    // Borrowed to work out the power and the rows, and given back at the end. Nothing may read the
    // set after that, so both results are taken before.
    const set = PropertySet.create()
    set.setProperty(this.attributes)
    this.lbl_fight_num.text = String(set.power)
    setListData(this.list_shuxing, set.getPropertys(undefined, ['atk', 'def', 'hp']))
    PropertySet.recyle(set)
  }

  /** Strangers only look. */
  refresh(): void {
    const { btn_1: button } = this
    // Membership alone is not enough; the function has to be unlocked as well.
    button.visible = this.sect === getUserField('group') && FunUnlockManager.i.isOpen(FunKey.groupLike)
    // A missing list counts as not yet paid.
    const hasPaid = !!getUserField('worship')?.includes(respect)
    button.label = tr(hasPaid ? 'main@liked' : 'main@likeBtn')
    setEnabled(button, !hasPaid)
  }

  /**
   * While one request runs, further taps send nothing, so a quick double tap pays one respect.
   */
  private readonly worship = singly(async () => {
    const reply = await paidRequest('r.k', { type: respect })
    // After a refusal the button stays as it was and can be pressed again. After a success it is
    // not changed here either, but by refresh once user_worship_change arrives.
    if (!isReply(reply)) return
    CommonRewardPanel.show(reply.awds)
  })
}
