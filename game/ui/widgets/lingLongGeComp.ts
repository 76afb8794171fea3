/*
 * Keeps the entry to the `rechargeMonth` activity in step with that activity's record. Changes of
 * the activity and two events all lead to `refresh`, which shows or hides the component, has
 * `showTarget` fill it while there is a record, and tells the follower only when the state flips.
 */
import type { ProgressBar } from '../../../engine/ui/controls'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { Component } from '../../../framework/ui/component'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import { ActivityManager } from '../../core/activity/activityManager'
import { getActivityRoundDetail } from '../../core/activity/activityTables'
import { getItemIconRes } from '../../core/items/itemIcons'
import { getItemRow } from '../../core/items/itemTables'
import { OpenModule } from '../../core/openers/openModule'
import { DailyWelfareType } from '../../core/openers/viewTypes'
import { registerGlobal } from '../../core/util/registerGlobal'
import { statusHtml } from '../../core/view/format'
import { setShownInLayout } from '../../core/view/layout'
import { parseLabelHtml } from '../../core/view/richText'
import type { AwardRow } from '../../shared/tables'

const activity = 'rechargeMonth'

interface Target {
  /** The experience that it takes. */
  value1: number | string
  awards: (AwardRow & { isSpecial?: number })[]
}

/**
 * Any truthy `isSpecial` counts; undefined when the target has no such award.
 */
const specialOf = ({ awards }: Target) => awards.find(({ isSpecial }) => isSpecial)

/** The way to the month's rewards for patrons, and how far the next great one is. */
export class LingLongGeComp extends Component {
  declare pro_jindu: ProgressBar
  declare lbl_des: Label
  declare btn_goto: Button & { img_icon: Image; lbl_name: Label; img_bg: Image }
  private isLive = false
  private follower: ((isShown: boolean) => void) | null = null

  /** Hears at once, and then whenever it comes or goes. */
  set visChangeCb(follower: ((isShown: boolean) => void) | null) {
    this.follower = follower
    // Before the first refresh this says false, so a refresh that finds no activity has nothing to
    // add.
    follower?.(this.isLive)
  }

  override onReady(): void {
    this.tap(this, () => void OpenModule.openDailyWelfare(DailyWelfareType.rechargeMonth))
    ActivityManager.onActivityModify(activity, null, this.refresh, this, this.disposeArr)
    for (const event of ['user_vipExp_change', 'Activity_Over'] as const) this.on(event, this.refresh, this)
    this.refresh()
  }

  private refresh(): void {
    const record = ActivityManager.isInActivity(activity)
    const isLive = !!record
    setShownInLayout(this, isLive)
    // A missing or unreadable `vipExp` counts as 0.
    if (record) this.showTarget(Number(record.vipExp) || 0)
    if (isLive === this.isLive) return
    // Set before the call, so that a follower set from within it hears the new state.
    this.isLive = isLive
    this.follower?.(isLive)
  }

  private showTarget(exp: number): void {
    const targets = getActivityRoundDetail(activity) as Target[]
    // The first match in table order wins, so the nearest one is found only if the rows ascend.
    // With 250 experience and targets of 100, 300 and 500, of which only the last is special, 500
    // is chosen. With no special one ahead, the last target stands in.
    const next = targets.find((target) => Number(target.value1) > exp && specialOf(target)) ?? targets.at(-1)
    if (!next) return
    const needed = Number(next.value1)
    this.pro_jindu.maximum = needed
    this.pro_jindu.value = exp
    this.lbl_des.text =
      needed <= exp ? 'main@allTargetDone' : tr('main@monthRechargeDesc', { num: statusHtml(needed - exp) })
    // Works on the label itself, so its text has to be set first.
    parseLabelHtml(this.lbl_des)
    const award = specialOf(next) ?? next.awards[0]
    const item = award && getItemRow(award.propId)
    // Without an item the button keeps its former look, though bar and text are already up to
    // date.
    if (!item) return
    this.btn_goto.img_icon.source = getItemIconRes(item.icon)
    this.btn_goto.lbl_name.text = item.name
    // Only a value of exactly 1 gets the third background, while `specialOf` accepts any truthy
    // one.
    this.btn_goto.img_bg.source = `btn_libao_bottom_${award.isSpecial === 1 ? 3 : 1}_png`
  }
}
registerGlobal('LingLongGeComp', LingLongGeComp)
