import { functions } from '../../../framework/runtime/functions'
import { isNative } from '../../../framework/runtime/is'
import { getOption } from '../../../framework/runtime/options'
import { getPlatform } from '../platforms/registry'

const patienceMs = 3000

/** One edition speaks the phone's language, which only its app shell knows. A silent shell holds nobody up. */
export async function askShellLanguage(): Promise<void> {
  if (getOption('pf') !== 'nuvahk' || !canAnswer()) return
  const language = await functions.within(getPlatform().getInfo('getLanguage'), patienceMs)
  console.log('getLanguage', language)
}

/** Older shells do not know the question. */
function canAnswer(): boolean {
  const version = String(getOption('gVer') ?? '')
  const isNew = version.includes('.') || Number(version) > 4
  return (getOption('gv') === 'beta' && isNew) || (getOption('gv') === 'release' && isNative())
}
