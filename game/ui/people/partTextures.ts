import { Rect } from '../../../engine/display/geometry'
import { RenderTexture, type Texture } from '../../../engine/display/texture'
import { Event } from '../../../engine/events/event'
import { resources } from '../../../engine/resource/resourceManager'
import { Bitmap } from '../../../engine/ui/image'
import { display } from '../../../framework/runtime/display'
import type { Disposable } from '../../../framework/runtime/disposable'
import { functions } from '../../../framework/runtime/functions'

/** The region of a part's picture that a figure wears, and how much of its size is kept. */
export interface PartCut {
  name: string
  width: number
  height: number
  scale: number
}

class PartTexture {
  readonly texture = new RenderTexture()
  isDrawn = false
  users = 0
  readonly ready: Promise<unknown>

  constructor(private readonly cut: PartCut) {
    // On podiums and in courts.
    this.texture.smoothWhenSmall()
    this.ready = this.draw()
  }

  async draw(): Promise<void> {
    const { name, width, height, scale } = this.cut
    const picture: Texture = await resources.load(name)
    if (!this.users) return
    this.isDrawn = this.texture.draw(new Bitmap(picture), new Rect(0, 0, width, height), scale)
  }
}

/**
 * Copies of part pictures for all figures that wear them. The pictures themselves are freed as soon as nothing on the
 * stage bears their names, and figures would go blank.
 */
const known = new Map<string, PartTexture>()

/** After the graphics card has lost its memory. */
const redrawWhenLost = functions.once(() =>
  display.stage.addEventListener(Event.PICTURES_LOST, () => {
    for (const part of known.values()) part.draw().catch(console.warn)
  }),
)

export interface HeldTexture extends Disposable {
  /** Nothing as long as the picture is not there. */
  readonly texture: Texture | null
  /** Fails when the picture cannot be had. */
  ready: Promise<unknown>
}

/** Shared with everybody who looks the same there, until the last one gives it back. */
export function holdPartTexture(cut: PartCut): HeldTexture {
  redrawWhenLost()
  const key = `${cut.name}|${cut.scale}`
  const part = known.get(key) ?? new PartTexture(cut)
  known.set(key, part)
  part.users++
  return {
    get texture() {
      return part.isDrawn ? part.texture : null
    },
    ready: part.ready,
    dispose: functions.once(() => {
      if (--part.users) return
      known.delete(key)
      part.texture.dispose()
    }),
  }
}
