import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))
const script = 'tools/resources/build.ts'

/** Node's arguments for the resource build: a process of its own, whose worker threads load TypeScript too. */
export const resourceBuild = existsSync(`${root}/${script}`)
  ? ['--import', 'tsx', script]
  : ['-e', 'console.log("There is no resource build yet.")']

export const spawnResources = (...flags) =>
  spawn(process.execPath, [...resourceBuild, ...flags], { cwd: root, stdio: 'inherit' })

export async function buildResources() {
  const [code] = await once(spawnResources(), 'exit')
  if (code !== 0) throw new Error('the resources were not built, see above.')
}
