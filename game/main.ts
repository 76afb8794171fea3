declare global {
  interface Window {
    /** Set once the first screen stands: tools and tests wait for it. */
    __gameReady?: boolean
  }
}

window.__gameReady = true

export {}
