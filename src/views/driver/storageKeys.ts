/** The plate of the truck that the user is driving. */
export const PLATE_CAR = 'plateCar'
/** The sites of the days chosen last, for the filter of a truck's trips. */
export const PROJECT_LIST = 'projectList'
/** What was last chosen in each of these filters. */
export const filterKeys = { projectId: 'currentTeam1', driverId: 'currentTeam2', isAssign: 'currentTeam3' }
