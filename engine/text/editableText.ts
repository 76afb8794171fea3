import { Label } from './label'

/** A text that can be typed into: a real page input lies over it while it has the focus. FOCUS_IN, FOCUS_OUT, CHANGE. */
export declare class EditableText extends Label {
  prompt: string
  promptColor: number
  maxLength: number
  /** Characters that may be typed, such as /[0-9]/. Also settable as the text "0-9". */
  accepts: RegExp | string | null
  masked: boolean
  /** Hint for the browser's own help: "username", "current-password", "new-password", "off". */
  autocomplete: string
  editable: boolean
  setFocus(): void
  readonly focused: boolean
}
