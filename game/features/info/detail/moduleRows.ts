/*
 * Draws the breakdown of power as two nested levels. A group row shows its name and sum and passes
 * its modules to an inner list, whose rows show their own power and pass their attributes to a
 * third list. Both levels write their power through the same helper.
 */
import { tr } from '../../../../framework/data/locale'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { PropertySet } from '../../../core/attributes/propertySet'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { parseLabelHtml } from '../../../core/view/richText'
import type { GrowthModule } from '../../../shared/growth/growth'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { setListData } from '../../../ui/widgets/listData'
import { moduleLabel } from '../infoModules'

/**
 * The key under which the module stood in its group, kept because the row needs it to find the
 * label.
 */
type Module = GrowthModule & { key: string }

/** Sources of power that one mastery raises. */
export interface ModuleGroup {
  key: string
  fp: number
  modules: Module[]
}

/**
 * The text has to be set before parseLabelHtml runs, since that call receives only the label and
 * works on what it holds.
 */
function showPower(label: Label, fp: number): void {
  label.text = tr('main@fp', { num: formatBigNumber(fp) })
  parseLabelHtml(label)
}

export class ModuleGroupRow extends Item {
  declare lbl_name: Label
  declare lbl_fp: Label
  declare list_module: List

  override onDataUpdate(group: ModuleGroup | null): void {
    if (!group) return
    // The group key completes a text key: equipMaster becomes main@equipMaster.
    this.lbl_name.text = `main@${group.key}`
    showPower(this.lbl_fp, group.fp)
    this.list_module.itemRenderer = ModulePowerRow
    setListData(this.list_module, group.modules)
  }
}

class ModulePowerRow extends Item {
  declare lbl_name: Label
  declare lbl_fp: Label
  declare list_attr: List

  override onDataUpdate(module: Module | null): void {
    if (!module) return
    this.lbl_name.text = moduleLabel(module.key)
    showPower(this.lbl_fp, module.fp)
    this.list_attr.itemRenderer = PropertyRowItem
    // The whole module goes into the PropertySet, with its attributes beside fp and key.
    setListData(this.list_attr, new PropertySet(module).getPropertys())
  }
}
