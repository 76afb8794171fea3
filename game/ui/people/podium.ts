import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { SkinComponent } from '../../../engine/ui/skinComponent'
import type { UIElement } from '../../../engine/ui/uiElement'
import type { Label } from '../../../framework/ui/widgets/labels'
import { setForeignText } from '../../core/view/richText'
import { setEnabled } from '../widgets/greyed'
import { clearAvatar } from './avatarFigure'
import type { CommonRoleComp } from './commonRoleComp'
import type { RoleFigureData } from './roleFigure'

/** One of the first three places of a ranking, with the skin "PodiumSkin". */
export type PodiumView = SkinComponent & {
  img_rank: Image
  img_rank_name: Image
  /** Stands for whoever has no figure: a guild or a server. */
  img_qufu: Image
  role: CommonRoleComp
  grp_1: Group
  lbl_name: Label
  /** The value, and what it is called. */
  lbl_num: Label
  lbl_bsx: Label
  img_no: UIElement
  lbl_no: Label
}

export interface Podium {
  name: string
  value: string
  /** Nobody with a figure without it. */
  figure?: RoleFigureData
}

/** Shows who holds the place, or that nobody does; `ofPeople` says whether somebody with a figure could. */
export function fillPodium(
  view: PodiumView,
  place: number,
  holder: Podium | null,
  ofPeople: boolean,
  caption = 'icon_paihang_zi_',
): void {
  view.img_rank.source = `icon_paihang_${place}_png`
  view.img_rank_name.source = `${caption}${place}_png`
  view.img_qufu.source = `img_paihang_crossQufu_${place}_png`
  view.img_qufu.visible = !ofPeople
  setEnabled(view.img_qufu, !!holder)
  view.grp_1.visible = !!holder
  view.lbl_no.visible = !holder
  view.img_no.visible = !holder && ofPeople
  // Whoever stood here takes his clothes along.
  clearAvatar(view.role)
  view.role.visible = !!holder?.figure
  if (!holder) return
  if (holder.figure) view.role.setRoleData(holder.figure)
  setForeignText(view.lbl_name, holder.name)
  view.lbl_num.text = holder.value
}
