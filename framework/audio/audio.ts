/*
 * Plays sounds by resource name, with one player per name that is made at the first request and
 * used again until it is disposed. Requests for music and effects both end in `load`, which sets
 * the player up and then starts it. Whether a type is on and how loud it is lives in
 * `audioSettings`; changes are stored there first, then applied to the players, and announced on
 * the bus of that type. Music is also remembered apart from its player, so that it can come back
 * after being switched off.
 */
import { Event } from '../../engine/events/event'
import { display } from '../runtime/display'
import type { Disposable } from '../runtime/disposable'
import { Boardcast, type Callback } from '../runtime/events'
import { is } from '../runtime/is'
import { baidu, wx } from '../runtime/miniGame'
import type { AudioPlayer, AudioType } from './audioPlayer'
import { audioSettings } from './audioSettings'
import { MiniGameAudio, MiniGamePlayer } from './miniGamePlayer'
import { SoundPlayer } from './soundPlayer'

const miniGame = new MiniGameAudio(wx, null)
const baiduGame = new MiniGameAudio(baidu, 1)

/**
 * Both mini game hosts use the same player class and differ only in the audio object it is given;
 * everything else plays through `SoundPlayer`.
 */
function newPlayer(name: string, type: AudioType): AudioPlayer {
  if (is.xyx()) return new MiniGamePlayer(name, type, miniGame)
  return is.baidu() ? new MiniGamePlayer(name, type, baiduGame) : new SoundPlayer(name, type)
}

/** One music at a time and any number of effects, by resource name. */
class AudioManager {
  /**
   * The key is the name without the type: a player keeps the type of its first request until
   * `disposeEffect` removes it.
   */
  private readonly players = new Map<string, AudioPlayer>()
  private readonly buses = { music: new Boardcast(), effect: new Boardcast() }
  /**
   * Stays set when music is switched off, which is how `onMusic` knows the track and its loops.
   */
  private music: { name: string; loops: number } | null = null
  private followsStage = false

  /** Music falls silent in the background but runs on; effects stop. */
  init(): void {
    if (this.followsStage || is.wx() || is.baidu()) return
    // Set before the stage is there, so that a second `playMusic` in the meantime does not add the
    // listeners twice.
    this.followsStage = true
    void display.getStage().then((stage) => {
      stage.addEventListener(Event.DEACTIVATE, () => {
        audioSettings.inBackground = true
        // Goes to the player directly: the stored volume stays as it is for the return, and volume
        // listeners hear nothing.
        this.currentMusic?.setVolume(0)
        this.stopEffect()
      })
      stage.addEventListener(Event.ACTIVATE, () => {
        audioSettings.inBackground = false
        // An endless effect that began in the background is to be heard now, too.
        for (const player of this.players.values()) player.resetVolume()
      })
    })
  }

  /** `loops` 0 without end. With music switched off the track is remembered for later. */
  playMusic(name: string, loops = 0): void {
    this.init()
    this.music = { name, loops }
    // Also calls off a track that is still loading: after `hall` and at once `fight`, only `fight`
    // is heard. A player of the same name is spared.
    for (const player of this.getAudiosByType('music')) if (player.path !== name) player.off()
    if (this.isOn('music')) this.load(name, 'music', loops)
  }

  onMusic(): void {
    if (this.music && this.isOn('music')) this.playMusic(this.music.name, this.music.loops)
  }

  offMusic(): void {
    for (const player of this.getAudiosByType('music')) player.off()
    this.buses.music.put('switch', 'off')
  }

  /** The callback runs when the sound has ended. */
  playEffect(
    name: string,
    loops = 1,
    callback: (() => void) | null = null,
    context: unknown = null,
  ): AudioPlayer | undefined {
    // Unlike music, an effect asked for while switched off is not remembered, and its callback is
    // dropped.
    if (!this.isOn('effect')) return undefined
    return this.load(name, 'effect', loops, (player) => player.setCallback(callback, context))
  }

  offEffect(): void {
    this.stopEffect()
    this.buses.effect.put('switch', 'off')
  }

  stopEffect(): void {
    for (const player of this.getAudiosByType('effect')) player.off()
  }

  /**
   * Works for music too. The next play of that name makes a new player.
   */
  disposeEffect(name: string): void {
    this.players.get(name)?.dispose()
    this.players.delete(name)
  }

  on(type: AudioType): void {
    // Has to come first, since `onMusic` starts nothing while the setting still says off.
    audioSettings.switch(type, true)
    if (type === 'music') this.onMusic()
    this.bus(type).put('switch', 'on')
  }

  off(type: AudioType): void {
    audioSettings.switch(type, false)
    // Both branches announce the change themselves, so nothing is put on the bus here.
    if (type === 'music') this.offMusic()
    else if (type === 'effect') this.offEffect()
  }

  set(type: AudioType, on: boolean): void {
    if (on) this.on(type)
    else this.off(type)
  }

  switch(type: AudioType): void {
    this.set(type, this.isOff(type))
  }

  isOn(type: AudioType): boolean {
    return audioSettings.isOn(type)
  }

  isOff(type: AudioType): boolean {
    return !this.isOn(type)
  }

  setVolume(type: AudioType, volume: number): void {
    audioSettings.setVolume(type, volume)
    for (const player of this.getAudiosByType(type)) player.setVolume(volume)
    this.bus(type).put('volume', volume)
  }

  getVolume(type: AudioType): number {
    return audioSettings.volume(type)
  }

  setDefaultVolume(type: AudioType, volume: number): void {
    audioSettings.setDefaultVolume(type, volume)
  }

  /** The most copies of one sound at once; 0 any number. */
  setMaxPlay(count: number): void {
    audioSettings.setMaxPlay(count)
  }

  isPlaying(name: string): boolean {
    return !!this.players.get(name)?.isPlaying
  }

  /**
   * Returns a new array, including players that are silent at the moment, so callers may dispose
   * players while they go through it.
   */
  getAudiosByType(type: AudioType): AudioPlayer[] {
    return [...this.players.values()].filter((player) => player.type === type)
  }

  onSwitch(
    type: AudioType,
    callback: Callback,
    context: unknown = null,
    disposeArr: Disposable[] | null = null,
  ): Disposable {
    return this.bus(type).on('switch', callback, context, disposeArr)
  }

  onVolume(
    type: AudioType,
    callback: Callback,
    context: unknown = null,
    disposeArr: Disposable[] | null = null,
  ): Disposable {
    return this.bus(type).on('volume', callback, context, disposeArr)
  }

  /**
   * Undefined also when the remembered track was never loaded because music was off, or its player
   * was disposed.
   */
  private get currentMusic(): AudioPlayer | undefined {
    return this.music ? this.players.get(this.music.name) : undefined
  }

  private bus(type: AudioType): Boardcast {
    return type === 'music' ? this.buses.music : this.buses.effect
  }

  private load(
    name: string,
    type: AudioType,
    loops: number,
    prepare?: (player: AudioPlayer) => void,
  ): AudioPlayer {
    let player = this.players.get(name)
    if (!player) this.players.set(name, (player = newPlayer(name, type)))
    player.loops = loops
    // Loops and callback are set before `load`, so that they are in place when the sound begins.
    prepare?.(player)
    player.load()
    return player
  }
}

export const audio = new AudioManager()
