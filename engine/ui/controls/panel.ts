/*
 * Shows a title and closes itself when its close button is tapped. The tap listener is tied to the
 * part: it comes with the part and goes with it, so a button of a former skin no longer closes the
 * panel.
 */
import type { DisplayObject } from '../../display/displayObject'
import { TouchEvent } from '../../display/touch'
import { Event } from '../../events/event'
import type { Label } from '../../text/label'
import { SkinComponent } from '../skinComponent'

/** A titled box. Its close button takes it away, unless a listener of CLOSE prevents that. */
export class Panel extends SkinComponent {
  closeButton: DisplayObject | null = null
  titleDisplay: Label | null = null
  private _title = ''

  protected override get defaultSkinKey(): string {
    return 'Panel'
  }

  get title(): string {
    return this._title
  }
  set title(value: string) {
    this._title = value ?? ''
    if (this.titleDisplay) this.titleDisplay.text = this._title
  }

  protected override onPart(name: string, instance: DisplayObject): void {
    super.onPart(name, instance)
    // Written even when empty, so the title replaces whatever text the skin gave the part.
    if (name === 'titleDisplay') this.title = this._title
    else if (name === 'closeButton') instance.addEventListener(TouchEvent.TAP, this.close, this)
  }

  protected override onPartGone(name: string, instance: DisplayObject): void {
    if (name === 'closeButton') instance.removeEventListener(TouchEvent.TAP, this.close, this)
    super.onPartGone(name, instance)
  }

  close(): void {
    // Removal waits for the answer of the listeners; without a parent only the event goes out.
    if (this.dispatchEvent(new Event(Event.CLOSE, false, true))) this.parent?.removeChild(this)
  }
}
