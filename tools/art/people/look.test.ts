/*
 * Checks that no two heads in the recipes for people and monsters come out alike. Each head's
 * words and seed go through readLook, and the traits that make up a face are joined into one key,
 * which may occur only once.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { seedOf } from '../random'
import { type ArtFile, expand } from '../recipes'
import { readLook } from './look'

/**
 * The path is relative, so the test must run from the folder that holds `game`.
 */
const pictures = ['people', 'monsters'].flatMap((file) => {
  const art = JSON.parse(readFileSync(`game/resource/art/${file}.json`, 'utf8')) as ArtFile
  return Object.entries(expand(art.pictures)).filter(([name]) => name.startsWith('role_head_'))
})

test('everybody of the tables has a face of his own', () => {
  const faces = new Map<string, string>()
  const doubles: string[] = []
  for (const [name, { look: said = '', seed = seedOf(name) }] of pictures) {
    // Who has another's number is his shadow, and has his face.
    if (pictures.some(([other]) => other !== name && other === `role_head_${seed}.png`)) continue
    // Skin, robe and dress are left out: two heads that differ only in those count as doubles.
    const { sex, age, hair, tone, hat, beard, mark, jaw, eye, eyebrow, nose, mouth } = readLook(said, seed)
    const face = [sex, age, hair, tone, hat, beard, mark, jaw, eye, eyebrow, nose, mouth].join(' ')
    if (faces.has(face)) doubles.push(`${name} looks like ${faces.get(face)}: ${said}`)
    faces.set(face, name)
  }
  expect(doubles).toEqual([])
  // With no pictures found, the check for doubles would pass on an empty list; this one would not.
  expect(faces.size).toBeGreaterThan(200)
})
