import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))

/** Node's arguments for the resource build: a process of its own, whose worker threads load TypeScript too. */
export const resourceBuild = ['--import', 'tsx', 'tools/resources/build.ts']

/** How it ends when single resources are faulty and the others stand. */
const someFaulty = 2

export const spawnResources = (...flags) =>
  spawn(process.execPath, [...resourceBuild, ...flags], { cwd: root, stdio: 'inherit' })

/** A picture or text that is missing spoils only its own screen, so the game starts all the same. */
export async function buildResources(...flags) {
  const [code] = await once(spawnResources(...flags), 'exit')
  if (code !== 0 && code !== someFaulty) throw new Error('the resources were not built, see above.')
}
