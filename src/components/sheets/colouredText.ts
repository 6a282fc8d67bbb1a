import { h } from 'vue'

export type Segment = string | { text: string; colour: 'main' | 'good' | 'warn' | 'bad' }

/** A dialog's message with coloured words: text nodes, whatever the names in it hold. */
export const colouredText =
  (...segments: Segment[]) =>
  () =>
    h(
      'span',
      segments.map((part) =>
        typeof part === 'string' ? part : h('b', { style: { color: `var(--${part.colour})` } }, part.text),
      ),
    )
