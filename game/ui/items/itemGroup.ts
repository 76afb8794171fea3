import { Group } from '../../../engine/ui/group'
import { JSONParseClass } from '../../../framework/ui/skins/jsonParseClass'
import { registerGlobal } from '../../core/util/registerGlobal'
import '../widgets/movieView'
import '../widgets/registerWidgets'
import type { MarkName, Marks } from './propItemData'

/** Above frame and picture, below number and name. */
const place = 2

/**
 * The main group of a cell. Parts that few items need are made in it, one by one, when they are first to be seen: most
 * cells of a list never have any, and cost a fraction of what they would with all of them.
 */
export class ItemGroup extends Group {
  private readonly parts: Partial<Marks> = {}

  /** Nothing while it is not made, unless it is wanted now. */
  part<Name extends MarkName>(name: Name, isWanted: boolean): Marks[Name] | undefined {
    if (isWanted && !this.parts[name]) this.make(name)
    return this.parts[name]
  }

  hideParts(names: readonly MarkName[]): void {
    for (const name of names) if (this.parts[name]) this.parts[name].visible = false
  }

  private make(name: MarkName): void {
    const made = JSONParseClass.createPart('ItemMarksSkin', name)
    if (!made) return
    const order = made.partNames as MarkName[]
    const below = order.slice(0, order.indexOf(name)).filter((each) => this.parts[each]?.parent === this)
    for (const each of order) if (made[each]) Object.assign(this.parts, { [each]: made[each] })
    Object.assign(made[name], { touchEnabled: false, touchChildren: false })
    this.addChildAt(made[name], Math.min(place, this.numChildren) + below.length)
  }
}

/** Cells cannot be drawn without it, whoever shows them first. */
registerGlobal('ItemGroup', ItemGroup)
