/** What the freight platform knows of a driver. */
export interface DriverDetails {
  /** One record, or several of which the first counts. */
  auths?: unknown
  payee?: unknown
}

export function isCertified({ auths }: DriverDetails) {
  const [first] = [auths].flat() as ({ third_audit_status?: unknown } | undefined)[]
  const status = first?.third_audit_status ?? ''
  return status !== '' && Number(status) !== 0
}

/** Whether somebody is named who gets the money; such a driver may register as a truck's owner. */
export function hasPayee({ payee }: DriverDetails) {
  if (typeof payee === 'number') return true
  if (typeof payee === 'string') return payee.trim() !== ''
  if (typeof payee === 'object' && payee) return Object.keys(payee).length > 0
  return !!payee
}
