/*
 * Turns an invitation link's query into an application, comparing role ids as text.
 */
import type { readInvitation } from './invitation'

/** The application that follows from an invitation. */
export function applicationOf(
  { mobile = '', roleId = '', projectId = '', inviteRole }: ReturnType<typeof readInvitation>,
  userId: number,
) {
  // Role '3' keeps its `projectId` with `inviteRole` '1' and loses it without.
  const joinsPerson = !inviteRole && ['3', '10', '14'].includes(roleId)
  return {
    mobile,
    userId,
    projectId: joinsPerson ? '' : projectId,
    approvalSource: 2 as const,
    roleId,
    ...(inviteRole && roleId === '3' && { driverApplyProject: 1 as const }),
  }
}
