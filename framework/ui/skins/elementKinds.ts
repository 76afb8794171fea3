import { EditableText } from '../../../engine/text/editableText'
import { Button, CheckBox, HSlider, ProgressBar } from '../../../engine/ui/controls'
import { Group } from '../../../engine/ui/group'
import { Image, RectShape } from '../../../engine/ui/image'
import { HorizontalLayout, TileLayout, VerticalLayout } from '../../../engine/ui/layout'
import { List, TabBar, ViewStack } from '../../../engine/ui/lists'
import { Scroller } from '../../../engine/ui/scroller'
import { Skin } from '../../../engine/ui/skin'
import { SkinComponent } from '../../../engine/ui/skinComponent'
import { findClass } from '../../runtime/registry'

type ElementClass = new () => any

/** Short codes that layout files use for the engine's own classes. */
const codes = new Map<string, ElementClass>([
  ['$eSk', Skin],
  ['$eI', Image],
  ['$eG', Group],
  ['$eHL', HorizontalLayout],
  ['$eVL', VerticalLayout],
  ['$eTL', TileLayout],
  ['$eLs', List],
  ['$eT', TabBar],
  ['$eS', Scroller],
  ['$eV', ViewStack],
  ['$ePB', ProgressBar],
  ['$eC', SkinComponent],
  ['$eB', Button],
  ['$eCB', CheckBox],
  ['$eHS', HSlider],
  ['$eET', EditableText],
  ['$eR', RectShape],
])

/** The class that a layout file means: one of the engine's, or a registered one. */
export function elementClass(name: string): ElementClass | undefined {
  return codes.get(name) ?? findClass(name)
}
