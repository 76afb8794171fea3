/*
 * Draws a movie at one frame without playing it. For each slot the chain of bones from the root
 * down is applied to the pen, each bone's resting pose being changed by what the animation's keys
 * give at that frame, and then the slot's picture is cut from the sheet. Slots are painted in
 * their own order, so later ones cover earlier ones.
 */
import { loadImage } from '@napi-rs/canvas'
import type { Curve, Key } from '../../engine/movie/format'
import type { Pen } from '../art/canvas'
import type { MovieFiles } from '../art/figure'

/**
 * Each curve turns the part of the time that has passed between two keys, from 0 up to 1, into the
 * part of the change that is done.
 */
const CURVES: Record<Curve, (part: number) => number> = {
  linear: (part) => part,
  // Holds the earlier key's value until the next key's frame is reached.
  step: () => 0,
  in: (part) => part * part,
  out: (part) => part * (2 - part),
  // Both halves meet at 0.5; a part of 0.75 gives 1 - 2 * 0.0625 = 0.875.
  inOut: (part) => (part < 0.5 ? 2 * part * part : 1 - 2 * (1 - part) ** 2),
}

/**
 * Needs keys in the order of their frames. Without keys it answers rest; before the first key and
 * after the last one it holds that key's value.
 */
function valueAt(keys: Key[] | undefined, frame: number, rest: number): number {
  if (!keys?.length) return rest
  // Strictly later, so a frame right on a key gets that key's value, and the division below never
  // has a span of zero.
  const next = keys.findIndex(([at]) => at > frame)
  if (next === 0) return keys[0][1]
  if (next < 0) return keys.at(-1)![1]
  // The curve belongs to the key that the span starts from. From [0, 10] to [20, 30], frame 5 is a
  // part of 0.25: linear gives 15, "in" gives 11.25.
  const [from, start, curve = 'linear'] = keys[next - 1]
  const [to, end] = keys[next]
  return start + (end - start) * CURVES[curve]((frame - from) / (to - from))
}

/** Draws one frame of a movie around the pen's origin, for the page that shows what there is. */
export async function drawStill(
  pen: Pen,
  { ske, tex, png }: MovieFiles,
  frame: number,
  play?: string,
): Promise<void> {
  const image = await loadImage(png)
  const [figure] = ske.armatures
  // A missing or unknown name falls back to the first animation.
  const animation = figure.animations.find(({ name }) => name === play) ?? figure.animations[0]
  for (const slot of figure.slots) {
    const track = animation.slots?.find(({ slot: name }) => name === slot.name)
    // Keys replace the slot's own alpha, whereas those of bones are added to the resting pose or
    // multiplied with it.
    const alpha = valueAt(track?.alpha, frame, slot.alpha ?? 1)
    const display = slot.displays[0]
    const place = tex.pictures.find(({ name }) => name === display.picture)!
    const chain = []
    // Walks up from the slot's bone and puts each parent in front, because a parent's transform
    // has to reach the pen before its child's.
    for (let name: string | undefined = slot.bone; name; ) {
      const bone = figure.bones.find((bone) => bone.name === name)!
      chain.unshift(bone)
      name = bone.parent
    }
    pen.save()
    for (const bone of chain) {
      const moves = animation.bones?.find((track) => track.bone === bone.name)
      pen.translate((bone.x ?? 0) + valueAt(moves?.x, frame, 0), (bone.y ?? 0) + valueAt(moves?.y, frame, 0))
      pen.rotate((((bone.rotation ?? 0) + valueAt(moves?.rotation, frame, 0)) * Math.PI) / 180)
      pen.scale(
        (bone.scaleX ?? 1) * valueAt(moves?.scaleX, frame, 1),
        (bone.scaleY ?? 1) * valueAt(moves?.scaleY, frame, 1),
      )
    }
    // The pivot is a fraction of the picture's size; without one the picture is centred on its
    // bone.
    const [px, py] = display.pivot ?? [0.5, 0.5]
    pen.scale(display.scaleX ?? 1, display.scaleY ?? 1)
    // A canvas ignores an alpha outside 0 to 1 and would keep the former one, hence the limits.
    pen.globalAlpha = Math.max(0, Math.min(1, alpha))
    pen.globalCompositeOperation = slot.blend === 'add' ? 'lighter' : 'source-over'
    pen.drawImage(
      image,
      place.x,
      place.y,
      place.width,
      place.height,
      -place.width * px,
      -place.height * py,
      place.width,
      place.height,
    )
    pen.restore()
  }
}
