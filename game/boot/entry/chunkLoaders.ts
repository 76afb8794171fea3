import { ResourceError, resourceErrors } from '../../../engine/resource/resourceError'
import { openerPorts } from '../../core/openers/openerPorts'
import { shareLoad } from '../../core/util/shareLoad'

type Loader = () => Promise<any>

/** Every feature and kind of scene that has an entry: its bundle is loaded when it is first opened. */
const bundles = import.meta.glob<any>([
  '../../features/*/index.ts',
  '../../scenes/*/index.ts',
  '../../home/index.ts',
])

/** A script that did not come is a lost file like any other; browsers say so in words and with addresses of their own. */
const script = (path: string, load: Loader): Loader =>
  shareLoad(() =>
    load().catch((error) => {
      console.warn(error)
      throw new ResourceError(resourceErrors.unreadable, path)
    }),
  )

const bundle = (path: string): Loader => script(path, bundles[`../../${path}/index.ts`]!)

/** Kinds of scenes are asked for by their folder: "scenes/city". */
const pathOf = (name: string) => (name.includes('/') ? name : `features/${name}`)

const features = new Map<string, Loader>()

function feature(name: string): Loader {
  if (!features.has(name)) features.set(name, bundle(pathOf(name)))
  return features.get(name)!
}

openerPorts.findBundle = (name) => (`../../${pathOf(name)}/index.ts` in bundles ? feature(name) : undefined)

/** The client's bundles. Features are opened through `OpenModule`, which also brings their texts and pictures. */
export const ChunkLoaders = {
  loadMainModule: script('main', () => import('./index')),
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
