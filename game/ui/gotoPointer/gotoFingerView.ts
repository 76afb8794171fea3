import { Component } from '../../../framework/ui/component'
import { addMovieTo } from '../widgets/movies'

/** A finger that taps where it stands. */
export class GotoFingerView extends Component {
  constructor() {
    super()
    this.touchEnabled = this.touchChildren = false
    addMovieTo('guide_1_ske_json', this).play('1', 0)
  }
}
