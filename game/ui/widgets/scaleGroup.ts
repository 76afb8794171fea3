import { Group } from '../../../engine/ui/group'
import { Image } from '../../../engine/ui/image'
import { SkinComponent } from '../../../engine/ui/skinComponent'
import { Component } from '../../../framework/ui/component'
import { Button } from '../../../framework/ui/widgets/button'
import { registerGlobal } from '../../core/util/registerGlobal'
import { PropItem } from '../items/propItem'
import { PropItemComp } from '../items/propItemComp'
import { MoveHookProps, ScaleHookProps, TweenHookHost } from './tweenHookHost'

// Elements that layouts let grow or slide in, without any code.

export class ScaleGroup extends ScaleHookProps(TweenHookHost(Group)) {}
export class MoveGroup extends MoveHookProps(TweenHookHost(Group)) {}
export class ScaleComponent extends ScaleHookProps(TweenHookHost(SkinComponent)) {}
export class MoveComponent extends MoveHookProps(TweenHookHost(SkinComponent)) {}
export class ScaleOmbrelComponent extends ScaleHookProps(TweenHookHost(Component)) {}
export class MoveOmbrelComponent extends MoveHookProps(TweenHookHost(Component)) {}
export class ScaleOmbrelButton extends ScaleHookProps(TweenHookHost(Button)) {}
export class MoveOmbrelButton extends MoveHookProps(TweenHookHost(Button)) {}
export class ScalePropItemComp extends ScaleHookProps(TweenHookHost(PropItemComp)) {}
export class MovePropItemComp extends MoveHookProps(TweenHookHost(PropItemComp)) {}
export class TweenHookPropItem extends TweenHookHost(PropItem) {}
export class ScalePropItem extends ScaleHookProps(TweenHookPropItem) {}
export class MovePropItem extends MoveHookProps(TweenHookPropItem) {}
export class ScaleImage extends ScaleHookProps(TweenHookHost(Image)) {}
export class MoveImage extends MoveHookProps(TweenHookHost(Image)) {}

for (const [name, element] of Object.entries({
  ScaleGroup,
  MoveGroup,
  ScaleComponent,
  MoveComponent,
  ScaleOmbrelComponent,
  MoveOmbrelComponent,
  ScaleOmbrelButton,
  MoveOmbrelButton,
  ScalePropItemComp,
  MovePropItemComp,
  TweenHookPropItem,
  ScalePropItem,
  MovePropItem,
  ScaleImage,
  MoveImage,
}))
  registerGlobal(name, element)
