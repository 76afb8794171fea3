/*
 * Lists the donations of the day and how many the guild can still take. show fetches the list and
 * opens the box; show1 first makes sure that there is a guild and that its members are loaded.
 * Once open, the view draws itself from the cached block, and draws again whenever the donations,
 * the guild or the bag change.
 */
import type { ProgressBar } from '../../../../engine/ui/controls'
import { singleton } from '../../../../framework/runtime/singleton'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getBlock } from '../../../core/net/getBlock'
import { setGameSetValue } from '../../../core/player/gameSet'
import { getUserField } from '../../../core/player/userField'
import { ModuleClickEvent } from '../../../core/report/statEvents'
import { statClick } from '../../../core/report/statReport'
import { DEEP_GREEN } from '../../../core/view/colours'
import { JinLanModel } from '../../../models/guild/jinLanModel'
import { JinLanProxy } from '../../../models/guild/jinLanProxy'
import { followPossessions } from '../../../ui/views/followPossessions'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { showGuildExp } from '../guildExp'
import { JinLanBuildItem } from './buildItem'
import { buildListKey, offersIn } from './offers'

/**
 * Text colours for the count: the first while some donations are left, the second at zero.
 */
const [FREE, NONE_LEFT] = [DEEP_GREEN, 0xaa3a2b]

/** What members may give to their guild today, and what that brings it. */
export class JinLanBuildView extends UIComponent {
  declare list_build: List
  declare lbl_num: Label
  declare lbl_level: Label
  declare progress_exp: ProgressBar

  static async show(): Promise<void> {
    // The box opens in the callback, when the list has arrived, because refreshView draws nothing
    // without it.
    await JinLanProxy.buildList(() => {
      UIOpen.openBox(new JinLanBuildView())
      statClick(ModuleClickEvent.banghuijibai)
    })
  }

  /** From anywhere in the game. */
  static async show1(): Promise<void> {
    if (getUserField('guildId') > 0) {
      // If the members can't be loaded, it ends here without opening anything.
      if (await JinLanProxy.getMembers()) await JinLanBuildView.show()
      return
    }
    setGameSetValue('last_guild', 0)
    tooltipTR('main@needGuild')
  }

  constructor() {
    super()
    this.skinName = 'PanelJinlanpuConstructSkin'
  }

  override onReady(): void {
    this.list_build.itemRenderer = JinLanBuildItem
    // The bag is followed as well, since tokens in it change the prices shown.
    followPossessions(
      this,
      this.refreshView,
      [buildListKey, 'guild_member.home', 'Bag.getList'],
      'g_build_done',
    )
    this.refreshView()
  }

  private refreshView(): void {
    const state = getBlock(buildListKey)
    if (!state) return
    const most = singleton(JinLanModel).maxMember
    // One donation for each possible member: with room for 10 and 9 given, 1/10 is shown. A
    // missing buildNum counts as none given, and the result doesn't fall below 0 if more have
    // given than the guild has room for.
    const left = Math.max(0, most - (state.buildNum ?? 0))
    this.lbl_num.text = `${left}/${most}`
    this.lbl_num.textColor = left ? FREE : NONE_LEFT
    setListData(this.list_build, offersIn(state), { donotReset: true })
    // The guild's level and experience are left to showGuildExp, which gets the whole view to
    // write to.
    showGuildExp(this)
  }
}
