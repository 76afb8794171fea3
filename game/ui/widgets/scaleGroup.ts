/*
 * Builds display elements by stacking mixins: TweenHookHost wraps a base class, and ScaleHookProps
 * or MoveHookProps wraps the result. The class bodies are empty, so behaviour comes from the
 * mixins and the base alone. The loop at the end registers the classes by name; ScaleGroup is the
 * one that is also exported.
 */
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
class MoveGroup extends MoveHookProps(TweenHookHost(Group)) {}
class ScaleComponent extends ScaleHookProps(TweenHookHost(SkinComponent)) {}
class MoveComponent extends MoveHookProps(TweenHookHost(SkinComponent)) {}
class ScaleOmbrelComponent extends ScaleHookProps(TweenHookHost(Component)) {}
class MoveOmbrelComponent extends MoveHookProps(TweenHookHost(Component)) {}
class ScaleOmbrelButton extends ScaleHookProps(TweenHookHost(Button)) {}
class MoveOmbrelButton extends MoveHookProps(TweenHookHost(Button)) {}
class ScalePropItemComp extends ScaleHookProps(TweenHookHost(PropItemComp)) {}
class MovePropItemComp extends MoveHookProps(TweenHookHost(PropItemComp)) {}
/**
 * Wrapped once and shared, so an instanceof check against it holds for both prop items below. It
 * is registered as an element of its own too.
 */
class TweenHookPropItem extends TweenHookHost(PropItem) {}
class ScalePropItem extends ScaleHookProps(TweenHookPropItem) {}
class MovePropItem extends MoveHookProps(TweenHookPropItem) {}
class ScaleImage extends ScaleHookProps(TweenHookHost(Image)) {}
class MoveImage extends MoveHookProps(TweenHookHost(Image)) {}

// The shorthand keys are the registered names, so renaming a class also changes the name it is
// found by.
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
