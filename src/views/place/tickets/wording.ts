/** How the pages of soil tickets tell a failure. */
export const wording = { lost: '网络信号差，请检查网络!', fallback: '-' }
