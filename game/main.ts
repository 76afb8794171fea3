import { ChunkLoaders } from './boot/entry/chunkLoaders'

declare global {
  interface Window {
    /** Set once the first screen stands: tools and tests wait for it. */
    __gameReady?: boolean
  }
}

const { Main, Stage } = await ChunkLoaders.loadMainModule()
const stage = await Stage.create({ host: document.querySelector('#game')! })
stage.root.addChild(new Main())
