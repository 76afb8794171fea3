import { defineConfig } from 'vite'
import { firstWordsPlugin } from './tools/vite/firstWordsPlugin.ts'
import { gameServerPlugin } from './tools/vite/gameServerPlugin.ts'
import { hostsPlugin } from './tools/vite/hostsPlugin.ts'
import { resourcePlugin } from './tools/vite/resourcePlugin.ts'

export default defineConfig(({ mode }) => ({
  // No single-page fallback: a missing picture has to answer 404, not the page.
  appType: 'mpa',
  publicDir: false,
  plugins: [
    hostsPlugin(),
    firstWordsPlugin(),
    resourcePlugin(),
    gameServerPlugin(mode === 'test' ? { testing: true } : { stateFile: '.cache/server/state.json' }),
  ],
  // Named here, since a dependency found while the page loads makes it load again.
  optimizeDeps: { include: ['pixi.js', '@pixi/ui', 'crypto-js'] },
  server: { port: 5173, watch: mode === 'test' ? null : { ignored: ['**/.cache/**', '**/dist/**'] } },
  preview: { port: 5173 },
  build: { target: 'es2022', assetsDir: 'code', chunkSizeWarningLimit: 1000, reportCompressedSize: false },
}))
