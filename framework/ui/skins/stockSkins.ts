const controls = [
  'Button',
  'CheckBox',
  'HScrollBar',
  'HSlider',
  'Panel',
  'TextInput',
  'ProgressBar',
  'RadioButton',
  'Scroller',
  'ToggleSwitch',
  'VScrollBar',
  'VSlider',
  'ItemRenderer',
]

/** By control, the source of the skin that it has when nobody chooses one. */
export const stockSkins: Record<string, string> = Object.fromEntries(
  controls.map((control) => [control, `resource/skins/stock/${control}Skin.exml`]),
)
