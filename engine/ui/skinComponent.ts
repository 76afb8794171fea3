import { DisplayObject } from '../display/displayObject'
import { Group } from './group'
import { propertyChanged } from './propertyChange'
import { Skin, type SkinClass, skinRegistry, waitForSkin } from './skin'

/**
 * A component whose looks come from a skin. A skin whose class exists is built at once on assignment; the name of one
 * that has not been loaded yet is kept, warned about and applied when it arrives. Without a name the theme's default
 * skin of the control is used when its children are first created (first time on the stage, before onAddToStage's
 * followers). Named parts of the skin become members; on a change the old ones go first.
 */
export class SkinComponent extends Group {
  private _chosenSkin: string | SkinClass | Skin | null = null
  private _builtSkin: Skin | null = null
  private _awaited = ''
  private _active = true
  /** Chosen by hand; empty while the component chooses itself. */
  private _chosenState = ''

  get skinName(): string | SkinClass | Skin | null {
    return this._chosenSkin
  }
  set skinName(value: string | SkinClass | Skin | null) {
    value ||= null
    if (value === this._chosenSkin) return
    this._chosenSkin = value
    if (value) this.useSkin(value)
    else if (this.hasEntered) this.useDefaultSkin()
    else this.attachSkin(null)
  }

  get skin(): Skin | null {
    return this._builtSkin
  }

  /** Name under which the theme keeps this control's default skin. */
  protected get defaultSkinKey(): string {
    return ''
  }

  /** Runs each time a skin is set, after its parts are in place. */
  protected onSkinSet(_skin: Skin): void {}
  protected onPart(_name: string, _instance: DisplayObject): void {}
  protected onPartGone(_name: string, _instance: DisplayObject): void {}

  /** Off, it takes no touches and shows its disabled state. */
  get enabled(): boolean {
    return this._active
  }
  set enabled(value: boolean) {
    if (!!value === this._active) return
    this._active = !!value
    this.invalidateState()
    if (this.watched) propertyChanged(this, 'enabled')
  }

  override hit(parentX: number, parentY: number): DisplayObject | null {
    return this.takesTouches ? super.hit(parentX, parentY) : null
  }

  protected get takesTouches(): boolean {
    return this._active
  }

  /** Set by hand it stays; '' gives the choice back to `getCurrentState`. */
  get currentState(): string {
    return this._chosenState || this.getCurrentState()
  }
  set currentState(value: string) {
    value ||= ''
    if (value === this._chosenState) return
    this._chosenState = value
    this.invalidateState()
    if (this.watched) propertyChanged(this, 'currentState')
  }

  protected getCurrentState(): string {
    return ''
  }

  /** How the state is called for what is selected; "down" stands in where the skin has no such state. */
  protected selectedState(state: string): string {
    const name = `${state}AndSelected`
    if (this._builtSkin?.hasState(name)) return name
    return this._active ? 'down' : 'disabled'
  }

  /** Shows the state that is right now. */
  invalidateState(): void {
    this._builtSkin?.showState(this.currentState)
  }

  protected override createChildren(): void {
    super.createChildren()
    if (!this._chosenSkin && !this._builtSkin) this.useDefaultSkin()
  }

  protected override measure(): void {
    const skin = this._builtSkin
    // Most skins say how large they are, whatever moves inside.
    if (skin && !this.layout && skin.width >= 0 && skin.height >= 0) {
      this.setMeasuredSize(skin.width, skin.height)
      return
    }
    super.measure()
    if (!skin) return
    this.setMeasuredSize(
      skin.width >= 0 ? skin.width : Math.max(skin.minWidth, Math.min(skin.maxWidth, this.measuredWidth)),
      skin.height >= 0
        ? skin.height
        : Math.max(skin.minHeight, Math.min(skin.maxHeight, this.measuredHeight)),
    )
  }

  private useDefaultSkin(): void {
    const name = skinRegistry.defaults[this.defaultSkinKey]
    if (name) this.useSkin(name)
    else this.attachSkin(null)
  }

  private useSkin(value: string | SkinClass | Skin): void {
    this._awaited = ''
    if (value instanceof Skin) this.attachSkin(value)
    else if (typeof value === 'function') this.attachSkin(new value())
    else {
      const Found = skinRegistry.findSkin(value)
      if (Found) this.attachSkin(new Found())
      else this.awaitSkin(value)
    }
  }

  private awaitSkin(name: string): void {
    console.warn(`${name} not loaded`)
    this.attachSkin(null)
    this._awaited = name
    // The callback gets the component as its receiver, so that waiting does not keep it alive.
    waitForSkin(name, this, function (this: SkinComponent) {
      if (this._awaited === name) this.useSkin(name)
    })
  }

  private attachSkin(skin: Skin | null): void {
    this.detachSkin()
    this._builtSkin = skin
    if (!skin) return
    skin.hostComponent = this
    if (skin.layout) this.layout = skin.layout
    for (const name of skin.partNames) {
      const instance = skin[name]
      if (!instance) continue
      ;(this as any)[name] = instance
      this.onPart(name, instance)
    }
    // Skins of merged lists hold elements of another kind too.
    skin.elements = skin.elements.filter((element) => element instanceof DisplayObject)
    for (const [i, element] of skin.elements.entries()) this.addChildAt(element, i)
    skin.showState(this.currentState)
    this.invalidateSize()
    this.invalidateDisplayList()
    this.onSkinSet(skin)
  }

  private detachSkin(): void {
    const skin = this._builtSkin
    if (!skin) return
    this._builtSkin = null
    for (const name of skin.partNames) {
      const instance = skin[name]
      if (!instance || (this as any)[name] !== instance) continue
      this.onPartGone(name, instance)
      ;(this as any)[name] = null
    }
    for (const element of [...skin.elements]) this.removeChild(element)
    if (skin.layout && this.layout === skin.layout) this.layout = null
    skin.hostComponent = null
  }
}
