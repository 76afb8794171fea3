/*
 * Compares opening a panel from a skin description with building the same tree by hand.
 * describePanel and buildByHand have to agree in every size, place and text, or the two sides
 * would do different work. Each run adds its panel, validates it and takes it away again. Nothing
 * is rendered, so the time covers creation and layout, not drawing.
 */
import { newTestStage } from '../../../engine/display/testStage'
import { Label } from '../../../engine/text/label'
import { Group } from '../../../engine/ui/group'
import { Image } from '../../../engine/ui/image'
import { VerticalLayout } from '../../../engine/ui/layout'
import { SkinComponent } from '../../../engine/ui/skinComponent'
import { validateAll } from '../../../engine/ui/uiElement'
import '../../../framework/ombrel'
import { JSONParseClass } from '../../../framework/ui/skins/jsonParseClass'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Contest } from '../rows'

const ROWS = 20

/** Twenty rows of a picture, two labels and a skinned part, in a column: 101 parts with their groups. */
function describePanel(): Record<string, object> {
  // All parts lie flat in one object and refer to each other by key: $bs names grp, grp names the
  // rows, and each row names its four parts.
  const skin: Record<string, unknown> = { $sC: '$eSk', $bs: { width: 750, height: 1334, $eleC: ['grp'] } }
  const parts = ['grp']
  const rows: string[] = []
  for (let i = 0; i < ROWS; i++) {
    // Row 3 becomes row_3 with img_3, lbl_name3, lbl_text3 and part_3. These keys also go into
    // $sP, which ends up with 1 + 20 * 5 = 101 names.
    const ids = [`img_${i}`, `lbl_name${i}`, `lbl_text${i}`, `part_${i}`]
    skin[`row_${i}`] = { $t: '$eG', height: 60, $eleC: ids }
    skin[ids[0]] = { $t: '$eI', x: 5, width: 50, height: 50 }
    skin[ids[1]] = { $t: 'ombrel.Label', x: 60, size: 24, textColor: 0x573c3b, text: `Row ${i}` }
    skin[ids[2]] = { $t: 'ombrel.Label', x: 60, y: 30, size: 18, text: 'ready' }
    skin[ids[3]] = { $t: '$eC', right: 10, verticalCenter: 0, width: 80, height: 40 }
    rows.push(`row_${i}`)
    parts.push(`row_${i}`, ...ids)
  }
  // The layout is given by name too, and column is the entry that follows.
  skin.grp = { $t: '$eG', layout: 'column', $eleC: rows }
  skin.column = { $t: '$eVL', gap: 4 }
  skin.$sP = parts
  return { BenchPanelSkin: skin }
}

function buildByHand(): Group {
  const panel = new SkinComponent()
  panel.width = 750
  panel.height = 1334
  const column = new Group()
  // Rows of 60 with a gap of 4 stand 64 apart, and all twenty take 20 * 60 + 19 * 4 = 1276, which
  // fits into the panel's 1334.
  column.layout = Object.assign(new VerticalLayout(), { gap: 4 })
  for (let i = 0; i < ROWS; i++) {
    const row = new Group()
    row.height = 60
    const name = Object.assign(new Label(), { x: 60, size: 24, textColor: 0x573c3b, text: `Row ${i}` })
    const text = Object.assign(new Label(), { x: 60, y: 30, size: 18, text: 'ready' })
    row.addChild(Object.assign(new Image(), { x: 5, width: 50, height: 50 }))
    row.addChild(name)
    row.addChild(text)
    row.addChild(Object.assign(new SkinComponent(), { right: 10, verticalCenter: 0, width: 80, height: 40 }))
    column.addChild(row)
  }
  panel.addChild(column)
  return panel
}

/**
 * Its skinName has to match the key that describePanel returns, and that skin must be registered
 * before the first panel is made.
 */
class BenchPanel extends UIComponent {
  constructor() {
    super()
    this.skinName = 'BenchPanelSkin'
  }
}

export async function setup(): Promise<Contest> {
  const stage = await newTestStage()
  UI.setRoot(stage.root)
  JSONParseClass.setData(describePanel() as never)
  return {
    ours() {
      const panel = UI.showPanel(BenchPanel)
      // Forces the pending layout now, within the measured time. Without it the panel would be
      // removed before that work was done.
      validateAll()
      UI.remove(panel)
    },
    reference() {
      const panel = buildByHand()
      stage.root.addChild(panel)
      validateAll()
      // Takes the panel off again, so that the next run's validation doesn't meet earlier panels.
      stage.root.removeChild(panel)
    },
    dispose: () => stage.dispose(),
  }
}
