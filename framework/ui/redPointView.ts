import { Event } from '../../engine/events/event'
import { beforeDraw } from '../../engine/time/frame'
import { skinRegistry } from '../../engine/ui/skin'
import { RedPointManager } from '../data/redPoint/redPointManager'
import type { RedRule } from '../data/redPoint/redRule'
import { Component } from './component'

/** A badge that shows the rule it is named after. Every change raises the change event, for tabs and rows around it. */
export class RedPointView extends Component {
  private _ruleName = ''
  private _rule: RedRule | null = null

  protected override get defaultSkinKey(): string {
    return 'RedPoint'
  }

  get funName(): string {
    return this._ruleName
  }
  set funName(name: string) {
    this._ruleName = name || ''
    // Rules that are registered later in this frame are to be found.
    if (name) beforeDraw(this.attach, this)
    else this.follow(null)
  }

  override onEnter(): void {
    if (this._ruleName) this.attach()
  }

  override onExit(): void {
    this._rule?.removeCallback(this.update, this)
    this._rule = null
  }

  private attach(): void {
    // Off the stage nobody would detach it; entering attaches it anyway.
    if (this.stage) this.follow(RedPointManager.getRule(this._ruleName))
  }

  private follow(rule: RedRule | null): void {
    this._rule?.removeCallback(this.update, this)
    this._rule = rule
    // A rule calls at once whoever begins to follow it.
    if (rule) rule.addCallback(this.update, this)
    else this.update()
  }

  protected update(): void {
    this.visible = !!this._rule?.visible
    this.dispatch(Event.CHANGE)
  }
}

skinRegistry.defaults.RedPoint = 'RedPointSkin'
