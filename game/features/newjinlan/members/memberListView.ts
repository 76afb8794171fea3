/*
 * Shows the guild with its members and offers, by the player's role, either a way out or a menu
 * for running it. The static show loads pictures and relations, then the members, and opens the
 * view only if these came. From then on refreshView draws everything from JinLanModel whenever a
 * followed block or event reports a change. Editing, leaving and dissolving are not carried out
 * here: the view puts an event on the bus and leaves the rest to whoever listens.
 */
import type { ProgressBar } from '../../../../engine/ui/controls'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { singleton } from '../../../../framework/runtime/singleton'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { funOpen } from '../../../core/gates/funOpen'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { singly } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { screens } from '../../../core/session/screens'
import { loadPictures } from '../../../core/util/loadPictures'
import { setGuildFlag } from '../../../core/view/guildFlag'
import { setShownInLayout } from '../../../core/view/layout'
import { setForeignText } from '../../../core/view/richText'
import { JinLanModel } from '../../../models/guild/jinLanModel'
import { isGuildAtWar, JinLanProxy } from '../../../models/guild/jinLanProxy'
import { FunKey } from '../../../shared/funKey'
import { withLoading } from '../../../ui/loading/withLoading'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { knowRelations } from '../../../ui/people/lookBox'
import { followPossessions } from '../../../ui/views/followPossessions'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { showGuildExp } from '../guildExp'
import { JinLanApplyListView } from './applyListView'
import { JinLanMemberItem } from './memberItem'

/**
 * Merges these names into the BusEvents of the events module, so that put and on accept them with
 * their types checked.
 */
declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** To the guild's own controller. */
    'guild.modify': true
    'guild.quit': true
    'guild.dissolution': true
  }
}

/**
 * Loading in show and release in onExit must use the same name, or the pictures would stay in
 * memory.
 */
const pictures = 'guildManage'

/** The guild and all who belong to it; whoever runs it finds here what there is to do. */
export class JinLanMemberListView extends UIComponent {
  declare img_qizhi: Image
  declare lbl_name: Label
  declare lbl_id: Label
  declare lbl_level: Label
  declare lbl_num: Label
  declare lbl_des: Label
  declare progress_exp: ProgressBar
  declare list: List
  declare btn_rank: Button
  declare btn_back: Button
  declare btn_manage: Button
  declare g_manage: Group
  declare btn_apply: Button
  declare btn_set: Button
  declare btn_dismiss: Button
  declare btn_tuichu: Button

  /**
   * Changed through manage, which keeps it equal to g_manage.visible; setting one without the
   * other would make the next tap on btn_manage do the wrong thing.
   */
  private isManaging = false

  static async show(): Promise<void> {
    await withLoading([loadPictures(pictures), knowRelations()])
    // Whether the view is open is asked after the awaits, since another call may have opened it
    // meanwhile. Even with the view open the members are fetched, which brings it up to date.
    if ((await JinLanProxy.getMembers()) && !UI.hasUIComponent(JinLanMemberListView))
      UIOpen.openBox(new JinLanMemberListView())
  }

  constructor() {
    super()
    this.skinName = 'FullJinlanpuMemberListSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    this.list.itemRenderer = JinLanMemberItem
    const { tip } = this.btn_manage as Button & { tip: { funName: string } }
    tip.funName = '帮会管理'
    this.tap(this.btn_rank, () => {
      if (FunUnlockManager.i.isOpen(FunKey.guild, true))
        void OpenModule.openRank(null, 'guild2', 'guild2', {}, 'lg.ra')
    })
    this.tap(this.btn_manage, () => this.manage(!this.isManaging))
    this.tap(
      this.btn_apply,
      singly(() => {
        // The menu is closed first, so that it does not stand open when the player comes back from
        // the box. The promise is returned so that singly can wait for show to end.
        this.manage(false)
        return JinLanApplyListView.show()
      }),
    )
    this.tap(this.btn_set, () => {
      this.manage(false)
      if (funOpen.isOpen('guildInfoEdit')) put('guild.modify')
      else tooltipTR('jinlan@editFunClose')
    })
    this.tap(
      this.btn_dismiss,
      singly(() => this.ask('guild.dissolution', 'jinlan@disConfirm1')),
    )
    // Two buttons for the same step: btn_back is for those who do not run the guild, btn_tuichu
    // for those who run it without owning it.
    for (const button of [this.btn_back, this.btn_tuichu])
      this.tap(
        button,
        singly(() => this.ask('guild.quit', 'jinlan@confirm2', 'jinlan@quitTitle')),
      )
    this.on('after_shop_buy', () => void JinLanProxy.getMembers())
    followPossessions(
      this,
      this.refreshView,
      ['guild_member.home', 'guild_member.getMembers'],
      'g_role_change',
      'g_set_change',
      'g_users_change',
    )
    this.refreshView()
  }

  override onExit(): void {
    releaseFeatureRes(pictures)
    super.onExit()
  }

  private async ask(event: 'guild.quit' | 'guild.dissolution', text: string, title?: string): Promise<void> {
    // At war the tap ends here, before any question, and the menu stays as it was.
    if (isGuildAtWar()) return
    this.manage(false)
    // Nothing but "yes" puts the event; a refused question leaves the guild untouched.
    if ((await screens.confirm({ text, title })) === 'yes') put(event)
  }

  private manage(isManaging: boolean): void {
    this.isManaging = this.g_manage.visible = isManaging
  }

  private refreshView(): void {
    const guild = singleton(JinLanModel)
    const { p, onlineList, offlineList } = guild
    this.lbl_num.text = tr('jinlan@memberNum', { has: p.mNum ?? 0, max: p.mMaxNum ?? 0 })
    this.lbl_id.text = String(p.guildId ?? '')
    setForeignText(this.lbl_name, p.name)
    // With || an empty notice also gives way to the standard text, which ?? would not do.
    setForeignText(this.lbl_des, p.notice || tr('main@declaration'))
    setGuildFlag(this.img_qizhi, p.icon)
    showGuildExp(this)
    this.offer(guild.isManager(), guild.isOwner())
    setListData(this.list, [...onlineList, ...offlineList], { donotReset: true })
  }

  /**
   * An owner gets btn_dismiss where other managers get btn_tuichu, so he cannot leave without
   * handing the guild over or dissolving it. A leader who becomes deputy sees the two change
   * places at the next refresh.
   */
  private offer(isManager: boolean, isOwner: boolean): void {
    this.btn_back.visible = !isManager
    this.btn_manage.visible = isManager
    setShownInLayout(this.btn_dismiss, isOwner)
    setShownInLayout(this.btn_tuichu, !isOwner)
    // Closes a menu that was open when the player lost his place; hiding btn_manage alone would
    // leave it standing with no button to close it.
    if (!isManager) this.manage(false)
  }
}
