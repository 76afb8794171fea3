/*
 * Mixes sounds into one mono track of fixed length and encodes it. `put` and `hall` change the
 * track in place and return the tape, so calls can be chained. Their order matters: `hall` echoes
 * only what is already on the track, and a sound put on later stays dry.
 */
import { Mp3Encoder } from '@breezystack/lamejs'
import { RATE } from './instruments'

/** Sounds laid over each other on one track. */
export class Tape {
  private track: Float32Array

  constructor(seconds: number) {
    this.track = new Float32Array(Math.ceil(seconds * RATE))
  }

  put(sound: Float32Array, at: number, volume = 1): this {
    const start = Math.round(at * RATE)
    // What runs past the end is cut off. A sound that starts after the end gives a negative length
    // and adds nothing.
    const length = Math.min(sound.length, this.track.length - start)
    for (let i = 0; i < length; i++) this.track[start + i]! += sound[i]! * volume
    return this
  }

  /** The echo of a wooden hall: four delays that feed themselves, then two that smear. */
  hall(strength: number): this {
    const dry = this.track
    const wet = new Float32Array(dry.length)
    for (const delay of [0.0297, 0.0371, 0.0411, 0.0437]) {
      const line = new Float32Array(Math.round(delay * RATE))
      let soft = 0
      for (let i = 0, at = 0; i < dry.length; i++) {
        const echo = line[at]!
        soft += (echo - soft) * 0.55
        // The feedback stays below 1, so echoes die away, and it takes the softened value, so high
        // tones die first.
        line[at] = dry[i]! + soft * 0.82
        wet[i]! += echo / 4
        at = at + 1 === line.length ? 0 : at + 1
      }
    }
    for (const delay of [0.005, 0.0017]) {
      const line = new Float32Array(Math.round(delay * RATE))
      for (let i = 0, at = 0; i < wet.length; i++) {
        const echo = line[at]!
        const sum = wet[i]! + echo * 0.7
        line[at] = sum
        wet[i] = echo - sum * 0.7
        at = at + 1 === line.length ? 0 : at + 1
      }
    }
    for (let i = 0; i < dry.length; i++) dry[i]! += wet[i]! * strength
    return this
  }

  /** An MP3 whose loudest moment is `volume`, 0 to 1. */
  mp3(volume: number, kilobits: number): Buffer {
    // Not zero, so that a silent track doesn't divide by zero below.
    let loudest = 1e-6
    for (const value of this.track) loudest = Math.max(loudest, Math.abs(value))
    // With a peak of 2 and a volume of 0.4 the scale is 6553.4, so the peak becomes 13106. A
    // volume above 1 would overflow 16 bits and wrap round.
    const scale = (volume * 32767) / loudest
    const encoder = new Mp3Encoder(1, RATE, kilobits)
    const chunks: Uint8Array[] = []
    for (let i = 0; i < this.track.length; i += 1152 * 20) {
      const part = Int16Array.from(this.track.subarray(i, i + 1152 * 20), (value) => value * scale)
      chunks.push(new Uint8Array(encoder.encodeBuffer(part)))
    }
    chunks.push(new Uint8Array(encoder.flush()))
    return Buffer.concat(chunks)
  }
}
