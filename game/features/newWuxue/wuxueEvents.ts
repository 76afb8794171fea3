declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** The chart turns, and has turned; with true towards the meridians. */
    wuxue_tab_select_start: true
    wuxue_tab_select: true
    /** A book lies open over the chart. */
    hide_wuxue_view: true
    wuxue_grade_up_done: true
    wuxue_qianghua_guide_1: true
    /** A manual was mended. */
    miji_durability_change: true
    /** What a draw has brought was looked at. */
    chouka_awd_remove: true
  }
}

export const WuxueEvents = {
  property_change: 'wuxue_property_change',
  wuxue_tab_select_start: 'wuxue_tab_select_start',
  wuxue_tab_select: 'wuxue_tab_select',
} as const
