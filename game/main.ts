import { ChunkLoaders } from './boot/entry/chunkLoaders'

declare global {
  interface Window {
    /** Set once the first screen stands: tools and tests wait for it. */
    __gameReady?: boolean
  }
}

async function start(): Promise<void> {
  const { startGame } = await ChunkLoaders.loadMainModule()
  await startGame(document.querySelector('#game')!)
}

/** There is no game yet that could draw a dialog. */
function offerReload(error: unknown): void {
  console.error('The game cannot start', error)
  const notice = document.createElement('p')
  notice.style.cssText = 'position:fixed;inset:45% 0 auto;text-align:center;font-size:20px;line-height:2'
  notice.textContent = '网络连接错误，请点击屏幕重试'
  document.body.append(notice)
  document.addEventListener('pointerup', () => location.reload(), { once: true })
}

start().catch(offerReload)
