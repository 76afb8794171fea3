/*
 * Shows a defeat by another fighter: both heads, the penalty, the awards gained all the same, and
 * where to grow stronger. Everything is filled once, in onReady, from the log of the death and the
 * two fighters. Closing, the countdown and the paid return come from the base class, which gets
 * the offer at the end. Parts that do not apply are taken out of the layout instead of being left
 * empty.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { playSound } from '../../core/audio/sounds'
import { kindOf } from '../../core/fight/fightKinds'
import { sortByQuality } from '../../core/items/rewards'
import { paramText } from '../../core/util/param'
import { setShownInLayout } from '../../core/view/layout'
import { FightHeadType, type FightType } from '../../shared/fight'
import { PropItem } from '../../ui/items/propItem'
import { setGrey } from '../../ui/widgets/greyed'
import { setListData } from '../../ui/widgets/listData'
import type { Fighter, PlayedLog, RebornOffer } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import { partingWords } from './fightResultPanel'
import { showShortcuts } from './loseShortcuts'
import { ResultBox } from './resultBox'

/** Somebody has felled the player. */
export class PvpLosePanel extends ResultBox {
  declare cop_head_lose: FightHeadBase
  declare cop_head_my: FightHeadBase
  declare list_reward: List
  declare scr: Group
  declare lbl_des: Label
  declare g_dailyboss: Group
  declare lbl_time: Label
  declare lbl_desc: Label
  declare list_lose: List
  declare img_win: Image
  declare lbl_npcKillTip: Label

  constructor() {
    super('CommonNewPvpLoseSkin')
  }

  /**
   * An offer counts only together with canReborn. Without one, autoQuit still starts the
   * countdown, which then runs ten seconds from now; with neither, the box waits for a tap.
   */
  override onReady(
    death: PlayedLog,
    killer: Fighter,
    canReborn: boolean,
    offer: RebornOffer | null,
    own: Fighter,
    type: FightType,
    autoQuit = false,
  ): void {
    // Must run, as it claims the pictures, listens for the removal event and makes the background
    // close the box.
    super.onReady()
    const noSkills = { _canJuexue: false, _canMiJi: false }
    this.cop_head_lose.setUserInfo({ ...killer, ...noSkills })
    // The player has just fallen, so his head is given full health here and its grey is taken off
    // below.
    this.cop_head_my.setUserInfo({ ...own, ...noSkills, isChoose: false, hp: own.maxHp })
    setGrey(this.cop_head_my, false)
    this.showPenalty(type)
    this.showLost(death)
    this.showJustice(killer)
    showShortcuts(this.list_lose)
    playSound('normal_win_mp3')
    this.offerReturn(canReborn ? offer : null, autoQuit, partingWords(death.sceneId))
    const { img_win } = this
    // The place is worked out now, though the movie starts 150 ms later: the middle of img_win and
    // 80 below its top, so x 100 and width 200 give 300 / 1.5 = 200. The image must already have a
    // parent.
    this.playOutcome('fight_lose_1_ske_json', img_win.parent!, img_win.x + img_win.width / 2, img_win.y + 80)
  }

  private showPenalty(type: FightType): void {
    const text = kindOf(type).penalty
    // Kinds of fight without a penalty text lose the whole group, and the two labels are left
    // untouched.
    setShownInLayout(this.g_dailyboss, !!text)
    if (!text) return
    this.lbl_time.text = paramText('dailyFbBeKillAddCd')
    this.lbl_desc.text = tr(text)
  }

  private showLost({ awds = [] }: PlayedLog): void {
    setShownInLayout(this.scr, !!awds.length)
    setShownInLayout(this.lbl_des, !awds.length)
    this.list_reward.itemRenderer = PropItem
    // A copy goes into the sort, so the log keeps its own order whatever the sort does to its
    // input.
    setListData(this.list_reward, sortByQuality([...awds]), { maxNum: 4, donotReset: true })
  }

  /** Those who kill too much are punished. */
  private showJustice({ type, group = 0 }: Fighter): void {
    const isBrother = type === FightHeadType.ROLE_PATROL_NPC
    setShownInLayout(this.lbl_npcKillTip, isBrother || type === FightHeadType.Npc)
    // Wrapped in a function so that the table is read for a brother alone; a fighter without a
    // group looks up 0.group.
    const sect = () => tr(getConfig<string>('group_json', `${group}.group`, ''))
    this.lbl_npcKillTip.text = isBrother ? tr('main@killByBro', { 0: sect() }) : tr('main@killByZhanZhao')
  }
}
