/** What the browser's store has had no room for, until the app is closed. */
const overflow = new Map<string, string>()

/** Lets every page use localStorage as if it had room for all: a note that doesn't fit must stop nobody's work. */
export function outliveFullStore() {
  const { getItem, setItem, removeItem, clear } = Storage.prototype

  Object.assign(Storage.prototype, {
    getItem(this: Storage, key: string) {
      return overflow.get(key) ?? getItem.call(this, key)
    },
    setItem(this: Storage, key: string, text: string) {
      overflow.delete(key)
      try {
        setItem.call(this, key, text)
      } catch {
        // The old text would count again after a restart.
        removeItem.call(this, key)
        overflow.set(key, String(text))
      }
    },
    removeItem(this: Storage, key: string) {
      overflow.delete(key)
      removeItem.call(this, key)
    },
    clear(this: Storage) {
      overflow.clear()
      clear.call(this)
    },
  })
}
