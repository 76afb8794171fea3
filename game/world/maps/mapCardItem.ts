/*
 * Draws one place in the list of `JiangHuLuPanel`: its pictures, its texts, up to two bosses and
 * what they give. The card redraws itself from its entry when it gets data, when `map_list_change`
 * comes and when a boss's countdown ends. Pictures of the place and its bosses are added to
 * `JiangHuLuPanel.shown`, from which the panel releases them on exit. The two modules import each
 * other, so each may use the other only inside functions, not while loading.
 */
import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { Item } from '../../../framework/ui/widgets/item'
import type { List } from '../../../framework/ui/widgets/lists'
import { isOver } from '../../core/time/gameDay'
import { PropItem } from '../../ui/items/propItem'
import { setListData } from '../../ui/widgets/listData'
import type { MissionBoss } from '../bosses/missionBoss'
import type { WorldMapEntry } from '../bosses/missionBossList'
import { getBossAwards } from '../boxes/bossAwards'
import { type BossSlot, bossPicture, showBoss } from '../boxes/bossSlot'
import { MapInfoPanel } from '../boxes/mapInfoPanel'
import { JiangHuLuPanel } from './jiangHuLuPanel'

/**
 * The panel preloads by this name and the card shows by it; if the two differed, the preload would
 * be wasted.
 */
export const placePicture = (map: number): string => `img_jianghulu_place_${map}_jpg`

/** Text and outline of what a place gives, by its kind. */
const dropColours: Record<number, [textColor: number, strokeColor: number]> = {
  1: [0xffe08a, 0x4a2c10],
  2: [0xffa890, 0x4a140e],
  3: [0xa8d4ff, 0x16284a],
  4: [0xb4f0a8, 0x163c22],
}

/** A place with its bosses, and the way to its region. */
export class MapCardItem extends Item {
  declare img_place: Image
  declare img_name: Image
  declare img_pk: Image
  declare img_drop: Image
  declare lbl_lv: Label
  declare lbl_fall: Label
  declare boss_1: BossSlot
  declare boss_2: BossSlot
  declare list_award: List

  private countdowns: Disposable[] = []

  override onReady(): void {
    this.list_award.itemRenderer = PropItem
    this.tap('btn_fight', this.onFight, this)
    this.on('map_list_change', this.realUpdate, this)
  }

  override onDataUpdate(entry: WorldMapEntry | null): void {
    if (entry) this.realUpdate()
  }

  realUpdate(): void {
    const entry: WorldMapEntry | null = this.data
    const bosses = entry ? bossesOf(entry) : []
    // The event can reach a card that holds no entry, and the awards below need at least one boss.
    if (!entry || !bosses.length) return
    this.showPlace(entry)
    // The old countdowns must end before new ones start, or each redraw would leave another set
    // running.
    this.disposeCount()
    const shown = bosses.slice(0, 2)
    // With a single boss the second slot gets undefined. The callback is given the whole list of
    // bosses, not just the two on show.
    this.countdowns = [this.boss_1, this.boss_2].flatMap((slot, i) =>
      showBoss(slot, shown[i], () => this.onComplete(bosses)),
    )
    for (const boss of shown) JiangHuLuPanel.shown.add(bossPicture(boss))
    // The awards are those of the last boss shown: the second of two, or the only one.
    const awards = getBossAwards(shown.at(-1)!.id).map((award) => ({
      ...award,
      opts: { nameVisible: false },
    }))
    setListData(this.list_award, awards)
  }

  /** Those who are back count as unhurt until the server tells how they are. */
  onComplete(bosses: MissionBoss[]): void {
    // Only bosses whose time is over are touched; 100 of 100 stands for full health, whatever the
    // real maximum is.
    for (const boss of bosses) if (isOver(boss.nextTime)) boss.dataChange({ hp: 100, maxHp: 100 })
    this.realUpdate()
  }

  disposeCount(): void {
    this.countdowns = dispose(this.countdowns)
  }

  onFight(): void {
    const { mapId }: WorldMapEntry = this.data
    const region = getConfig('mission_region_json', mapId)
    if (region) void MapInfoPanel.show(region)
  }

  override onExit(): void {
    this.disposeCount()
    super.onExit()
  }

  private showPlace({ mapId, conf }: WorldMapEntry): void {
    const region = getConfig('mission_region_json', mapId)
    const picture = placePicture(mapId)
    JiangHuLuPanel.shown.add(picture)
    this.img_place.source = picture
    this.img_name.source = `icon_jianghulu_place_${mapId}_png`
    this.img_pk.source = `tip_main_fight_type_${conf.pk ? 2 : 1}_png`
    this.img_drop.source = `icon_jianghulu_type_${conf.drop}_png`
    // A kind that has no colours of its own takes those of kind 1.
    const [textColor, strokeColor] = dropColours[conf.drop] ?? dropColours[1]!
    Object.assign(this.lbl_lv, { textColor, strokeColor })
    const { lv } = getConfig('map_json', mapId)!
    // A map without a row here would throw, while a missing region merely leaves the drop texts
    // empty.
    this.lbl_lv.text = tr('main@mainDrop', { name: region?.drop ?? '' }) + tr('main@lv1', { lv })
    this.lbl_fall.text = region?.missionId.find(({ missionId }) => missionId === conf.id)?.missionDrop ?? ''
  }
}

/** Some places change their boss while the list is open. */
const bossesOf = ({ mapList }: WorldMapEntry) => mapList.flatMap((model) => model.getBossList())
