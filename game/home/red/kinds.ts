import { callLater } from '../../../engine/time/frame'
import { RedBaseRule, RedPointGroup, type RedRule } from '../../../framework/data/redPoint/redRule'

/** Asks once in the next frame, whatever happened in this one. */
export class CommitRedRule extends RedBaseRule {
  private isDue = false

  commit(): void {
    if (this.isDue) return
    this.isDue = true
    callLater(this.ask, this)
  }

  /** Reports the flag by `updateVisible`. */
  onChange(): void {}

  private ask(): void {
    // First, so that what happens while it asks is asked about in the frame after.
    this.isDue = false
    this.onChange()
  }
}

/** A group that also counts rules that come while the game runs, whether they are registered or not. */
export class dynamicRedPointGroup extends RedPointGroup {
  addDynamicRule(rule: RedRule): void {
    this.members.push(rule)
    rule.addCallback(this.updateValue, this)
  }
}
