/*
 * Compares 1200 animated skeletons of eight parts with as many groups of plain PixiJS sprites.
 * figure describes the skeleton, the factory builds every armature from it, and one clock moves
 * them all before the stage renders. The reference has no keys or bones to work out: it gives its
 * 9600 sprites new places and angles by simple sums, and so shows the cost of moving and drawing
 * alone.
 */
import { Container, Texture as PixiTexture, Sprite } from 'pixi.js'
import { newTestStage, plainTexture } from '../../../engine/display/testStage'
import type { Key, SkeletonFile } from '../../../engine/movie/format'
import { SkeletonFactory } from '../../../engine/movie/skeletonFactory'
import { WorldClock } from '../../../engine/movie/worldClock'
import type { Contest } from '../rows'
import { bareScene, withoutFilling } from './pictures'

const MOVIES = 1200
const PARTS = 8

/** Eight parts on a swaying body, each turning and moving by keys of its own. */
function figure(): SkeletonFile {
  // The value leaves 0, reaches its peak at key 12 and is back at 24, which is also the duration,
  // so the loop closes without a jump.
  const sway = (reach: number): Key[] => [
    [0, 0, 'inOut'],
    [12, reach, 'inOut'],
    [24, 0],
  ]
  // The names tie bones, slots and animation keys together. part3 hangs on the body at 12, 12 and
  // sways by up to 3 in x and -3 in y, on top of the body's own -6.
  const names = Array.from({ length: PARTS }, (_, i) => `part${i}`)
  return {
    format: 'skeleton',
    version: 1,
    name: 'figure',
    frameRate: 24,
    armatures: [
      {
        name: 'figure',
        bones: [{ name: 'body' }, ...names.map((name, i) => ({ name, parent: 'body', x: i * 4, y: i * 4 }))],
        slots: names.map((name) => ({ name, bone: name, displays: [{ picture: 'dot' }] })),
        animations: [
          {
            name: '1',
            duration: 24,
            times: 0,
            bones: [
              { bone: 'body', y: sway(-6) },
              ...names.map((bone, i) => ({ bone, x: sway(i), y: sway(-i), rotation: sway(40) })),
            ],
          },
        ],
      },
    ],
  }
}

export async function setup(): Promise<Contest> {
  const stage = await newTestStage()
  withoutFilling(stage.canvas)
  const scene = await bareScene()
  const factory = new SkeletonFactory()
  const clock = new WorldClock()
  factory.parseSkeleton(figure(), 'figure')
  const atlas = {
    name: 'figure',
    imagePath: '',
    width: 4,
    height: 4,
    pictures: [{ name: 'dot', x: 0, y: 0, width: 4, height: 4 }],
  }
  // The picture has to be called dot, as the slots ask for it by that name, and the atlas goes
  // under the same name as the skeleton.
  factory.parseAtlas(atlas, plainTexture('#f00', 4), 'figure')
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = 4
  const picture = PixiTexture.from(canvas)
  const sprites: Sprite[] = []
  for (let i = 0; i < MOVIES; i++) {
    const x = (i * 37) % 700
    const y = (i * 91) % 1300
    const armature = factory.build('figure')!
    armature.display.x = x
    armature.display.y = y
    // Starting frames run from 0 to 23, so 50 figures share each one and the rest stand in other
    // poses.
    armature.animation.playFrom('1', i % 24, 0)
    stage.root.addChild(armature.display)
    clock.add(armature)
    const group = scene.root.addChild(new Container({ x, y }))
    for (let part = 0; part < PARTS; part++) sprites.push(group.addChild(new Sprite(picture)))
  }
  let frame = 0
  return {
    ours() {
      // At 24 frames a second this is 0.8 of a frame, so most poses fall between whole frames and
      // have to be interpolated.
      clock.advanceTime(1 / 30)
      stage.render()
    },
    reference() {
      frame++
      for (let i = 0; i < sprites.length; i++) {
        const sprite = sprites[i]
        // Every sprite changes in each frame, so none can keep its old transform. Sprite 40 in
        // frame 5 stands at x 45 % 30 = 15 and y 125 % 30 = 5.
        sprite.x = (i + frame) % 30
        sprite.y = (i * 3 + frame) % 30
        sprite.angle = frame
      }
      scene.draw()
    },
    dispose() {
      stage.dispose()
      scene.dispose()
    },
  }
}
