/**
 * Builds the buttons of the native test pages. addCalls turns each table row into a button, and
 * the bridge is looked up at the press, not at loading, so one that is injected late is still
 * found.
 */
type Bridge = Record<string, (...args: unknown[]) => unknown>

export function bridge() {
  const found = (window as unknown as Record<string, Bridge | undefined>)[import.meta.env.VITE_BRIDGE_OBJECT]
  if (!found) alert('未找到原生桥接对象')
  return found
}

export function addButton(textContent: string, onclick: () => void) {
  document
    .querySelector('main')!
    .append(Object.assign(document.createElement('button'), { textContent, onclick }))
}

const showWhole = (answer: unknown) => alert(JSON.stringify(answer))

/**
 * `never` as the answer's type lets each row bring a handler with its own parameter type.
 */
type Call = [label: string, space: string, method: string, params?: object, show?: (answer: never) => void]

export function addCalls(calls: Call[]) {
  for (const [label, space, method, params = {}, show = showWhole] of calls)
    addButton(label, () => {
      const native = bridge()
      // Without a bridge, `?.` skips the arguments too, so `native[...]` is never evaluated on
      // undefined.
      native?.invoke(space, method, { callback: native[import.meta.env.VITE_BRIDGE_CALLBACK](show), params })
    })
}

export const sample = { mobile: '13800138000', name: '张三', title: '分享标题', content: '分享内容' }
