/**
 * Types for site.mjs: whoever starts a site gets its address and has to close it.
 */
export interface Site {
  url: string
  close(): Promise<void>
}
export declare function serveTestBuild(): Promise<Site & { outDir: string }>
export declare function serveSources(options?: { bundled?: boolean }): Promise<Site>
export declare function buildGame(outDir: string, keepNames?: boolean): Promise<void>
