import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))

/** Starts the resource build as its own process, because its worker threads need the TypeScript loader too. */
export function spawnResources(...flags) {
  const command = ['--import', 'tsx', 'tools/resources/build.ts', ...flags]
  return spawn(process.execPath, command, { cwd: root, stdio: 'inherit' })
}

export async function buildResources(...flags) {
  const [code] = await once(spawnResources(...flags), 'exit')
  if (code !== 0) throw new Error('the resources were not built, see above.')
}
