/*
 * Drives effect and music players on a hand-made runtime whose sources make no sound. The runtime
 * keeps its sources in `sources` in order of creation, so the test can end a play by hand and
 * count how often each source was started. `show` takes the listener that the first music player
 * registers, and calling it brings the game back to the front.
 */
import { expect, test, vi } from 'vitest'
import { resources } from '../../engine/resource/resourceManager'
import type { AudioSource, MiniGame } from '../runtime/miniGame'
import { audioSettings } from './audioSettings'
import { MiniGameAudio, MiniGamePlayer } from './miniGamePlayer'

const sources: (AudioSource & { end(): void; plays: number })[] = []
let show = () => {}

function newAudioSource(): AudioSource {
  const listeners = new Set<() => void>()
  const source = {
    src: '',
    loop: false,
    volume: 1,
    paused: true,
    plays: 0,
    play() {
      source.paused = false
      source.plays++
    },
    stop() {
      source.paused = true
    },
    onEnded: (listener: () => void) => listeners.add(listener),
    offEnded: (listener: () => void) => listeners.delete(listener),
    end() {
      // A player takes its listener off while it is being called, so the walk goes over a copy.
      for (const listener of [...listeners]) listener()
    },
  }
  sources.push(source)
  return source
}

const runtime = { newAudioSource, onShow: (listener: () => void) => (show = listener) } as unknown as MiniGame

resources.addConfig(
  {
    groups: [],
    resources: [
      { name: 'hit', url: 'hit.mp3' },
      { name: 'hall', url: 'hall.mp3' },
    ],
  },
  'cdn/',
)

test('effects take their sources from those that have ended, music shares one', () => {
  const audio = new MiniGameAudio(runtime, null)
  audioSettings.setMaxPlay(2)
  const hit = new MiniGamePlayer('hit', 'effect', audio)
  hit.loops = 1
  const ended = vi.fn()
  hit.setCallback(ended, null)
  for (let i = 0; i < 3; i++) hit.load()
  // The limit of 2 refuses the third load before a source is taken.
  expect(sources.map(({ src, loop }) => [src, loop])).toEqual([
    ['cdn/hit.mp3', false],
    ['cdn/hit.mp3', false],
  ])
  sources[0].end()
  hit.load()
  // The ended source is taken again: still two sources, and the first has its second play.
  expect([sources.length, sources[0].plays, ended.mock.calls.length]).toEqual([2, 2, 1])
  hit.off()
  expect(sources.every(({ paused }) => paused)).toBe(true)

  const hall = new MiniGamePlayer('hall', 'music', audio)
  hall.load()
  expect([hall.isPlaying, sources[2].loop]).toEqual([true, true])
  show()
  expect(sources[2].plays).toBe(2)
  hall.off()
  show()
  // Music that was switched off stays silent when the game returns.
  expect([hall.isPlaying, sources[2].plays]).toEqual([false, 2])
})
