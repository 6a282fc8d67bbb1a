/*
 * Shows the phone's own dialogs as sheets over the web page, and downloads pictures for it. Both
 * kinds of dialog are built by one function, whose promise settles with the index of the pressed
 * button, or with -1 when the user leaves. `choose` turns that index into the value of the option,
 * while `show` doesn't wait for it.
 */
import type { Screen } from './methods.ts'

const STYLE = `
  :host { position: fixed; inset: 0; z-index: 99999; font: 16px/1.4 system-ui, sans-serif; color: #2e2d3d }
  .shade { position: absolute; inset: 0; background: #0006 }
  .sheet { position: absolute; inset: auto 0 0; max-height: 80%; overflow: auto; background: #fff;
    border-radius: 12px 12px 0 0; padding: 16px; display: grid; gap: 8px; max-width: 820px; margin: auto }
  h2 { margin: 0; font-size: 17px; text-align: center }
  p { margin: 0; text-align: center; overflow-wrap: anywhere; color: #8d909b }
  button { font: inherit; min-height: 44px; border: 0; border-radius: 8px; background: #f2f4f7; color: inherit }
  .leave { background: none; color: #1677ff }
`

const element = <Tag extends keyof HTMLElementTagNameMap>(tag: Tag, text = '', className = '') =>
  Object.assign(document.createElement(tag), { textContent: text, className })

/** A native page over the app, isolated from the app's styles. */
function sheet(title: string, text: string, options: string[], leave = '取消') {
  return new Promise<number>((resolve) => {
    const host = element('div')
    // Each button and the shade end here. Removing the host takes the styles and the panel along,
    // and until then the caller's promise stays open.
    const close = (index: number) => {
      host.remove()
      resolve(index)
    }
    const button = (label: string, index: number, className = '') => {
      const one = element('button', label, className)
      one.onclick = () => close(index)
      return one
    }
    const shade = element('div', '', 'shade')
    shade.onclick = () => close(-1)
    const panel = element('div', '', 'sheet')
    panel.append(element('h2', title), element('p', text), ...options.map((label, i) => button(label, i)))
    panel.append(button(leave, -1, 'leave'))
    host.attachShadow({ mode: 'open' }).append(element('style', STYLE), shade, panel)
    document.body.append(host)
  })
}

async function download(url: string) {
  const picture = await (await fetch(url)).blob()
  return new Promise<string>((resolve) => {
    const reader = new FileReader()
    // `readAsDataURL` gives a whole data URL, so the media type stands in front of the Base64
    // text.
    reader.onload = () => resolve(reader.result as string)
    reader.readAsDataURL(picture)
  })
}

export const browserScreen: Screen = {
  async choose(title, options) {
    const index = await sheet(
      title,
      '',
      options.map(([label]) => label),
    )
    // Leaving gives -1, where no option stands, so the result is undefined.
    return options[index]?.[1]
  },
  show: (title, text = '') => void sheet(title, text, [], '关闭'),
  home: () => location.assign('#/'),
  download,
}
