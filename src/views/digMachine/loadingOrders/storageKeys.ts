/** The detail page has deleted the order with this id: the list behind it takes the row out. */
export const DELETED_LOADING = 'delItemDiggerLoad'
