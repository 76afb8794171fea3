import { parseArgs } from 'node:util'
import { createServer } from 'vite'
import { buildResources, spawnResources } from './resources.mjs'
import { servePlayers } from './site.mjs'

const { values: flags } = parseArgs({
  options: { 'no-open': { type: 'boolean' }, dev: { type: 'boolean' } },
})
const hasDisplay = process.platform !== 'linux' || Boolean(process.env.DISPLAY || process.env.WAYLAND_DISPLAY)
const server = {
  host: '127.0.0.1',
  port: Number(process.env.PORT) || 5173,
  // Who names a port waits for the game there; without one, the next free port will do.
  strictPort: Boolean(process.env.PORT),
  open: hasDisplay && !process.env.CI && !flags['no-open'],
}

/** Players get the built game: it loads in a moment. With --dev the page follows every change of the sources. */
async function start() {
  if (!flags.dev) return servePlayers(server)
  await buildResources()
  const watcher = spawnResources('--watch')
  const site = await createServer({ server })
  await site.listen()
  const close = async () => {
    watcher.kill()
    await site.close()
  }
  return { url: `http://localhost:${site.httpServer.address().port}/`, close }
}

try {
  const site = await start()
  console.log(`\n  江湖  →  ${site.url}   (Ctrl+C ends it)\n`)
  // A closed terminal ends it as well. Whoever asks twice does not wait until the game is saved.
  const stop = () => site.close().finally(() => process.exit(0))
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.once(signal, stop)
} catch (error) {
  console.error(`The game could not start: ${error.message}`)
  process.exit(1)
}
