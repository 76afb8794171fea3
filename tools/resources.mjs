import { spawn } from 'node:child_process'
import { EventEmitter, once } from 'node:events'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))

/** Node's arguments for the resource build: a process of its own, as are its painters. */
export const resourceBuild = ['--import', 'tsx', 'tools/resources/build.ts']

/** How it ends when single resources are faulty and the others stand. */
const someFaulty = 2

export const spawnResources = (...flags) =>
  spawn(process.execPath, [...resourceBuild, ...flags], { cwd: root, stdio: 'inherit' })

/** A picture or text that is missing spoils only its own screen, so the game starts all the same. */
export const buildResources = (...flags) => ended(spawnResources(...flags))

async function ended(build) {
  const [code] = await once(build, 'exit')
  if (code !== 0 && code !== someFaulty) throw new Error('the resources were not built, see above.')
}

/** Resources that are painted while somebody plays already. */
export function openResources() {
  const build = spawn(process.execPath, [...resourceBuild, '--production', '--served'], {
    cwd: root,
    stdio: ['inherit', 'inherit', 'inherit', 'ipc'],
  })
  const answers = new EventEmitter().setMaxListeners(0)
  build.on('message', (answer) => answers.emit(answer))
  const end = ended(build)
  const over = end.catch(() => {})
  const ready = Promise.race([once(answers, 'ready'), end])
  // That can fail before anybody waits for it.
  ready.catch(() => {})
  return {
    /** Settles when all of them have their names. */
    ready,
    /** Settles when the file is there, if there ever is one: it comes before all others. */
    async wish(path) {
      if (!build.connected) return
      build.send(path, () => {})
      await Promise.race([once(answers, path), over])
    },
    close: () => build.kill(),
  }
}
