import { getEquipMasterLv } from '../../../models/role/equipMaster'
import { UIOpen } from '../../../ui/views/uiOpen'
import { EquipMasterPreviewItem } from './equipMasterPreviewItem'
import { TierPreviewBox } from './tierPreviewBox'

/** The tiers of the equipment mastery, down to the next one. */
export class EquipPreviewBox extends TierPreviewBox {
  static show(): EquipPreviewBox {
    return UIOpen.openBox(new EquipPreviewBox())
  }

  constructor() {
    const count = getEquipMasterLv() + 1
    super('PanelEquipPreviewSkin', { table: 'equip_master', count, Row: EquipMasterPreviewItem })
  }
}
