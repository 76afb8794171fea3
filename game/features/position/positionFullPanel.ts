/*
 * Draws the player's position beside the next one, with what it asks for, and runs the fight that
 * leads there. `show` turns away players without a sect and loads a table first; `refresh` then
 * redraws from the current position row, on opening and whenever the position changes. A fight
 * pauses `refresh` from before its request until its result is opened, so the old position stays
 * on view. The lock on `UserInfoService` that a fight leaves behind is tracked by `hold` and
 * `release`, and lifted when the result is dismissed or the panel closes.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { ItemTapEvent } from '../../../engine/ui/lists'
import { getConfig } from '../../../framework/data/tables'
import { getOption } from '../../../framework/runtime/options'
import { singleton } from '../../../framework/runtime/singleton'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { fightAway } from '../../battle/replay/fightAway'
import type { FightReply } from '../../battle/replay/fightReplayDelegate'
import { openFightResult } from '../../battle/results/openFightResult'
import { checkRes } from '../../core/activity/activityConfigs'
import { singly } from '../../core/net/requests'
import { OpenModule } from '../../core/openers/openModule'
import { isGuideStepPending, showFunGuideOnce } from '../../core/player/guides'
import { lockedRequest } from '../../core/player/lockedRequest'
import { getTitleImage } from '../../core/player/players'
import { getPositionRow } from '../../core/player/sectPosition'
import { getUserField } from '../../core/player/userField'
import { UserInfoService } from '../../core/player/userInfoService'
import { addDisposableListener } from '../../core/util/disposables'
import { setNightColor, setPaperColor } from '../../core/view/format'
import { completeModOpenTask } from '../../models/quests/plots'
import { type FightAward, FightType } from '../../shared/fight'
import { FunKey } from '../../shared/funKey'
import { positionNeeds } from '../../shared/growth/positions'
import { startGGoto } from '../../ui/gotoPointer/gotoPointer'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import type { CommonRoleComp } from '../../ui/people/commonRoleComp'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { tapTip } from '../../ui/widgets/powerTip'
import { jumpTo } from '../../world/router/jumpTo'
import { bonusesOf, PositionAttrItem } from './positionBonuses'
import { dressFor } from './positionFigure'
import { PositionPreviewBox } from './positionPreviewBox'
import { PositionPromotionView } from './positionPromotionView'
import { PositionRequirementItem } from './positionRequirementItem'
import { PositionTestPreviewBox } from './positionTestPreviewBox'
import { positionTitle } from './positionTitle'
import { countMet, requirementsOf } from './requirements'

/**
 * What the request for the fight brings back, as `showEnd` reads it.
 */
interface Rise extends FightReply {
  /**
   * Passed on after a defeat only; a win hands the result an empty list and opens the promotion
   * view instead.
   */
  award?: FightAward[]
}

/** The player's place in the own sect, the next one, and what leads there: in the end a fight. */
export class PositionFullPanel extends UIComponent {
  declare role: CommonRoleComp
  declare role_rect: DisplayObject
  declare lbl_pos_now: Label
  declare list_shuxing_now: List
  declare lbl_pos_next: Label
  declare list_shuxing_next: List
  declare new_form: DisplayObject
  declare list_task: List
  declare btn_yulan: Button & { img_pos_next_1: Image; lbl_jindu: Label }
  declare btn_fight: Button
  /** Says when the fight will be offered. */
  declare lbl_wait: Label
  declare btn_rank: Button
  declare btn_tip: Button
  declare g_tip: Group
  /** While a fight for the next position is under way the panel shows the former one. */
  private isPaused = false
  /** Levels and power that came with a fight are told after its end. */
  private isHolding = false

  static async show(): Promise<PositionFullPanel | undefined> {
    // Without a sect the player gets a tip and the caller undefined, before anything is loaded.
    if (!getUserField('group')) {
      tooltipTR('main@AttendGroupFirst')
      return undefined
    }
    // Weapon needs are turned into tiers by the masteries of this table, and `refresh` counts them
    // as soon as the panel is ready.
    await checkRes('shenbing_master_json')
    return UIOpen.openBox(new PositionFullPanel())
  }

  constructor() {
    super()
    this.skinName = 'FullPositionSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    this.list_shuxing_now.itemRenderer = this.list_shuxing_next.itemRenderer = PositionAttrItem
    this.list_task.itemRenderer = PositionRequirementItem
    this.tap(this.btn_fight, this.fight, this)
    this.tap(this.btn_yulan, () => PositionPreviewBox.show())
    // For players it is a mark, and no button.
    this.new_form.touchEnabled = getOption('pf') === 'zorbit'
    this.tap(this.new_form, () => PositionTestPreviewBox.show())
    this.tap(this.btn_rank, this.openRank, this)
    this.disposeArr.push(
      tapTip(this, this.btn_tip, this.g_tip),
      addDisposableListener(this.list_task, ItemTapEvent.ITEM_TAP, this.leadOn, this),
    )
    this.on('group_pos_change', this.refresh, this)
    // He may have left his sect in another window.
    this.on('user_group_change', () => getUserField('group') || UI.remove(this))
    this.refresh()
    completeModOpenTask(FunKey.position)
    // The guide is offered at position 1 only. Its targets are asked for by name, which `getComp`
    // answers.
    if (getUserField('pos') === 1 && isGuideStepPending(FunKey.position)) {
      showFunGuideOnce(FunKey.position)
      this.on('get_comp_by_name', this.getComp, this)
    }
  }

