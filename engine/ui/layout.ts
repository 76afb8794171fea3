export { BasicLayout } from './layouts/basicLayout'
export { Layout } from './layouts/layoutBase'
export { HorizontalLayout, LinearLayout, VerticalLayout } from './layouts/linearLayout'
export { TileLayout } from './layouts/tileLayout'
