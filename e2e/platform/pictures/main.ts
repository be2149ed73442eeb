/*
 * Mounts a small app of two views, `home` and `camera`, on the platform's page stack and layers,
 * and puts what a journey needs on `window.phone`. The camera view fills `camera` with the mounted
 * preview and adds to `reports`, and `phone` holds both, so a journey reads them from the same
 * object that it calls.
 */
import 'vant/lib/index.css'
import '@/styles/tokens.css'
import '@/styles/base.css'
import { createApp, defineComponent, h, ref } from 'vue'
import CameraPreview from '@/platform/camera/CameraPreview.vue'
import DialogLayer from '@/platform/DialogLayer.vue'
import LayerHost from '@/platform/LayerHost.vue'
import * as pages from '@/platform/pages'
import PageStack from '@/platform/pages/PageStack.vue'
import * as pictures from '@/platform/pictures'
import * as samples from './samples'

/* The platform's camera and picture functions. The journey calls them through `window.phone`. */
const camera = ref<InstanceType<typeof CameraPreview>>()
/** What the camera has reported. */
const reports: boolean[] = []

const phone = { ...pages, ...pictures, ...samples, camera, reports }
export type Phone = typeof phone
Object.assign(window, { phone })

const views = {
  home: () => h('h1', 'home'),
  camera: () =>
    h('div', { style: 'height: 600px' }, [
      h(CameraPreview, {
        ref: camera,
        onCameraReady: ({ detail }) => reports.push(detail.success),
      }),
    ]),
}
createApp({ render: () => [h(PageStack), h(LayerHost), h(DialogLayer)] }).mount('#app')
void pages.startPages({
  appName: 'Pictures',
  routes: Object.keys(views).map((name) => ({ path: `pages/${name}`, title: name })),
  tabs: [],
  // Routes are registered as `pages/<name>`, so `pages/camera` splits into `pages` and `camera`,
  // and the second part picks the view.
  load: async (path) => defineComponent(() => views[path.split('/')[1] as keyof typeof views]),
})
