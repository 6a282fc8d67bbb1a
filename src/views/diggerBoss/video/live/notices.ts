/**
 * Messages for the user when live video can't be shown.
 */
export const OFFLINE = '设备不在线或无权限'
export const NO_KIT = '视频播放组件未安装或加载失败'
