import { createPinia, setActivePinia } from 'pinia'
import { beforeEach } from 'vitest'

// Each test starts like a phone that has never seen the app.
beforeEach(() => {
  localStorage.clear()
  setActivePinia(createPinia())
})

// Vue drops a tap in the millisecond in which its button appeared. No finger is that fast, but a test is.
window.addEventListener('click', (event) => Object.assign(event, { _vts: Date.now() + 1 }), true)
