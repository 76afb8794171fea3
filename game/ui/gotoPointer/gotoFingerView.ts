/*
 * Plays the finger's movie once entered, and takes no touches, so that they reach the control
 * underneath.
 */
import { Component } from '../../../framework/ui/component'
import { addMovieTo } from '../widgets/movies'

/** A finger that taps where it stands. */
export class GotoFingerView extends Component {
  constructor() {
    super()
    this.touchEnabled = this.touchChildren = false
  }

  override onEnter(): void {
    const movie = addMovieTo('guide_1_ske_json', this)
    this.disposeArr.push(movie)
    movie.play('1', 0)
  }
}
