/*
 * Runs real recipes through the drawing code and examines what comes out, both the bytes of the
 * files and the data that goes with them. Pictures are checked for sameness, format and weight,
 * fonts for signs that are cut off, and movies for names and frames that fit together. No stored
 * pictures are compared, so a change of style passes as long as these rules hold.
 */
import { createCanvas, loadImage } from '@napi-rs/canvas'
import { expect, test } from 'vitest'
import { Figure } from './figure'
import { drawBitmapFont, drawPicture, makeMovie } from './index'
import { MOVIE_KINDS } from './kinds'

/**
 * Decodes a file onto a canvas of its own size, because only a canvas lets the test read single
 * pixels.
 */
async function pixels(file: Buffer) {
  const image = await loadImage(file)
  const pen = createCanvas(image.width, image.height).getContext('2d')
  pen.drawImage(image, 0, 0)
  return pen
}

test('a recipe gives the same file every time, in the format of its name', async () => {
  const recipe = { kind: 'panel', size: [200, 160] as [number, number] }
  const png = await drawPicture('box.png', recipe)
  // Draws the same recipe a second time and compares every byte, so chance in a drawing must come
  // from a fixed seed.
  expect(png.equals(await drawPicture('box.png', recipe))).toBe(true)
  expect(png.subarray(1, 4).toString()).toBe('PNG')
  // A WebP file starts with RIFF and four bytes of length; its own name follows at byte 8.
  expect((await drawPicture('box.webp', recipe)).subarray(8, 12).toString()).toBe('WEBP')
})

test('the fullest background stays light enough to load', async () => {
  const file = await drawPicture('bg.jpg', { kind: 'scene', size: [750, 1668], scene: 'grove day snowfall' })
  expect(file.readUInt16BE(0)).toBe(0xffd8)
  // The same limit as in the encoder, which lowers the quality from 88 in steps of 6 but returns
  // the file at 46 even if it is still too heavy. This check notices that case.
  expect(file.length).toBeLessThanOrEqual(150_000)
})

test('signs of a drawn font are whole: ink inside their place, none on its rim', async () => {
  const { fnt, png } = await drawBitmapFont('title.fnt', {
    family: 'Title',
    size: 40,
    text: ' 龘g俠|',
    colours: ['#ffffff', '#888888'],
    outline: '#000000',
  })
  expect(fnt.file).toBe('title.png')
  expect(fnt.chars[' ']).toMatchObject({ width: 0 })
  // A space has no picture, yet it must still move the next sign along.
  expect(fnt.chars[' '].advance).toBeGreaterThan(0)
  const pen = await pixels(png)
  for (const sign of '龘g俠|') {
    const { x, y, width, height } = fnt.chars[sign]
    const { data } = pen.getImageData(x, y, width, height)
    // Four bytes belong to each pixel and the last is its alpha: in a sign 10 wide, pixel 2, 1 is
    // read at 51.
    const alpha = (px: number, py: number) => data[(py * width + px) * 4 + 3]!
    let rim = 0
    for (let px = 0; px < width; px++) rim += alpha(px, 0) + alpha(px, height - 1)
    for (let py = 0; py < height; py++) rim += alpha(0, py) + alpha(width - 1, py)
    expect(rim, sign).toBe(0)
    // An empty place would pass the check of the rim, so at least one pixel has to be fully
    // opaque.
    expect(
      data.some((value, i) => i % 4 === 3 && value === 255),
      sign,
    ).toBe(true)
  }
})

// Takes its list from the table of kinds, so a new kind is tested as soon as it is entered there.
test.each(Object.keys(MOVIE_KINDS))('the movie kind "%s" holds together', async (kind) => {
  const { ske, tex, png } = await makeMovie('it', { kind })
  const [figure] = ske.armatures
  const bones = figure.bones.map(({ name }) => name)
  const pictures = tex.pictures.map(({ name }) => name)
  expect(new Set(bones).size).toBe(bones.length)
  figure.bones.forEach(({ parent }, i) => {
    // A parent has to stand before its children in the list, not just somewhere in it.
    if (parent) expect(bones.slice(0, i)).toContain(parent)
  })
  for (const { bone, displays } of figure.slots) {
    expect(bones).toContain(bone)
    expect(pictures).toContain(displays[0].picture)
  }
  for (const { duration, bones: boneTracks = [], slots: slotTracks = [] } of figure.animations)
    for (const track of [...boneTracks, ...slotTracks])
      for (const [field, keys] of Object.entries(track)) {
        // Fields that hold no keys, such as the name of the bone or slot, are passed over.
        if (!Array.isArray(keys)) continue
        const frames = keys.map(([frame]) => frame)
        // Sorts a copy: sorting the frames themselves would compare the list with itself and
        // always succeed.
        expect(frames, field).toEqual([...frames].sort((a, b) => a - b))
        expect(frames.at(-1), field).toBeLessThanOrEqual(duration)
        expect(bones).toContain('bone' in track ? track.bone : track.slot)
      }
  const image = await loadImage(png)
  for (const { x, y, width, height } of tex.pictures)
    expect(x >= 0 && y >= 0 && x + width <= image.width && y + height <= image.height).toBe(true)
})

test('one animation may go by several names', async () => {
  const { ske } = await makeMovie('it', { kind: 'burst', plays: ['1', '3'] })
  expect(ske.armatures[0].animations.map(({ name }) => name)).toEqual(['1', '3'])
})

test('each animation moves parts its own way, and tells its labels', async () => {
  const { ske } = await new Figure(12, 1)
    .picture('dot', 8, 8, () => {})
    .part('dot', 'dot', {}, { alpha: '0 0, 12 1' })
    .animation('2', 24)
    .move('dot', { rotation: '0 0, 24 360' })
    .label('turned', 12)
    .files('it')
  const [first, second] = ske.armatures[0].animations
  // Alpha is kept with the slots and rotation with the bones, so each animation leaves the other
  // list empty. The label belongs to the second, as it was set after that one began.
  expect(first).toMatchObject({ name: '1', times: 1, bones: [], events: [] })
  expect(second).toMatchObject({ name: '2', duration: 24, times: 0, slots: [], events: [[12, 'turned']] })
})
