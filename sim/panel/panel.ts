/*
 * Mounts the Panel component on the page's #panel element.
 */
import { createApp } from 'vue'
import Panel from './Panel.vue'

createApp(Panel).mount('#panel')
