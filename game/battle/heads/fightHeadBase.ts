import type { Disposable } from '../../../framework/runtime/disposable'
import { Component } from '../../../framework/ui/component'
import type { FighterId } from '../../shared/fight'
import type { Fighter } from '../fighter'

/** The figure of one fighter in a scene. */
export class FightHeadBase extends Component {
  sceneId = ''
  isMe = false
  isCross = false
  pushTime = 0
  private record: Fighter | null = null

  static create<H extends FightHeadBase>(cls: new () => H): H {
    return new cls()
  }

  static recycle(_head: FightHeadBase): void {}

  get id(): FighterId {
    return this.record?.id ?? 0
  }

  get uId(): number {
    return this.record?.uId ?? 0
  }

  get getUserInfo(): Fighter | null {
    return this.record
  }

  /** What the scene now knows of the fighter; the rest stays. */
  setUserInfo(update: Partial<Fighter>): void {
    this.record = { ...this.record, ...update } as Fighter
    this.refresh()
  }

  userInfoChange(changes: Partial<Fighter>): void {
    if (this.record) this.setUserInfo(changes)
  }

  refresh(): void {}

  /** The movie of the formation that the fighter's guild stands in. */
  addGuildMv(_icon: string): void {}
  removeGuildMv(): void {}
  onUpDateEnemyState(_isEnemy: boolean): void {}
  setOwner(_owner: Partial<Fighter> | null, _text?: string): void {}

  /** A long bubble, until it is hidden. */
  longTalk(_text: string, _kind?: string): Disposable | undefined {
    return undefined
  }
}
