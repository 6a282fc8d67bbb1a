/** What the phone keeps when the app is closed. */
export interface Storage {
  get<T>(key: string): Promise<T | undefined>
  set(key: string, value: unknown): Promise<unknown>
  remove(key: string): Promise<unknown>
  /** The values whose keys begin with a text, in the order of their keys. */
  all<T>(start: string): Promise<T[]>
}

/** Not in localStorage: the app clears that at every sign-in, and the phone's store must survive it. */
export function browserStorage(name: string): Storage {
  const opened = new Promise<IDBDatabase>((resolve, reject) => {
    const request = indexedDB.open(name)
    request.onupgradeneeded = () => request.result.createObjectStore('phone')
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

  const run = async <T>(mode: IDBTransactionMode, start: (store: IDBObjectStore) => IDBRequest<T>) => {
    const request = start((await opened).transaction('phone', mode).objectStore('phone'))
    return new Promise<T>((resolve, reject) => {
      request.onsuccess = () => resolve(request.result)
      request.onerror = () => reject(request.error)
    })
  }

  return {
    get: (key) => run('readonly', (store) => store.get(key)),
    set: (key, value) => run('readwrite', (store) => store.put(value, key)),
    remove: (key) => run('readwrite', (store) => store.delete(key)),
    all: (start) => run('readonly', (store) => store.getAll(IDBKeyRange.bound(start, `${start}\uffff`))),
  }
}

export function memoryStorage(): Storage {
  const values = new Map()
  return {
    get: async (key) => values.get(key),
    set: async (key, value) => values.set(key, value),
    remove: async (key) => values.delete(key),
    all: async (start) =>
      [...values.keys()]
        .filter((key) => key.startsWith(start))
        .sort((a, b) => (a < b ? -1 : 1))
        .map((key) => values.get(key)),
  }
}
