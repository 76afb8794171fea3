import type { DisplayObject } from '../../../engine/display/displayObject'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { bindHandler } from '../../../framework/ui/bindings'
import { registerGlobal } from '../../core/util/registerGlobal'
import { callLaterTwice } from '../../core/view/delays'
import { type LayerContainer, type LayerItem, layerOf } from '../../ui/layers/layerItem'
import { MoveItem, SourceMoveItem } from '../../ui/layers/moveItem'
import { FightHeadBase } from './fightHeadBase'
import { chosenLabels, chosenParts, ownParts, type PartRow, splitParts } from './splitParts'

/** The layers of a scene that heads spread their parts over, by the head's own members. */
const containers = {
  layer_afterHeads: 'layer_afterHeads',
  layer_contanerAfterHead: 'layer_contanerAfterHead',
  layer_head: 'layer_head',
  layer_preHeads: 'layer_preHeads',
  layer_containerAfterLabel: 'layer_containerAfterLabel',
  layer_label: 'layer_label',
  layer_hp: 'grp_hpContainer',
  layer_myHp: 'grp_hpContainerMy',
} as const

export type HeadLayer = keyof typeof containers

/** Parts of the scene are known by their names alone. */
type Scene = DisplayObject & Partial<Record<string, LayerContainer>>

/** A head whose parts lie among the same parts of all other heads, so that they are drawn together. */
export class FightHeadSplitBase extends FightHeadBase {
  /** Stands for the head itself while it is split. */
  fightHeadItem: MoveItem | null = null
  private readonly layers = new Map<HeadLayer, LayerItem>()
  private readonly parts = new Map<string, MoveItem>()
  private readonly lent: (() => void)[] = []
  private isGrey = false

  override onReady(): void {
    super.onReady()
    // What has just been filled has its size and place then.
    this.life.held.set('split', callLaterTwice(this.split, this))
  }

  /** Looked for once the head is on the stage; a scene need not have all. */
  getLayer(name: HeadLayer): LayerItem | null {
    const known = this.layers.get(name)
    if (known || !this.stage) return known ?? null
    let scene = this.parent as Scene | null
    while (scene && !scene[containers[name]]) scene = scene.parent as Scene | null
    if (!scene) return null
    const layer = layerOf(scene[containers[name]]!)
    this.layers.set(name, layer)
    return layer
  }

  split(): void {
    if (this.fightHeadItem) return
    const root = new MoveItem()
    root.init(this, null)
    this.fightHeadItem = root
    this.lendPart('rootC', root, null, [0])
    for (const [part, owner, layer, sort, picture] of this.partRows())
      this.lendPart(part, this.parts.get(owner), layer, sort, !!picture)
    root.updateAll()
    for (const lend of this.lent.splice(0)) lend()
    if (this.getUserInfo?.isChoose) this.liftBar(true)
    this.followGround()
  }

  protected partRows(): readonly PartRow[] {
    return this.isMe ? ownParts : splitParts
  }

  private lendPart(
    name: string,
    owner: MoveItem | undefined,
    layer: HeadLayer | null,
    sort: readonly number[],
    isPicture = false,
  ): void {
    const object = name.split('.').reduce((part: any, key) => part?.[key], this) as DisplayObject | undefined
    if (!object || !owner) return
    const item = isPicture ? new SourceMoveItem() : new MoveItem()
    // Without a layer for bars the tip still has to be seen.
    item.init(
      object,
      layer && (this.getLayer(layer) ?? (layer === 'layer_hp' ? this.getLayer('layer_label') : null)),
      owner,
    )
    item.setSort(sort)
    this.parts.set(name, item)
  }

  /** The layers stay where they are when the ground of all heads moves. */
  private followGround(): void {
    const { parent, fightHeadItem: root, life } = this
    life.held.follow('ground', parent, () => {
      const watchers = ['x', 'y'].map((axis) => bindHandler(parent, [axis], root!.updateLater, root))
      return { dispose: () => void dispose(watchers) }
    })
  }

  /** Lends another object of the head to a layer of the scene, at once or when the head is split. */
  addComponent(object: DisplayObject, layer: HeadLayer, sort: readonly number[] = [999]): void {
    const lend = () => void this.lend(object, layer, sort)
    if (this.fightHeadItem) lend()
    else this.lent.push(lend)
  }

  private lend(object: DisplayObject, name: HeadLayer, sort: readonly number[]): MoveItem | null {
    const layer = this.getLayer(name)
    if (!layer) return null
    const item = new MoveItem()
    item.init(object, layer, this.fightHeadItem)
    item.setSort(sort)
    item.updateAll()
    return item
  }

  override lendMovie(movie: DisplayObject, sort: number, inFront: boolean): Disposable | null {
    if (this.isMe) return null
    let item: MoveItem | null = null
    let isOver = false
    const lend = () => {
      if (!isOver) item = this.lend(movie, inFront ? 'layer_containerAfterLabel' : 'layer_afterHeads', [sort])
    }
    if (this.fightHeadItem) lend()
    else this.lent.push(lend)
    const dispose = () => {
      isOver = true
      item?.dispose(false)
    }
    return { dispose }
  }

  /** The bar of whoever is chosen lies above all heads. */
  override set choose(on: boolean) {
    const { getUserInfo: record } = this
    if (record && !!record.isChoose !== on) this.liftBar(on)
    super.choose = on
  }

  private liftBar(on: boolean): void {
    const above = on ? this.getLayer('layer_hp') : null
    for (const name of chosenParts)
      this.parts.get(name)?.changeLayer(above ?? this.getLayer('layer_containerAfterLabel'))
    for (const name of chosenLabels) this.parts.get(name)?.changeLayer(above ?? this.getLayer('layer_label'))
  }

  /** One filter for the whole head, so its portrait lies in it meanwhile: a filter for each part would cost far more. */
  override thisEnough(enabled: boolean): void {
    if (enabled === this.isGrey)
      for (const [name, item] of this.parts) if (name.startsWith('cmp_playerhead.')) item.stayHome(!enabled)
    this.isGrey = !enabled
    super.thisEnough(enabled)
  }

  override reset(): void {
    this.fightHeadItem?.dispose()
    this.fightHeadItem = null
    this.parts.clear()
    this.layers.clear()
    this.lent.length = 0
    this.isGrey = false
    super.reset()
  }
}

export class FightHeadSplit extends FightHeadSplitBase {}

registerGlobal('FightHeadSplit', FightHeadSplit)
