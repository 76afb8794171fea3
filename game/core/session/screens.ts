/** "close" only where the dialog has a close button. */
export type Answer = 'yes' | 'no' | 'close'

export interface ConfirmOptions {
  text: string
  title?: string
  yes?: string
  no?: string
  showNo?: boolean
  showClose?: boolean
}

/** What services ask of the screens above them. The start-up puts the real ones here; tests play the player. */
export interface Screens {
  /** Why something cannot be done. */
  tooltip(text: string): void
  /** What has been done. */
  tellSuccess(text: string): void
  confirm(options: ConfirmOptions): Promise<Answer>
  /** The platform's own dialog, which some shells draw themselves. */
  platformConfirm(options: ConfirmOptions): Promise<Answer>
  /** Closes open dialogs without an answer: all, or the one that was opened with these very options. */
  closeConfirm(options?: ConfirmOptions): void
  /** The view that locks all input while the client waits; drawn only after the delay. */
  showLock(delay?: number): void
  hideLock(): void
  /** Whether a view of this name is open. */
  isOpen(name: string): boolean
  /** The same, but not for one that makes room for others. */
  isVisible(name: string): boolean
  /** Closes every view, for a new login in the same page. */
  closeAll(): void
  /** Shows a view as a box of its own. */
  openBox(view: object): { exit(left: () => void): unknown }
  clearBoxes(): void
  /** Keeps a second finger from tapping what is just about to change. */
  lockTouchBriefly(): void
}

export const screens = {} as Screens
