import { DisplayContainer } from '../../../engine/display/displayContainer'
import { FightHeadType } from '../../shared/fight'
import { Layer } from '../../ui/layers/layer'
import type { Fighter } from '../fighter'
import { FightHead } from './fightHead'
import type { FightHeadBase } from './fightHeadBase'

/** How large heads are in scenes. */
export const SCALE = 0.65

/** A scene without a fight: what heads look for around them, and fighters from records. For tests and pictures. */
export class BareScene extends DisplayContainer {
  readonly layer_afterHeads = this.addLayer()
  readonly layer_contanerAfterHead = this.addLayer()
  readonly grp_1 = this.addLayer()
  readonly layer_head = this.addLayer()
  readonly layer_preHeads = this.addLayer()
  readonly layer_containerAfterLabel = this.addLayer()
  readonly layer_label = this.addLayer()
  readonly container = this.addLayer()
  readonly hurtContainer = this.addLayer(1)
  readonly grp_hpContainer = this.addLayer()
  readonly grp_plotContainer = this.addLayer(1)
  readonly heads: FightHeadBase[] = []

  private addLayer(scale = SCALE): Layer {
    const layer = this.addChild(new Layer())
    layer.scaleX = layer.scaleY = scale
    return layer
  }

  /** Flags first, then the record; at a place of the screen. */
  add<H extends FightHeadBase = FightHeadBase>(
    role: Partial<Fighter>,
    x: number,
    y: number,
    Kind: new () => H = FightHead as new () => FightHeadBase as new () => H,
  ): H {
    const head = FightHead.create(Kind)
    head.sceneId = 'main_201'
    head.setAnchor()
    head.x = x / SCALE
    head.y = y / SCALE
    const { Player } = FightHeadType
    const known = { id: this.heads.length + 1, type: Player, name: '叶知秋', lv: 47, hp: 100, maxHp: 100 }
    head.setUserInfo({ ...known, ...role })
    this.grp_1.addChild(head)
    this.heads.push(head)
    return head
  }
}
