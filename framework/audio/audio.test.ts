/*
 * Plays music and effects through the shared `audio` object with a fake sound type, and checks
 * what would be heard. Loading a fake sound yields an object whose `play` creates a `FakeChannel`,
 * and that channel enters itself in `heard` until it is stopped or ends. Loading is asynchronous,
 * so a test awaits `loaded` before it looks at `playing`. Settings and players live on in `audio`
 * between tests, which is why the cleanup after each one matters.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Stage } from '../../engine/display/stage'
import { Event } from '../../engine/events/event'
import { EventDispatcher } from '../../engine/events/eventDispatcher'
import { resources } from '../../engine/resource/resourceManager'
import { display } from '../runtime/display'
import { getLocalStorage } from '../runtime/storage'
import { audio } from './audio'

class FakeChannel extends EventDispatcher {
  volume = 1
  constructor(
    readonly name: string,
    readonly loops: number,
  ) {
    super()
    heard.push(this)
  }
  stop(): void {
    heard = heard.filter((each) => each !== this)
  }
  /**
   * Unlike `stop`, this tells the listeners, as a sound does that has run to its end.
   */
  end(): void {
    this.stop()
    this.dispatch(Event.COMPLETE)
  }
}

let heard: FakeChannel[] = []
const playing = () => heard.map(({ name, loops, volume }) => [name, loops, volume])
/**
 * A timeout fires after the pending promise callbacks, so loads begun before it have settled by
 * then.
 */
const loaded = () => new Promise((resolve) => setTimeout(resolve))

const stage = new EventDispatcher() as Stage
display.stage = stage

const sounds = ['hall', 'fight', 'hit', 'drum']
resources.addConfig({ groups: [], resources: sounds.map((name) => ({ name, url: name, type: 'sound' })) }, '')

const sound = (name: string) => ({
  play: (_start: number, loops: number) => new FakeChannel(name, loops),
  dispose: () => {},
})

beforeEach(() => {
  resources.mapType('sound', {
    load: async (_host, { name }) => sound(name),
    remove: () => {},
  })
})

afterEach(() => {
  // Players are found by name alone, so this frees the music players as well.
  for (const name of sounds) audio.disposeEffect(name)
  getLocalStorage().clear()
  heard = []
})

test('one music plays at a time, also when the first one is still loading', async () => {
  audio.setDefaultVolume('music', 0.8)
  audio.playMusic('hall')
  audio.playMusic('fight', 2)
  await loaded()
  expect(playing()).toEqual([['fight', 2, 0.8]])
  audio.playMusic('fight', 2)
  await loaded()
  expect(playing()).toHaveLength(1)
})

test('music that is switched off is remembered and plays when it is switched on', async () => {
  const told = vi.fn()
  const handle = audio.onSwitch('music', told)
  audio.off('music')
  audio.playMusic('hall', 3)
  await loaded()
  expect(playing()).toEqual([])
  audio.switch('music')
  // Switched off again before the load has settled: the late sound must not start.
  audio.off('music')
  await loaded()
  expect(playing()).toEqual([])
  audio.on('music')
  await loaded()
  expect(playing().map(([name, loops]) => [name, loops])).toEqual([['hall', 3]])
  expect(told.mock.calls.flat()).toEqual(['off', 'on', 'off', 'on'])
  handle.dispose()
})

test('effects mix up to the limit, tell their end, and stop with or without notice', async () => {
  const [told, ended] = [vi.fn(), vi.fn()]
  const handle = audio.onSwitch('effect', told)
  audio.setMaxPlay(3)
  audio.playEffect('hit')
  await loaded()
  for (let i = 0; i < 4; i++) audio.playEffect('hit', 1, ended)
  audio.playEffect('drum')
  await loaded()
  expect(heard.map(({ name }) => name)).toEqual(['hit', 'hit', 'hit', 'drum'])
  // The first copy leaves `heard` as it ends, so the next line ends the second one. Only that one
  // was requested with `ended`, hence a single call.
  heard[0].end()
  heard[0].end()
  expect(ended).toHaveBeenCalledTimes(1)
  audio.stopEffect()
  // `stopEffect` silences without touching the switch, so no listener is told; `off` below does
  // both.
  expect([heard.length, told.mock.calls.length, audio.isOn('effect')]).toEqual([0, 0, true])
  audio.off('effect')
  expect([audio.playEffect('hit'), told.mock.calls]).toEqual([undefined, [['off']]])
  handle.dispose()
})

test('in the background music runs on unheard and effects stop', async () => {
  audio.playMusic('hall')
  audio.setVolume('music', 0.5)
  audio.playEffect('hit')
  await loaded()
  stage.dispatch(Event.DEACTIVATE)
  audio.playEffect('drum')
  await loaded()
  // The hit was stopped, while the drum, begun in the background, plays at volume 0.
  expect(playing()).toEqual([
    ['hall', 0, 0],
    ['drum', 1, 0],
  ])
  stage.dispatch(Event.ACTIVATE)
  expect(playing()[0]).toEqual(['hall', 0, 0.5])
})

test('a sound that could not be loaded is tried again at the next play', async () => {
  // Only the first load fails; later calls reach the real method, so the second play succeeds.
  const load = vi.spyOn(resources, 'load').mockRejectedValueOnce(new Error('offline'))
  audio.playEffect('hit')
  await loaded()
  audio.playEffect('hit')
  await loaded()
  expect([playing().length, load.mock.calls.length]).toEqual([1, 2])
  audio.playEffect('nowhere')
  expect(audio.isPlaying('nowhere')).toBe(false)
})

test('sounds that were freed while they played begin anew, and leave room for as many copies as before', async () => {
  audio.setMaxPlay(1)
  for (let i = 0; i < 2; i++) {
    audio.playMusic('hall')
    audio.playEffect('hit')
    await loaded()
    expect(heard.map(({ name }) => name)).toEqual(['hall', 'hit'])
    // The engine stops what it frees, and no channel tells of its end.
    resources.destroy('hall')
    resources.destroy('hit')
    // Emptied by hand, because the fake's `dispose` does nothing. With a limit of one copy, a
    // channel still counted from the first round would keep the second from playing.
    heard = []
  }
})
