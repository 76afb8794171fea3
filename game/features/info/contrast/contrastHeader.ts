/*
 * Fills one half of the comparison's header. The parts of the given side are looked up in the
 * panel and gathered under the names that the common player header uses; after that header is
 * filled, the sect's pictures and the line for the position are set. Nothing is kept between
 * calls, so the two sides do not depend on each other.
 */
import type { Image } from '../../../../engine/ui/image'
import { partOf } from '../../../../engine/ui/partOf'
import { getConfig } from '../../../../framework/data/tables'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getSectName, isNpcId } from '../../../core/player/players'
import { getPositionTitle } from '../../../core/player/sectPosition'
import type { PlayerRole } from '../../../shared/playerCard'
import { fillPlayerHeader, HERMIT, type PlayerHeader } from '../playerHeader'
import type { Side } from './contrastView'

interface SectParts {
  img_icon_menpai: Image
  img_tip_menpai: Image
  lbl_pos: Label
}

/** One of the two at the top of the comparison, whose parts end in the number of his side. */
export function fillContrastHeader(panel: object, record: PlayerRole, side: Side): void {
  const part = (name: string) => partOf<any>(panel, `${name}_${side}`)
  const names = ['cop_head', 'lbl_name', 'lbl_level', 'lbl_zhanli', 'g_name', 'g_menpai']
  // The common header knows no sides, so the number is dropped from the names: for side 2,
  // cop_head holds the panel's cop_head_2.
  const header: PlayerHeader = Object.fromEntries(
    [...names, 'img_menpai_type', 'img_menpai_pos'].map((name) => [name, part(name)]),
  )
  header.role = part('cop_contrast_role')
  fillPlayerHeader(header, record)
  showSect(
    {
      img_icon_menpai: part('img_icon_menpai'),
      img_tip_menpai: part('img_tip_menpai'),
      lbl_pos: part('lbl_pos'),
    },
    record,
  )
}

function showSect({ img_icon_menpai, img_tip_menpai, lbl_pos }: SectParts, record: PlayerRole): void {
  const { uId, group: sect = 0 } = record
  // The hermit gets the pictures of sect 0, whatever sect his record names.
  const sign = uId === HERMIT ? 0 : sect
  img_icon_menpai.source = `icon_menpai_${sign}_png`
  img_tip_menpai.source = `tip_menpai_${sign}_png`
  // Having no sect is tested first, so a hermit with sect 0 reads the name of sect 0, and the
  // fixed text goes to a hermit whose record does name a sect.
  if (!sect) lbl_pos.text = getSectName(0)
  else lbl_pos.text = uId === HERMIT ? 'main@group253' : titleOf(record)
}

/** The tables know what their people are in their sects, or have them at a place that no player reaches. */
function titleOf({ uId, group, sex = 1, pos = 0 }: PlayerRole): string {
  const person = isNpcId(uId) ? getConfig('npc_json', uId!) : null
  const title = person && getPositionTitle(group, person.sex, person.position ?? 0)
  // An empty title from the table falls through as well, not just a missing one; then the sex and
  // position of the record decide.
  return title || getPositionTitle(group, sex, pos)
}
