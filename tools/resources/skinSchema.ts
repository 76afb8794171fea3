/**
 * What skins may hold. An element is listed with its class as layout files name it, the element whose properties it
 * shares, and its own properties by kind. Game components stand at the end: one line makes a new one known.
 */

/** `text` is a locale key; `size` a number or a share ("50%"); a list names the only values. */
export type PropertyKind =
  | 'number'
  | 'size'
  | 'flag'
  | 'colour'
  | 'plain'
  | 'text'
  | 'picture'
  | 'font'
  | 'grid'
  | 'skin'
  | 'layout'
  | 'viewport'
  | 'class'
  | 'list'
  | readonly string[]

/**
 * One entry of the table below, found by the name that layout files write. Entries are chained by
 * `like`, and `propertiesOf` walks that chain. Only properties pass along it: `holds` counts for
 * the entry that states it, which is why `e:ViewStack` and `game:ItemGroup` repeat it though
 * `e:Group` has it already.
 */
export interface ElementKind {
  /**
   * Written out for each entry, since it does not follow from the key by one rule: `game:Layer`
   * has `Layer`, `ombrel:Label` has `ombrel.Label` and `e:Group` has `$eG`. It is empty for
   * `element`, the common base of the others.
   */
  type: string
  /**
   * A key of `ELEMENTS`, not a `type`. The compiler takes any string here, but a key that is not
   * in the table makes `propertiesOf` throw, and a circle of entries would make it recurse without
   * end. Without it an entry has its own properties and no others: `e:TileLayout` knows no `x` or
   * `visible`.
   */
  like?: string
  /** Takes other elements inside. */
  holds?: boolean
  /**
   * What this entry adds to those of `like`. A name that stands in both takes the kind given here.
   * Entries that add nothing leave it out, as `e:TabBar` does.
   */
  properties?: Record<string, PropertyKind>
}

/**
 * Gives each name in the text the kind `number`: "from to" becomes from and to, both numbers.
 * Names are parted by exactly one space; a doubled one or one at the end would make a property
 * with an empty name. Where a text is joined from two pieces, as in `element`, the space at the
 * seam is needed, or `bottom` and `horizontalCenter` would melt into one name.
 */
const numbers = (names: string): Record<string, PropertyKind> =>
  Object.fromEntries(names.split(' ').map((name) => [name, 'number']))

/**
 * A kind that is a list allows just its words, and `readValue` prints them in this order: "it must
 * be one of left, center, right". Texts and layouts share these, so a word added here is allowed
 * in both.
 */
const ALIGN = ['left', 'center', 'right'] as const
const VERTICAL = ['top', 'middle', 'bottom'] as const
/**
 * For layouts, on top of the plain alignments. `e:HorizontalLayout`, and `e:VerticalLayout`
 * through it, take both words; `e:TileLayout` takes `justify` alone and therefore spells it out.
 */
const SPREAD = ['justify', 'contentJustify'] as const
/**
 * Spread into the horizontal and the tile layout, which are not linked by `like`; the vertical one
 * has it from the horizontal.
 */
const padding = numbers('padding paddingLeft paddingRight paddingTop paddingBottom')

/**
 * How writing looks, for `e:EditableText` and `ombrel:Label`. Both are already like `element`, and
 * an entry has one `like`, so this is spread into them. The order matters in `e:EditableText`: its
 * `text` of kind `plain` stands after the spread and replaces the `text` kind given here. Put
 * before it, the content of an input would be read as a locale key again.
 */
const words: Record<string, PropertyKind> = {
  ...numbers('size stroke lineSpacing letterSpacing'),
  text: 'text',
  textColor: 'colour',
  strokeColor: 'colour',
  fontFamily: 'plain',
  bold: 'flag',
  italic: 'flag',
  underline: 'flag',
  textAlign: ALIGN,
  verticalAlign: VERTICAL,
  wordWrap: 'flag',
  multiline: 'flag',
}
/**
 * Reaches toggle buttons, check boxes and radio buttons of `ombrel` through `like`, and the scaled
 * and moved buttons too. `e:Button` stands apart from it, with a label and an icon of its own.
 * Another event for `notice` must be added to the list here, while `game:NoticeImage` takes any
 * text for its own `notice`.
 */
const button: Record<string, PropertyKind> = {
  label: 'text',
  icon: 'picture',
  /** An event that a tap puts. */
  notice: ['common.close', 'common.help'],
  tapLight: 'flag',
  extra: 'plain',
  throttle: 'number',
}

/**
 * The common part of the two sets below; no element uses it directly. `pt` is `plain`, so its text
 * is passed on without any test.
 */
