/*
 * Turns the query of an invitation link into the application to send, with empty strings for
 * missing fields.
 */
import { isRole, Role } from '@/utils/roles'
import type { readInvitation } from './invitation'

/** The application that follows from an invitation. */
export function applicationOf(
  { mobile = '', roleId = '', projectId = '', inviteRole }: ReturnType<typeof readInvitation>,
  userId: number,
) {
  // For these roles a `projectId` in the link is dropped unless `inviteRole` is set.
  const joinsPerson = !inviteRole && isRole(roleId, Role.driver, Role.diggerDriver, Role.diggerAdmin)
  return {
    mobile,
    userId,
    projectId: joinsPerson ? '' : projectId,
    approvalSource: 2 as const,
    roleId,
    ...(inviteRole && isRole(roleId, Role.driver) && { driverApplyProject: 1 as const }),
  }
}
