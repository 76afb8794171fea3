import { readFile } from 'node:fs/promises'
import type { IncomingMessage, ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { join } from 'node:path'
import { build, type Plugin, type PreviewServer, type ViteDevServer } from 'vite'

const scripts: Record<string, string> = {
  '/hosts/sdk.js': 'server/hosts/sdkScript.ts',
  '/hosts/page.js': 'server/hosts/pageHost.ts',
}

/** Where players go outside the game: their group, the social page, questionnaires. */
const COMMUNITY = '/hosts/community'

/**
 * Lets every edition run on the own machine: publishers' scripts come from here, and a page whose launch options name
 * another host than a browser ("pf=xiaoyouxi", "shell=android") finds it around itself.
 */
export function hostsPlugin(): Plugin {
  return { name: 'game-hosts', configureServer: serve, configurePreviewServer: serve }
}

function serve(vite: ViteDevServer | PreviewServer): void {
  const { root } = vite.config
  vite.middlewares.use((req, res, next) => {
    // Mini games look for their texts beside the resources.
    if (/^\/zh_(cn|hant)\//.test(req.url ?? '')) req.url = `/resource/locate${req.url}`
    const { pathname, searchParams } = new URL(`http://localhost${req.url}`)
    const script = scripts[pathname]
    if (script) send(res, 'text/javascript', bundle(root, script)).catch(next)
    else if (pathname === COMMUNITY)
      send(res, 'text/html', readFile(join(root, 'server/hosts/community.html'), 'utf8')).catch(next)
    else if (pathname === '/' && needsHost(searchParams))
      send(res, 'text/html', pageWithHost(req)).catch(next)
    else next()
  })
}

function needsHost(options: URLSearchParams): boolean {
  const pf = options.get('pf') ?? ''
  return options.has('shell') || ['xiaoyouxi', 'qqxyx', 'ttxyx', 'baiduxyx', 'traxo'].includes(pf)
}

async function pageWithHost(req: IncomingMessage): Promise<string> {
  const { port } = req.socket.address() as AddressInfo
  const page = await (await fetch(`http://127.0.0.1:${port}/`)).text()
  return page.replace('<head>', '<head><script src="/hosts/page.js"></script>')
}

async function bundle(root: string, file: string): Promise<string> {
  const result = await build({
    root,
    configFile: false,
    logLevel: 'warn',
    publicDir: false,
    build: {
      write: false,
      minify: false,
      target: 'es2022',
      lib: { entry: join(root, file), name: 'hostScript', formats: ['iife'], fileName: 'script' },
    },
  })
  const [{ output }] = [result].flat() as { output: { code: string }[] }[]
  return output[0].code
}

async function send(res: ServerResponse, type: string, text: Promise<string>): Promise<void> {
  const body = await text
  res.writeHead(200, { 'Content-Type': `${type}; charset=utf-8`, 'Cache-Control': 'no-store' }).end(body)
}
