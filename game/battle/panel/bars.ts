/*
 * Sets up the bars above and below a fight: what they show for this kind of fight, which taps they
 * answer, and where they lie on the stage. Positions are worked out from the panel's own `x` and
 * `scaleX` inside `keepFitted`, so that the bars reach the edges of the stage even where the scene
 * is shifted or scaled. Listeners and unlock bindings made here go into the panel's `disposeArr`.
 */
import type { UIElement } from '../../../engine/ui/uiElement'
import { put } from '../../../framework/runtime/events'
import { kindOf } from '../../core/fight/fightKinds'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { PropModel } from '../../core/items/propModel'
import { OpenModule } from '../../core/openers/openModule'
import { addDisposableListener } from '../../core/util/disposables'
import { getSafeArea } from '../../core/util/safeArea'
import { getStageWidthIn, keepFitted, setShownInLayout } from '../../core/view/layout'
import { FightType } from '../../shared/fight'
import { FunKey } from '../../shared/funKey'
import { PropId } from '../../shared/propIds'
import type { FightPanel } from './fightPanel'
import { buyStamina } from './hud'
import type { PlaceBar } from './parts'

export function setUpPlaceBar(panel: FightPanel): void {
  const { cop_top: top, _fightType: type, _delegate: delegate } = panel
  if (!top) return
  const name = delegate.name()
  const kind = kindOf(type)
  top.y = getSafeArea().top
  top.visible = !!name
  // The guild's home sets up the rest itself.
  if (name && type === FightType.guildBoss) return
  if (name) {
    top.lbl_place.text = name
    // Without `kind.shows` the experience is seen and `scItem` keeps the state its skin gave it.
    if (top.scItem && kind.shows) top.scItem.visible = kind.shows === 'item'
    if (top.g_exp) top.g_exp.visible = !kind.shows
    if (top.gp_people) top.gp_people.visible = !!kind.countsPeople
  }
  // Has to follow the lines above: it shows `g_exp` again, which they may just have hidden.
  if (kind.isMission) explainExperience(panel, top)
  panel.tap(top.placeNode, () => {
    // While `_isSelectShow` is set the tap toggles nothing, yet the click is still told.
    if (!panel._isSelectShow) panel.showHideFighters()
    put('btn_click', { name: 'guide_map_placeNode' })
  })
  spanStage(panel, top)
  if (top.gp_player) setShownInLayout(top.gp_player, !!kind.countsPlayers)
}

/** What hangs below the bar, or in its place, stands clear of a notch as well, and at the edge of the screen. */
export function hangClear(panel: FightPanel): void {
  const notch = getSafeArea().top
  const { g_name, grp_seattip, pro_hp_boss, btn_ownerAtk } = panel
  // The notch is added to the present y, so this may run once per panel; a second call would push
  // the parts down again.
  for (const part of [g_name, grp_seattip, pro_hp_boss, btn_ownerAtk]) if (part) part.y += notch
  for (const part of [pro_hp_boss, btn_ownerAtk]) if (part) hangAtEdge(panel, part)
}

/** On low screens the scene is smaller than the stage. */
function spanStage(panel: FightPanel, bar: UIElement): void {
  keepFitted(panel, () => {
    bar.width = getStageWidthIn(bar)
    // Undoes the panel's shift in the panel's own scale. With x 40 and scaleX 0.8 the bar gets
    // -50, which is drawn at 40 - 50 × 0.8 = 0.
    bar.x = -panel.x / panel.scaleX
  })
}

/** As far from the edge of the screen as its skin has it from that of the scene. */
export function hangAtEdge(panel: FightPanel, part: UIElement, side: 'left' | 'right' = 'right'): void {
  // Read once, before the first fitting overwrites it; read inside the callback, the shift would
  // add up with each fitting. A part 10 from the right, with x 40 and scaleX 0.8, gets 10 - 50 =
  // -40.
  const { [side]: inside } = part
  keepFitted(panel, () => {
    part[side] = inside - panel.x / panel.scaleX
  })
}

/** A tap opens what makes the number, and closes the other explanation. */
function explainExperience(panel: FightPanel, { g_exp, g_tip, g_double, g_tip_3 }: PlaceBar): void {
  if (g_exp) {
    g_exp.visible = true
    panel.tap(g_exp, () => {
      if (g_tip) g_tip.visible = !g_tip.visible
      if (g_tip_3) g_tip_3.visible = false
      put('btn_click', { name: 'guide_grp_exp_add' })
    })
  }
  if (g_double)
    panel.tap(g_double, () => {
      if (g_tip_3) g_tip_3.visible = !g_tip_3.visible
      if (g_tip) g_tip.visible = false
    })
}

export function setUpBottomBar(panel: FightPanel): void {
  const { cop_bottom: bar, disposeArr } = panel
  if (!bar) return
  const { atk_mode, btn_more, btn_invite, btn_patternSet, btn_back, btn_enemy, g_log } = bar
  // The parts are put on the panel under the same names, so its other code reaches them without
  // going through the bar.
  Object.assign(panel, { atk_mode, btn_more, btn_invite, btn_patternSet, btn_back, btn_enemy, g_log })
  spanStage(panel, bar)
  const { i: unlocks } = FunUnlockManager
  if (btn_enemy) {
    btn_enemy.visible = true
    panel.tap(btn_enemy, () => OpenModule.openNewFriend('enemy'))
  }
  if (btn_invite) disposeArr.push(unlocks.bindVisible(FunKey.friend, btn_invite))
  if (btn_more) disposeArr.push(unlocks.bindVisible(FunKey.friend, btn_more))
  if (btn_patternSet) disposeArr.push(unlocks.bindVisible(FunKey.guild, btn_patternSet))
  // From here on everything concerns `atk_mode`; a bar without it is finished.
  if (!atk_mode) return
  // Heard from the finger only: the record sets it as well.
  disposeArr.push(addDisposableListener(atk_mode, 'change', () => panel.modeChange()))
  if (panel._fightType === FightType.worldboss)
    disposeArr.push(unlocks.bindVisible(FunKey.autoFight, atk_mode))
  else atk_mode.visible = false
}

export function watchStamina(panel: FightPanel): void {
  const tip = panel.cop_top?.g_tip_2
  if (!tip) return
  panel.disposeArr.push(PropModel.watchNum(PropId.tili, panel.onTiliNumUpdate, panel))
  // Called once by hand, so the tip is filled without waiting for the number to change.
  panel.onTiliNumUpdate()
  panel.tap(tip, buyStamina)
}
