import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { UIElement } from '../../../engine/ui/uiElement'
import type { Disposable } from '../../../framework/runtime/disposable'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import type { CoinItem } from '../../ui/shop/coinItem'
import type { FightPanel } from './fightPanel'

/** The bar at the top: where the fight is, and what it is worth there. */
export interface PlaceBar extends UIElement {
  lbl_place: Label
  img_box?: Image
  /** Opens the list of fighters. */
  placeNode: Group
  /** What a share of the spoils costs here. */
  scItem?: CoinItem
  g_exp?: Group
  g_tip?: Group
  /** No stamina is left. */
  g_tip_2?: Group
  g_tip_3?: Group
  g_double?: Group
  img_drop?: Image
  lbl_exp?: Label
  lbl_double?: Label
  lbl_tip_1?: Label
  lbl_exp_tip1?: Label
  lbl_exp_tip2?: Label
  lbl_exp_tip_3?: Label
  list_1?: List
  list_2?: List
  gp_player?: Group
  lbl_num_player?: Label
  gp_people?: Group
  lbl_num1?: Label
  lbl_num2?: Label
  gp_mymenpai?: Group
  lbl_num_mymenpai?: Label
  gp_othermenpai?: Group
  lbl_num_othermenpai?: Label
  img_menpai?: Image
  /** How long an event still lasts. */
  lbl_time?: Label
}

/** The panel has its buttons as parts of its own. */
export type BottomBar = UIElement & { progress_exp?: UIElement } & Pick<
    FightPanel,
    'atk_mode' | 'btn_more' | 'btn_invite' | 'btn_patternSet' | 'btn_back' | 'btn_enemy' | 'g_log'
  >

/** The hit points of the chosen fighter. */
export interface HpBar extends UIElement {
  /** Whom it shows. */
  fightKey: string
  lbl_name: Label
  cmp_head?: UIElement
  list_buffProperty?: List
  bloodline: number
  maximum: number
  value: number
  isChanging: boolean
  onAniComplete: ((value: number) => void) | null
  labelFunction?: (value: number, maximum: number) => string
  showHideLockInfo(bountyTs?: number): void
  reset(): void
}

/** Those of a boss that is not chosen. */
export interface SmallHpBar extends UIElement {
  value: number
  maximum: number
  labelFunction?: (value: number, maximum: number) => string
}

/** Something in flight; it moves with every frame. */
export interface Bullet extends Disposable {
  tick(now: number, visible: boolean): unknown
}
