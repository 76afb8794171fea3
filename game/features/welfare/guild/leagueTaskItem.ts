/*
 * Draws one row of a guild task list, claims its reward and offers the way to the guild. The task
 * decides between three endings: a picture once claimed, a button that leads to a guild, or the
 * claim button. The tap handlers are set once and the claim reads the row's current data, so a row
 * can be given another task without new handlers.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { ProgressBar } from '../../../../engine/ui/controls/progressBar'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import type { RedPointView } from '../../../../framework/ui/redPointView'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { getUserField } from '../../../core/player/userField'
import { setShownInLayout } from '../../../core/view/layout'
import { setHtmlText } from '../../../core/view/richText'
import { FunKey } from '../../../shared/funKey'
import { PaperPropItem } from '../../../ui/items/propItem'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { showCount } from '../../../ui/tasks/taskBar'
import { setEnabled } from '../../../ui/widgets/greyed'
import { setListData } from '../../../ui/widgets/listData'
import type { GuildTask } from './guildTasks'

/**
 * Quiet by default, for drawing. A tap passes true so that the unlock check can show its tip.
 */
const hasGuilds = (showTip = false) => FunUnlockManager.i.isOpen(FunKey.guild, showTip)

/** To the guild, or to where one is found. */
export function goToGuild(): void {
  if (!hasGuilds(true)) return
  void OpenModule.openNewJinLan()
  // The hub is closed by the name that it gives itself. Importing its class here would make a
  // circle, since its tabs lead back to this module.
  UI.remove('WelfareMainPanel')
}

export class LeagueTaskItem extends Item {
  declare achievement_title: Label
  declare achievementgoals_title: DisplayObject
  declare progreess_achievement: ProgressBar & { lbl: Label }
  declare img_type: Image
  declare img_get: DisplayObject
  declare btn_get: Button & { tip: RedPointView }
  declare btn_goto: Button
  declare list_reward: List

  override onReady(): void {
    this.achievementgoals_title.visible = false
    this.list_reward.itemRenderer = PaperPropItem
    this.tap(this.btn_goto, goToGuild)
    this.tap(
      this.btn_get,
      singly(() => this.claim()),
    )
  }

  override onDataUpdate(task: GuildTask | null): void {
    // Without a task the row keeps its last look.
    if (!task) return
    const { name, max, status, tasktype, funName, awards } = task
    const isTaken = status === 'claimed'
    // A claimed task shows a full bar whatever count came with it: 0 of 20 is drawn as 20 of 20.
    const value = isTaken ? max : task.value
    const { achievement_title: title, btn_get: button } = this
    setHtmlText(title, name)
    showCount(this.progreess_achievement, value, max)
    setShownInLayout(this.img_type, !!tasktype)
    // The picture's name is built from `tasktype`, so it is set only where there is one; otherwise
    // the image stays hidden.
    if (tasktype) this.img_type.source = `icon_task_type_${tasktype}_png`
    // There is no room for names.
    const opts = { nameVisible: false }
    setListData(
      this.list_reward,
      awards.map((award) => ({ ...award, opts })),
    )
    button.tip.funName = funName
    // From here on exactly one of three is visible: img_get once claimed, else btn_goto while
    // guilds are locked or the player has none, else the claim button. That one can be seen before
    // the goal is reached, but is enabled only at `reached`.
    const canAct = hasGuilds() && !!getUserField('guildId')
    this.img_get.visible = isTaken
    this.btn_goto.visible = !isTaken && !canAct
    this.btn_goto.label = tr('main@go')
    button.visible = !isTaken && canAct
    button.label = tr(status === 'reached' ? 'main@awd' : 'welfare@canntGet')
    setEnabled(button, status === 'reached', false)
  }

  /**
   * Unlock and guild are asked for again at the tap, as they may have changed since the row was
   * drawn.
   */
  private async claim(): Promise<void> {
    const { status, claim } = this.data as GuildTask
    if (!hasGuilds(true)) return
    if (!getUserField('guildId')) tooltipTR('main@needGuild')
    else if (status !== 'reached') tooltipTR(status === 'claimed' ? 'main@awded' : 'welfare@canntGet')
    else {
      // `claim` is a pair of command and data, spread into the two arguments: goal 20 of the
      // rename page sends `ac.ak` with awardNum 20.
      const reply = await paidRequest(...claim)
      if (isReply(reply)) CommonRewardPanel.show(reply.awds ?? reply.awards)
    }
  }
}
