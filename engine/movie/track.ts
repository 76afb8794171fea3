/*
 * Keyframe values are unpacked into typed arrays once and can then be read at any frame, fractions
 * included. A colour is split into three such tracks with the same frames and curves, and joined
 * again at each reading. Keys must come in ascending order of frames, since a reading walks them
 * from the first.
 */
import type { Curve, Key } from './format'

const CURVES: Curve[] = ['linear', 'step', 'in', 'out', 'inOut']
const [, STEP, IN, OUT] = CURVES.keys()

/** A value that runs through its keys, laid out for quick reading. */
export class Track {
  private readonly frames: Float32Array
  private readonly values: Float32Array
  private readonly curves: Uint8Array
  private readonly last: number

  constructor(keys: Key[]) {
    this.last = keys.length - 1
    this.frames = Float32Array.from(keys, ([frame]) => frame)
    this.values = Float32Array.from(keys, ([, value]) => value)
    // A missing or unknown curve becomes 0, which is linear.
    this.curves = Uint8Array.from(keys, ([, , curve]) => Math.max(0, CURVES.indexOf(curve ?? 'linear')))
  }

  static from(keys: Key[] | undefined): Track | null {
    return keys?.length ? new Track(keys) : null
  }

  at(frame: number): number {
    const { frames, values, last } = this
    let i = 0
    // Among keys on the same frame the last one wins, so the division below never meets a span of
    // zero.
    while (i < last && frames[i + 1] <= frame) i++
    const start = values[i]
    if (i === last || frame <= frames[i]) return start
    const curve = this.curves[i]
    if (curve === STEP) return start
    let part = (frame - frames[i]) / (frames[i + 1] - frames[i])
    if (curve === IN) part *= part
    else if (curve === OUT) part *= 2 - part
    else if (curve) part = part < 0.5 ? 2 * part * part : 1 - 2 * (1 - part) * (1 - part)
    return start + (values[i + 1] - start) * part
  }
}

/** Colours (0xrrggbb) run channel by channel. */
export class ColourTrack {
  private readonly channels: Track[]

  constructor(keys: Key[]) {
    this.channels = [16, 8, 0].map(
      (shift) => new Track(keys.map(([frame, value, curve]) => [frame, (value >> shift) & 255, curve])),
    )
  }

  static from(keys: Key[] | undefined): ColourTrack | null {
    return keys?.length ? new ColourTrack(keys) : null
  }

  at(frame: number): number {
    const [red, green, blue] = this.channels
    // The shifts drop fractions: halfway from 0x000000 to 0xff0000 red is 127.5, which gives
    // 0x7f0000.
    return (red.at(frame) << 16) | (green.at(frame) << 8) | blue.at(frame)
  }
}
