import { beforeDrawing } from '../render/changes'
import { currentScreen } from '../render/screen'
import { Texture } from './texture'

export interface AtlasPlace {
  readonly page: AtlasPage
  readonly x: number
  readonly y: number
  readonly width: number
  readonly height: number
  /** Shows the whole place; what the drawing leaves free is transparent. */
  readonly texture: Texture
}

let alive = 0

class AtlasPage {
  readonly texture: Texture
  private readonly context: CanvasRenderingContext2D
  private shelves: { y: number; height: number; end: number }[] = []
  private spare: AtlasPlace[] = []
  private places: AtlasPlace[] = []
  private bottom = 0
  private changed: AtlasPlace[] = []

  constructor(
    private readonly width: number,
    private readonly height: number,
    isShownSmall: boolean,
  ) {
    const canvas = document.createElement('canvas')
    canvas.width = width
    canvas.height = height
    // Kept off the graphics card, where small drawings would wait for it.
    this.context = canvas.getContext('2d', { willReadFrequently: true })!
    this.texture = Texture.fromImage(canvas)
    if (isShownSmall) this.texture.smoothWhenSmall()
    alive++
  }

  dispose(): void {
    changedPages.delete(this)
    this.texture.dispose()
    alive--
  }

  get empty(): boolean {
    return this.spare.length === this.places.length
  }

  take(width: number, height: number): AtlasPlace | null {
    return this.takeSpare(width, height) ?? this.addPlace(width, height)
  }

  release(place: AtlasPlace): void {
    this.spare.push(place)
    if (!this.empty) return
    for (const { texture } of this.places) texture.drawn.destroy()
    this.places = []
    this.spare = []
    this.shelves = []
    this.bottom = 0
  }

  draw(place: AtlasPlace, write: (context: CanvasRenderingContext2D) => void): void {
    const { context } = this
    const { x, y, width, height } = place
    context.save()
    context.beginPath()
    context.rect(x, y, width, height)
    context.clip()
    context.clearRect(x, y, width, height)
    context.translate(x, y)
    write(context)
    context.restore()
    this.changed.push(place)
    changedPages.add(this)
  }

  /** Brings what was drawn to the graphics card: single places, or all at once where many changed. */
  send(): void {
    const { changed, texture } = this
    this.changed = []
    const screen = currentScreen()
    const area = changed.reduce((sum, { width, height }) => sum + width * height, 0)
    if (!screen || area > (this.width * this.height) / 4) texture.update()
    else screen.updateParts(texture.drawn, changed)
  }

  /** The narrowest that fits, unless it wastes more than half. */
  private takeSpare(width: number, height: number): AtlasPlace | null {
    let best = -1
    this.spare.forEach((place, i) => {
      if (place.height !== height || place.width < width || place.width > width * 2) return
      if (best < 0 || place.width < this.spare[best].width) best = i
    })
    return best < 0 ? null : this.spare.splice(best, 1)[0]
  }

  private addPlace(width: number, height: number): AtlasPlace | null {
    let shelf = this.shelves.find((each) => each.height === height && each.end + width <= this.width)
    if (!shelf) {
      if (this.bottom + height > this.height) return null
      shelf = { y: this.bottom, height, end: 0 }
      this.shelves.push(shelf)
      this.bottom += height
    }
    const { y, end: x } = shelf
    shelf.end += width
    const place = { page: this, x, y, width, height, texture: this.texture.frame(x, y, width, height) }
    this.places.push(place)
    return place
  }
}

const changedPages = new Set<AtlasPage>()

beforeDrawing.add(() => {
  for (const page of changedPages) page.send()
  changedPages.clear()
})

/**
 * Small drawings beside each other in few large pictures: sent to the graphics card at once, and shown without changing
 * textures.
 */
export class Atlas {
  private pages: AtlasPage[] = []

  constructor(
    private readonly pageWidth: number,
    private readonly pageHeight: number,
    private readonly highest = pageHeight,
    /** At less than half the size: see `smoothWhenSmall`. */
    private readonly isShownSmall = false,
  ) {}

  /** Null for what is too large to share a picture. */
  draw(width: number, height: number, write: (context: CanvasRenderingContext2D) => void): AtlasPlace | null {
    // One clear pixel between neighbours; few different sizes, so that places serve again.
    const fullWidth = Math.ceil((width + 1) / 16) * 16
    const fullHeight = Math.ceil((height + 1) / 8) * 8
    if (fullWidth > this.pageWidth || fullHeight > this.highest) return null
    let place: AtlasPlace | null = null
    for (const page of this.pages) if ((place = page.take(fullWidth, fullHeight))) break
    if (!place) {
      const page = new AtlasPage(this.pageWidth, this.pageHeight, this.isShownSmall)
      this.pages.push(page)
      place = page.take(fullWidth, fullHeight)!
    }
    place.page.draw(place, write)
    return place
  }

  release(place: AtlasPlace): void {
    const { page } = place
    page.release(place)
    // One empty page stays for the next drawing.
    if (!page.empty || !this.pages.some((each) => each !== page && each.empty)) return
    this.pages = this.pages.filter((each) => each !== page)
    page.dispose()
  }

  /** Pages alive now, for leak checks. */
  static get pageCount(): number {
    return alive
  }
}
