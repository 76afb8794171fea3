import { Mp3Encoder } from '@breezystack/lamejs'
import { RATE } from './instruments'

/** Sounds laid over each other on one track. */
export class Tape {
  private track: Float32Array

  constructor(seconds: number) {
    this.track = new Float32Array(Math.ceil(seconds * RATE))
  }

  /** What would run over the end begins again at the start, so that a loop closes. */
  put(sound: Float32Array, at: number, volume = 1, round = false): this {
    const start = Math.round(at * RATE)
    for (let i = 0; i < sound.length; i++) {
      const place = start + i
      if (place < this.track.length) this.track[place]! += sound[i]! * volume
      else if (round) this.track[place % this.track.length]! += sound[i]! * volume
      else break
    }
    return this
  }

  /** The echo of a wooden hall: four delays that feed themselves, one after the other through two that smear. */
  hall(strength: number, round = false): this {
    const dry = this.track
    const wet = new Float32Array(dry.length)
    // A loop is run twice, so that its start already holds the echo of its end.
    const passes = round ? 2 : 1
    for (const delay of [0.0297, 0.0371, 0.0411, 0.0437]) {
      const line = new Float32Array(Math.round(delay * RATE))
      let soft = 0
      for (let i = 0; i < dry.length * passes; i++) {
        const echo = line[i % line.length]!
        soft += (echo - soft) * 0.55
        line[i % line.length] = dry[i % dry.length]! + soft * 0.82
        if (i >= dry.length * (passes - 1)) wet[i % dry.length]! += echo / 4
      }
    }
    for (const delay of [0.005, 0.0017]) {
      const line = new Float32Array(Math.round(delay * RATE))
      for (let i = 0; i < wet.length; i++) {
        const echo = line[i % line.length]!
        const sum = wet[i]! + echo * 0.7
        line[i % line.length] = sum
        wet[i] = echo - sum * 0.7
      }
    }
    for (let i = 0; i < dry.length; i++) dry[i]! += wet[i]! * strength
    return this
  }

  /** An MP3 whose loudest moment is `volume`, 0 to 1. */
  mp3(volume: number, kilobits: number): Buffer {
    let loudest = 1e-6
    for (const value of this.track) loudest = Math.max(loudest, Math.abs(value))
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
