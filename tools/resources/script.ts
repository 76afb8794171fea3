import { realpathSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

/** Whether a module was started from the command line, not imported. */
export function isScript(moduleUrl: string): boolean {
  return Boolean(process.argv[1]) && realpathSync(process.argv[1]!) === fileURLToPath(moduleUrl)
}
