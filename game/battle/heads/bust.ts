import { resources } from '../../../engine/resource/resourceManager'
import type { Image } from '../../../engine/ui/image'
import type { Disposable } from '../../../framework/runtime/disposable'
import { Component } from '../../../framework/ui/component'
import { setSkin } from '../../../framework/ui/setSkin'
import { getRoleImage } from '../../core/view/heads'
import { setGrey } from '../../ui/widgets/greyed'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from './fightHeadBase'

/** A boss rises from clouds behind the crowd, where others lean out of a ring. */
export class Bust extends Component implements Disposable {
  declare img_role: Image
  private readonly lent: Disposable | null

  constructor(head: FightHeadBase, picture: string) {
    super()
    setSkin(this, 'FightBustSkin')
    this.touchEnabled = this.touchChildren = false
    this.img_role.source = picture
    head.addChildAt(this, 0)
    this.lent = head.lendMovie(this, 0, false)
  }

  set isGrey(grey: boolean) {
    setGrey(this.img_role, !grey)
  }

  override dispose(): void {
    super.dispose()
    this.lent?.dispose()
    this.parent?.removeChild(this)
  }
}

/** For whoever has a place of his own, if he was painted for it. */
export function showBust(head: FightHeadBase, { icon }: Fighter): void {
  const picture = head.life.towers && icon ? getRoleImage(icon, 'half')! : ''
  const isPainted = !!picture && resources.knows(picture)
  head.currentState = isPainted ? 'boss' : ''
  head.life.held.follow('bust', isPainted && picture, () => new Bust(head, picture))
}
