import { Event } from '../../engine/events/event'
import { resources } from '../../engine/resource/resourceManager'
import type { Sound, SoundChannel } from '../../engine/sound/sound'
import type { AudioPlayer, AudioType } from './audioPlayer'
import { audioSettings } from './audioSettings'

/** Plays by the engine's own sounds. */
export class SoundPlayer implements AudioPlayer {
  status: AudioPlayer['status'] = 'off'
  /** Stays true after the last play: music begins anew only once it was switched off. */
  isPlaying = false
  loops = 0
  private sound: Sound | null = null
  private loading = false
  /** Switched off or replaced while it loads, it must not start on arrival. */
  private wanted = false
  private disposed = false
  private channels: SoundChannel[] = []
  private callback: (() => void) | null = null

  constructor(
    readonly path: string,
    readonly type: AudioType,
  ) {}

  get isMix(): boolean {
    return this.type === 'effect'
  }

  load(): void {
    this.wanted = true
    if (this.loading) return
    if (this.sound && resources.get(this.path) === this.sound) {
      this.on()
      return
    }
    // Groups of resources are freed as a whole, and a freed sound falls silent without a word.
    this.isPlaying = false
    this.channels = []
    if (resources.knows(this.path)) void this.fetch()
  }

  on(): void {
    if (!audioSettings.allowsCopy(this.channels.length)) return
    this.status = 'on'
    if (!this.sound || (this.isPlaying && !this.isMix)) return
    this.isPlaying = true
    const channel = this.sound.play(0, this.loops)
    channel.volume = audioSettings.inBackground ? 0 : audioSettings.volume(this.type)
    channel.once(Event.COMPLETE, () => this.ended(channel))
    this.channels.push(channel)
  }

  off(): void {
    this.status = 'off'
    this.isPlaying = this.wanted = false
    for (const channel of this.channels.splice(0)) channel.stop()
  }

  setVolume(volume: number): void {
    for (const channel of this.channels) channel.volume = volume
  }

  resetVolume(): void {
    this.setVolume(audioSettings.volume(this.type))
  }

  setCallback(callback: (() => void) | null, context: unknown): void {
    this.callback = callback && (() => callback.call(context))
  }

  dispose(): void {
    this.disposed = true
    this.off()
    this.sound?.dispose()
    this.sound = null
    resources.destroy(this.path)
  }

  private async fetch(): Promise<void> {
    this.loading = true
    // A failed load leaves the player as it was, and the next play tries again.
    const sound: Sound | null = await resources.load(this.path).catch(() => null)
    this.loading = false
    if (this.disposed || !sound) return
    this.sound = sound
    if (this.wanted) this.on()
  }

  private ended(channel: SoundChannel): void {
    this.channels = this.channels.filter((each) => each !== channel)
    const { callback } = this
    this.callback = null
    callback?.()
  }
}
