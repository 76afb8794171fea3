import { fork } from 'node:child_process'
import { once } from 'node:events'
import { join } from 'node:path'

export interface OwnProcess {
  url: string
  port: number
  /** What it has told its terminal so far. */
  said(): string
  /** Ends it at once, without a last word. */
  kill(): Promise<void>
}

/** A game server that can be killed like a real one, and begins with what it finds in its file. */
export async function startOwnProcess(stateFile: string, formerPort = 0): Promise<OwnProcess> {
  const args = [stateFile, String(formerPort)]
  const child = fork(join(import.meta.dirname, 'serve.ts'), args, {
    execArgv: ['--import', 'tsx'],
    silent: true,
  })
  let said = ''
  for (const stream of [child.stdout!, child.stderr!])
    stream.on('data', (text: Buffer) => {
      said += text
    })
  const ended = once(child, 'exit')
  const [port] = (await Promise.race([once(child, 'message'), ended.then(() => [])])) as [number?]
  if (!port) throw new Error(`the server does not start: ${said}`)
  return {
    url: `http://127.0.0.1:${port}`,
    port,
    said: () => said,
    async kill() {
      child.kill('SIGKILL')
      await ended
    },
  }
}
