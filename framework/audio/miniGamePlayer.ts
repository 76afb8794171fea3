/*
 * Plays music and effects on the audio sources of a mini-game runtime. All music goes through one
 * shared source, while each running copy of an effect has a source of its own. An effect's source
 * is taken from the idle ones of its path, or made new, and goes back there when it ends or is
 * switched off. `load` starts either kind; `on` starts only music.
 */
import { resources } from '../../engine/resource/resourceManager'
import type { AudioSource, MiniGame } from '../runtime/miniGame'
import type { AudioPlayer, AudioType } from './audioPlayer'
import { audioSettings } from './audioSettings'

/** What all players on one runtime share: a source for all music, and the sources of each effect. */
export class MiniGameAudio {
  private musicSource: AudioSource | null = null
  private readonly music: MiniGamePlayer[] = []
  private readonly idle = new Map<string, AudioSource[]>()

  constructor(
    private readonly runtime: MiniGame,
    /** Null: what the player has stored. */
    readonly firstVolume: number | null,
  ) {}

  get musicContext(): AudioSource {
    this.musicSource ??= this.runtime.newAudioSource()
    return this.musicSource
  }

  /** The runtime silences music in the background and does not take it up again by itself. */
  addMusic(player: MiniGamePlayer): void {
    // One listener serves all music players, later ones too, because it walks the list at the time
    // of the call.
    if (!this.music.length)
      this.runtime.onShow(() => {
        for (const each of this.music) if (each.status === 'on') each.on()
      })
    this.music.push(player)
  }

  take(path: string): AudioSource {
    return this.idle.get(path)?.pop() ?? this.runtime.newAudioSource()
  }

  giveBack(path: string, source: AudioSource): void {
    const sources = this.idle.get(path)
    if (sources) sources.push(source)
    else this.idle.set(path, [source])
  }
}

/** Plays by the audio sources of a mini-game runtime, which take addresses. */
export class MiniGamePlayer implements AudioPlayer {
  status: AudioPlayer['status'] = 'off'
  loops = 0
  private volume: number | null
  /**
   * Each running source with the very function it was given, since `offEnded` must get the same
   * one.
   */
  private readonly playing = new Map<AudioSource, () => void>()
  private callback: (() => void) | null = null

  constructor(
    readonly path: string,
    readonly type: AudioType,
    private readonly audio: MiniGameAudio,
  ) {
    this.volume = audio.firstVolume
    if (type === 'music') audio.addMusic(this)
  }

  get isMix(): boolean {
    return this.type === 'effect'
  }

  get isPlaying(): boolean {
    return this.isMix ? this.playing.size > 0 : !this.audio.musicContext.paused
  }

  load(): void {
    const entry = resources.getEntry(this.path)
    // An unknown name or a reached limit leaves the status as it was. With a limit of 2 and two
    // copies running, the third is refused.
    if (!entry || (this.isMix && !audioSettings.allowsCopy(this.playing.size))) return
    const source = this.isMix ? this.audio.take(this.path) : this.audio.musicContext
    if (this.isMix) {
      const ended = () => this.ended(source)
      this.playing.set(source, ended)
      source.onEnded(ended)
    }
    source.src = resources.host.address(entry)
    source.loop = !this.loops
    // A volume of 0 stands; only null falls back to the stored one.
    source.volume = this.volume ?? audioSettings.volume(this.type)
    source.play()
    this.status = 'on'
  }

  on(): void {
    if (!this.isMix) this.load()
    this.status = 'on'
  }

  off(): void {
    if (this.isMix) for (const source of [...this.playing.keys()]) this.remove(source)
    else this.audio.musicContext.stop()
    this.status = 'off'
  }

  /** Music takes it at its next load. */
  setVolume(volume: number): void {
    this.volume = volume
    for (const source of this.playing.keys()) source.volume = volume
  }

  resetVolume(): void {
    this.setVolume(audioSettings.volume(this.type))
  }

  setCallback(callback: (() => void) | null, context: unknown): void {
    this.callback = callback && (() => callback.call(context))
  }

  dispose(): void {
    // Music is left alone, as stopping the shared source could silence another player's piece.
    if (this.isMix) this.off()
  }

  private ended(source: AudioSource): void {
    this.remove(source)
    // Cleared before the call, so that the callback can set its successor. Of several copies, the
    // first to end uses it up.
    const { callback } = this
    this.callback = null
    callback?.()
  }

  private remove(source: AudioSource): void {
    // The listener is looked up before its entry goes, and taken off before `stop` and the return,
    // so the next play starts with none left over.
    source.offEnded(this.playing.get(source)!)
    this.playing.delete(source)
    source.stop()
    this.audio.giveBack(this.path, source)
  }
}
