/*
 * Checks random faces at both ends of chance, and how parts are found and measured.
 */
import { expect, test } from 'vitest'
import { AvatarPart, FacePartRanges, Gender, getPartSize, randomSkin } from './avatar'

test.each([
  ['a man', Gender.male, [1, 9, 12, 7, 6, 5, 7, 5, 6, 1]],
  ['a woman, whose beard is never drawn', Gender.female, [2, 9, 11, 7, 6, 5, 7, 0, 6]],
])('chance makes %s', (_who, sex, last) => {
  // Just below 1 picks the last of each list: for a man's hair, 0.999 times 12 is rounded down to
  // 11, the place of number 12.
  expect(randomSkin(sex, () => 0.999)).toEqual(last)
  // Zero picks the first of each list; mapping over last also holds a woman to nine entries.
  expect(randomSkin(sex, () => 0)).toEqual(last.map((_, at) => [sex, 1, 1, 1, 1, 1, 0, 0, 1, 1][at]))
})

test('parts are found by number and by name', () => {
  expect([AvatarPart[2], FacePartRanges.female.beard]).toEqual(['hair', [0, 1, 2, 3, 4]])
  expect(getPartSize(1, AvatarPart.hair, true)).toEqual({ w: 540, h: 782 })
  expect(getPartSize(1, AvatarPart.gender)).toBeUndefined()
})
