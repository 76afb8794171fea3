/** True in debug builds, which vite's development server and the tests run. */
export const DEBUG: boolean = import.meta.env?.DEV === true

/** Developer switches are open in debug builds and on pages that the own machine serves. */
export function isDeveloper(): boolean {
  return DEBUG || /^(localhost|127\.\d+\.\d+\.\d+|\[::1\])$/.test(globalThis.location?.hostname ?? '')
}
