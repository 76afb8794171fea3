/*
 * Holds at most one endless fire sound: another name stops the old one before starting, and null
 * or `dispose` leaves silence.
 */
import type { AudioPlayer } from '../../../../framework/audio/audioPlayer'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { playSound } from '../../../core/audio/sounds'

type Crackling = 'cook_fire_1_mp3' | 'cook_fire_2_mp3'

/** One fire crackles at a time, without end. */
export class FireSound implements Disposable {
  private name: Crackling | null = null
  private player: AudioPlayer | undefined

  play(name: Crackling | null): void {
    // Asking again for the same sound must not restart it.
    if (name === this.name) return
    this.player?.off()
    this.name = name
    this.player = name ? playSound(name, 0) : undefined
  }

  dispose(): void {
    this.play(null)
  }
}
