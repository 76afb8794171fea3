/*
 * Draws one star of the weapon: lit or dark by the star count of the player's grade, with a
 * lasting movie over it once the count reaches gleaming. Data updates set this state, while kindle
 * plays the lighting of a star on top of it.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { MoviePlayer } from '../../../../framework/movie/moviePlayer'
import { setTimeout } from '../../../../framework/runtime/timers'
import { Item } from '../../../../framework/ui/widgets/item'
import { getUserField } from '../../../core/player/userField'
import { disposeNull } from '../../../core/view/delays'
import { addMovieTo } from '../../../ui/widgets/movies'
import { playMovie } from '../../../ui/widgets/playMovie'
import { gradeRows } from './grades'

/** From here on all stars gleam. */
const gleaming = 10
const kindleMs = 200

/** One of the stars that the weapon gathers before it changes its form. */
export class ArmStarItem extends Item {
  declare img_star: Image
  declare grp_mv: Group
  private gleam: MoviePlayer | null = null

  override onDataUpdate(place: number | null): void {
    if (!place) return
    const stars = gradeRows()[getUserField('arm')]?.star ?? 0
    // Places count from 1, as 0 is turned away above: with 3 stars, places 1 to 3 are lit and 4 is
    // dark.
    this.light(stars >= place)
    if (stars < gleaming) this.gleam = disposeNull(this.gleam)
    else if (!this.gleam) {
      this.gleam = addMovieTo('weapon_upgrade_1_ske_json', this.grp_mv)
      this.gleam.play('1', 0)
    }
  }

  override onExit(): void {
    this.gleam = disposeNull(this.gleam)
  }

  /** It was won just now. */
  kindle(): void {
    // An update may have lit the star already, so it goes dark until kindleMs after the movie
    // starts.
    this.light(false)
    const movie = 'weapon_upgrade_2_ske_json'
    playMovie({ movie, parent: this.grp_mv, onceAutoDispose: true, context: this })
    setTimeout(() => this.light(true), null, kindleMs, this.disposeArr)
  }

  private light(isLit: boolean): void {
    this.img_star.source = `icon_arm_main_${isLit ? 'light' : 'dark'}_png`
  }
}
