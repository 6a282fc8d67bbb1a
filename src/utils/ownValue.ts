/** Only the browser's store is asked, so that stores can use this for their first state. */
const user = () => localStorage.getItem('USER_ID') ?? ''
const userInRole = () => user() && `${user()}_${localStorage.getItem('selectedRole')}`

function move(from: string, to: string) {
  const text = localStorage.getItem(from)
  if (text === null) localStorage.removeItem(to)
  else localStorage.setItem(to, text)
  localStorage.removeItem(from)
}

function ownedBy(ownerNow: () => string) {
  /** To him belongs what an older version has stored without an owner. */
  const ownerAtStart = ownerNow()

  return (key: string) => {
    const ownerKey = `${key}_owner`
    const asideKey = (owner: string) => `${key}_of_${owner}`

    /** The native app may read `key`, so it always holds the present owner's value. */
    function storage() {
      const owner = ownerNow()
      const noted = localStorage.getItem(ownerKey)
      const before = noted ?? (ownerAtStart || owner)
      if (before !== owner) {
        move(key, asideKey(before))
        move(asideKey(owner), key)
      }
      if ((noted ?? '') !== owner) localStorage.setItem(ownerKey, owner)
      return localStorage
    }

    return {
      get: () => storage().getItem(key),
      set: (text: string) => storage().setItem(key, text),
      remove: () => storage().removeItem(key),
    }
  }
}

/**
 * A text that this phone keeps for its user. For another user there is none, and it is there again when he
 * comes back.
 */
export const userValue = ownedBy(user)

/** The same, for a user in his present role. */
export const roleValue = ownedBy(userInRole)
