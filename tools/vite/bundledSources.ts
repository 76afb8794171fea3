import { readdirSync, readFileSync } from 'node:fs'
import { basename, dirname, join, resolve } from 'node:path'
import { build, type Plugin, type Rolldown, type ViteDevServer } from 'vite'
import { LAYERS } from '../lint/layers.ts'

/**
 * A page that is opened for one test would spend most of its time with loading thousands of sources one by one. Where nothing
 * watches them they come as a few bundles, one for each layer and feature: at the address of each source stands what it exports
 * of its bundle, so that a test and the game meet the same module.
 */
export const bundledSources = (): Plugin => ({
  name: 'bundled-sources',
  config: () => ({ server: { preTransformRequests: false } }),
  configureServer(vite) {
    if (vite.config.server.watch !== null) return
    const bundles = bundleSources(vite)
    vite.middlewares.use(async ({ url = '' }, response, next) => {
      // The page that runs the tests comes before them.
      if (!/\.[tj]s$/.test(url)) return next()
      let codes: Map<string, string>
      try {
        codes = await bundles
      } catch (error) {
        return next(error)
      }
      const code = codes.get(url)
      if (code === undefined) return next()
      response.setHeader('Content-Type', 'text/javascript; charset=utf-8')
      response.setHeader('Cache-Control', 'max-age=3600')
      response.end(code)
    })
  },
})

/** A bundle holds only what lies in it and in those before it. */
const BUNDLES = ['node_modules', 'game/shared', ...LAYERS]

async function bundleSources(vite: ViteDevServer): Promise<Map<string, string>> {
  const { root } = vite.config
  const files = ['engine', 'framework', 'game'].flatMap((folder) =>
    readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' })
      .filter((file) => file.endsWith('.ts') && !file.endsWith('.d.ts'))
      .map((file) => join(root, folder, file)),
  )
  const single = singleSources(files)
  const { output } = (await build({
    root,
    configFile: false,
    mode: vite.config.mode,
    logLevel: 'warn',
    publicDir: false,
    plugins: [
      {
        name: 'single-sources',
        enforce: 'pre',
        resolveId: {
          filter: { id: importsOf(single) },
          async handler(source, importer) {
            if (!importer) return undefined
            const found = await this.resolve(source, importer, { skipSelf: true })
            if (!found || !single.has(found.id)) return undefined
            return { id: found.id.slice(root.length), external: 'absolute' }
          },
        },
      },
    ],
    build: {
      write: false,
      minify: false,
      sourcemap: true,
      modulePreload: false,
      target: 'es2022',
      rolldownOptions: {
        input: Object.fromEntries(
          files
            .filter((file) => !file.endsWith('.test.ts') && !single.has(file))
            .map((file) => [file.slice(root.length + 1, -3), file]),
        ),
        preserveEntrySignatures: 'strict',
        output: {
          entryFileNames: '[name].ts',
          chunkFileNames: 'bundles/[name].js',
          strictExecutionOrder: true,
          codeSplitting: {
            groups: BUNDLES.map((layer, at) => ({
              debugName: layer,
              priority: BUNDLES.length - at,
              test: (id: string) => id.startsWith(join(root, layer, '/')),
              name: (id: string) => bundleOf(layer, id.slice(root.length + 1)),
            })),
          },
        },
      },
    },
  })) as Rolldown.RolldownOutput

  const codes = new Map<string, string>()
  for (const chunk of output) {
    if (chunk.type !== 'chunk') continue
    const url = `/${chunk.fileName}`
    codes.set(url, chunk.code)
    // Where an error comes from is looked up in the source itself.
    const entry = await vite.environments.client.moduleGraph.ensureEntryFromUrl(url)
    entry.transformResult = { code: chunk.code, map: chunk.map } as typeof entry.transformResult
  }
  return codes
}

/** Features and kinds of scenes are loaded one by one, as players load them. */
function bundleOf(layer: string, path: string): string {
  const each = layer === 'game/features' || layer === 'game/scenes'
  return each ? path.split('/').slice(0, 3).join('-') : layer.replaceAll('/', '-')
}

/** A page's test can replace only what has an address of its own, and only its page knows the test tool. */
function singleSources(files: string[]): Set<string> {
  const single = new Set<string>()
  for (const file of files) {
    const code = readFileSync(file, 'utf8')
    if (!file.endsWith('.test.ts') && /from 'vitest/.test(code)) single.add(file)
    if (!file.endsWith('.browser.test.ts')) continue
    for (const [, path] of code.matchAll(/vi\.mock\(\s*'(\.[^']+)'/g)) {
      const replaced = resolve(dirname(file), path!)
      for (const name of [`${replaced}.ts`, `${replaced}/index.ts`])
        if (files.includes(name)) single.add(name)
    }
  }
  return single
}

/** What an import of one of these files can end with; a folder stands for its index. */
function importsOf(files: Set<string>): RegExp {
  const names = [...files].flatMap((file) => {
    const name = basename(file, '.ts')
    return name === 'index' ? [name, basename(dirname(file)), '\\.+'] : [name]
  })
  return new RegExp(`(?:^|/)(?:${names.join('|')})$`)
}
