/*
 * Gathers the framework's modules into one object and wires up what can only be connected once all
 * of them are loaded. Importing it has effects: display classes are registered under the names
 * that skins use, the network ports receive their tooltip and loading animation, and three globals
 * are set. The object merges the runtime members with the toolkit, and a toolkit entry wins where
 * both have the same name.
 */
import { DisplayObject } from '../engine/display/displayObject'
import { FastComp } from './list/fastComp'
import { FastItem } from './list/fastItem'
import { FastList } from './list/fastList'
import { DBFaseMovie } from './movie/dbFaseMovie'
import { DBMovie } from './movie/dbMovie'
import { FakeDBMovie } from './movie/fakeDBMovie'
import { Movie } from './movie/movie'
import { MovieClip } from './movie/movieClip'
import { MovieEvent } from './movie/movieEvent'
import { DBResPrepare } from './movie/skeletonSources'
import { ports } from './net/ports'
import { isType } from './runtime/hooks'
import { registerClass } from './runtime/registry'
import * as runtime from './runtimeMembers'
import { BoxAnimation, ButtonAnimation } from './ui/animations'
import { BaseBehavior, BehaviorPhase } from './ui/behaviors/behavior'
import { ChangeBehavior, OnBehavior, TapBehavior } from './ui/behaviors/listeners'
import { RotationBehavior } from './ui/behaviors/rotationBehavior'
import { TabBarBehavior, TabBarUISwitch } from './ui/behaviors/tabBarBehavior'
import { bindHandler, bindProperty, propertyChange } from './ui/bindings'
import { Component } from './ui/component'
import { confirm, getConfirm } from './ui/confirm'
import { getButtonThrottle, getLightFilter, setButtonThrottle } from './ui/press'
import { RedPointView } from './ui/redPointView'
import { newUI, setSkin } from './ui/setSkin'
import { JSONParseClass, skinRegistry } from './ui/skins/jsonParseClass'
import { style } from './ui/style'
import { tooltip, tooltipTR } from './ui/tooltip'
import { UI } from './ui/ui'
import { ComponentType, UIComponent } from './ui/uiComponent'
import { UIEvent } from './ui/uiEvent'
import { Button, ButtonTR } from './ui/widgets/button'
import { Head } from './ui/widgets/head'
import { Item, LItem, TabItem } from './ui/widgets/item'
import { BitmapLabel, BitmapLabelTR, Label, LabelTR } from './ui/widgets/labels'
import { HSlider, List, TabBar, VSlider } from './ui/widgets/lists'
import { TextInput } from './ui/widgets/textInput'
import { CheckBox, RadioButton, ToggleButton } from './ui/widgets/toggles'

/**
 * Keys here are also skin names: the loop below registers each entry whose prototype descends from
 * DisplayObject, so `Button` becomes "ombrel.Button", while a function such as `confirm` is passed
 * over. Renaming a key therefore breaks the skins that mention it. Runtime members are not part of
 * that loop.
 */
const toolkit = {
  UI,
  UIEvent,
  ComponentType,
  style,
  setSkin,
  newUI,
  confirm,
  getConfirm,
  tooltip,
  tooltipTR,
  bindHandler,
  bindProperty,
  propertyChange,
  setButtonThrottle,
  getButtonThrottle,
  getLightFilter,
  BaseBehavior,
  BehaviorPhase,
  OnBehavior,
  ChangeBehavior,
  TapBehavior,
  RotationBehavior,
  TabBarBehavior,
  TabBarUISwitch,
  BoxAnimation,
  ButtonAnimation,
  Component,
  UIComponent,
  Head,
  RedPointView,
  Button,
  ButtonTR,
  CheckBox,
  RadioButton,
  ToggleButton,
  Item,
  LItem,
  TabItem,
  List,
  TabBar,
  HSlider,
  VSlider,
  TextInput,
  Label,
  LabelTR,
  BitmapLabel,
  BitmapLabelTR,
  FastList,
  FastItem,
  FastComp,
  Movie,
  MovieEvent,
  DBMovie,
  DBFaseMovie,
  MovieClip,
  FakeDBMovie,
  DBResPrepare,
}

/** The framework under one name, where late bundles and the console find it. */
export const ombrel = { ...runtime, ...toolkit }

// Skins name views as "ombrel.Button".
for (const [name, member] of Object.entries(toolkit))
  if (isType(member) && member.prototype instanceof DisplayObject) registerClass(`ombrel.${name}`, member)

// The ports are filled from here, so the network code can reach the UI without importing it.
ports.showTooltip = tooltip
ports.animateMask = (view) => {
  // Behaviours exist on UIComponent only; a view of another kind is left without the animation.
  if (view instanceof UIComponent) view.addBehavior(new RotationBehavior('loadingShape', 1000))
}

// Pages that load this module without importing from it, such as the iframe in the browser test,
// reach the framework through these globals.
Object.assign(globalThis, { ombrel, JSONParseClass, skinRegistry })
