import { Atlas } from '../../../engine/display/atlas'
import { type SharedPicture, SharedPictures } from '../../../engine/display/sharedPictures'
import type { Texture } from '../../../engine/display/texture'
import { assetAdapter, Bitmap } from '../../../engine/ui/image'

/** Where the parts lie around the point between the eyes, from the ground up. */
const places = {
  f2_1: [-81.25, -81.25],
  body: [-77.5, 31.25],
  f5: [-41.2, -52.8],
  f1: [-43.8, -18.1],
  f8: [-45, -50],
  f6: [-70, -93.8],
  f2: [-77.5, -107.5],
  f3: [-32.5, 23.8],
  f4: [-33.8, -16.2],
  f7: [-62.5, 15],
} as const
/** What the ring around a head leaves to see of them. */
const [left, top, width, height] = [-82, -108, 199, 220]

export type FacePart = keyof typeof places
/** The name of each part's picture, none for what does not show. */
export type FaceParts = Partial<Record<FacePart, string>>

interface Layer {
  part: FacePart
  name: string
  picture: Texture | null
}

interface Face extends SharedPicture {
  readonly texture: Texture
}

const atlas = new Atlas(1024, 448)
/** Those of a long ranking stay while it is scrolled back and forth. */
const faces = new SharedPictures<Face>(32 * width * height)

const keyOf = (layers: readonly Layer[]) => layers.map(({ name }) => name).join()

function drawFace(layers: readonly Layer[]): Face {
  const place = atlas.draw(width, height, (pen) => {
    for (const { part, picture } of layers) picture?.paint(pen, places[part][0] - left, places[part][1] - top)
  })!
  const free = () => atlas.release(place)
  return { key: keyOf(layers), texture: place.texture, pixels: width * height, users: 0, free }
}

/**
 * A player's face, put together once for all views that show it: in a list of many people each costs as much as any other
 * picture. Its origin lies between the eyes.
 */
export class FacePicture extends Bitmap {
  private names: FaceParts = {}
  private face: Face | null = null
  /** What is being loaded for it. */
  private awaited: readonly Layer[] = []

  constructor() {
    super()
    this.anchorOffsetX = -left
    this.anchorOffsetY = -top
  }

  get parts(): FaceParts {
    return this.names
  }
  /** Those that are not named stay as they are. */
  set parts(parts: FaceParts) {
    this.names = { ...this.names, ...parts }
    if (this.hasEntered) this.compose()
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    this.compose()
  }

  protected override onRemoveFromStage(): void {
    super.onRemoveFromStage()
    this.awaited = []
    this.show(null)
  }

  private compose(): void {
    const layers: Layer[] = []
    for (const part in places) {
      const name = this.names[part as FacePart]
      if (name) layers.push({ part: part as FacePart, name, picture: null })
    }
    const key = keyOf(layers)
    if (key === (this.awaited.length ? keyOf(this.awaited) : this.face?.key)) return
    this.awaited = []
    if (!layers.length || faces.has(key)) this.show(layers)
    else this.load(layers)
  }

  private load(layers: readonly Layer[]): void {
    this.awaited = layers
    let missing = layers.length
    for (const layer of layers)
      assetAdapter.getAsset(
        layer.name,
        (picture) => {
          layer.picture = picture
          if (--missing || layers !== this.awaited) return
          this.awaited = []
          // Some may have been freed while the last one was on its way.
          if (layers.some(({ picture }) => picture && !picture.bitmap)) this.load(layers)
          else this.show(layers.filter(({ picture }) => picture))
        },
        this,
      )
    // Nobody is seen with the face of somebody else.
    if (this.awaited === layers) this.show(null)
  }

  private show(layers: readonly Layer[] | null): void {
    const former = this.face
    this.face = layers?.length ? faces.take(keyOf(layers), () => drawFace(layers)) : null
    this.texture = this.face?.texture ?? null
    if (former) faces.release(former, true)
  }
}
