/*
 * Follows which music really starts as tests play, pop, pause and end sessions. The audio calls
 * are spied on, and loading succeeds at once but still asynchronously, so tests wait for `settled`
 * before they look at `played`.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { Stage } from '../../../engine/display/stage'
import { EventDispatcher } from '../../../engine/events/eventDispatcher'
import { resources } from '../../../engine/resource/resourceManager'
import { audio } from '../../../framework/audio/audio'
import { display } from '../../../framework/runtime/display'
import { put } from '../../../framework/runtime/events'
import { audioPorts } from './audioPorts'
import { pauseAllAudio, playBgm, popBgm, resumeAllAudio } from './music'
import { playSound, playStoryVoice } from './sounds'

const stage = new EventDispatcher()
const plays = vi.spyOn(audio, 'playMusic').mockImplementation(() => {})
const effects = vi.spyOn(audio, 'playEffect').mockReturnValue(undefined)
/**
 * Takes the names out as it reads them, so each check sees just what began since the last.
 */
const played = () => plays.mock.calls.splice(0).map(([name]) => name)
const settled = () => new Promise((resolve) => setTimeout(resolve))

beforeEach(() => {
  // Clears the stack and the current name, but not the unlocking by a tap, so the test that needs
  // silence before the first tap has to run first.
  put('dispose_game')
  played()
  effects.mockClear()
  display.stage = stage as Stage
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(resources, 'load').mockResolvedValue({})
})

test('music waits for the first tap, and only the last one asked for begins', async () => {
  // By the time `a` has loaded, `b` is current, so `a` never gets to wait for the tap.
  playBgm('a')
  playBgm('b')
  await settled()
  expect(played()).toEqual([])
  stage.dispatch('touchTap')
  expect(played()).toEqual(['b'])
  popBgm()
  await settled()
  expect(played()).toEqual(['a'])
})

test('the way back through the music', async () => {
  for (const name of ['a', 'b', 'b']) playBgm(name)
  expect(playBgm('b')).toBe(false)
  await settled()
  expect(played()).toEqual(['b'])
  popBgm()
  // With just `a` left there is nothing to go back to: the stack empties, but `a` stays current
  // and is refused below.
  popBgm()
  await settled()
  expect(played()).toEqual(['a'])
  expect(playBgm('a')).toBe(false)
})

test('a pause silences everything, and does not add to the way back', async () => {
  playBgm('a')
  playBgm('b')
  pauseAllAudio()
  await settled()
  vi.spyOn(resources, 'knows').mockReturnValue(true)
  playSound('hit_mp3')
  expect([played(), effects.mock.calls]).toEqual([[], []])
  // Resuming starts `b` without stacking it again, so the pop finds `a`, and `b` is no longer
  // wanted once loaded.
  resumeAllAudio()
  popBgm()
  await settled()
  expect(played()).toEqual(['a'])
})

test('the next player hears the music again that the last one left with', async () => {
  playBgm('home')
  put('dispose_game')
  expect(playBgm('home')).toBe(true)
})

test('voices are in Cantonese where there are any', () => {
  audioPorts.isCantonese = () => true
  // `a` has a Cantonese version, `b` falls back to its plain one, and the unknown `c` is not
  // played.
  const known = ['a_mp3', 'a_hant_mp3', 'b_mp3']
  vi.spyOn(resources, 'knows').mockImplementation((name) => known.includes(name))
  playSound('a_mp3')
  playStoryVoice('b_mp3')
  playSound('c_mp3')
  expect(effects.mock.calls.map(([name]) => name)).toEqual(['a_hant_mp3', 'b_mp3'])
})
