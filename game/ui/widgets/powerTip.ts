import type { DisplayObject } from '../../../engine/display/displayObject'
import { TouchEvent } from '../../../engine/display/touch'
import type { Label } from '../../../engine/text/label'
import type { Disposable } from '../../../framework/runtime/disposable'
import type { Component } from '../../../framework/ui/component'
import type { UIComponent } from '../../../framework/ui/uiComponent'
import { addDisposableListener } from '../../core/util/disposables'
import { isDescendantOf, isVisibleOnStage } from '../../core/view/layout'
import { type BonusRow, percentOf } from '../../shared/power'

/** A power on its button, and the box that tells what a mastery adds to it. */
export interface PowerParts {
  btn_fp: DisplayObject & { lbl_zhanli: Label }
  g_tip: DisplayObject
  lbl_per_atk: Label
  lbl_per_def: Label
  lbl_per_hp: Label
  lbl_zhanli_per: Label
}

interface TapTipOptions {
  /** Taps anywhere close it, not only those on the view; taps on the box itself leave it open. */
  onStage?: boolean
  shown?: () => void
}

/** The tip shows with a tap on its button, and goes with the next one. */
export function tapTip(
  view: UIComponent | Component,
  button: DisplayObject,
  tip: DisplayObject,
  { onStage = false, shown }: TapTipOptions = {},
): Disposable {
  tip.visible = false
  const isIn = (target: DisplayObject, part: DisplayObject) => target === part || isDescendantOf(target, part)
  const decide = ({ target }: TouchEvent) => {
    // Pages behind other tabs stay on the stage.
    if (!isVisibleOnStage(view)) return
    if (onStage && tip.visible && isIn(target as DisplayObject, tip)) return
    tip.visible = !tip.visible && isIn(target as DisplayObject, button)
    if (tip.visible) shown?.()
  }
  return addDisposableListener(onStage ? view.stage! : view, TouchEvent.TAP, decide)
}

export function showPower(
  view: PowerParts,
  power: { total: number; bonus: number },
  mastery: BonusRow,
): void {
  view.btn_fp.lbl_zhanli.text = String(power.total)
  for (const key of ['atk', 'def', 'hp'] as const) view[`lbl_per_${key}`].text = `${percentOf(key, mastery)}%`
  view.lbl_zhanli_per.text = String(power.bonus)
}
