import type { Rect } from '../display/geometry'
import { Texture } from '../display/texture'
import { Event, IOErrorEvent } from '../events/event'
import { DrawingNode, NineSliceNode, type Node, SpriteNode } from '../render/node'
import { propertyChanged } from './propertyChange'
import { UIElement } from './uiElement'

/** A plain picture without loading. */
export class Bitmap extends UIElement {
  private shownTexture: Texture | null = null
  private grid: Rect | null = null
  private smooth = true

  constructor(texture: Texture | null = null) {
    super()
    if (texture) this.texture = texture
  }

  protected override createNode(): Node {
    return new SpriteNode()
  }

  get texture(): Texture | null {
    return this.shownTexture
  }

  set texture(texture: Texture | null) {
    const old = this.shownTexture
    if (texture === old) return
    this.shownTexture = texture
    this.dress()
    if (old?.width !== texture?.width || old?.height !== texture?.height) this.invalidateSize()
    this.invalidateDisplayList()
  }

  /** Own nine-slice grid, else the texture's. */
  get scale9Grid(): Rect | null {
    return this.grid ?? this.shownTexture?.scale9Grid ?? null
  }

  set scale9Grid(grid: Rect | null) {
    this.grid = grid
    this.dress()
    this.invalidateDisplayList()
  }

  get smoothing(): boolean {
    return this.smooth
  }

  /** Goes for every object that shows the same bitmap. */
  set smoothing(value: boolean) {
    this.smooth = value
    this.dress()
  }

  /** The renderer's sprite fits the kind of picture: with a nine-slice grid it is another one. */
  private dress(): void {
    const { shownTexture, scale9Grid: grid } = this
    const texture = shownTexture ?? Texture.EMPTY
    if (!!grid !== this.node instanceof NineSliceNode)
      this.replaceNode(grid ? new NineSliceNode({ texture: texture.drawn }) : new SpriteNode())
    const node = this.node as SpriteNode | NineSliceNode
    node.texture = texture.drawn
    if (!this.smooth) texture.drawn.source.scaleMode = 'nearest'
    if (!(node instanceof NineSliceNode) || !grid) return
    node.leftWidth = grid.x
    node.topHeight = grid.y
    node.rightWidth = Math.max(0, texture.width - grid.right)
    node.bottomHeight = Math.max(0, texture.height - grid.bottom)
  }

  protected override measure(): void {
    this.setMeasuredSize(this.shownTexture?.width ?? 0, this.shownTexture?.height ?? 0)
  }

  protected override updateDisplayList(width: number, height: number): void {
    const { node, shownTexture } = this
    if (node instanceof NineSliceNode) node.setSize(width, height)
    else if (shownTexture?.width && shownTexture.height)
      this.stretch(width / shownTexture.width, height / shownTexture.height)
  }
}

/** Replaceable: finds what an image's source names. `done` may be called at once or later, with null when there is none. */
export const assetAdapter = {
  getAsset(source: string, done: (content: Texture | null, source: string) => void, ctx: unknown): void {
    const picture = new globalThis.Image()
    picture.crossOrigin = 'anonymous'
    picture.onload = () => done.call(ctx, Texture.fromImage(picture), source)
    picture.onerror = () => done.call(ctx, null, source)
    picture.src = source
  },
}

/**
 * `source`: a resource name, an address or a texture. It loads when missing (a newer source drops the older load),
 * shows a quiet stand-in when it cannot be loaded, and takes a released picture again when it returns to the stage or
 * the same source is set again. COMPLETE once per load. Texts that contain "null" are ignored.
 */
export class Image extends Bitmap {
  private wanted: string | Texture | null = null
  private loading = false

  constructor(source: string | Texture | null = null) {
    super()
    if (source) this.source = source
  }

  get source(): string | Texture | null {
    return this.wanted
  }

  set source(source: string | Texture | null) {
    if (typeof source === 'string' && source.includes('null')) return
    source ||= null
    if (source === this.wanted && (this.loading || !source || this.texture?.bitmap)) return
    const changed = source !== this.wanted
    this.wanted = source
    this.load()
    if (changed && this.watched) propertyChanged(this, 'source')
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    if (typeof this.wanted === 'string' && !this.loading && !this.texture?.bitmap) this.load()
  }

