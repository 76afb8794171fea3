/*
 * Draws the cells from which a face is put together, and the tabs of its parts. Which cell is
 * marked is not in its data but in one static number shared by all cells. Whoever changes that
 * number must send face_select afterwards, or cells on screen keep their old mark.
 */
import type { Image } from '../../../engine/ui/image'
import type { UIElement } from '../../../engine/ui/uiElement'
import { Item, TabItem } from '../../../framework/ui/widgets/item'
import { AvatarPart, Gender, SHAVEN } from '../../shared/avatar'
import { SectId } from '../../shared/sectId'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** Another part of a face was chosen. */
    face_select: true
  }
}

/** One of the parts that a face can have. */
export interface FaceChoice {
  grade: Gender
  pos: AvatarPart
  id: number
  group: number
}

/** Monks are shaven, whatever they wish. */
export const isLocked = ({ pos, id, group }: Omit<FaceChoice, 'grade'>): boolean =>
  pos === AvatarPart.hair && group === SectId.shaolin && id !== SHAVEN

export class FacePartItem extends Item {
  /** The one that the face has, for all cells. */
  static chosen = 0

  declare img_icon: Image
  declare img_lock: UIElement
  declare img_choose: UIElement

  override onReady(): void {
    this.on('face_select', this.showChosen, this)
  }

  override onDataUpdate(choice: FaceChoice | null): void {
    if (!choice) return
    const { grade, pos, id } = choice
    const sex = grade === Gender.male ? 'male' : 'female'
    // A male choice with pos 2 and id 4 reads icon_male_2_4_png, while id 0 has one picture for
    // both sexes.
    this.img_icon.source = id > 0 ? `icon_${sex}_${pos}_${id}_png` : 'icon_male_0_png'
    // Id 0 goes without a lock, whatever isLocked says.
    this.img_lock.visible = id > 0 && isLocked(choice)
    this.showChosen()
  }

  private showChosen(): void {
    // The event can reach a cell that has no data; undefined equals no number, so its mark stays
    // hidden.
    this.img_choose.visible = this.data?.id === FacePartItem.chosen
  }
}

export class PartTabItem extends TabItem {
  declare img_down: Image

  override onDataUpdate(part: string, key: string): void {
    super.onDataUpdate(part, key)
    this.img_down.source = `tip_creatRole_${part}_down_png`
  }
}
