import type { Rect } from '../display/geometry'
import { Texture } from '../display/texture'
import { Event, IOErrorEvent } from '../events/event'
import { DrawingNode, NineSliceNode, type Node, SpriteNode } from '../render/node'
import { resources } from '../resource/resourceManager'
import '../resource/pictureTypes'
import { propertyChanged } from './propertyChange'
import { UIElement } from './uiElement'

/** A plain picture without loading. */
export class Bitmap extends UIElement {
  private _shownTexture: Texture | null = null
  private _grid: Rect | null = null

  constructor(texture: Texture | null = null) {
    super()
    if (texture) this.texture = texture
  }

  protected override createNode(): Node {
    return new SpriteNode()
  }

  get texture(): Texture | null {
    return this._shownTexture
  }

  set texture(texture: Texture | null) {
    const old = this._shownTexture
    if (texture === old) return
    this._shownTexture = texture
    this.dress()
    if (old?.width !== texture?.width || old?.height !== texture?.height) this.invalidateSize()
    this.invalidateDisplayList()
  }

  /** Own nine-slice grid, else the texture's. */
  get scale9Grid(): Rect | null {
    return this._grid ?? this._shownTexture?.scale9Grid ?? null
  }

  set scale9Grid(grid: Rect | null) {
    this._grid = grid
    this.dress()
    this.invalidateDisplayList()
  }

  /** The renderer's sprite fits the kind of picture: with a nine-slice grid it is another one. */
  private dress(): void {
    const { _shownTexture: shownTexture, scale9Grid: grid } = this
    const texture = shownTexture ?? Texture.EMPTY
    if (!!grid !== this.node instanceof NineSliceNode)
      this.replaceNode(grid ? new NineSliceNode({ texture: texture.drawn }) : new SpriteNode())
    const node = this.node as SpriteNode | NineSliceNode
    node.texture = texture.drawn
    if (!(node instanceof NineSliceNode) || !grid) return
    node.leftWidth = grid.x
    node.topHeight = grid.y
    node.rightWidth = Math.max(0, texture.width - grid.right)
    node.bottomHeight = Math.max(0, texture.height - grid.bottom)
  }

  protected override measure(): void {
    this.setMeasuredSize(this._shownTexture?.width ?? 0, this._shownTexture?.height ?? 0)
  }

  protected override updateDisplayList(width: number, height: number): void {
    const { node, _shownTexture: shownTexture } = this
    if (node instanceof NineSliceNode) {
      this.stretch(1, 1)
      node.setSize(width, height)
    } else if (shownTexture?.width && shownTexture.height)
      this.stretch(width / shownTexture.width, height / shownTexture.height)
  }
}

/**
 * Replaceable: finds what an image's source names, a resource or else an address. `done` may be called at once or later,
 * with null when there is none.
 */
export const assetAdapter = {
  getAsset(source: string, done: (content: Texture | null, source: string) => void, ctx: unknown): void {
    const finish = (content: unknown) => done.call(ctx, content instanceof Texture ? content : null, source)
    const ready = resources.get(source)
    if (ready) finish(ready)
    else
      (resources.knows(source) ? resources.load(source) : resources.loadUrl(source, 'image')).then(
        finish,
        () => finish(null),
      )
  },
}

/**
 * `source`: a resource name, an address or a texture. It loads when missing (a newer source drops the older load),
 * shows a quiet stand-in when it cannot be loaded, and takes a released picture again when it returns to the stage or
 * the same source is set again. COMPLETE once per load, at once for what is in memory. Texts that contain "null" are ignored.
 */
export class Image extends Bitmap {
  private _wanted: string | Texture | null = null
  private _loading = false

  constructor(source: string | Texture | null = null) {
    super()
    if (source) this.source = source
  }

  get source(): string | Texture | null {
    return this._wanted
  }

  set source(source: string | Texture | null) {
    if (typeof source === 'string' && source.includes('null')) return
    source ||= null
    if (source === this._wanted && (this._loading || !source || this.texture?.bitmap)) return
    const changed = source !== this._wanted
    this._wanted = source
    this.load()
    if (changed && this.watched) propertyChanged(this, 'source')
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    if (typeof this._wanted === 'string' && !this._loading && !this.texture?.bitmap) this.load()
  }

  private load(): void {
    const wanted = this._wanted
    this._loading = false
    if (typeof wanted !== 'string') {
      this.texture = wanted
      return
    }
    this._loading = true
    assetAdapter.getAsset(wanted, this.arrived, this)
  }

  private arrived(content: Texture | null, source: string): void {
    if (source !== this._wanted || !this._loading) return
    this._loading = false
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

const isColour = (value: number) => value >= 0 && value <= 0xffffff
const refusals = new Set<string>()

/** Skins say such things in every view that they are made for: once is enough. */
function refuse(name: string, value: unknown): void {
  const refusal = `A rectangle cannot take "${value}" as its ${name}`
  if (refusals.has(refusal)) return
  refusals.add(refusal)
  console.error(refusal)
}

/** A filled and outlined rectangle, with round corners where the ellipse sizes are set. */
export class RectShape extends UIElement {
  private _look = {
    fillColor: 0x000000,
    fillAlpha: 1,
    strokeColor: 0x444444,
    strokeWeight: 0,
    strokeAlpha: 1,
    ellipseWidth: 0,
    ellipseHeight: 0,
  }

  get fillColor(): number {
    return this._look.fillColor
  }
  set fillColor(value: number) {
    this.setLook('fillColor', value)
  }
  get fillAlpha(): number {
    return this._look.fillAlpha
  }
  set fillAlpha(value: number) {
    this.setLook('fillAlpha', value)
  }
  get strokeColor(): number {
    return this._look.strokeColor
  }
  set strokeColor(value: number) {
    this.setLook('strokeColor', value)
  }
  get strokeWeight(): number {
    return this._look.strokeWeight
  }
  set strokeWeight(value: number) {
    this.setLook('strokeWeight', value)
  }
  get strokeAlpha(): number {
    return this._look.strokeAlpha
  }
  set strokeAlpha(value: number) {
    this.setLook('strokeAlpha', value)
  }
  get ellipseWidth(): number {
    return this._look.ellipseWidth
  }
  set ellipseWidth(value: number) {
    this.setLook('ellipseWidth', value)
  }
  get ellipseHeight(): number {
    return this._look.ellipseHeight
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
      this._look
    drawing.clear()
    if (!(width > 0 && height > 0)) return
    // The outline lies inside the rectangle.
    const inset = strokeWeight / 2
    const radius = Math.max(ellipseWidth, ellipseHeight) / 2
    drawing.roundRect(inset, inset, width - strokeWeight, height - strokeWeight, radius)
    if (fillAlpha > 0) drawing.fill({ color: fillColor, alpha: fillAlpha })
    if (strokeWeight > 0) drawing.stroke({ color: strokeColor, alpha: strokeAlpha, width: strokeWeight })
  }

  private setLook(name: keyof RectShape['_look'], value: number): void {
    const next = +value
    if (this._look[name] === next) return
    if (Number.isNaN(next) || (name.endsWith('Color') && !isColour(next))) {
      refuse(name, value)
      return
    }
    this._look[name] = next
    this.invalidateDisplayList()
  }
}
