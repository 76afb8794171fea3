import type { Disposable } from '../../../../framework/runtime/disposable'
import { disposeNull } from '../../../core/view/delays'
import { type ArmView, showArmView } from '../../../ui/items/armView'

/** The weapon in a view that is drawn often: its movie goes on while the grade stays. */
export class WeaponPicture implements Disposable {
  private grade = -1
  private movie: Disposable | null = null

  show(view: ArmView, grade: number, moves = true): void {
    if (grade === this.grade) return
    this.grade = grade
    this.movie = showArmView(view, grade, null, this.movie, !moves)
  }

  dispose(): void {
    this.movie = disposeNull(this.movie)
    this.grade = -1
  }
}
