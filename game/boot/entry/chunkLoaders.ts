import { openerPorts } from '../../core/openers/ports'

type Loader = () => Promise<any>

/** Every feature that has an entry: its bundle is loaded when it is first opened. */
const bundles = import.meta.glob<any>(['../../features/*/index.ts', '../../home/index.ts'])

function bundle(path: string): Loader {
  return once(async () => {
    const load = bundles[`../../${path}/index.ts`]
    if (!load) throw new Error(`There is no bundle "${path}"`)
    return load()
  })
}

const features = new Map<string, Loader>()

function feature(name: string): Loader {
  if (!features.has(name)) features.set(name, bundle(`features/${name}`))
  return features.get(name)!
}

openerPorts.findBundle = (name) => (`../../features/${name}/index.ts` in bundles ? feature(name) : undefined)

/** What was loaded is kept; a failure is not, so that the next opening tries again. */
export function once(load: Loader): Loader {
  let module: Promise<any> | null = null
  let failure: unknown = null
  return () => {
    module ??= (failure ? loadAgain(load, failure) : load()).catch((error) => {
      module = null
      failure = error
      throw error
    })
    return module
  }
}

let attempts = 0

/** Some browsers never ask again for a script that once failed, unless its address is another one. */
function loadAgain(load: Loader, failure: unknown): Promise<any> {
  const [address] = /https?:\/\/\S+/.exec(String(failure)) ?? []
  if (!address || new URL(address).origin !== location.origin) return load()
  const script = new URL(address)
  script.search = `?attempt=${++attempts}`
  return import(/* @vite-ignore */ script.href)
}

/** The client's bundles. Features are opened through `OpenModule`, which also brings their texts and pictures. */
export const ChunkLoaders = {
  loadMainModule: once(() => import('./index')),
  loadHomeModule: bundle('home'),
  loadCreateModule: feature('create'),
  loadGroupModule: feature('group'),
  loadNewRankModule: feature('newRank'),
  loadPositionModule: feature('position'),
  loadGroupAudienceModule: feature('groupAudience'),
  loadEquipTreasureModule: feature('equipTreasure'),
  loadFundModule: feature('fund'),
  loadArenaModule: feature('arena'),
  loadPoliceModule: feature('police'),
  loadNewTowerModule: feature('newTower'),
  loadBagModule: feature('bag'),
  loadTokenModule: feature('token'),
  loadAchievementModule: feature('achievement'),
  loadSettleModule: feature('settle'),
  loadNewjinlanModule: feature('newjinlan'),
  loadNewWuxueModule: feature('newWuxue'),
  loadDailybossModule: feature('dailyboss'),
  loadCommActPartModule: feature('commActPart'),
}
