/*
 * Keeps an object's layout wishes and passes each change on to its parent. Setters for distances,
 * shares and limits end in one private method that turns the value into a number, ignores it if it
 * is equal to the old one, replaces the shared frozen record on the first real write, tells
 * watchers and then marks the parent's size and display list as invalid. Layouts read the values
 * back through the getters when they measure or place.
 */
import { DisplayObject } from '../display/displayObject'
import { propertyChanged } from './propertyChange'

/** Distances are NaN while not set. Most objects set none of it and share one record. */
class Rules {
  left = NaN
  right = NaN
  top = NaN
  bottom = NaN
  horizontalCenter = NaN
  verticalCenter = NaN
  percentWidth = NaN
  percentHeight = NaN
  minWidth = 0
  maxWidth = Infinity
  minHeight = 0
  maxHeight = Infinity
}

/**
 * Frozen because many objects point to it: a rule written here would apply to all of them. A write
 * has to swap in an own record first.
 */
const noRules = Object.freeze(new Rules()) as Rules

/** What an object tells its parent's layout: distances from edges and centre, shares of the room, limits of its size. */
export abstract class RuledObject extends DisplayObject {
  protected _rules = noRules
  protected _inLayout = true

  abstract invalidateSize(): void

  get left(): number {
    return this._rules.left
  }
  set left(value: number) {
    this.setRule('left', value)
  }
  get right(): number {
    return this._rules.right
  }
  set right(value: number) {
    this.setRule('right', value)
  }
  get top(): number {
    return this._rules.top
  }
  set top(value: number) {
    this.setRule('top', value)
  }
  get bottom(): number {
    return this._rules.bottom
  }
  set bottom(value: number) {
    this.setRule('bottom', value)
  }
  get horizontalCenter(): number {
    return this._rules.horizontalCenter
  }
  set horizontalCenter(value: number) {
    this.setRule('horizontalCenter', value)
  }
  get verticalCenter(): number {
    return this._rules.verticalCenter
  }
  set verticalCenter(value: number) {
    this.setRule('verticalCenter', value)
  }
  get percentWidth(): number {
    return this._rules.percentWidth
  }
  set percentWidth(value: number) {
    this.setRule('percentWidth', value)
  }
  get percentHeight(): number {
    return this._rules.percentHeight
  }
  set percentHeight(value: number) {
    this.setRule('percentHeight', value)
  }
  get minWidth(): number {
    return this._rules.minWidth
  }
  set minWidth(value: number) {
    this.setSizeLimit('minWidth', value, 0)
  }
  get maxWidth(): number {
    return this._rules.maxWidth
  }
  set maxWidth(value: number) {
    this.setSizeLimit('maxWidth', value, Infinity)
  }
  get minHeight(): number {
    return this._rules.minHeight
  }
  set minHeight(value: number) {
    this.setSizeLimit('minHeight', value, 0)
  }
  get maxHeight(): number {
    return this._rules.maxHeight
  }
  set maxHeight(value: number) {
    this.setSizeLimit('maxHeight', value, Infinity)
  }

  get includeInLayout(): boolean {
    return this._inLayout
  }
  set includeInLayout(value: boolean) {
    // Other values count by their truth, so undefined is the same as false.
    if (this._inLayout === !!value) return
    this._inLayout = !!value
    this.tellParent()
  }

  /** Has distances, shares or limits of its own, so that its parent's layout decides on its place or size. */
  get hasLayoutRules(): boolean {
    // Goes by identity: once an own record exists this stays true, even when each value is back at
    // its default.
    return this._rules !== noRules
  }

  private setRule(name: keyof Rules, value: number): void {
    // Strings are parsed, so '50%' becomes 50; null and undefined become NaN, which for distances
    // and shares means not set.
    const next = typeof value === 'number' ? value : Number.parseFloat(value ?? 'NaN')
    // With === a NaN would differ from itself, and clearing a distance that is not set would
    // invalidate the parent each time.
    if (Object.is(this._rules[name], next)) return
    if (this._rules === noRules) this._rules = new Rules()
    this._rules[name] = next
    if (this.watched) propertyChanged(this, name)
    this.tellParent()
  }

  private setSizeLimit(
    name: 'minWidth' | 'maxWidth' | 'minHeight' | 'maxHeight',
    value: number,
    none: number,
  ): void {
    // A negative or NaN limit falls back to no limit: minWidth = -5 stores 0, maxWidth = NaN
    // stores Infinity.
    this.setRule(name, value >= 0 ? value : none)
    this.invalidateSize()
  }

  protected tellParent(): void {
    const { parent } = this
    if (!parent) return
    parent.invalidateSize()
    parent.invalidateDisplayList()
  }
}
