import type { DisplayObject } from '../../display/displayObject'
import type { Label } from '../../text/label'
import { SkinComponent } from '../skinComponent'

export class Panel extends SkinComponent {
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
    if (name === 'titleDisplay') this.title = this._title
  }
}
