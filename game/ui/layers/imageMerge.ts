import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { BitmapLabel } from '../../../engine/text/bitmapLabel'
import { Label } from '../../../engine/text/label'
import { ProgressBar } from '../../../engine/ui/controls/progressBar'
import { Group } from '../../../engine/ui/group'
import { Image } from '../../../engine/ui/image'
import { DataGroup, ItemRenderer } from '../../../engine/ui/lists'
import { SkinComponent } from '../../../engine/ui/skinComponent'
import { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { on } from '../../../framework/runtime/events'
import { getTypeId } from '../../../framework/runtime/typeId'
import { BaseBehavior } from '../../../framework/ui/behaviors/behavior'
import { callLaterTwice } from '../../core/view/delays'
import { isVisibleOnStage } from '../../core/view/layout'
import { PropItemComp } from '../items/propItemComp'
import { MovieView } from '../widgets/movieView'
import type { Moved } from './interception'
import { LayerItem } from './layerItem'
import { MoveItem, SourceMoveItem } from './moveItem'
import type { SortKey } from './sortKey'

/** What views say about parts of theirs. */
type Part = DisplayObject & {
  /** Stays where it is with all that is in it; false: what is in it is merged, whatever it is. */
  cloneUnable?: boolean
  /** Its children are alike, as the rows of a list are. */
  mergeList?: boolean
}

/** A list uses its rows again: one that goes takes along what was drawn elsewhere. */
class ListItem extends MoveItem {
  constructor(private readonly release: (row: DisplayObject) => void) {
    super()
  }

  override removeChild<T extends DisplayObject>(row: T): T {
    this.release(row)
    return super.removeChild(row)
  }
}

/**
 * Draws the pictures of a long list one kind after the other, and all its texts above them, in two containers that its view
 * keeps ready inside the scroller. Worth it only where a measurement says so: the renderer joins much by itself.
 */
export class ImageMergeBehavior extends BaseBehavior {
  override readonly name = 'ImageMergeBehavior3'
  private readonly imageLayer = new LayerItem()
  private readonly labelLayer = new LayerItem()
  private root: MoveItem | null = null
  private listeners: Disposable[] = []
  /** A refresh came while nobody could see the list. */
  private isBehind = false
  /** Children in the order in which they were found: parts come back behind those that stayed. */
  private readonly orders = new Map<DisplayContainer, readonly DisplayObject[]>()

  constructor(
    readonly sourceDisplayObject: Part,
    readonly ImageContainner: DisplayContainer,
    readonly LabelContainer?: DisplayContainer,
  ) {
    super()
  }

  override enter(): void {
    this.imageLayer.init(this.ImageContainner)
    if (this.LabelContainer) this.labelLayer.init(this.LabelContainer)
    const own: string = `ImageMergeBehavior_Update_${getTypeId(this.sourceDisplayObject)}`
    for (const event of [own, 'ImageMergeBehavior_Update'])
      on(event, (force?: boolean) => this.refresh(force), null, this.listeners)
    this.listeners.push(callLaterTwice(() => this.refresh()))
  }

  override exit(): void {
    this.listeners = dispose(this.listeners)
    this.takeBack()
    this.imageLayer.dispose()
    this.labelLayer.dispose()
  }

  /** Without force a hidden list is built anew once at most, until it is seen again. */
  refresh(force = true): void {
    const isHidden = !force && !isVisibleOnStage(this.sourceDisplayObject)
    if (isHidden && this.isBehind) return
    this.isBehind = isHidden
    this.takeBack()
    this.root = this.merge(this.sourceDisplayObject, null, [])
    this.root?.updateAll()
  }

  private takeBack(): void {
    this.root?.dispose()
    this.root = null
    for (const parent of this.orders.keys()) this.putInOrder(parent)
    this.orders.clear()
  }

  private putInOrder(parent: DisplayContainer): void {
    const former = this.orders.get(parent)?.filter((child) => child.parent === parent) ?? []
    for (const [index, child] of former.entries()) parent.setChildIndex(child, index)
  }

  private merge(part: Part, above: MoveItem | null, key: SortKey): MoveItem | null {
    if (part.cloneUnable) return null
    const item = this.itemFor(part, above)
    if (!item) return null
    if (!item.isMove) this.mergeChildren(part as Part & DisplayContainer, item, key)
    item.setSort(key)
    return item
  }

  private itemFor(part: Part, above: MoveItem | null): MoveItem | null {
    const start = (item: MoveItem, layer: LayerItem | null = null) => {
      item.init(part, layer, above)
      return item
    }
    if (part instanceof Image) return start(new SourceMoveItem(), this.imageLayer)
    if (part instanceof MoviePlayer || part instanceof MovieView)
      return start(new MoveItem(), this.imageLayer)
    if (part instanceof Label || part instanceof BitmapLabel)
      return this.LabelContainer ? start(new MoveItem(), this.labelLayer) : null
    if (part instanceof DataGroup) return this.followList(start(new ListItem((row) => this.release(row))))
    return holdsParts(part) ? start(new MoveItem()) : null
  }

  /** Rows that come later join as soon as they are laid out. */
  private followList(list: MoveItem): MoveItem {
    list.childHook = (kind, item, row, index) => {
      if (kind === 'remove') {
        item._superDoRemoveChild(row)
        return
      }
      item._superDoAddChild(row, index ?? 0)
      this.listeners.push(
        callLaterTwice(() => {
          if (row.parent === item.displayObj && !(row as Moved).moveItem)
            this.merge(row, item, [0])?.updateAll()
        }),
      )
    }
    return list
  }

  private mergeChildren(part: Part & DisplayContainer, item: MoveItem, key: SortKey): void {
    const children = [...part.children]
    this.orders.set(part, children)
    // Rows share a key, so that first all their grounds are drawn, then all their icons.
    const isList = part.mergeList || part instanceof DataGroup
    for (const [index, child] of children.entries()) this.merge(child, item, [...key, isList ? 0 : index])
  }

  private release(row: DisplayObject): void {
    const { moveItem: item } = row as Moved
    if (!item) return
    for (const each of [...item.items]) each.dispose()
    item.dispose(false)
    this.putInOrder(row as DisplayContainer)
  }
}

function holdsParts(part: Part): boolean {
  if (part.cloneUnable === false || part.mergeList) return true
  if (part instanceof SkinComponent)
    return part instanceof ItemRenderer || part instanceof ProgressBar || part instanceof PropItemComp
  return part instanceof Group
}
