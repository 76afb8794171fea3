import type { Disposable } from '../../../framework/runtime/disposable'
import type { RegionRow } from '../../shared/world/rows'
import type { Bundles } from './bundles'
import type { DailyBossTab } from './viewTypes'

/** A feature's classes and functions by their names. */
export type Exports = any
export type BundleLoader = () => Promise<Exports>

type TrialBoss = Parameters<Bundles['dailyboss']['DailyBossInfoPanel']['show']>[0]
export type BossList = keyof typeof DailyBossTab

/** What openers need of the start-up, the models and the views, which stand above them and put their functions here. */
export const openerPorts = {
  /** Nothing for a feature that this build does not have. */
  findBundle: (_name: keyof Bundles): BundleLoader | undefined => undefined,
  /** The view over everything while something loads; drawn only after the delay, with one turn in each period. */
  showLoading: (_delay: number, _period: number): Disposable => ({ dispose() {} }),
  /** Belongs to the collection of divine weapons: a treasure or a piece of one. */
  isCollectionItem: (_itemId: number): boolean => false,
  /** Shows the costume that an item stands for; false when it stands for none. */
  showCostume: (_itemId: number): boolean => false,
  /** The items that the player's martial-art cards are. */
  martialArtCards: (): number[] => [],
  refreshBosses: async (_list: BossList): Promise<void> => {},
  bossModel: (_list: BossList, _bossId: number): TrialBoss | undefined => undefined,
  refreshGuild: async (): Promise<void> => {},
  /** A region of the world map with its missions; settles once it stands. */
  showRegion: async (_region: RegionRow): Promise<void> => {},
}
