import { Event } from '../events/event'
import { EventDispatcher } from '../events/eventDispatcher'
import { now } from '../time/clock'
import { clearTimeout, setTimeout } from '../time/timers'
import { audioOutput, onAudible } from './audioOutput'

/** Sound resources. Before the player's first tap browsers keep quiet: what plays then is heard from the tap on. */
export class Sound {
  private decoded: Promise<AudioBuffer | null> | null = null
  private buffer: AudioBuffer | null = null
  private readonly channels = new Set<SoundChannel>()

  constructor(private data: ArrayBuffer | null) {}

  /** Milliseconds; 0 until it was first played. */
  get length(): number {
    return (this.buffer?.duration ?? 0) * 1000
  }

  /** `loops` 0 without end, n for n plays. */
  play(startMs = 0, loops = 0): SoundChannel {
    const channel = new SoundChannel(startMs, loops, () => this.channels.delete(channel))
    this.channels.add(channel)
    if (this.buffer) channel.begin(this.buffer)
    else void this.decode().then((buffer) => channel.begin(buffer))
    return channel
  }

  close(): void {
    for (const channel of [...this.channels]) channel.stop()
  }

  dispose(): void {
    this.close()
    this.data = this.buffer = this.decoded = null
  }

  private decode(): Promise<AudioBuffer | null> {
    this.decoded ??= this.startDecoding()
    return this.decoded
  }

  private async startDecoding(): Promise<AudioBuffer | null> {
    const { data } = this
    this.data = null
    if (!data) return null
    try {
      const buffer = (await audioOutput()?.decodeAudioData(data)) ?? null
      if (this.decoded) this.buffer = buffer
      return buffer
    } catch (error) {
      console.warn('a sound cannot be decoded', error)
      return null
    }
  }
}

/**
 * One playing of a sound. COMPLETE after the last play. A volume of 0 keeps it running. While the browser is still
 * silent time passes all the same, so that the first tap does not release everything that has gathered.
 */
export class SoundChannel extends EventDispatcher {
  private level = 1
  private gain: GainNode | null = null
  private source: AudioBufferSourceNode | null = null
  private buffer: AudioBuffer | null = null
  private startedAt = now()
  private ended = false
  private silentEnd: number | undefined
  private unwatch: (() => void) | null = null

  constructor(
    private readonly startMs: number,
    private readonly loops: number,
    private readonly released: () => void,
  ) {
    super()
  }

  get volume(): number {
    return this.level
  }
  set volume(value: number) {
    const level = Math.min(1, Math.max(0, +value || 0))
    if (level === this.level) return
    this.level = level
    if (this.source) this.connect(this.source)
  }

  /** Milliseconds into the sound. */
  get position(): number {
    const length = (this.buffer?.duration ?? 0) * 1000
    return length && !this.ended ? (this.startMs + now() - this.startedAt) % length : 0
  }

  stop(): void {
    if (this.ended) return
    this.ended = true
    clearTimeout(this.silentEnd)
    this.unwatch?.()
    this.source?.stop()
    this.source?.disconnect()
    this.gain?.disconnect()
    this.source = this.gain = null
    this.released()
  }

  /** @internal The sound is decoded; null when it cannot be played at all. */
  begin(buffer: AudioBuffer | null): void {
    if (this.ended) return
    this.buffer = buffer
    this.startedAt = now()
    const output = buffer && audioOutput()
    if (output?.state === 'running') {
      this.sound(output)
      return
    }
    if (this.loops) this.silentEnd = setTimeout(this.complete, this, this.playTime)
    if (output) this.unwatch = onAudible(() => this.sound(output))
  }

  private get playTime(): number {
    return Math.max(0, (this.buffer?.duration ?? 0) * 1000 * this.loops - this.startMs)
  }

  private sound(output: AudioContext): void {
    clearTimeout(this.silentEnd)
    this.unwatch?.()
    this.unwatch = null
    const passed = now() - this.startedAt
    const source = output.createBufferSource()
    source.buffer = this.buffer
    source.loop = this.loops !== 1
    this.connect(source)
    const offset = ((this.startMs + passed) / 1000) % this.buffer!.duration
    source.start(0, offset)
    if (this.loops > 1) source.stop(output.currentTime + (this.playTime - passed) / 1000)
    source.onended = () => this.complete()
    this.source = source
  }

  /** What is as loud as it was recorded goes straight out: fights start sounds by the dozen. */
  private connect(source: AudioBufferSourceNode): void {
    const { context } = source
    if (!this.gain && this.level === 1) source.connect(context.destination)
    else if (!this.gain) {
      source.disconnect()
      this.gain = context.createGain()
      source.connect(this.gain).connect(context.destination)
    }
    if (this.gain) this.gain.gain.value = this.level
  }

  private complete(): void {
    if (this.ended) return
    this.stop()
    this.dispatch(Event.COMPLETE)
  }
}
