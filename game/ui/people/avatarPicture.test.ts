/*
 * Checks which picture names a player's head is put together from, with robes, clothes and
 * costumes. Plain objects stand in for the images, and the known resources and the fashion table
 * are replaced before each test, so the results depend on the rules of choice alone. Each check
 * composes a head and compares the parts left visible.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { resources } from '../../../engine/resource/resourceManager'
import { setTable } from '../../core/testing'
import type { AvatarOptions } from '../../core/view/viewPorts'
import { composePicture } from './avatarPicture'

const man = [1, 2, 7, 3, 4, 5, 6, 0, 0]
const small = 's_c_male_3_3_png'
const robes = ['male_group_2_1_body_png', 'male_group_2_2_body_png']

beforeEach(() => {
  vi.spyOn(resources, 'knows').mockImplementation((name) => [small, ...robes].includes(name))
  setTable('fashion', {
    250001: { sex: 1, skin: '1' },
    300001: { sex: 1, skin: '1,5' },
    400001: { sex: 3 },
  })
})

/** The pictures that are seen, by the names of their parts. */
function seen(description: unknown[], options?: AvatarOptions) {
  const names = ['body', 'f1', 'f2', 'f2_1', 'f3', 'f4', 'f5', 'f6', 'f7', 'f8']
  // All begin visible, so a part that is absent from the result was hidden on purpose and not just
  // left alone.
  const view: Record<string, any> = Object.fromEntries(names.map((name) => [name, { visible: true }]))
  composePicture(description, view as any, options)
  return Object.fromEntries(names.flatMap((name) => (view[name].visible ? [[name, view[name].source]] : [])))
}

test('a head has a picture for each part, and long hair shows behind it too', () => {
  expect(seen(man)).toEqual({
    body: 'male_group_0_body_png',
    f1: 's_male_1_2_png',
    f2: 's_male_2_7_png',
    f2_1: 's_male_2_7_1_png',
    f3: small,
    f4: 's_male_4_4_png',
    f5: 's_male_5_5_png',
    f6: 's_male_6_6_png',
  })
  // Hair 8 counts as bound for men, so nothing shows behind. For women, which is how any sex but 1
  // is read, it does not.
  expect(seen([1, 2, 8])).not.toHaveProperty('f2_1')
  expect(seen([0, 2, 8])).toMatchObject({ f2: 's_female_2_8_png', f2_1: 's_female_2_8_1_png' })
})

test('the neck shows clothes, or the robe of the highest rank that has one', () => {
  const body = (options: AvatarOptions) => seen(man, options).body
  expect(body({ groupId: 2, position: 4 })).toBe(robes[1])
  // Rank 12 leads to robe 4, as 12 / 3; 4 and 3 are not known, so the search stops at 2.
  expect(body({ groupId: 2, position: 12 })).toBe(robes[1])
  // Robe 1 is the last resort and is taken without asking whether it exists.
  expect(body({ groupId: 9, position: 12 })).toBe('male_group_9_1_body_png')
  vi.mocked(resources.knows).mockClear()
  // The robe is capped at 20, so the way down to 2 takes 19 lookups; uncapped it would start at
  // 100,000,000.
  expect(body({ groupId: 2, position: 300_000_000 })).toBe(robes[1])
  expect(vi.mocked(resources.knows).mock.calls.length).toBeLessThan(100)
  expect(body({ groupId: 2, specialIcon: 'monk' })).toBe('male_monk_png')
  expect(body({ groupId: 2, fashion: [0, 0, 400_001] })).toBe('common_fashion_400001_png')
})

test('costumes replace the hair, and all of the face but what they bring', () => {
  // The face costume brings parts 1 and 5 and empties the rest but the hair. Hair 250001 has skin
  // 1, which counts as bound, so there is no `f2_1`.
  expect(seen(man, { fashion: [250_001, 300_001, 0] })).toEqual({
    body: 'male_group_0_body_png',
    f1: 's_male_1_300001_png',
    f2: 's_male_2_250001_png',
    f5: 's_male_5_300001_png',
  })
})
