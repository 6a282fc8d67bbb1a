/** Warns that the phone's clock is wrong, which would misdate the release. */
export const wrongClock = {
  title: '提示',
  text: '手机当前时间有误，无法进行下一步操作，请设置正确手机时间。',
}
