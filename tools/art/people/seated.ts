/*
 * Paints a sitting person from back to front: hair behind, throat, robe, sash, arms and hands,
 * then the face and what belongs on it. The clothes and hands are drawn inside the function given
 * to litBody, on the pen it hands over, with the colours that dyeOf found for the look. Each piece
 * covers part of the one before it, so the order of the calls makes the picture.
 */
import { dot, ramp } from '../brush/ink'
import type { Pen } from '../canvas'
import { border, cloth, hem, limb } from './cast/cloth'
import { dyeOf } from './cast/dye'
import { throat } from './cast/fair'
import { hand } from './cast/limbs'
import { litBody } from './cast/mane'
import { face } from './face'
import { grown } from './grown'
import { backHair } from './hair'
import { litHair } from './light'
import type { Look } from './look'

/** Sits with crossed legs under a wide robe, both hands in the lap; in the measures of a head. */
export function seated(pen: Pen, look: Look): void {
  const { coat, inner, sash, trim, thread, skin } = dyeOf(look)
  litHair(pen, look, (pen) => backHair(pen, look))
  throat(pen, !look.woman, skin)
  pen.save()
  // Narrows the body around x = 20 and leaves that line in place: for a woman x = 120 becomes 20 +
  // 100 * 0.9 = 110. Hair, throat and face keep their width.
  pen.translate(20, 0)
  pen.scale(look.woman ? 0.9 : 1, 1)
  pen.translate(-20, 0)
  litBody(
    pen,
    (pen) => {
      // The foot is used twice: reversed, it closes the robe's outline from right to left, and as
      // written it carries the border. One change moves both.
      const foot = '-262 640, -226 700, -120 690, -20 712, 60 690, 170 712, 262 698, 302 640'
      cloth(
        pen,
        `-96 440, 20 456, 124 440, 210 500, 286 580, ${foot.split(', ').reverse().join(', ')}, -246 580, -170 500`,
        coat,
        {
          line: 4.8,
          shade:
            '30 520, 140 600, 260 640, 310 720, 20 730, -60 640\n-240 640, -120 660, -20 700, -120 730, -280 720',
          folds:
            '10: 110 460, 200 540, 270 650\n9: -70 460, -170 540, -236 650\n9: 190 560, 60 610, -120 640\n8: -150 560, -60 600, 20 610\n7: 70 480, 110 540, 150 570\n7: -30 480, -80 540, -120 570',
          shine: '5: 150 500, 220 560, 256 610\n5: -120 500, -190 560, -222 610',
          over: (pen) => border(pen, foot, 18, trim, thread),
        },
      )
      cloth(
        pen,
        '-10 134, -70 150, -104 200, -94 300, -86 430, 20 446, 120 430, 126 300, 140 210, 126 156, 84 130, 60 160, 32 206, 8 168',
        coat,
        { shade: '104 160, 90 300, 96 440, 170 440, 170 160', folds: '6: 100 230, 88 330, 90 420' },
      )
      hem(pen, '-12 134, 0 176, 20 214', 24, trim, thread)
      hem(pen, '70 126, 64 180, 22 256, -36 350, -68 420', 24, trim, thread)
      // The sash covers the seam where the upper robe ends over the lap.
      cloth(pen, '-90 396, 20 410, 124 396, 128 430, 124 450, 20 464, -92 448', sash, { line: 3.8 })
      dot(pen, 22, 430, 17, ramp(pen, 34, 414, 10, 446, '#e2f4e8', '#5fa389', '#2f6a58'), 3.4)
      // One row for each arm; the second is painted over the first where they meet.
      for (const [way, cuff, shade, x, turn, flip] of [
        [
          '128 204 98, 208 360 108, 96 514 84',
          '124 492 78, 90 530 64',
          '160 260, 220 380, 110 540, 240 560, 320 360',
          86,
          1.2,
          -1,
        ],
        [
          '-84 204 98, -166 360 108, -52 514 84',
          '-82 492 78, -46 530 64',
          '-100 300, -150 400, -60 540, -200 560, -280 360',
          -44,
          -1.2,
          1,
        ],
      ] as const) {
        // The folds grow out of the hand's x, so its sign keeps them on their own side: 86 gives
        // 172 at the elbow, -44 gives -88.
        limb(pen, way, coat, { line: 4.4, shade, folds: `8: ${x * 1.3} 260, ${x * 2} 360, ${x * 1.6} 440` })
        limb(pen, cuff, inner, { line: 3.8 })
        hand(pen, 'rest', x, 534, turn, skin, 1.02, flip)
      }
    },
    0,
    760,
  )
  pen.restore()
  face(pen, look)
  grown(pen, look)
}
