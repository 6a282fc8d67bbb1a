/** These widgets react only to touch events. */
const TOUCHED = '.van-swipe-cell, .van-number-keyboard'

/** Lets the mouse swipe a card and press a key, as a finger does. */
export function installFinger() {
  let target: Element | undefined

  function touch(type: string, { clientX, clientY }: PointerEvent) {
    const event = new Event(type, { bubbles: true, cancelable: true })
    target?.dispatchEvent(Object.assign(event, { touches: [{ clientX, clientY }] }))
  }

  addEventListener('pointerdown', (event) => {
    const pressed = event.target as Element
    target = event.pointerType === 'mouse' && pressed.closest(TOUCHED) ? pressed : undefined
    touch('touchstart', event)
  })
  addEventListener('pointermove', (event) => touch('touchmove', event))
  addEventListener('pointerup', (event) => {
    touch('touchend', event)
    target = undefined
  })
}
