/*
 * Starts a real Vite server with the plugin, logs three players in with a faked source change
 * after each, then reads the saved state to see that no account was lost between restarts.
 */
import { mkdtemp, readdir, readFile, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { createServer } from 'vite'
import { expect, test } from 'vitest'
import { login } from '../../server/testing/bareClient'
import { gameServerPlugin } from './gameServerPlugin'

test('after each change of its sources the game goes on where it was', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'game-'))
  const root = resolve(import.meta.dirname, '../..')
  // With no file watching, only the change events emitted below restart the game; port 0 lets the
  // system pick a free one.
  const site = await createServer({
    root,
    configFile: false,
    logLevel: 'silent',
    plugins: [gameServerPlugin({ stateFile: join(folder, 'state.json') })],
    server: { host: '127.0.0.1', port: 0, watch: null },
  })
  await site.listen()
  const { port } = site.httpServer!.address() as { port: number }
  const url = `http://127.0.0.1:${port}`
  const players = ['lin', 'wu', 'yan']
  for (const name of players) {
    // Whoever plays is back before the former server is done.
    expect(await login(url, name)).toMatchObject({ s: 0 })
    // The handler drops the running game at once, so the next login starts a new one, which first
    // waits for the save.
    site.watcher.emit('change', join(root, 'server/gameServer.ts'))
  }
  expect(await login(url, 'lin', 'wrong1')).toMatchObject({ s: 1001 })
  // The plugin's own close waits for the last save, so the files can be read afterwards.
  await site.close()
  expect(await readdir(folder)).toEqual(['state.json', 'state.json.before'])
  const accounts = (await readFile(join(folder, 'state.json'), 'utf8')).matchAll(/"accounts",{"id":"(.*?)"/g)
  expect(Array.from(accounts, ([, id]) => id)).toEqual(players.map((name) => `vandok:${name}`))
  await rm(folder, { recursive: true })
})
