/**
 * Types for chromium.mjs: findChromium may give undefined, where launchOptions throws.
 */
export declare const NO_CHROMIUM: string
export declare function findChromium(env?: Record<string, string | undefined>): string | undefined
export declare function launchOptions(): { executablePath: string; headless: boolean; args: string[] }