const playing: Record<string, PropertyKind> = { ...numbers('delay time'), pt: 'plain' }
/**
 * For the entries whose names start with Scale: delay, time, pt, from and to. The same object
 * stands in several entries, so changing it in place would change all of them.
 */
const growing: Record<string, PropertyKind> = { ...playing, ...numbers('from to') }
/**
 * For the entries whose names start with Move, with a start for each axis in place of `from` and
 * `to`.
 */
const sliding: Record<string, PropertyKind> = { ...playing, ...numbers('fromX fromY') }

/**
 * The order of entries has no effect, as `like` is looked up by name when somebody asks. A chain
 * can be long: `ombrel:CheckBox` goes through `ombrel:ToggleButton`, `ombrel:Button` and
 * `e:Component` to `element`, and a property added to one of these appears in everything behind
 * it.
 */
export const ELEMENTS: Record<string, ElementKind> = {
  element: {
    type: '',
    properties: {
      ...numbers(
        'x y scaleX scaleY rotation skewX skewY alpha anchorOffsetX anchorOffsetY left right top bottom ' +
          'horizontalCenter verticalCenter percentWidth percentHeight minWidth maxWidth minHeight maxHeight',
      ),
      width: 'size',
      height: 'size',
      name: 'plain',
      visible: 'flag',
      touchEnabled: 'flag',
      includeInLayout: 'flag',
      blendMode: ['normal', 'add', 'erase'],
    },
  },
  'e:Skin': {
    type: '$eSk',
    holds: true,
    properties: {
      ...numbers('width height minWidth maxWidth minHeight maxHeight'),
      currentState: 'plain',
      layout: 'layout',
    },
  },

  'e:Group': {
    type: '$eG',
    like: 'element',
    holds: true,
    properties: {
      touchChildren: 'flag',
      passThrough: 'flag',
      layout: 'layout',
      scrollEnabled: 'flag',
      scrollH: 'number',
      scrollV: 'number',
    },
  },
  'e:ViewStack': { type: '$eV', like: 'e:Group', holds: true, properties: { selectedIndex: 'number' } },
  'e:Image': {
    type: '$eI',
    like: 'element',
    properties: { source: 'picture', scale9Grid: 'grid' },
  },
  'e:Rect': {
    type: '$eR',
    like: 'element',
    properties: {
      ...numbers('fillAlpha strokeWeight strokeAlpha ellipseWidth ellipseHeight'),
      fillColor: 'colour',
      strokeColor: 'colour',
    },
  },
  'e:EditableText': {
    type: '$eET',
    like: 'element',
    properties: {
      ...words,
      text: 'plain',
      prompt: 'text',
      promptColor: 'colour',
      maxLength: 'number',
      masked: 'flag',
      accepts: 'plain',
      autocomplete: 'plain',
    },
  },
  'e:Component': {
    type: '$eC',
    like: 'element',
    properties: { skinName: 'skin', enabled: 'flag', currentState: 'plain', touchChildren: 'flag' },
  },
  'e:Button': { type: '$eB', like: 'e:Component', properties: { label: 'text', icon: 'picture' } },
  'e:CheckBox': { type: '$eCB', like: 'e:Button', properties: { selected: 'flag' } },
  'e:HSlider': {
    type: '$eHS',
    like: 'e:Component',
    properties: numbers('value minimum maximum snapInterval slideDuration'),
  },
  'e:ProgressBar': {
    type: '$ePB',
    like: 'e:Component',
    properties: {
      ...numbers('value minimum maximum slideDuration'),
      direction: ['ltr', 'rtl', 'ttb', 'btt'],
    },
  },
  'e:Scroller': {
    type: '$eS',
    like: 'e:Component',
    properties: {
      viewport: 'viewport',
      scrollPolicyH: ['auto', 'on', 'off'],
      scrollPolicyV: ['auto', 'on', 'off'],
      bounces: 'flag',
    },
  },
  'e:List': {
    type: '$eLs',
    like: 'e:Group',
    properties: {
      itemRendererSkinName: 'skin',
      itemRenderer: 'class',
      dataProvider: 'list',
      selectedIndex: 'number',
      requireSelection: 'flag',
      allowMultipleSelection: 'flag',
      useVirtualLayout: 'flag',
    },
  },
  'e:TabBar': { type: '$eT', like: 'e:List' },

  'e:HorizontalLayout': {
    type: '$eHL',
    properties: {
      gap: 'number',
      ...padding,
      horizontalAlign: [...ALIGN, ...SPREAD],
      verticalAlign: [...VERTICAL, ...SPREAD],
    },
  },
  'e:VerticalLayout': { type: '$eVL', like: 'e:HorizontalLayout' },
  'e:TileLayout': {
    type: '$eTL',
    properties: {
      ...numbers('horizontalGap verticalGap columnWidth rowHeight requestedColumnCount requestedRowCount'),
      ...padding,
      orientation: ['rows', 'columns'],
      horizontalAlign: [...ALIGN, 'justify'],
      verticalAlign: [...VERTICAL, 'justify'],
      columnAlign: ['left', 'justifyUsingGap', 'justifyUsingWidth'],
      rowAlign: ['top', 'justifyUsingGap', 'justifyUsingHeight'],
    },
  },

  'ombrel:Label': {
    type: 'ombrel.Label',
    like: 'element',
    properties: { ...words, noBold: 'flag', spread: 'flag', scaleWidth: 'number', bigSize: 'number' },
  },
  'ombrel:BitmapLabel': {
    type: 'ombrel.BitmapLabel',
    like: 'element',
    properties: {
      text: 'text',
      font: 'font',
      scaleWidth: 'number',
      letterSpacing: 'number',
      lineSpacing: 'number',
      textAlign: ALIGN,
      verticalAlign: VERTICAL,
    },
  },
  'ombrel:Component': { type: 'ombrel.Component', like: 'e:Component', properties: { data: 'text' } },
  'ombrel:Button': { type: 'ombrel.Button', like: 'e:Component', properties: button },
  'ombrel:ToggleButton': {
    type: 'ombrel.ToggleButton',
    like: 'ombrel:Button',
    properties: { selected: 'flag', change: 'plain' },
  },
  'ombrel:CheckBox': { type: 'ombrel.CheckBox', like: 'ombrel:ToggleButton' },
  'ombrel:RadioButton': {
    type: 'ombrel.RadioButton',
    like: 'ombrel:Button',
    properties: { selected: 'flag', groupName: 'plain', value: 'plain' },
  },
  'ombrel:TextInput': {
    type: 'ombrel.TextInput',
    like: 'e:Component',
    properties: {
      text: 'plain',
      prompt: 'text',
      maxLength: 'number',
      masked: 'flag',
      accepts: 'plain',
      textColor: 'colour',
      autocomplete: 'plain',
    },
  },
  'ombrel:List': {
    type: 'ombrel.List',
    like: 'e:List',
    properties: { itemNotice: 'plain', itemState: 'plain' },
  },
  'ombrel:TabBar': { type: 'ombrel.TabBar', like: 'ombrel:List' },
  'ombrel:RedPointView': {
    type: 'ombrel.RedPointView',
    like: 'e:Component',
    properties: { funName: 'plain' },
  },
  'game:TweenRedPointView': { type: 'TweenRedPointView', like: 'ombrel:RedPointView' },

  'game:OverHFullImage': { type: 'OverHFullImage', like: 'e:Image' },
  'game:MovieView': {
    type: 'MovieView',
    like: 'e:Component',
    properties: {
      file: 'picture',
      play: 'plain',
      ...numbers('playTime frameRate autoRemove'),
      pool: 'flag',
      atLast: 'flag',
      lockDispose: 'flag',
    },
  },
  'game:Layer': {
    type: 'Layer',
    like: 'element',
    holds: true,
    properties: { touchChildren: 'flag', drawnApart: 'flag' },
  },
  'game:DelayComponent': { type: 'DelayComponent', like: 'e:Component' },
  'game:LazyImage': {
    type: 'LazyImage',
    like: 'e:Image',
    properties: { realSource: 'picture', delayLoad: 'number' },
  },
  'game:FastList': { type: 'FastList', like: 'ombrel:List' },
  'game:GameScroller': { type: 'GameScroller', like: 'e:Scroller' },
  'game:ItemGroup': { type: 'ItemGroup', like: 'e:Group', holds: true },
  'game:PropItemComp': {
    type: 'PropItemComp',
    like: 'e:Component',
    properties: { propId: 'number', clickDetail: 'flag', isLightBg: 'flag' },
  },
  'game:CoinItem': {
    type: 'CoinItem',
    like: 'e:Component',
    properties: { propId: 'number', showPlus: 'flag', showTip: 'number' },
  },
  'game:ScaleGroup': { type: 'ScaleGroup', like: 'e:Group', holds: true, properties: growing },
  'game:MoveGroup': { type: 'MoveGroup', like: 'e:Group', holds: true, properties: sliding },
  'game:ScaleComponent': { type: 'ScaleComponent', like: 'e:Component', properties: growing },
  'game:MoveComponent': { type: 'MoveComponent', like: 'e:Component', properties: sliding },
  'game:ScaleOmbrelComponent': {
    type: 'ScaleOmbrelComponent',
    like: 'ombrel:Component',
    properties: growing,
  },
  'game:MoveOmbrelComponent': { type: 'MoveOmbrelComponent', like: 'ombrel:Component', properties: sliding },
  'game:ScaleOmbrelButton': { type: 'ScaleOmbrelButton', like: 'ombrel:Button', properties: growing },
  'game:MoveOmbrelButton': { type: 'MoveOmbrelButton', like: 'ombrel:Button', properties: sliding },
  'game:ScalePropItemComp': { type: 'ScalePropItemComp', like: 'game:PropItemComp', properties: growing },
  'game:MovePropItemComp': { type: 'MovePropItemComp', like: 'game:PropItemComp', properties: sliding },
  'game:ScaleImage': { type: 'ScaleImage', like: 'e:Image', properties: growing },
  'game:MoveImage': { type: 'MoveImage', like: 'e:Image', properties: sliding },
  'game:ProgressBar': { type: 'ProgressBar', like: 'e:ProgressBar' },
  'game:WeeklyTaskProgress': { type: 'WeeklyTaskProgress', like: 'e:ProgressBar' },
  'game:CircleProgress': {
    type: 'CircleProgress',
    like: 'e:Component',
    properties: numbers('radius value maximum minimum'),
  },
  'game:TitleComp': { type: 'TitleComp', like: 'e:Component', properties: numbers('titleId group') },
  'game:NoticeImage': { type: 'NoticeImage', like: 'e:Image', properties: { notice: 'plain' } },
  'game:DiceDrawItem': { type: 'DiceDrawItem', like: 'e:Component' },
  'game:LingLongGeComp': { type: 'LingLongGeComp', like: 'e:Component' },
  'game:CommonActivityRankBar': {
    type: 'CommonActivityRankBar',
    like: 'e:Component',
    properties: { actType: 'plain', autoUpDate: 'flag', hideTime: 'flag', folded: 'flag' },
  },
  'game:ArenaRankBar': { type: 'ArenaRankBar', like: 'e:Component' },
  'game:ArenaFightInfoView': { type: 'ArenaFightInfoView', like: 'e:Component' },
  'game:CommonRoleComp': {
    type: 'CommonRoleComp',
    like: 'e:Component',
    properties: { adjust: 'plain', funName: 'plain', talkWidth: 'number', talkLeft: 'flag' },
  },
  'game:FacePicture': { type: 'FacePicture', like: 'element' },
  'game:HeadItemComp': { type: 'HeadItemComp', like: 'e:Component' },
  'game:DailyBossItem': { type: 'DailyBossItem', like: 'e:Component' },
  'game:BoxChatView': { type: 'BoxChatView', like: 'e:Component' },
  'game:FightHead': { type: 'FightHead', like: 'e:Component' },
  'game:VCFightHead': { type: 'VCFightHead', like: 'e:Component' },
  'game:FightHeadSplitForMe': { type: 'FightHeadSplitForMe', like: 'e:Component' },
  'game:JueXueItem': { type: 'JueXueItem', like: 'e:Component' },
  'game:BloodProgress': { type: 'BloodProgress', like: 'e:Component' },
  'game:NumberComp': { type: 'NumberComp', like: 'e:Component' },
  'game:CommonBottomFight': { type: 'CommonBottomFight', like: 'e:Component' },
}

/** The properties of an element with all that it shares. */
export function propertiesOf(name: string): Record<string, PropertyKind> {
  // The name must be in the table: for an unknown one the next line throws on reading `like`.
  // `holdsElements` is milder and answers false.
  const kind = ELEMENTS[name]!
  // The shared properties come first so that the element's own win. For `game:ScaleImage` the
  // calls go down to `element`, then `e:Image` adds `source` and `scale9Grid`, and `growing` comes
  // last. Spreading a missing `like` or `properties` adds nothing. The result is a new object on
  // each call, so a caller can change it without touching the table.
  return { ...(kind.like && propertiesOf(kind.like)), ...kind.properties }
}

/**
 * Asks the entry itself and not what it is like: `e:List` gives false though `e:Group` gives true.
 * `e:Scroller` gives false as well, although its `viewport` is written as an element inside.
 */
export function holdsElements(name: string): boolean {
  return Boolean(ELEMENTS[name]?.holds)
}
