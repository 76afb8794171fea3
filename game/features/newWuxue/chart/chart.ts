import type { DisplayContainer } from '../../../../engine/display/displayContainer'
import { removeTweens, tween } from '../../../../engine/time/tween'
import { Group } from '../../../../engine/ui/group'
import { Image } from '../../../../engine/ui/image'
import type { ChartPoints, Point } from './chartPoints'

/** The figure stands this far right of the middle while its meridians show, and left of it with the books. */
export const sideShift = 207
/** From the top of the rows to that of the figure's chart. */
const rowsAbove = 224 - 145

const pointIcon = { jm: [28.5, 28], wx: [48, 47] } as const
const rows = [0, 1, 2, 3, 4, 5]

/** One side of the chart: points on the figure, and the lines that lead from them to their rows. */
export class ChartSide {
  readonly points = layer()
  readonly lines = layer()

  constructor(private readonly kind: 'tf' | 'wx') {}

  /** `anchors`: where the rows begin, on the page. */
  draw(chart: ChartPoints, anchors: readonly Point[]): void {
    const { points, lines, kind } = this
    points.removeChildren()
    lines.removeChildren()
    const isMeridian = kind === 'tf'
    const places = isMeridian ? chart.jm : chart.wx
    const bends = isMeridian ? chart.jml : chart.wxl
    const shift = isMeridian ? sideShift : -sideShift
    const [anchorOffsetX, anchorOffsetY] = pointIcon[isMeridian ? 'jm' : 'wx']
    for (const a of rows) {
      const place = places[a]!
      const next = places[a + 1]
      if (isMeridian && next) points.addChild(segment(`tf_p_1_${a}`, 'line_book_1_png', place, next))
      const icon = Object.assign(new Image(), {
        name: `${kind}_p_0_${a}`,
        ...place,
        anchorOffsetX,
        anchorOffsetY,
      })
      icon.source = `icon_book_point_${isMeridian ? 2 : 1}_png`
      points.addChild(icon)

      const start = { x: place.x + shift, y: place.y }
      const end = { x: anchors[a]!.x, y: anchors[a]!.y - rowsAbove }
      const bend = { x: bends[a]!.x + shift, y: end.y }
      const line = isMeridian ? 'line_book_3_png' : 'line_book_2_png'
      lines.addChild(segment(`${kind}_0_${a}`, line, start, bend))
      lines.addChild(segment(`${kind}_1_${a}`, line, bend, end))
    }
  }

  set alpha(value: number) {
    this.points.alpha = this.lines.alpha = value
  }

  hide(): void {
    for (const image of this.images) {
      removeTweens(image)
      image.alpha = 0
    }
  }

  /** One after the other. */
  appear(): void {
    for (const image of this.images) {
      removeTweens(image)
      tween(image)
        .wait(50 * Number(image.name.at(-1)))
        .to({ alpha: 1 }, 200)
    }
  }

  release(): void {
    for (const image of this.images) removeTweens(image)
  }

  private get images() {
    return [...this.points.children, ...this.lines.children]
  }
}

function layer(): DisplayContainer {
  return Object.assign(new Group(), { touchEnabled: false, touchChildren: false })
}

/** Half as thick as a line is. */
const HALF = 3.5

/** It reaches as far beyond both places as it is thick, so that the next one joins it. */
function segment(name: string, source: string, from: Point, to: Point): Image {
  const [dx, dy] = [to.x - from.x, to.y - from.y]
  const image = Object.assign(new Image(), {
    name,
    x: from.x,
    y: from.y,
    anchorOffsetX: HALF,
    anchorOffsetY: HALF,
    width: Math.round(Math.hypot(dx, dy) + 2 * HALF),
    rotation: (Math.atan2(dy, dx) * 180) / Math.PI,
  })
  image.source = source
  return image
}
