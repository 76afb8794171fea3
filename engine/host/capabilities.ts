export declare const capabilities: {
  runtime: 'web' | 'native'
  os: 'iOS' | 'Android' | 'Windows' | 'macOS' | 'Linux' | 'Other'
  language: string
}

/** The native shell's launch options; on the web none (undefined). */
export declare function launchOption(key: string): string | undefined

/** Handlers set by the start-up; they follow the page's visibility. */
export declare const lifecycle: { onPause: (() => void) | null; onResume: (() => void) | null }

/** Bridge to the app shell, a silent no-op on the web. A shell (or a stand-in) puts itself on the page as `nativeShell`. */
export declare const externalInterface: {
  readonly available: boolean
  call(name: string, text: string): void
  addCallback(name: string, fn: (text: string) => void): void
}
