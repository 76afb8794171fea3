import { Group } from '../../../engine/ui/group'
import { Component } from '../../../framework/ui/component'
import { registerGlobal } from '../../core/util/registerGlobal'
import { MovieView } from '../widgets/movieView'
import '../widgets/registerWidgets'
import type { MarkName, Marks } from './propItemData'

/** Above frame and picture, below number and name. */
const place = 2

/**
 * The main group of a cell. Parts that few items need are made in it when they are first to be seen: most cells of a
 * list never have any, and cost a fraction of what they would with all of them.
 */
export class ItemGroup extends Group {
  private gleam: MovieView | null = null
  private marks: (Component & Partial<Marks>) | null = null

  /** Nothing while it is not made, unless it is wanted now. */
  part<Name extends MarkName>(name: Name, isWanted: boolean): Marks[Name] | undefined {
    if (name === 'mv_quality') {
      if (isWanted) this.gleam ??= this.add(new MovieView(), this.width / 2, this.height / 2)
      return (this.gleam ?? undefined) as Marks[Name] | undefined
    }
    if (isWanted) this.marks ??= this.add(Object.assign(new Component(), { skinName: 'ItemMarksSkin' }))
    return this.marks?.[name] as Marks[Name] | undefined
  }

  private add<T extends Component>(part: T, x = 0, y = 0): T {
    Object.assign(part, { x, y, touchEnabled: false, touchChildren: false })
    return this.addChildAt(part, Math.min(place, this.numChildren))
  }
}

/** Cells cannot be drawn without it, whoever shows them first. */
registerGlobal('ItemGroup', ItemGroup)
