type Module = Record<string, any>
type Loader = () => Promise<any>

/** Every feature that has an entry: its bundle is loaded when it is first opened. */
const features = import.meta.glob<Module>('../../features/*/index.ts')
const home = import.meta.glob<Module>('../../home/index.ts')

function feature(name: string): Loader {
  return once(async () => {
    const load = features[`../../features/${name}/index.ts`]
    if (!load) throw new Error(`There is no bundle "${name}"`)
    return load()
  })
}

/** A load that failed is not remembered, so that the next opening tries again. */
function once(load: Loader): Loader {
  let module: Promise<any> | null = null
  return () => {
    module ??= load().catch((error) => {
      module = null
      throw error
    })
    return module
  }
}

/** The client's bundles. Features are opened through `OpenModule`, which also brings their texts and pictures. */
export const ChunkLoaders = {
  loadMainModule: once(() => import('./index')),
  loadHomeModule: once(async () => Object.values(home)[0]()),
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
