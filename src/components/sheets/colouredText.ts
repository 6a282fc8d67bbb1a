import { h } from 'vue'

export type Segment = string | { text: string; colour: 'main' | 'good' | 'warn' | 'bad' }

/** A dialog's message with coloured words. It uses text nodes, so names are never parsed as HTML. */
export const colouredText =
  (...segments: Segment[]) =>
  () =>
    h(
      'span',
      segments.map((part) =>
        typeof part === 'string' ? part : h('b', { style: { color: `var(--${part.colour})` } }, part.text),
      ),
    )
