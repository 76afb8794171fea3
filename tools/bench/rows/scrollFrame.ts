import { ArrayCollection } from '../../../engine/data/arrayCollection'
import type { Stage } from '../../../engine/display/stage'
import { newTestStage, plainTexture } from '../../../engine/display/testStage'
import { Label } from '../../../engine/text/label'
import { Bitmap } from '../../../engine/ui/image'
import { ItemRenderer, List } from '../../../engine/ui/lists'
import { Scroller } from '../../../engine/ui/scroller'
import type { Contest } from '../rows'
import { withoutFilling } from './pictures'

export interface Entry {
  name: string
  power: string
}

/** Texts of one length and the same digits wherever a list stands, since each takes its own time to draw. */
export const entries = (count: number, home = '江湖'): Entry[] =>
  Array.from({ length: count }, (_, i) => ({
    name: `${home}少侠${10_000 + (i % 100)}`,
    power: `${home}战力 ${(10_000 + (i % 100)) * 37}`,
  }))

const texture = plainTexture('#a33', 60)

/** A picture and two labels. */
class Row extends ItemRenderer {
  private readonly title = Object.assign(new Label(), { x: 80, y: 8, size: 24 })
  private readonly detail = Object.assign(new Label(), { x: 80, y: 40, size: 20 })

  constructor() {
    super()
    this.width = 700
    this.height = 70
    const picture = Object.assign(new Bitmap(texture), { x: 5, y: 5 })
    for (const part of [picture, this.title, this.detail]) this.addChild(part)
  }

  protected override dataChanged(): void {
    const { name, power } = this.data as Entry
    this.title.text = name
    this.detail.text = power
  }
}

export function showList(stage: Stage, data: Entry[]): List {
  const list = new List()
  list.itemRenderer = Row
  list.dataProvider = new ArrayCollection(data)
  const scroller = Object.assign(new Scroller(), { width: 700, height: 1200, viewport: list })
  stage.root.addChild(scroller)
  stage.render()
  return list
}

/** The same way through a long and a short list, which stand on one stage, so that each frame draws the same. */
export async function setup(): Promise<Contest> {
  const stage = await newTestStage()
  withoutFilling(stage.canvas)
  // Lists with the same texts would draw them for each other.
  const side = (count: number, home: string) => {
    const list = showList(stage, entries(count, home))
    const way = 100 * 70 - 1200
    const start = (count - 100) * 35
    let frame = 0
    return () => {
      frame++
      list.scrollV = start + ((frame * 43) % way)
      stage.render()
    }
  }
  return { ours: side(10_000, '江湖'), reference: side(100, '武林'), dispose: () => stage.dispose() }
}
