import { playwright } from '@vitest/browser-playwright'
import { defineConfig } from 'vitest/config'
import { findChromium, launchOptions } from './tools/chromium.mjs'
import { gameServerPlugin } from './tools/vite/gameServerPlugin.ts'
import { hostsPlugin } from './tools/vite/hostsPlugin.ts'
import { resourcePlugin } from './tools/vite/resourcePlugin.ts'

const exclude = ['**/node_modules/**', 'dist/**', '.cache/**']

export default defineConfig({
  test: {
    projects: [
      {
        test: {
          name: 'node',
          include: ['**/*.test.ts'],
          exclude: [...exclude, '**/*.browser.test.ts'],
        },
      },
      {
        publicDir: false,
        plugins: [hostsPlugin(), resourcePlugin(), gameServerPlugin({ testing: true })],
        // Named here, since a dependency found in the middle of a run reloads the page under a test.
        optimizeDeps: {
          include: [
            'pixi.js',
            '@pixi/ui',
            '@noble/hashes/legacy.js',
            '@noble/hashes/utils.js',
            'fast-check',
            'crypto-js',
          ],
        },
        test: {
          name: 'browser',
          include: ['**/*.browser.test.ts'],
          exclude,
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            viewport: { width: 750, height: 1334 },
            // Without a browser the Node tests still run; the browser's own say what is missing.
            provider: playwright({ launchOptions: findChromium() ? launchOptions() : {} }),
            instances: [{ browser: 'chromium' }],
          },
        },
      },
    ],
  },
})
