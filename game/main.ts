import { ChunkLoaders } from './boot/entry/chunkLoaders'

declare global {
  interface Window {
    /** Set once the first screen stands: tools and tests wait for it. */
    __gameReady?: boolean
    /** The page's own question, for as long as there is no game that could draw one. */
    offerReload(): void
    startLimit: number
  }
}

async function start(): Promise<void> {
  const { startGame } = await ChunkLoaders.loadMainModule()
  // From here on the game watches over its start itself.
  clearTimeout(window.startLimit)
  document.querySelector('#notice')?.remove()
  await startGame(document.querySelector('#game')!)
}

start().catch((error) => {
  console.error('The game cannot start', error)
  window.offerReload()
})
