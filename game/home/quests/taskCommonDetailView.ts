/*
 * Fills one tab page with the running quest of its kind, main or group, or with a hint when none
 * is running. The page keeps no quest of its own: refresh reads the models anew when the page is
 * ready and whenever 'common_reward_closed' comes. Its buttons claim the reward, lead to the
 * quest, or lead to the master. In passing, refresh leaves two session values: the length of the
 * chain before this quest and whether it is done.
 */
import type { Group } from '../../../engine/ui/group'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { getUserField } from '../../core/player/userField'
import { setSessionValue } from '../../core/session/sessionValues'
import { DEEP_GREEN } from '../../core/view/colours'
import { getNextTaskChain, getPrevTaskChain } from '../../models/quests/chains'
import type { QuestKind } from '../../models/quests/claimQuest'
import { GroupTaskModel } from '../../models/quests/groupTaskModel'
import { MainTaskModel } from '../../models/quests/mainTaskModel'
import { SERIES_DONE, withVipBonus } from '../../shared/growth/sectSeries'
import type { AwardRow } from '../../shared/tables'
import type { QuestRow } from '../../shared/world/rows'
import { startGGoto } from '../../ui/gotoPointer/gotoPointer'
import { PropItem } from '../../ui/items/propItem'
import { TabPage } from '../../ui/views/tabHost'
import { setListData } from '../../ui/widgets/listData'
import { claimReward } from './claimReward'
import { goToMaster } from './goToMaster'
import { goToQuest } from './questWay'
import { getTaskDesc } from './taskDesc'

const colours = { done: DEEP_GREEN, open: 0x8c2315 }

type Award = AwardRow & { group?: number }

/** A quest in full: its story, how far it is, what it pays, and the way there. */
export class TaskCommonDetailView extends TabPage {
  declare have: Group
  declare no: Group
  declare lbl_name: Label
  declare lbl_detail1: Label
  declare lbl_detail2: Label
  declare lbl_tip: Label
  declare lbl_tip2: Label
  declare btn_reward: Button
  declare btn_go: Button
  declare btn_go2: Button
  declare list_award: List

  constructor(private readonly kind: QuestKind = 'main') {
    super()
    this.skinName = 'ZhuxianCommonSkin'
  }

  override onReady(): void {
    this.list_award.itemRenderer = PropItem
    // The id is read at the tap, so the button claims the quest that is current then; 0 goes out
    // if there is none.
    this.tap(this.btn_reward, () => void claimReward(this.kind, this.quest?.questId ?? 0))
    this.tap(this.btn_go, this.go, this)
    this.tap(this.btn_go2, goToMaster)
    this.on('common_reward_closed', this.refresh, this)
    this.refresh()
  }

  private get quest(): MainTaskModel | GroupTaskModel | undefined {
    return this.kind === 'main' ? MainTaskModel.i : GroupTaskModel.getCurrent()
  }

  private go(): void {
    const row = this.quest?.c
    if (row && this.kind === 'main') goToQuest(row)
    else startGGoto(row?.goto)
  }

  private refresh(): void {
    const { quest } = this
    // A quest that exists but is not running counts as none, and the page shows the hint instead.
    const row = quest?.isRunning ? quest.c : undefined
    this.have.visible = !!row
    this.no.visible = !row
    this.lbl_tip2.visible = this.kind === 'group' && !!row
    if (!quest || !row) {
      this.showNone()
      return
    }
    const index = quest instanceof GroupTaskModel ? `${quest.index}.` : ''
    this.lbl_name.text = index + row.name
    this.lbl_detail1.text = row.desc
    this.lbl_detail2.text = getTaskDesc(row, quest.progress)
    this.lbl_detail2.textColor = quest.isDone ? colours.done : colours.open
    this.btn_reward.visible = quest.isDone
    // Claiming and going exclude each other; an open quest without a goto shows neither button.
    this.btn_go.visible = !quest.isDone && !!row.goto
    const before = getPrevTaskChain(this.kind)
    setSessionValue('TaskDetail_CurrentIdx', before.length)
    setSessionValue('TaskDetail_CC', quest.isDone)
    const awards = this.awardsOf(quest, row)
    const sect = getUserField('group')
    setListData(
      this.list_award,
      awards.filter(({ group }) => !group || group === sect),
    )
  }

  private showNone(): void {
    // A main line with nothing running is taken as finished. For groups only the index SERIES_DONE
    // means that, so a missing quest offers the way to the master.
    const isOver = this.kind === 'main' || GroupTaskModel.getCurrent()?.index === SERIES_DONE
    const text =
      this.kind === 'main'
        ? 'main@mainTaskComplete'
        : isOver
          ? 'main@GroupTaskComAll'
          : 'main@GotoGetGroupTask'
    this.lbl_tip.text = tr(text)
    this.btn_go2.visible = !isOver
  }

  /** What the end of this stretch of quests pays. */
  private awardsOf(quest: MainTaskModel | GroupTaskModel, row: QuestRow): readonly Award[] {
    // An empty next chain falls back to the awards of the quest itself. Group quests get the bonus
    // of the player's vip row, or 0 where the table has none.
    if (quest instanceof MainTaskModel) return (getNextTaskChain('main').at(-1) ?? row).awards
    const bonus = getConfig<number>('vip_json', `${getUserField('vip')}.groupTask`, 0)
    return withVipBonus(quest.showAwards, bonus)
  }
}
