/*
 * Tests how recipes are written out and checked: expand turns family lines into single files,
 * checkRecipe answers faulty recipes with helpful messages, and the kinds of pictures and movies
 * must not share a name.
 */
import { expect, test } from 'vitest'
import { checkRecipe, expand } from './index'
import { MOVIE_KINDS, PICTURE_KINDS } from './kinds'

test('one family line stands for many files', () => {
  // The first family takes plain values, and its quality '{}' must come out as the number 0 or 7,
  // not as text. The second takes values with fields of their own, which are merged in: only
  // "down" gains a state.
  const recipes = expand<object>({
    'box_{}.png': { kind: 'cell', size: [9, 9], quality: '{}', each: [0, 7] },
    'tab_{}.png': { kind: 'tab', words: 'the {}', each: { up: {}, down: { state: 'down' } } },
    'one.png': { kind: 'flat' },
  } as Record<string, object>)
  expect(recipes).toEqual({
    'box_0.png': { kind: 'cell', size: [9, 9], quality: 0 },
    'box_7.png': { kind: 'cell', size: [9, 9], quality: 7 },
    'tab_up.png': { kind: 'tab', words: 'the up' },
    'tab_down.png': { kind: 'tab', words: 'the down', state: 'down' },
    'one.png': { kind: 'flat' },
  })
})

test.each([
  ['picture', { kind: 'buton', size: [9, 9] }, 'kind "buton" is unknown'],
  ['picture', { kind: 'button', size: [90, 40], grid: [80, 0, 20, 20] }, 'leaves the picture of 90 × 40'],
  ['picture', { kind: 'icon', size: [40, 40] }, '"icon" is missing'],
  ['picture', { kind: 'icon', size: [40, 40], icon: 'ancient-swort' }, 'perhaps ancient-'],
  ['picture', { kind: 'button', size: [90, 40], color: 'red' }, '"color" means nothing here'],
  ['picture', { kind: 'button', size: [90, 40], colour: 'rad' }, 'there are red, jade'],
  ['picture', { kind: 'scene', size: [90, 40], scene: 'city noon' }, 'hour "noon" is unknown'],
  ['picture', { kind: 'cell', size: [90, 90], quality: 11 }, 'items have 0 to 10'],
  ['font', { family: 'Title', size: 20, colours: ['#ffffff', '#ffffff'] }, '"text" is missing'],
  ['movie', { kind: 'walk', words: 'hm' }, '"words" means nothing here'],
  ['sound', { kind: 'music' }, 'tune is missing; there are land'],
] as const)('a wrong %s recipe is told what would be right', (what, recipe, fault) => {
  // Looks for a fragment in all messages joined, so the wording around it may change and further
  // complaints do no harm.
  expect(checkRecipe(what, recipe).join('\n')).toContain(fault)
})

test('pictures and movies name their kinds apart, for a kind tells whose changes repaint it', () => {
  expect(Object.keys(PICTURE_KINDS).filter((kind) => kind in MOVIE_KINDS)).toEqual([])
})
