/*
 * Lets a tester type a sect and sex and see the position cards redrawn for them. The list creates
 * its items itself, so the choice reaches them through the module's `shown`: the constructor fills
 * it from the player, `search` overwrites it, and each item reads it while dressing.
 */
import { EditableText } from '../../../engine/text/editableText'
import { Image } from '../../../engine/ui/image'
import { getUserField } from '../../core/player/userField'
import type { PositionRow } from '../../shared/growth/rows/groupPosition'
import { clearAvatar } from '../../ui/people/avatarFigure'
import { UIOpen } from '../../ui/views/uiOpen'
import { PositionPreviewBox } from './positionPreviewBox'
import { PositionPreviewItem } from './positionPreviewItem'

/** Whose looks are shown. */
const shown = { sect: 0, sex: 0 }

class PositionTestPreviewItem extends PositionPreviewItem {
  protected override dress({ id: pos }: PositionRow): void {
    const player = getUserField()
    const { sect: group, sex } = shown
    // The first entry of the skin is the sex, so it has to follow the typed one: 1, 7, 9 becomes
    // 2, 7, 9 for sex 2. A new array leaves the player's own untouched.
    const skin = [sex, ...player.skin.slice(1)]
    clearAvatar(this.role)
    this.role.setRoleData(Object.assign({}, player, { skin, group, sex, pos }))
  }
}

/** For testers: how anybody looks at any position of any sect, who is typed as "sect|sex". */
export class PositionTestPreviewBox extends PositionPreviewBox {
  private readonly field = new EditableText()

  static override show(): PositionTestPreviewBox {
    return UIOpen.openBox(new PositionTestPreviewBox())
  }

  constructor() {
    super(PositionTestPreviewItem)
    // Must happen before `onReady`, whose first `fill` already dresses by it.
    Object.assign(shown, { sect: getUserField('group'), sex: getUserField('sex') })
  }

  override onReady(): void {
    super.onReady()
    const look = { x: 100, y: 70, width: 200, height: 30, fontFamily: 'MyFont', size: 30, stroke: 2 }
    const colours = { textColor: 16711680, strokeColor: 4008992, background: true, backgroundColor: 0xffffff }
    Object.assign(this.field, look, colours, { textAlign: 'center', text: `${shown.sect}|${shown.sex}` })
    const search = new Image('btn_guild_search_png')
    Object.assign(search, { x: 500, y: 70 })
    this.contentNode.addChild(this.field)
    this.contentNode.addChild(search)
    this.tap(search, this.search, this)
  }

  protected override isShown(): boolean {
    // Lifts the limit on quality only; `fill` still drops rows that are not `normal`.
    return true
  }

  private search(): void {
    // `3|1` gives sect 3 and sex 1; a bare `3` leaves the sex at 0.
    const [sect = 0, sex = 0] = this.field.text
      .trim()
      .split('|')
      .map((part) => Number.parseInt(part, 10))
    Object.assign(shown, { sect, sex })
    this.fill()
  }
}
