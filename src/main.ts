import { createSSRApp } from 'vue'
import { createPinia } from 'pinia'
import 'sard-uniapp/index.scss'
import 'virtual:uno.css'
import './app/theme.scss'
import App from './App.vue'
import { sendThrough } from './api/service'
import { request } from './api/request'
import { config } from './app/config'
import { forgetClosedPages } from './platform/closedPages'
import { openLinks } from './platform/links'
import { mendFramework } from './platform/framework'
import { mouseAsFinger } from './platform/mouse'

export function createApp() {
  config() // Settled before any page can store another backend address.
  sendThrough(request)
  openLinks()
  forgetClosedPages()
  mouseAsFinger()
  const app = createSSRApp(App)
  app.use(createPinia())
  mendFramework(app)
  return { app }
}
