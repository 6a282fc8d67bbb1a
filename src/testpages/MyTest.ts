/*
 * Adds two buttons that invoke the native bridge directly, the second with a callback.
 */
import { addButton, bridge } from './buttons'

addButton('弹出提示: 你好', () => bridge()?.invoke('test', 'hello', '22'))
addButton('获取城市', () => bridge()?.invoke('test', 'toastHello', 'hello from h5', () => alert('完成回调')))
