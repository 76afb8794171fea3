import { Event, PropertyEvent } from '../../../engine/events/event'
import { callLater } from '../../../engine/time/frame'
import type { Scroller } from '../../../engine/ui/scroller'
import type { Disposable } from '../../../framework/runtime/disposable'
import type { List } from '../../../framework/ui/widgets/lists'
import { addDisposableListener } from '../../core/util/disposables'

const furthest = ({ contentHeight, height }: List) => Math.max(0, contentHeight - height)

/**
 * A list stays at its end, whatever comes and however high its rows turn out to be, until the player has scrolled up.
 * Only his finger tells: by itself the end moves with every row that is measured.
 */
export class EndKeeper {
  private isMoving = false
  private isUp = false

  constructor(
    scroller: Scroller,
    private readonly list: List,
    held: Disposable[],
  ) {
    held.push(
      addDisposableListener(scroller, Event.CHANGE_START, () => {
        this.isMoving = true
      }),
      addDisposableListener(scroller, Event.CHANGE_END, () => {
        this.isMoving = false
        this.isUp = list.scrollV < furthest(list) - 1
      }),
      addDisposableListener(list, PropertyEvent.PROPERTY_CHANGE, ({ property }: PropertyEvent) => {
        if (property === 'contentHeight' || property === 'height') callLater(this.settle, this)
      }),
    )
  }

  /** The player wants to see the newest again. */
  goToEnd(): void {
    this.isUp = false
    callLater(this.settle, this)
  }

  private settle(): void {
    if (!this.isMoving && !this.isUp) this.list.scrollV = furthest(this.list)
  }
}
