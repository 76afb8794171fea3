/*
 * Opens and closes a debug console that suits the host. Debug picks one implementation by runtime
 * and takes it from singleton, so that disable reaches the same object that enable has opened. The
 * two mini-game runtimes only switch a flag on their global object, while a web page loads a
 * console script by address and digest and then builds a panel from the global which that script
 * leaves.
 */
import { loadJS, scriptHosts } from '../../../framework/data/resConfig'
import { is } from '../../../framework/runtime/is'
import { singleton } from '../../../framework/runtime/singleton'
import { deployment } from '../config/deployment'

type Entry = string | { type?: string }

/** Which console to open, by kind of host; "otherwise" stands for all that are not named. */
interface ConsoleConfig {
  h5?: Entry
  otherwise?: Entry
}

/** The entry under the key, else the one for all others. */
function getEnvType<T>(table: Record<string, T> | null | undefined, key: string): T | undefined {
  // A missing or empty entry falls through as well: with only otherwise set to "eruda", the key h5
  // gives "eruda".
  return table?.[key] || table?.otherwise || undefined
}

interface DebugConsole {
  show(config: ConsoleConfig): unknown
  hide(): void
}

class HostConsole implements DebugConsole {
  constructor(private readonly host: string) {}

  show(): void {
    this.set(true)
  }

  hide(): void {
    this.set(false)
  }

  private set(enableDebug: boolean): void {
    ;(globalThis as Record<string, any>)[this.host]?.setEnableDebug?.({ enableDebug })
  }
}

class WxDebugConsole extends HostConsole {
  constructor() {
    super('wx')
  }
}

class BaiduDebugConsole extends HostConsole {
  constructor() {
    super('swan')
  }
}

/** A console inside the page, for phones that have none. */
class H5DebugConsole implements DebugConsole {
  private script: Promise<void> | null = null
  private close: (() => void) | null = null
  private isShown = false

  async show(config: ConsoleConfig): Promise<void> {
    if (this.isShown) return
    // Set before the first await, so a second call made while the script loads returns at the
    // check above.
    this.isShown = true
    const entry = getEnvType(config as Record<string, Entry>, 'h5')
    const type = typeof entry === 'string' ? entry : entry?.type
    try {
      // Stays inside the try because loadConsole throws at once when no address or digest is
      // configured. The promise is kept, so reopening does not load again, and calls that wait on
      // it together still make one panel.
      this.script ??= loadConsole(type)
      await this.script
      // It may have been closed while its script came.
      if (this.isShown) this.close ??= openConsole(type)
    } catch (error) {
      // A failed load is forgotten, so that the next enable starts over.
      this.script = null
      this.isShown = false
      console.warn('The debug console does not open', error)
    }
  }

  hide(): void {
    // While the script is still loading there is nothing to close; clearing the flag below is what
    // keeps show from opening the panel afterwards.
    this.close?.()
    this.close = null
    this.isShown = false
  }
}

function loadConsole(type: string | undefined): Promise<void> {
  const { url, digest } = deployment.consoles[type === 'eruda' ? 'eruda' : 'vconsole']
  if (!url || !digest) throw new Error('no console is set up')
  scriptHosts.add(new URL(url, document.baseURI).host)
  return loadJS(url, digest)
}

function openConsole(type: string | undefined): () => void {
  const { eruda, VConsole } = globalThis as Record<string, any>
  if (type === 'eruda') {
    eruda.init()
    return () => eruda.destroy()
  }
  const panel = new VConsole()
  return () => panel.destroy()
}

export const Debug = {
  getDebug(): DebugConsole {
    if (is.xyx()) return singleton(WxDebugConsole)
    return is.baidu() ? singleton(BaiduDebugConsole) : singleton(H5DebugConsole)
  },

  enable(config: ConsoleConfig = { h5: { type: 'vconsole' } }): void {
    void Debug.getDebug().show(config)
  },

  disable(): void {
    Debug.getDebug().hide()
  },
}
