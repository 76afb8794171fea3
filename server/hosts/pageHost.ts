import { AppShell } from './appShell'
import { ask } from './dialog'
import { MiniGameHost } from './miniGame'

/** Runs before the game's first script: the host that the launch options name stands when the game looks for it. */
const runtimes: Record<string, [globalName: string, agent: string]> = {
  xiaoyouxi: ['wx', 'MiniGame'],
  qqxyx: ['qq', 'MiniGame'],
  ttxyx: ['tt', 'MiniGame'],
  baiduxyx: ['swan', 'SwanGame'],
}

const { pf = '', shell = '', ...options } = Object.fromEntries(new URLSearchParams(location.search))
const page = globalThis as Record<string, any>

const runtime = runtimes[pf]
if (runtime) {
  const [globalName, agent] = runtime
  // Released mini games speak securely, which the own machine need not.
  const transport = location.protocol === 'http:' && { sec: '0' }
  page[globalName] = new MiniGameHost(pf, { ...transport, ...options })
  const userAgent = `${navigator.userAgent} ${agent}`
  Object.defineProperty(navigator, 'userAgent', { value: userAgent })
}
if (shell)
  page.nativeShell = new AppShell(shell === 'ios' ? 'iOS' : 'Android', { ...options, pf, plat: shell })
if (pf === 'traxo') page.KeFuPanel = { show: () => ask('客服', '关闭') }
