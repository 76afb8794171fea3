/**
 * Bindings go through plain records as well as engine objects. A watched property of a plain record becomes an
 * accessor pair that stays own and enumerable; only real changes are reported there, while an explicit property-change
 * event always counts as one. A replaced object anywhere on the path re-attaches the rest. A missing step gives null.
 * All of it is synchronous.
 */
export declare class Watcher {
  unwatch(): void
  reset(host: unknown): void
}

export declare const Binding: {
  /** Copies the value now and on every change. */
  bindProperty(host: unknown, chain: string[], target: any, property: string): Watcher
  /** Not called at installation. */
  bindHandler(host: unknown, chain: string[], fn: (value: any) => void, ctx?: unknown): Watcher
  /** Texts at the positions in `chainIndex` are property chains, the others literal; one chain alone gives the raw value. */
  bindTemplates(
    host: unknown,
    templates: string[],
    chainIndex: number[],
    target: any,
    property: string,
  ): Watcher
}

/** Raises the property-change event on an engine object, or tells the watchers of a plain record. */
export declare function dispatchPropertyChange(target: object, property: string): void

/**
 * Holds notices of plain records back while a merge runs, and sends them when it has finished, so that listeners see
 * the whole record.
 */
export declare function batchChanges<T>(merge: () => T): T