  private load(): void {
    const { wanted } = this
    this.loading = false
    if (typeof wanted !== 'string') {
      this.texture = wanted
      return
    }
    this.loading = true
    assetAdapter.getAsset(wanted, this.arrived, this)
  }

  private arrived(content: Texture | null, source: string): void {
    if (source !== this.wanted || !this.loading) return
    this.loading = false
    this.texture = content ?? missingPicture()
    if (content) this.dispatch(Event.COMPLETE)
    else this.fail(source)
  }

  private fail(source: string): void {
    const event = new IOErrorEvent(Event.IO_ERROR)
    event.data = source
    this.dispatchEvent(event)
  }
}

let standIn: Texture | null = null

/** Faint paper with a fold: seen, but no eyesore. */
function missingPicture(): Texture {
  if (standIn?.bitmap) return standIn
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = 32
  const pen = canvas.getContext('2d')!
  pen.fillStyle = '#8a7f6a40'
  pen.fillRect(0, 0, 32, 32)
  pen.strokeStyle = '#5b513f55'
  pen.strokeRect(0.5, 0.5, 31, 31)
  pen.moveTo(0, 32)
  pen.lineTo(32, 0)
  pen.stroke()
  standIn = Texture.fromImage(canvas)
  return standIn
}

/** A filled and outlined rectangle, with round corners where the ellipse sizes are set. */
export class RectShape extends UIElement {
  private look = {
    fillColor: 0x000000,
    fillAlpha: 1,
    strokeColor: 0x444444,
    strokeWeight: 0,
    strokeAlpha: 1,
    ellipseWidth: 0,
    ellipseHeight: 0,
  }

  get fillColor(): number {
    return this.look.fillColor
  }
  set fillColor(value: number) {
    this.setLook('fillColor', value)
  }
  get fillAlpha(): number {
    return this.look.fillAlpha
  }
  set fillAlpha(value: number) {
    this.setLook('fillAlpha', value)
  }
  get strokeColor(): number {
    return this.look.strokeColor
  }
  set strokeColor(value: number) {
    this.setLook('strokeColor', value)
  }
  get strokeWeight(): number {
    return this.look.strokeWeight
  }
  set strokeWeight(value: number) {
    this.setLook('strokeWeight', value)
  }
  get strokeAlpha(): number {
    return this.look.strokeAlpha
  }
  set strokeAlpha(value: number) {
    this.setLook('strokeAlpha', value)
  }
  get ellipseWidth(): number {
    return this.look.ellipseWidth
  }
  set ellipseWidth(value: number) {
    this.setLook('ellipseWidth', value)
  }
  get ellipseHeight(): number {
    return this.look.ellipseHeight
  }
  set ellipseHeight(value: number) {
    this.setLook('ellipseHeight', value)
  }

  protected override createNode(): Node {
    return new DrawingNode()
  }

  protected override updateDisplayList(width: number, height: number): void {
    const drawing = this.node as DrawingNode
    const { fillColor, fillAlpha, strokeColor, strokeWeight, strokeAlpha, ellipseWidth, ellipseHeight } =
      this.look
    drawing.clear()
    if (!(width > 0 && height > 0)) return
    // The outline lies inside the rectangle.
    const inset = strokeWeight / 2
    const radius = Math.max(ellipseWidth, ellipseHeight) / 2
    drawing.roundRect(inset, inset, width - strokeWeight, height - strokeWeight, radius)
    if (fillAlpha > 0) drawing.fill({ color: fillColor, alpha: fillAlpha })
    if (strokeWeight > 0) drawing.stroke({ color: strokeColor, alpha: strokeAlpha, width: strokeWeight })
  }

  private setLook(name: keyof RectShape['look'], value: number): void {
    if (this.look[name] === +value) return
    this.look[name] = +value
    this.invalidateDisplayList()
  }
}
