import { createPinia, setActivePinia } from 'pinia'
import { beforeEach } from 'vitest'

// Each test starts like a phone that has never seen the app.
beforeEach(() => {
  localStorage.clear()
  setActivePinia(createPinia())
})
