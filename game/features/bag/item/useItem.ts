/*
 * Uses an item and shows the player what came of it. Renaming and giving open views of their own;
 * other items are sent to the server, and the reply is told in a manner chosen by effect type.
 * Each entry of `effects` runs before the request, where it can note the present state or refuse,
 * and returns the function that tells the outcome afterwards. The box from which the item is used
 * is closed by `useItem`, once nothing refuses any more.
 */
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { paidRequest } from '../../../core/net/payments'
import { isReply } from '../../../core/net/requests'
import { getPositionRow } from '../../../core/player/sectPosition'
import { getUserField } from '../../../core/player/userField'
import type { RewardEntry } from '../../../core/types/records'
import { qualityHtml } from '../../../core/view/format'
import { PartnerModel } from '../../../models/partner/partnerModel'
import { tableRows } from '../../../models/tableRows'
import { ItemEffectType } from '../../../shared/itemKinds'
import { percentOf } from '../../../shared/power'
import type { ItemRow } from '../../../shared/tables'
import { FlyPropItem } from '../../../ui/items/flyPropItem'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'
import { GiftToNpcView } from '../gifts/giftToNpcView'
import { RenameBox } from './renameBox'

/** Clothes for the night: whoever wears them goes unknown for an hour. */
export const DISGUISE = 490

const nothing = 15
const recipe = 21

interface Use {
  row: ItemRow
  num: number
  awds: RewardEntry[]
}

/** What an item does for the player is told in its own way. Answers what tells it, once the item has been used. */
type Effect = (row: ItemRow) => ((use: Use) => void) | undefined

/**
 * An effect type without an entry here simply shows its awards.
 */
const effects: Record<number, Effect | undefined> = {
  [ItemEffectType.danyao]: () => showPill,
  [ItemEffectType.randomTalent]: () => {
    // Read now, while the talents are still the old ones; the returned function compares with them
    // after the reply.
    const before = talents()
    return () => showTalents(before)
  },
  [recipe]: () => showRecipe,
  // Without a group the player gets a hint, and undefined keeps the pack from being used.
  [ItemEffectType.sectPack]: () => {
    if (getUserField('group')) return showAwards
    tooltipTR('bag@addGroupFirst')
    return undefined
  },
  [ItemEffectType.partner]: usePartnerItem,
  // The outer function is the effect, the inner one tells of success when the reply is there.
  [ItemEffectType.tombSearch]: () => () => tellSuccess('main@tombSearch'),
}

const showAwards = ({ awds }: Use) => void CommonRewardPanel.show(awds)

/** `close` takes away the box in which the player has asked for it. */
export async function useItem(row: ItemRow, num: number, close: () => void): Promise<void> {
  const { id, effectType } = row
  // Ends before `close`, so the box stays as it is.
  if (effectType === nothing) return
  // Nothing is sent from here for these two: the new name or the person has to be chosen first, in
  // the view that opens.
  if (effectType === ItemEffectType.rename || effectType === ItemEffectType.gift) {
    close()
    if (effectType === ItemEffectType.rename) RenameBox.show()
    else void GiftToNpcView.show(id)
    return
  }
  // Whatever is to be compared afterwards is noted before the request.
  const effect = effects[effectType]
  // Having no effect and having one that answers undefined are different things: the first shows
  // awards, the second is a refusal. Folding both into one `??` would use up an item that was just
  // refused.
  const tell = effect ? effect(row) : showAwards
  if (!tell) return
  // The box is gone before the request is sent, so a failed request does not bring it back.
  close()
  const reply = await paidRequest('b.c', { cId: id, num })
  if (!isReply(reply)) return
  // This comes on top of the item's usual telling, not in its place.
  if (id === DISGUISE) tellSuccess('main@useHide')
  tell({ row, num, awds: reply.awds ?? [] })
}

const talents = (): Record<string, number> =>
  Object.fromEntries(Object.values(getUserField('cardTalents')).map(({ pos, val }) => [pos, val]))

function showTalents(before: Record<string, number>): void {
  // With 10 at position 1 before, and 13 there and 4 at position 2 now, the gains are 3 and 4. A
  // position not seen before counts from 0, and those without a gain are left out.
  const gains = Object.entries(talents()).map(([pos, val]) => ({ pos, gain: val - (before[pos] ?? 0) }))
  FlyPropItem.show(
    gains
      .filter(({ gain }) => gain > 0)
      .map(({ pos, gain }) => ({
        custom: true,
        name: tableRows.row('skill_talent', pos)?.name ?? '',
        num: gain,
      })),
  )
}

/** A position in the sect raises what each pill gives. */
function showPill({ row, num }: Use): void {
  const position = getPositionRow()
  FlyPropItem.show(
    (tableRows.row('pill', row.id)?.attr ?? []).map(({ type, value }) => {
      // Rounding is done per pill and then multiplied: 50 raised by 5 percent is 52, and three
      // pills give 156, not the 157 of rounding once at the end.
      const raised = Math.floor(value * (1 + percentOf(type, position) / 100))
      return { custom: true, name: `main@${type}`, num: Math.floor(raised * num) }
    }),
  )
}

function showRecipe({ row }: Use): void {
  tellSuccess('main@prescrUseDesc2', { value: tr(row.name) })
}

function usePartnerItem({ value }: ItemRow): ((use: Use) => void) | undefined {
  // The partner's id stands before the first '|': '1001|5' gives 1001.
  const id = Number(String(value).split('|')[0])
  const partner = PartnerModel.get(id)
  // A partner who is missing or not active refuses the item before anything is sent.
  if (!partner?.isActive) {
    tooltipTR('main@partnerNullTip1')
    return undefined
  }
  // The number itself is kept, since the partner is looked up again after the reply and its value
  // may have changed by then.
  const before = partner.pg
  return ({ awds }) => {
    const gain = (PartnerModel.get(id)?.pg ?? 0) - before
    const { name = '', quality = 0 } = getConfig('npc_json', id) ?? {}
    const text = tr('main@fateShipUP1', { name: qualityHtml(name, quality) })
    // The partner's gain comes first and is left out when it is 0; the awards follow in any case.
    FlyPropItem.show([...(gain ? [{ custom: true as const, name: text, num: gain }] : []), ...awds])
  }
}
