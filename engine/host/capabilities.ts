type System = 'iOS' | 'Android' | 'Windows' | 'macOS' | 'Linux' | 'Other'

/** What an app shell around the page offers; it (or a stand-in) puts itself on the page as `nativeShell`. */
export interface NativeShell {
  os?: System
  launchOptions?: Record<string, string>
  call(name: string, text: string): void
  addCallback(name: string, fn: (text: string) => void): void
}

const shell = (): NativeShell | undefined => (globalThis as { nativeShell?: NativeShell }).nativeShell

const agent = globalThis.navigator?.userAgent ?? ''

const systems: [System, RegExp][] = [
  ['iOS', /iPhone|iPad|iPod/],
  ['Android', /Android/],
  ['Windows', /Windows/],
  ['macOS', /Macintosh|Mac OS/],
  ['Linux', /Linux|X11|CrOS/],
]

function findSystem(): System {
  // Tablets of the one maker call themselves desktop computers, which have no touch screen.
  if (/Macintosh/.test(agent) && navigator.maxTouchPoints > 1) return 'iOS'
  return systems.find(([, pattern]) => pattern.test(agent))?.[0] ?? 'Other'
}

export const capabilities = {
  runtime: (shell() ? 'native' : 'web') as 'web' | 'native',
  os: shell()?.os ?? findSystem(),
  language: globalThis.navigator?.language ?? '',
}

/** The native shell's launch options; on the web none (undefined). */
export function launchOption(key: string): string | undefined {
  const options = shell()?.launchOptions
  return options && Object.hasOwn(options, key) ? options[key] : undefined
}

/** Handlers set by the start-up; they follow the page's visibility. */
export const lifecycle: { onPause: (() => void) | null; onResume: (() => void) | null } = {
  onPause: null,
  onResume: null,
}

/** Bridge to the app shell, a silent no-op on the web. */
export const externalInterface = {
  get available(): boolean {
    return !!shell()
  },
  call(name: string, text: string): void {
    shell()?.call(name, text)
  },
  addCallback(name: string, fn: (text: string) => void): void {
    shell()?.addCallback(name, fn)
  },
}
