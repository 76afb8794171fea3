import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import {
  HARBOUR_PLACE,
  HOME_PLACE,
  OTHER_PLACES,
  REGION_PLACES,
  SECT_PLACES,
} from '../../shared/world/scroll'

/** Labels hang below what is painted: so far lies a place from the upper left corner of its point. */
const HANGS: Record<string, [x: number, y: number]> = {
  MapRegionSkin: [95, 104],
  MapSectSkin: [135, 130],
  SectPointSkin: [135, 130],
  MapPlaceSkin: [135, 130],
  MapHarbourSkin: [145, 160],
}

/** Where the points of a map's skin lead to on its painting. */
function hungIn(file: string): object {
  const skin = readFileSync(new URL(file, import.meta.url), 'utf8')
  const points = [...skin.matchAll(/id="(\w+)" skinName="(\w+)".* x="(\d+)" y="(\d+)"/g)]
  const hung = points.map(([, id, kind, x, y]) => {
    const [right, down] = HANGS[kind!]!
    return [id, { x: Number(x) + right, y: Number(y) + down }]
  })
  return Object.fromEntries(hung)
}

test('every point of the map hangs where its place is painted', () => {
  const painted = [...REGION_PLACES, ...OTHER_PLACES].map(({ id, x, y }) => [`boss_${id}`, { x, y }])
  expect(hungIn('WorldMapTest1Skin.exml')).toEqual({
    ...Object.fromEntries(painted),
    my_home: HOME_PLACE,
    boss_treasure: HARBOUR_PLACE,
  })
  const gates = SECT_PLACES.map(({ id, x, y }) => [`boss_${1000 + id}`, { x, y }])
  expect(hungIn('../../features/groupMap/MenpaiMapSkin.exml')).toEqual(Object.fromEntries(gates))
})
