/** From here on a player can do something; tools wait for it. */
export function markFirstScreen(): void {
  if (window.__gameReady) return
  performance.mark('login scene')
  window.__gameReady = true
}
