/*
 * Joins the openers of all groups into the one object through which features are opened, and adds
 * jumps to places that need more than a bundle. A jump looks up a table row, puts a bus event or
 * passes the call to another group's opener. Names that older callers still use remain as
 * functions that open nothing. The groups are spread in order, so if two shared a name the later
 * one would win.
 */
import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import { FunKey } from '../../shared/funKey'
import { FunUnlockManager } from '../gates/funUnlock'
import { getUserField } from '../player/userField'
import { loadPictures } from '../util/loadPictures'
import { preloadRes } from '../view/loading'
import { bagOpener } from './bagOpener'
import { bossOpeners } from './bossOpeners'
import type { Bundles } from './bundles'
import {
  battleOpeners,
  eventOpeners,
  growthOpeners,
  offerOpeners,
  rankOpeners,
  sectOpeners,
  socialOpeners,
} from './catalogue'
import { guideOpeners } from './guideOpeners'
import { whileLoading } from './loading'
import { openerPorts } from './openerPorts'
import { placeOpeners } from './placeOpeners'

/** Slow requests have a wheel of their own. */
const withoutWheel = 60_000

/**
 * The row may be missing for an unknown id, which both map jumps check before they go on.
 */
const regionRow = (id: number) => getConfig('mission_region_json', id)

type Target =
  | [target: 'group', sect?: number]
  | [target: 'NpcFight', ...Parameters<Bundles['group']['GroupNpcFightBox']['show']>]
  | [target: 'bag' | 'world' | 'GroupBrotherChallenge']

/** Ways to places that have no bundle of their own. */
const jumps = {
  openJinlan(): void {
    if (FunUnlockManager.i.isOpen(FunKey.guild, true)) put('goto_module', 'guild', true)
  },

  // Goes from the mission to its region by the mission's groupId; an id without a row at either
  // step does nothing.
  jumpToWb(missionId: number): void {
    const mission = getConfig('mission_json', missionId)
    const region = mission && regionRow(mission.groupId)
    if (region) void openerPorts.showRegion(region)
  },

  async jumptoMap(regionId: number): Promise<void> {
    const region = regionRow(regionId)
    if (!region) return
    // The background is named after the region's first mission, so a region whose first mission
    // has id 12 needs "bg_mission_12_jpg".
    const picture = `bg_mission_${region.missionId[0]?.missionId}_jpg`
    // The pictures come first, so that the region is not drawn before its background is there. The
    // second wait has a delay of a minute, which keeps the loading view from being drawn over the
    // request's own wheel.
    await whileLoading(Promise.all([loadPictures('mapPanel'), preloadRes(picture)]))
    await whileLoading(openerPorts.showRegion(region), withoutWheel)
  },

  jumpToGb(_ignored?: unknown): Promise<void> {
    return placeOpeners.openNewJinLan()
  },

  // "group" falls back to the player's own sect when none is given, while "NpcFight" and
  // "GroupBrotherChallenge" always use the own one. "world" matches no branch and does nothing.
  async goto(...[target, what]: Target): Promise<void> {
    const ownSect = getUserField('group')
    if (target === 'group') await sectOpeners.openGroup(what ?? ownSect)
    else if (target === 'bag') await bagOpener.openBag()
    else if (target === 'NpcFight') await sectOpeners.openGroup(ownSect, target, what)
    else if (target === 'GroupBrotherChallenge') await sectOpeners.openGroup(ownSect, target)
  },
}

/** Called by older texts and tables; these features are gone. */
const retired = {
  jumptoCwb(_ignored?: unknown): void {},
  openWorld(): void {},
  openRole(_ignored?: unknown): void {
    console.log('功能废弃')
  },
  openPersonalBoss(): void {
    console.log('恩仇录功能删了')
  },
  openCheckpoint(): void {
    console.log('关卡功能没了')
  },
}

/**
 * Opens any feature: its code, texts, pictures and data are loaded first. Whether the player may go there is for the
 * caller to ask.
 */
export const OpenModule = {
  ...growthOpeners,
  ...socialOpeners,
  ...sectOpeners,
  ...battleOpeners,
  ...rankOpeners,
  ...offerOpeners,
  ...eventOpeners,
  ...bagOpener,
  ...bossOpeners,
  ...placeOpeners,
  ...guideOpeners,
  ...jumps,
  ...retired,
}
