import { defineConfig } from 'vite'
import { gameServerPlugin } from './tools/vite/gameServerPlugin.ts'
import { resourcePlugin } from './tools/vite/resourcePlugin.ts'

export default defineConfig({
  // No single-page fallback: a missing picture has to answer 404, not the page.
  appType: 'mpa',
  publicDir: false,
  plugins: [resourcePlugin(), gameServerPlugin()],
  optimizeDeps: { include: ['pixi.js'] },
  server: { port: 5173, watch: { ignored: ['**/.cache/**', '**/dist/**'] } },
  preview: { port: 5173 },
  build: { target: 'es2022', assetsDir: 'code', chunkSizeWarningLimit: 1000, reportCompressedSize: false },
})
