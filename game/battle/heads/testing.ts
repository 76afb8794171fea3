import { DisplayContainer } from '../../../engine/display/displayContainer'
import { FightHeadType } from '../../shared/fight'
import type { Fighter } from '../fighter'
import { FightHead } from './fightHead'
import type { FightHeadBase } from './fightHeadBase'

/** A scene without a fight: what heads look for around them, and fighters from records. For tests and pictures. */
export class BareScene extends DisplayContainer {
  readonly grp_1 = new DisplayContainer()
  readonly hurtContainer = new DisplayContainer()
  readonly grp_plotContainer = new DisplayContainer()
  readonly heads: FightHeadBase[] = []

  constructor() {
    super()
    this.grp_1.scaleX = this.grp_1.scaleY = 0.65
    for (const layer of [this.grp_1, this.hurtContainer, this.grp_plotContainer]) this.addChild(layer)
  }

  /** Flags first, then the record; at a place of the screen. */
  add(
    role: Partial<Fighter>,
    x: number,
    y: number,
    Kind: new () => FightHeadBase = FightHead,
  ): FightHeadBase {
    const head = FightHead.create(Kind)
    head.sceneId = 'main_201'
    head.setAnchor()
    head.x = x / 0.65
    head.y = y / 0.65
    const { Player } = FightHeadType
    head.setUserInfo({
      id: this.heads.length + 1,
      type: Player,
      name: '叶知秋',
      lv: 47,
      hp: 100,
      maxHp: 100,
      ...role,
    })
    this.grp_1.addChild(head)
    this.heads.push(head)
    return head
  }
}
