import { isDeveloper } from '../../../framework/runtime/build'
import { registerGlobal } from '../util/registerGlobal'

/** Developers find the tools on the console; players do not load them. */
export async function installDebugTools(): Promise<void> {
  if (!isDeveloper()) return
  const [{ DebugGmCommand }, { DebugTraceMsg }] = await Promise.all([
    import('./gmCommand'),
    import('./traceMsg'),
  ])
  registerGlobal('DebugGmCommand', DebugGmCommand)
  registerGlobal('DebugTraceMsg', DebugTraceMsg)
}
