/** Asks over the game, as hosts do with windows of their own. Resolves with the text of the tapped button. */
export function ask(text: string, ...buttons: string[]): Promise<string> {
  const dialog = document.createElement('dialog')
  dialog.style.cssText =
    'margin:auto;width:min(80vw,340px);padding:22px 18px;border:0;border-radius:14px;color:#222;background:#fafafa;box-shadow:0 8px 40px #0008;font:17px/1.7 MyFont,sans-serif;text-align:center'
  const words = document.createElement('p')
  // `pre-line` turns each "\n" in the text into a line break; callers part title and body that
  // way.
  words.style.cssText = 'margin:0 0 16px;white-space:pre-line'
  words.textContent = text
  dialog.append(words)
  return new Promise((resolve) => {
    for (const label of buttons) {
      const button = document.createElement('button')
      button.style.cssText =
        'margin:0 6px;padding:7px 20px;border:0;border-radius:8px;color:#fff;background:#3a7bd5;font:inherit;cursor:pointer'
      button.textContent = label
      button.onclick = () => {
        dialog.remove()
        resolve(label)
      }
      dialog.append(button)
    }
    // Escape would close the dialog without a tapped button and leave the promise pending for
    // good, so its cancel event is held back.
    dialog.oncancel = (event) => event.preventDefault()
    document.body.append(dialog)
    // `showModal` throws for an element outside the document, so the dialog is appended first.
    dialog.showModal()
  })
}
