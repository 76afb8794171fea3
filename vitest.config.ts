import { playwright } from '@vitest/browser-playwright'
import { defineConfig } from 'vitest/config'
import { BaseSequencer, type TestSpecification } from 'vitest/node'
import { findChromium, launchOptions } from './tools/chromium.mjs'
import { bundledSources } from './tools/vite/bundledSources.ts'
import { gameServerPlugin } from './tools/vite/gameServerPlugin.ts'
import { hostsPlugin } from './tools/vite/hostsPlugin.ts'
import { resourcePlugin } from './tools/vite/resourcePlugin.ts'

const exclude = ['**/node_modules/**', 'dist/**', '.cache/**']

const zones = 'game/core/time/*.test.ts'

const patient = { testTimeout: 240_000, hookTimeout: 300_000, setupFiles: ['tools/patience.ts'] }

/** Stories that are played in real time. What begins last keeps everything waiting. */
const long = /(guide\/(road|wildTaps)|login\/login|login\/play)\.browser\.test/

class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const sorted = await super.sort(files)
    return [true, false].flatMap((first) => sorted.filter(({ moduleId }) => long.test(moduleId) === first))
  }
}

export default defineConfig({
  test: {
    sequence: { sequencer: LongestFirst },
    // What the game says about itself is of interest only where a test fails.
    silent: 'passed-only',
    // On a busy machine the first page waits for its libraries to be bundled.
    browser: { connectTimeout: 600_000 },
    projects: [
      {
        test: {
          ...patient,
          name: 'node',
          // They begin sooner than processes, and what a file leaves behind ends with its thread all the same.
          pool: 'threads',
          // The pages keep every core busy, so they come after.
          sequence: { groupOrder: 0 },
          include: ['**/*.test.ts'],
          exclude: [...exclude, '**/*.browser.test.ts', zones],
        },
      },
      {
        test: {
          ...patient,
          // Only a process can have a time zone.
          name: 'node-zones',
          pool: 'forks',
          sequence: { groupOrder: 0 },
          include: [zones],
        },
      },
      {
        publicDir: false,
        plugins: [bundledSources(), hostsPlugin(), resourcePlugin(), gameServerPlugin({ testing: true })],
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
          ...patient,
          name: 'browser',
          setupFiles: [...patient.setupFiles, 'tools/browserSetup.ts'],
          sequence: { groupOrder: 1 },
          expect: { poll: { timeout: 80_000 } },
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
