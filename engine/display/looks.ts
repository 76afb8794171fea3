import { ClipEffect, keepPicture, MaskEffect } from '../render/effects'
import { GroupNode, type Node, placeNode } from '../render/node'
import type { Filter } from './filters'
import { Rect } from './geometry'
import { Placement } from './placement'

/** How an object shows: its opacity, windows, masks and filters. */
export abstract class Looks extends Placement {
  abstract readonly parent: Looks | null
  abstract readonly hasEntered: boolean
  private _alpha = 1
  private _visible = true
  protected _extras: Extras | null = null

  get alpha(): number {
    return this._alpha
  }

  set alpha(value: number) {
    if (value === this._alpha) return
    this._alpha = value
    this.node.alpha = value
    this.changed('alpha')
  }

  get visible(): boolean {
    return this._visible
  }

  set visible(value: boolean) {
    value = !!value
    if (value === this._visible) return
    this._visible = value
    this.node.visible = value
    this.changed('visible')
  }

  /** It counts as visible and keeps its place, but is not drawn. */
  get leftOut(): boolean {
    return !this.node.renderable
  }

  set leftOut(value: boolean) {
    if (value !== this.leftOut) this.node.renderable = !value
  }

  /**
   * Off, a window or rectangle mask limits touches as before, but cuts nothing away, which would cost draw calls in every
   * frame. For those with an edge that nothing lies across, or that is the stage's own.
   */
  get cutsOff(): boolean {
    return this._extras?.cutsOff ?? true
  }

  set cutsOff(value: boolean) {
    if (value === this.cutsOff) return
    this.needExtras().cutsOff = value
    if (this.mask instanceof Rect) this.refreshMask()
    if (this.scrollRect) this.scrollRect = this.scrollRect
  }

  /**
   * Shows the object only where the mask is: a rectangle in own pixels, or another object. That one is not drawn itself;
   * while it has no parent its place counts in own pixels.
   */
  get mask(): Looks | Rect | null {
    return this._extras?.mask ?? null
  }

  set mask(value: Looks | Rect | null) {
    if (value === this.mask) return
    const extras = this.needExtras()
    if (extras.mask instanceof Looks) extras.mask.needExtras().maskOf = null
    extras.mask = value
    if (value instanceof Looks) value.needExtras().maskOf = this
    this.refreshMask()
  }

  /** It is the mask of another object, and has no looks of its own. */
  protected get isMask(): boolean {
    return !!this._extras?.maskOf
  }

  /** A mask counts from its parent, and without one from what it masks. */
  protected updateMasked(): void {
    this._extras?.maskOf?.refreshMask()
  }

  private refreshMask(): void {
    const extras = this.needExtras()
    const { mask } = extras
    for (const end of extras.maskEnds) end()
    extras.maskEnds = []
    if (!mask) return
    if (mask instanceof Rect) {
      if (!extras.cutsOff) return
      const clip = new ClipEffect(this.node)
      this.placeClip(clip, mask)
      extras.maskEnds.push(() => clip.remove())
      return
    }
    if (!mask.parent) extras.maskEnds.push(this.holdMask(mask.node))
    const effect = new MaskEffect(this.node, mask.node)
    extras.maskEnds.unshift(() => effect.remove())
  }

  /** Gives the node of a mask without a parent a place in own pixels. */
  private holdMask(mask: Node): () => void {
    const { node } = this
    const holder = new GroupNode()
    placeNode(holder, 1 / this._stretchX, 0, 0, 1 / this._stretchY, 0, 0)
    holder.addChild(mask)
    node.allowChildren = true
    node.addChild(holder)
    return () => {
      if (mask.parent === holder) holder.removeChild(mask)
      holder.destroy()
    }
  }

  /**
   * A window onto the object: only this part of its own pixels shows, with the window's left top corner at the object's
   * place. Moving the window scrolls. Assign it anew to change it.
   */
  get scrollRect(): Rect | null {
    return this._extras?.scrollRect ?? null
  }

  set scrollRect(value: Rect | null) {
    if (!value && !this._extras?.scrollRect) return
    const extras = this.needExtras()
    extras.scrollRect = value
    if (value && extras.cutsOff) {
      extras.clip ??= new ClipEffect(this.node)
      this.placeClip(extras.clip, value)
    } else {
      extras.clip?.remove()
      extras.clip = null
    }
    this.scrollTo(value?.x ?? 0, value?.y ?? 0)
  }

  private placeClip(clip: ClipEffect, { x, y, width, height }: Rect): void {
    const { _stretchX, _stretchY } = this
    clip.setTo(x / _stretchX, y / _stretchY, width / _stretchX, height / _stretchY)
  }

  protected override stretch(x: number, y: number): void {
    if (x === this._stretchX && y === this._stretchY) return
    super.stretch(x, y)
    if (this.scrollRect) this.scrollRect = this.scrollRect
    if (this.mask) this.refreshMask()
  }

  get filters(): Filter[] | null {
    return this._extras?.filters ?? null
  }

  set filters(value: Filter[] | null) {
    if (!value?.length && !this._extras?.filters?.length) return
    this.needExtras().filters = value
    this.node.filters = value?.map((filter) => filter.effect) ?? []
    this.keepPicture()
  }

  get blendMode(): 'normal' | 'add' | 'erase' {
    const mode = this.node.blendMode
    return mode === 'add' || mode === 'erase' ? mode : 'normal'
  }

  set blendMode(value: 'normal' | 'add' | 'erase') {
    this.node.blendMode = value === 'normal' ? 'inherit' : value
  }

  /** Kept as one picture until something inside changes. */
  get cached(): boolean {
    return this._extras?.cached ?? false
  }

  set cached(value: boolean) {
    if (value === this.cached) return
    this.needExtras().cached = value
    this.keepPicture()
  }

  /** Pictures take memory, which an object that left the stage gives back. */
  protected keepPicture(): void {
    const extras = this._extras
    if (!extras) return
    const blurred = !!extras.filters?.some((filter) => filter.costly)
    const keep = this.hasEntered && (extras.cached || blurred)
    if (keep !== extras.kept) keepPicture(this.node, keep, blurred)
    extras.kept = keep
  }

  protected override replaceNode(next: Node): void {
    const { alpha, visible, renderable, blendMode } = this.node
    Object.assign(next, { alpha, visible, renderable, blendMode })
    const { mask, scrollRect, filters, cached } = this
    this.mask = this.scrollRect = this.filters = null
    this.cached = false
    super.replaceNode(next)
    Object.assign(this, { mask, scrollRect, filters, cached })
    this.updateMasked()
  }

  private needExtras(): Extras {
    this._extras ??= {
      mask: null,
      maskEnds: [],
      maskOf: null,
      scrollRect: null,
      cutsOff: true,
      clip: null,
      filters: null,
      cached: false,
      kept: false,
    }
    return this._extras
  }
}

/** What few objects have, made at the first need. */
interface Extras {
  mask: Looks | Rect | null
  /** Undo what the mask needed in the renderer. */
  maskEnds: (() => void)[]
  maskOf: Looks | null
  scrollRect: Rect | null
  cutsOff: boolean
  clip: ClipEffect | null
  filters: Filter[] | null
  cached: boolean
  /** Really one picture now, be it asked for or because of a filter. */
  kept: boolean
}