  override onExit(): void {
    // A panel closed between the fight's reply and the dismissal of its result would otherwise
    // leave the lock on.
    this.release()
    releaseFeatureRes('position')
  }

  private refresh(): void {
    // Changes may be announced during a fight or after closing; `goOn` makes up for what a pause
    // has skipped.
    if (this.isPaused || !this.isEnter) return
    const row = getPositionRow()
    // The next position has the next id. Past the last there is no row, and the panel turns to
    // `max`.
    const next = getConfig('group_position_json', row.id + 1)
    const requirements = requirementsOf(row, getUserField())
    const met = countMet(requirements)
    this.currentState = next ? 'normal' : 'max'
    dressFor(this.role, row.id)
    this.lbl_pos_now.text = positionTitle(row)
    setNightColor(this.lbl_pos_now, row.quality)
    setListData(this.list_shuxing_now, bonusesOf(row))
    setListData(this.list_task, requirements)
    // `countMet` takes needs that the row doesn't mention as met, so the mark is the full number
    // even for a position that asks for three: with one of those lacking it gives 3, shown as 3/4.
    const isReady = met === positionNeeds.length
    // Below the top exactly one of the button and the waiting text shows; at the top neither does.
    this.btn_fight.visible = !!next && isReady
    this.lbl_wait.visible = !!next && !isReady
    this.new_form.visible = !!next && next.quality !== row.quality
    // At the top the picture falls back to the current title.
    this.btn_yulan.img_pos_next_1.source = getTitleImage((next ?? row).awards[0]?.propId)
    this.btn_yulan.lbl_jindu.text = next ? `${met}/${positionNeeds.length}` : ''
    if (!next) return
    this.lbl_pos_next.text = positionTitle(next)
    setPaperColor(this.lbl_pos_next, next.quality)
    // The row below only makes `up` defined, which turns the lines green. The figures stay the
    // next position's totals: 0.25 reads as 25 percent whatever the current row gives.
    setListData(this.list_shuxing_next, bonusesOf(next, row))
  }

  private openRank(): void {
    void OpenModule.openRank(null, 'GroupRank', 'groupFp', { gId: getUserField('group') }, 'r.j')
  }

  /** To where the player gets further with what he lacks. */
  private leadOn({ itemIndex }: ItemTapEvent): void {
    // Ways are joined by `&` in the order of the listed needs, with 0 for none: in `a&0&b` a tap
    // on the second line does nothing. The index counts only needs the row asks for, since
    // `requirementsOf` drops the others.
    const way = getPositionRow().goto.split('&')[itemIndex]
    if (way && way !== '0') startGGoto(way)
  }

  /**
   * A name it doesn't know is returned as it came.
   */
  private getComp(name: unknown): unknown {
    if (name === 'guide_group_position_list') return this.list_task
    return name === 'guide_group_position_role' ? this.role_rect : name
  }

  // The fight for the next position

  private readonly fight = singly(() =>
    fightAway(
      async () => {
        // Set before the request, because the new position may be announced before the fight has
        // been watched, and `refresh` would give the outcome away.
        this.isPaused = true
        const reply = await lockedRequest('gp.v')
        if (reply) this.hold()
        else {
          // Without a reply no fight follows whose end could resume the panel, so it is resumed
          // here.
          void jumpTo('none')
          this.goOn()
        }
        return reply
      },
      FightType.groupPosition,
      (reply, close) => this.showEnd(reply, close),
    ),
  )

  private showEnd({ fightResult, award }: Rise, close: () => void): void {
    // Read when the fight ends, not on dismissal; sect 5 gives `group_in_5`.
    const home = `group_in_${getUserField('group')}`
    const { isWin } = fightResult
    openFightResult({ fightResult, awds: isWin ? [] : award }, () => {
      close()
      void jumpTo(home)
      if (isWin) PositionPromotionView.show()
      this.release()
    })
    // Outside the callback, so the panel is redrawn with the outcome while the result is still
    // open; only the lock waits for the dismissal.
    this.goOn()
  }

  private goOn(): void {
    // Cleared first, since `refresh` returns at once while it is set.
    this.isPaused = false
    this.refresh()
  }

  /** `lockedRequest` holds them until here. Whoever closes the panel meanwhile is told at once. */
  private hold(): void {
    this.isHolding = true
    // `onExit` has already run by then and will not come again to lift the lock.
    if (!this.isEnter) this.release()
  }

  private release(): void {
    // Several ends lead here and the flag lets only the first through. A second call could lift a
    // lock taken by another view since, as `PositionPromotionView` takes one.
    if (!this.isHolding) return
    this.isHolding = false
    singleton(UserInfoService).lockChange(false)
  }
}
