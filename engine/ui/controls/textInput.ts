/*
 * Wraps the editable text of a skin, so that settings and typed text outlive the skin part that
 * shows them. Setters store their value in _wanted and hand it to the present part; a part that
 * comes later gets the whole store, and one that goes leaves its text there. Events of the part
 * pass through heard, which brings prompt and state up to date before raising them again on this
 * control.
 */
import type { DisplayObject } from '../../display/displayObject'
import { Event } from '../../events/event'
import type { EditableText } from '../../text/editableText'
import type { Label } from '../../text/label'
import { SkinComponent } from '../skinComponent'

const passedOn = [Event.CHANGE, Event.FOCUS_IN, Event.FOCUS_OUT, Event.ENTER_KEY]

/** States normal, disabled, normalWithPrompt, disabledWithPrompt. */
export class TextInput extends SkinComponent {
  textDisplay: EditableText | null = null
  promptDisplay: Label | null = null
  /** Set before the skin has its text part, or to be given to the next one. */
  private readonly _wanted: Partial<
    Pick<EditableText, 'text' | 'maxLength' | 'accepts' | 'masked' | 'textColor' | 'autocomplete'>
  > = {}
  private _prompt = ''

  protected override get defaultSkinKey(): string {
    return 'TextInput'
  }

  get text(): string {
    // The part comes first, since typing changes it; the store answers while there is none.
    return this.textDisplay?.text ?? this._wanted.text ?? ''
  }
  set text(value: string) {
    this.want('text', value ?? '')
    this.showPrompt()
  }

  get prompt(): string {
    // Empty strings fall through too: own prompt, then what the skin wrote in its label, then the
    // text part's own.
    return this._prompt || this.promptDisplay?.text || this.textDisplay?.prompt || ''
  }
  set prompt(value: string) {
    this._prompt = value ?? ''
    this.showPrompt()
  }

  get maxLength(): number {
    return this._wanted.maxLength ?? 0
  }
  set maxLength(value: number) {
    this.want('maxLength', value)
  }
  get accepts(): RegExp | string | null {
    return this._wanted.accepts ?? null
  }
  set accepts(value: RegExp | string | null) {
    this.want('accepts', value)
  }
  get masked(): boolean {
    return this._wanted.masked ?? false
  }
  set masked(value: boolean) {
    this.want('masked', value)
  }
  get textColor(): number {
    return this.textDisplay?.textColor ?? this._wanted.textColor ?? 0
  }
  set textColor(value: number) {
    this.want('textColor', value)
  }
  get autocomplete(): string {
    // Only reported: until it is set, 'off' is not in the store and is not given to the part.
    return this._wanted.autocomplete ?? 'off'
  }
  set autocomplete(value: string) {
    this.want('autocomplete', value)
  }

  get focused(): boolean {
    return this.textDisplay?.focused ?? false
  }

  setFocus(): void {
    this.textDisplay?.setFocus()
  }

  protected override getCurrentState(): string {
    const state = this.enabled ? 'normal' : 'disabled'
    // A skin without the prompt states stays in the plain one.
    return this.promptShows() && this.skin?.hasState(`${state}WithPrompt`) ? `${state}WithPrompt` : state
  }

  private promptShows(): boolean {
    // Focus alone hides the prompt, even before anything is typed.
    return !!this.prompt && !this.text && !this.textDisplay?.focused
  }

  private want<K extends keyof TextInput['_wanted']>(name: K, value: TextInput['_wanted'][K]): void {
    this._wanted[name] = value
    if (this.textDisplay) Object.assign(this.textDisplay, { [name]: value })
  }

  private showPrompt(): void {
    const { promptDisplay, textDisplay } = this
    if (promptDisplay) {
      // An empty own prompt leaves the label's text from the skin in place.
      if (this._prompt) promptDisplay.text = this._prompt
      promptDisplay.visible = this.promptShows()
    } else if (textDisplay && this._prompt) textDisplay.prompt = this._prompt
    // Text, prompt and focus all decide the state, so it has to be worked out anew here.
    this.invalidateState()
  }

  private heard(event: Event): void {
    // Stored first, so that a listener which changes the skin does not lose the typed text.
    if (event.type === Event.CHANGE) this._wanted.text = this.text
    this.showPrompt()
    this.dispatch(event.type)
  }

  protected override onPart(name: string, instance: DisplayObject): void {
    super.onPart(name, instance)
    if (name === 'promptDisplay') instance.touchEnabled = false
    if (name === 'textDisplay') {
      // Before the listeners are added, so that nothing raised by these assignments is passed on
      // as if the user had typed.
      Object.assign(instance, this._wanted)
      for (const type of passedOn) instance.addEventListener(type, this.heard, this)
    }
    this.showPrompt()
  }

  protected override onPartGone(name: string, instance: DisplayObject): void {
    if (name === 'textDisplay') {
      // Keeps the latest text for the next part, which onPart fills from the store.
      this._wanted.text = this.text
      for (const type of passedOn) instance.removeEventListener(type, this.heard, this)
    }
    super.onPartGone(name, instance)
  }
}
