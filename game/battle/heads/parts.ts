import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { UIElement } from '../../../engine/ui/uiElement'
import type { Component } from '../../../framework/ui/component'
import type { RedPointView } from '../../../framework/ui/redPointView'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { SkillKind } from '../../shared/fight'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from './fightHeadBase'

/** The portrait: a picture, or a figure put together from its parts. */
export interface Portrait extends Group {
  __headScale__?: number
  img_bg: Image
  img_head: Image
  grp_role: Group
  /** The movie of the formation that the guild stands in. */
  grp_zhenfa_ani?: Group
}

/** The hit points, with the name, the worn token and the gathered power. */
export interface LifeBar extends UIElement {
  value: number
  maximum: number
  thumb_pre: Image
  /** Follows the front one, so that the loss is seen. */
  thumb_back: Image
  lbl_name: Label
  bg: Image
  /** The worn token. */
  grp_monster?: Group
  img_icon?: Image
  img_monsterBg?: Image
  juexue: Component
}

/** How far a pick has got. */
export interface PickBar extends UIElement {
  value: number
  maximum: number
  slideDuration: number
  labelFunction: ((value: number, maximum: number) => string) | null
  lbl_name: Label
  lbl_info: Label
  labelDisplay: Label
}

export interface Bubble extends Component {
  lbl_talk: Label
}

/** Says that somebody wants to be visited, and why. */
export interface RedTip extends RedPointView {
  icon: Image
  img_relationship: Image
}

export interface WeaponView extends Group {
  img_arm: Image
  anime: DisplayContainer
}

/** What a skill's button or countdown shows. */
export interface SkillEntry {
  type: SkillKind
  d: Fighter
  head: FightHeadBase
}

/** One of the own fighter's skill buttons. */
export interface SkillButton extends Component {
  btn_miji: Component
  /** What it was drawn from last. */
  entry: SkillEntry | null
  refreshView(entry: SkillEntry): void
  /** The movie of a press. */
  showMv(): void
  pause(): void
  resume(): void
}
