import type { Disposable } from '../../../framework/runtime/disposable'
import { disposeNull } from '../../core/view/delays'
import { type ArmView, showArmView } from '../../ui/items/armView'

/** The weapon in a view that is drawn often: its movie goes on while it looks the same. */
export class WeaponPicture implements Disposable {
  private look = ''
  private movie: Disposable | null = null

  show(view: ArmView, grade: number, moves = true, skin = 0): void {
    const look = `${grade}|${skin}|${moves}`
    if (look === this.look) return
    this.look = look
    this.movie = showArmView(view, grade, skin, this.movie, !moves)
  }

  /** A skin in place of the weapon's own form. */
  showSkin(view: ArmView, skin: number, moves = true): void {
    this.show(view, 0, moves, skin)
  }

  dispose(): void {
    this.movie = disposeNull(this.movie)
    this.look = ''
  }
}
