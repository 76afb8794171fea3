import { externalInterface } from '../../../engine/host/capabilities'

type CopyResult = 'succes' | 'fail'
type Done = ((result: CopyResult) => void) | null

export interface Clipboard {
  copy(text: string, done?: Done): void
  /** Empty where the host does not let the game read. */
  get(): Promise<string>
}

/** Through the app shell, which answers one copy at a time. */
export class NativeClipboard implements Clipboard {
  private listens = false
  private done: Done = null

  copy(text: string, done: Done = null): void {
    if (!this.listens) externalInterface.addCallback('copyDone', (answer) => this.answered(answer))
    this.listens = true
    this.done = done
    externalInterface.call('copy', text)
  }

  async get(): Promise<string> {
    return ''
  }

  private answered(answer: string): void {
    const { done } = this
    this.done = null
    done?.(answer === '1' ? 'succes' : 'fail')
  }
}

/** Copies what is selected in the page, which also works where pages may not write to the clipboard. */
export class WebClipboard implements Clipboard {
  private element: HTMLElement | null = null

  copy(text: string, done: Done = null): void {
    this.element ??= newCopyElement()
    this.element.textContent = text
    const selection = getSelection()!
    selection.removeAllRanges()
    selection.selectAllChildren(this.element)
    let copied = false
    try {
      copied = document.execCommand('copy')
    } catch (error) {
      console.warn(error)
    }
    selection.removeAllRanges()
    done?.(copied ? 'succes' : 'fail')
  }

  async get(): Promise<string> {
    return navigator.clipboard?.readText().catch(() => '') ?? ''
  }
}

/** Outside the visible page. The page forbids selecting, so the element has to allow it. */
function newCopyElement(): HTMLElement {
  const element = document.createElement('div')
  const look =
    'position:absolute;left:-9999px;top:0;white-space:pre;user-select:text;-webkit-user-select:text'
  element.style.cssText = look
  document.body.append(element)
  return element
}

/** The mini-game runtime's own clipboard. */
export class MiniGameClipboard implements Clipboard {
  constructor(private readonly host: any) {}

  copy(text: string, done: Done = null): void {
    this.host.setClipboardData({ data: text, success: () => done?.('succes'), fail: () => done?.('fail') })
  }

  get(): Promise<string> {
    return new Promise((resolve) =>
      this.host.getClipboardData({
        success: ({ data }: { data: string }) => resolve(data),
        fail: () => resolve(''),
      }),
    )
  }
}
