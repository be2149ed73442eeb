/*
 * Mounts the real attachment components on a page stack with two routes and no tabs. Both pages
 * share the `files` ref: the editor replaces its value on each update, and the view renders
 * whatever it holds. State and page functions are put on `window` before the app is mounted, and
 * the routes start after that.
 */
import 'vant/lib/index.css'
import '@/styles/tokens.css'
import '@/styles/base.css'
import '@/styles/roles.css'
import { createPinia } from 'pinia'
import { createApp, defineComponent, h, ref } from 'vue'
import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import AttachmentView from '@/components/attachments/AttachmentView.vue'
import HomeworkAttachmentEditor from '@/components/attachments/HomeworkAttachmentEditor.vue'
import DialogLayer from '@/platform/DialogLayer.vue'
import LayerHost from '@/platform/LayerHost.vue'
import * as pages from '@/platform/pages'
import PageStack from '@/platform/pages/PageStack.vue'

/*
 * A form with attachments, and a page that shows them. The journey reads what would be sent through
 * `window.form`.
 */
const files = ref<AttachFile[]>([])
/**
 * Empty until the form page is mounted, since Vue fills it through the `ref` in the form's view.
 */
const editor = ref<InstanceType<typeof HomeworkAttachmentEditor>>()

const form = { files, editor, ...pages }
export type Form = typeof form
Object.assign(window, { form })

const card = 'margin: 16px; padding: 12px; background: white; border-radius: 10px'
/**
 * Keyed by the second part of the route's path: 'pages/form' splits into 'pages' and 'form', which
 * picks the first view. A new route needs an entry here under that name.
 */
const views: Record<string, () => unknown> = {
  form: () =>
    h('main', { style: card }, [
      h(HomeworkAttachmentEditor, {
        ref: editor,
        draftId: 'homework',
        modelValue: files.value,
        'onUpdate:modelValue': (changed: AttachFile[]) => (files.value = changed),
      }),
    ]),
  view: () => h('main', { style: card }, h(AttachmentView, { files: files.value })),
}

createApp({ render: () => [h(PageStack), h(LayerHost), h(DialogLayer)] })
  .use(createPinia())
  .mount('#app')
void pages.startPages({
  appName: 'Attachments',
  routes: [
    { path: 'pages/form', title: '布置作业' },
    { path: 'pages/view', title: '作业附件' },
  ],
  tabs: [],
  load: async (path) =>
    defineComponent(() => views[path.split('/')[1]] as () => ReturnType<typeof h>),
})
